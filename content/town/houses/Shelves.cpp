#include "content/town/houses/Parts.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr float Lit = 0.22f;     // by the shop's own lamps
constexpr float Deep = 0.4f;     // from the back of a board to its edge
constexpr float Board = 0.035f;  // so thick is it
constexpr float Behind = 0.7f;   // what stands behind glass shows by that much

// Shelves as one sees them from the street. Their backs and all that nobody sees are left out.
class Shelves {
public:
    // Whoever stands behind a pane says where that is.
    Shelves(Shape& shape, SeededRandom& random, Trade trade, float3 pane = float3(0))
        : shape(shape), random(random), stock(StockOf(trade)), pane(pane),
          alpha(pane == float3(0) ? 1 : Behind) {}

    void Build(float2 size);

private:
    struct Row {
        const std::vector<Ware>& wares;
        float y;
    };
    // The lamp hangs under the ceiling, so all is lighter above.
    void Paint(uint32_t colour, float light = 0, float glow = 0) {
        shape.look = {Varied(colour, light), alpha < 1 ? 0.06f : 0.6f, 0, Lit + glow, alpha};
    }
    uint32_t Corner(float3 place, float3 normal) {
        // Behind a pane all looks out through it, so that the same sky is mirrored everywhere.
        return shape.Vertex({place, alpha < 1 ? Unit(normal * 0.1f + pane) : normal});
    }
    void Front(float2 low, float2 high, float z, uint32_t colour, float in = 0, float glow = 0);
    void Flat(std::array<float3, 4> corners, float3 normal, uint32_t colour, float back = -0.4f);
    void AddBoard(float from, float to, float y);
    void AddRow(const Row& row, float from, float to);
    void AddRun(const Ware& ware, int count, float from, float y, uint32_t colour);
    void AddWare(const Ware& ware, float x, float width, float y, float z, uint32_t colour);

    Shape& shape;
    SeededRandom& random;
    const Stock& stock;
    const float3 pane;
    const float alpha;
    const bool plain = Quality::Now().plain;
    const size_t most = plain ? 2 : 9;  // pieces of each thing
};

void Shelves::Front(float2 low, float2 high, float z, uint32_t colour, float in, float glow) {
    constexpr float3 Out{0, 0, 1};
    Paint(colour, glow > 0 ? 0 : -0.16f, glow);
    const uint32_t first = Corner({low, z}, Out);
    Corner({high.x, low.y, z}, Out);
    Paint(colour, glow > 0 ? 0.1f : 0.06f, glow);
    Corner({high.x - in, high.y, z}, Out);
    Corner({low.x + in, high.y, z}, Out);
    shape.Face(first, first + 1, first + 2, first + 3);
}

void Shelves::Flat(std::array<float3, 4> corners, float3 normal, uint32_t colour, float back) {
    uint32_t at[4];
    for (int i = 0; i < 4; ++i) {
        Paint(colour, corners[size_t(i)].z > Deep / 2 ? 0 : back);  // where it is dark
        at[i] = Corner(corners[size_t(i)], normal);
    }
    shape.Face(at[0], at[1], at[2], at[3]);
}

void Shelves::AddBoard(float from, float to, float y) {
    Front({from, y - Board}, {to, y}, Deep, stock.board);
    if (plain) return;
    const auto side = [&](float height, float up, float dark) {
        Flat({float3(from, height, 0), {from, height, Deep}, {to, height, Deep}, {to, height, 0}},
            {0, up, 0}, Varied(stock.board, dark));
    };
    if (y < 1.7f)
        side(y, 1, -0.25f);
    else
        side(y - Board, -1, -0.45f);
}

void Shelves::AddWare(const Ware& ware, float x, float width, float y, float z, uint32_t colour) {
    for (size_t i = 0; i < std::min(most, ware.pieces.size()); ++i) {
        const Piece& piece = ware.pieces[i];
        const uint32_t tone = piece.colour == Piece::Own    ? colour
                              : piece.colour == Piece::Pale ? Mixed(colour, palette::Cream, 0.62f)
                              : piece.colour == Piece::Deep ? Varied(colour, -0.3f)
                                                            : piece.colour;
        Front({x + piece.left * width, y + piece.low * ware.height},
            {x + piece.right * width, y + piece.high * ware.height}, z + float(i) * 0.012f, tone,
            piece.in * width, piece.glow);
    }
}

// The same thing several times, side by side and on each other.
void Shelves::AddRun(const Ware& ware, int count, float from, float y, uint32_t colour) {
    const float step = ware.width * (1 + ware.apart), z = Deep - random.Float(0.05f, 0.12f),
                to = from + float(count) * step;
    // Small things of one kind are a single one from afar.
    const int drawn = plain && ware.width < 0.35f ? 1 : count;
    const float wide = drawn < count ? to - from : step;
    float highest = 0;
    for (int i = 0; i < drawn; ++i) {
        const int up = plain ? 1 : ware.piled - (ware.piled > 1 && random.Int(0, 3) == 0);
        const uint32_t own = Varied(colour, random.Float(-0.07f, 0.07f));
        for (int j = 0; j < up; ++j) {
            AddWare(ware, from + float(i) * wide + ware.apart * ware.width / 2,
                wide - ware.apart * ware.width - 0.012f, y + float(j) * ware.height, z, own);
        }
        highest = std::max(highest, float(up) * ware.height);
    }
    if (plain || ware.apart > 0 || ware.pieces[0].in != 0) return;
    for (const float x : {from, to - 0.012f}) {
        Flat({float3(x, y, 0.04f), {x, y, z}, {x, y + highest, z}, {x, y + highest, 0.04f}},
            {x == from ? -1 : 1, 0, 0}, Varied(colour, -0.25f));
    }
}

// Where some were sold one sees the dark.
void Shelves::AddRow(const Row& row, float from, float to) {
    while (true) {
        const Ware& ware = row.wares[size_t(random.Int(0, int(row.wares.size()) - 1))];
        const float step = ware.width * (1 + ware.apart);
        const int room = int((to - from) / step);
        if (room < 1) return;
        const int count = std::min(room, std::max(1, int(random.Float(0.5f, 1.1f) / step)));
        AddRun(ware, count, from, row.y,
            stock.colours[size_t(random.Int(0, int(stock.colours.size()) - 1))]);
        from += float(count) * step + random.Float(0.02f, 0.12f);
    }
}

void Shelves::Build(float2 size) {
    const auto tallest = [](const std::vector<Ware>& wares) {
        float height = 0;
        for (const Ware& ware : wares)
            height = std::max(height, ware.height * float(ware.piled));
        return height;
    };
    const float half = size.x / 2, low = tallest(stock.low), each = tallest(stock.shelved) + 0.09f,
                high = tallest(stock.high);
    Front({-half, 0}, size * float2(0.5f, 1), 0.03f, stock.back);

    std::vector<Row> rows{{stock.low, 0.02f}};
    const float y = low + 0.14f, top = size.y - high - 0.06f;
    const int between = std::max(0, int((top - y) / each));
    for (int i = 0; i < between; ++i)
        rows.push_back({stock.shelved, y + float(i) * (top - y) / float(between)});
    if (top > y - 0.1f) rows.push_back({stock.high, top});

    const int bays = std::max(1, int(size.x / 2.4f + 0.5f));
    const float bay = size.x / float(bays);
    for (const Row& row : rows) {
        if (&row != &rows[0]) AddBoard(-half, half, row.y);
        for (int i = 0; i < bays; ++i)
            AddRow(row, float(i) * bay - half + 0.05f, float(i + 1) * bay - half - 0.04f);
    }
    for (int i = 0; i <= bays; ++i) {
        const float x = std::clamp(float(i) * bay - half, 0.03f - half, half - 0.03f);
        Front({x - 0.025f, 0}, {x + 0.025f, size.y}, Deep + 0.01f, stock.board);
        if (plain) continue;
        for (const float side : {-1.0f, 1.0f}) {
            const float at = x + side * 0.025f;
            Flat({float3(at, 0, 0), {at, 0, Deep}, {at, size.y, Deep}, {at, size.y, 0}},
                {side, 0, 0}, Varied(stock.board, -0.3f), i % bays ? -0.4f : 0);
        }
    }
}

constexpr float Pane = Deep + 0.06f, Plinth = 0.3f, Fanlight = 0.5f;

int PanesOf(float width) {
    return std::max(2, int(width / 1.6f + 0.5f));
}

// On the lowest tier a bar has only its front.
void AddBar(Shape& shape, float3 low, float3 high) {
    if (!Quality::Now().plain) return AddSlab(shape, low, high);
    shape.Quad({low.x, low.y, high.z}, {high.x, low.y, high.z}, high, {low.x, high.y, high.z});
}

// Posts, and a bar below the upper panes; the glass lies so far before the wall.
void AddFrame(Shape& shape, float2 size, uint32_t colour, float pane) {
    constexpr float Half = 0.035f;
    const float out = pane + 0.08f, half = size.x / 2, bar = size.y - Fanlight;
    shape.look = {colour, 0.45f};
    const int posts = PanesOf(size.x);
    for (int i = 0; i <= posts; ++i) {
        const float x = size.x * (float(i) / float(posts) - 0.5f);
        AddBar(shape, {x - Half, 0, i == 0 || i == posts ? 0 : pane}, {x + Half, size.y, out});
    }
    AddBar(shape, {-half, bar - Half, pane}, {half, bar + Half, out - 0.01f});
    AddBar(shape, {-half - 0.05f, size.y, 0}, {half + 0.05f, size.y + 0.12f, out + 0.03f});
}

// Two leaves in the middle, and the stripe that keeps people from walking into the glass.
void AddGlassDoor(Shape& shape, float width) {
    constexpr float Pane = 0.04f, Eyes = 1.25f;
    shape.look = {palette::Cream, 0.6f, 0, 0.1f};
    shape.Quad({-width / 2, Eyes, Pane}, {width / 2, Eyes, Pane}, {width / 2, Eyes + 0.05f, Pane},
        {-width / 2, Eyes + 0.05f, Pane});
    shape.look = {palette::Steel, 0.45f};
    AddBar(shape, {-0.025f, 0, 0}, {0.025f, 2.2f, 0.07f});
    shape.look = {palette::Chrome, 0.25f, 1};
    for (const float x : {-0.13f, 0.13f})
        AddBar(shape, {x - 0.018f, 0.75f, 0.06f}, {x + 0.018f, 1.45f, 0.1f});
}

constexpr uint32_t HallLight = 0xFFDDA8, HallShadow = 0x6B4A30;
constexpr float HallGlow = 0.34f;

// By night one sees who waits in a hall, and what else stands there, against its light.
void AddOutline(Shape& shape, float x, SeededRandom& random) {
    const auto add = [&](float wide, float low, float high, float in = 0) {
        AddLitGlass(
            shape, {x - wide / 2, low}, {x + wide / 2, high}, 0.028f, HallShadow, HallGlow, in);
    };
    const float tall = random.Float(1.45f, 1.72f);
    switch (random.Int(0, 3)) {
    case 0:  // a plant in its pot
        add(0.26f, 0.1f, 0.5f, -0.06f);
        add(0.16f, 0.5f, 1.1f, -0.36f);
        add(0.1f, 0.5f, 1.45f, -0.12f);
        break;
    case 1:  // a counter
        add(1.3f, 0.1f, 1);
        add(1.4f, 1, 1.06f);
        break;
    case 2:  // a woman in a long skirt
        add(0.52f, 0.1f, tall * 0.6f, 0.13f);
        add(0.36f, tall * 0.56f, tall * 0.83f, 0.02f);
        add(0.24f, tall * 0.82f, tall, 0.05f);
        break;
    default:  // a man
        add(0.26f, 0.1f, tall * 0.52f, -0.02f);
        add(0.36f, tall * 0.46f, tall * 0.84f, -0.03f);
        add(0.17f, tall * 0.86f, tall, 0.02f);
    }
}

}  // namespace

void AddGoods(Shape& shape, float2 size, SeededRandom& random, Trade trade) {
    Shelves(shape, random, trade).Build(size);
}

void AddShopRoom(Shape& shape, float3 size, SeededRandom& random, Trade trade, bool glazed) {
    const auto add = [&](float3 place, float turn, float width) {
        const float3 pane = glazed ? Turned(-turn, {0, 1, 0}) * float4(0, 0, 1, 0) : float4(0);
        const auto at = shape.Move(Shifted(place) * Turned(turn, {0, 1, 0}));
        Shelves(shape, random, trade, pane).Build({width, size.y});
    };
    add({0, 0, -size.z}, 0, size.x);
    const float half = size.x / 2, deep = size.z - Deep;
    for (const float side : {-1.0f, 1.0f})
        add({side * half, 0, -deep / 2}, -side * 90, deep);
    shape.look = {palette::Cream, 0.8f, 0, 0.2f};
    shape.Quad(
        {-half, size.y, 0}, {half, size.y, 0}, {half, size.y, -size.z}, {-half, size.y, -size.z});
    if (glazed) {
        AddFrame(shape, {size.x, size.y}, palette::Steel, 0);
        AddGlassDoor(shape, size.x);
        shape.look = {palette::Steel, 0.45f};
        AddBar(shape, {-half, 0, 0}, {half, 0.07f, 0.09f});  // or the posts would stand alone
    }
}

void AddShopWindow(Shape& shape, float2 size, uint32_t frame, SeededRandom& random, Trade trade) {
    const float transom = size.y - Fanlight;
    {
        const auto inside = shape.Move(Shifted({0, Plinth, 0}));
        Shelves(shape, random, trade, {0, 0, 1}).Build({size.x, transom - Plinth});
    }
    {
        const auto above = shape.Move(Shifted({0, transom + Fanlight / 2, Pane - 0.02f}));
        AddPane(shape, {size.x, Fanlight}, random);
    }
    AddFrame(shape, size, frame, Pane);
    AddSlab(shape, {-size.x / 2, 0, 0}, {size.x / 2, Plinth, Pane + 0.07f});
}

void AddGlassFront(Shape& shape, float2 size, uint32_t frame, SeededRandom& random) {
    constexpr float Edge = 0.9f;
    const float half = size.x / 2;
    AddLitGlass(shape, {-half, 0}, {half, size.y}, 0.02f, HallLight, HallGlow);
    if (!Quality::Now().plain) {
        for (float x = Edge - half; x < half - Edge; x += random.Float(0.8f, 2.6f))
            AddOutline(shape, x, random);
    }
    AddFrame(shape, size, frame, 0.03f);
}
