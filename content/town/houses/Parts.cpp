#include "content/town/houses/Parts.h"

#include "content/buildings/Walls.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr float Edge = 0.6f;  // so far from a corner its shade ends

std::vector<float> Between(float from, float to, bool near) {
    if (!near || to - from < 3 * Edge) return {from, to};
    if (Quality::Now().plain) return {from, from + Edge, to};
    return {from, from + Edge, to - Edge, to};
}

void AddFlat(Shape& shape, float2 low, float2 high, float depth = 0) {
    shape.Quad({low.x, low.y, depth}, {high.x, low.y, depth}, {high.x, high.y, depth},
        {low.x, high.y, depth});
}

// One sees them against the light inside, and not at all by day.
void AddCurtains(Shape& shape, float2 size, SeededRandom& random) {
    const float glow = shape.look.glow;
    if (Quality::Now().plain || glow < 0.1f) return;
    const float2 half = size / 2.0f;
    const float wide = size.x * random.Float(0.14f, 0.34f);
    const uint32_t cloth = Varied(shape.look.colour, random.Float(-0.6f, -0.3f));
    AddLitGlass(shape, -half, {wide - half.x, half.y}, 0.026f, cloth, glow);
    AddLitGlass(shape, {half.x - wide, -half.y}, half, 0.026f, cloth, glow);
}

void AddWall(Block& block, float2 low, float2 high) {
    block.walls.Patch(Between(low.x, high.x, block.near), Between(low.y, high.y, block.near),
        [](float x, float y) {
            return Spot{{x, y, 0}, {0, 0, 1}, {x, y}};
        });
}

}  // namespace

uint32_t OneOf(SeededRandom& random, std::initializer_list<uint32_t> colours) {
    return colours.begin()[random.Int(0, int(colours.size()) - 1)];
}

void AddSlab(Shape& shape, float3 low, float3 high, float bevel) {
    shape.Box((low + high) / 2.0f, high - low, bevel);
}

void AddFade(
    Shape& shape, float2 low, float2 high, float depth, uint32_t below, uint32_t above, float in) {
    const auto add = [&](float x, float y) { return shape.Vertex({{x, y, depth}, {0, 0, 1}}); };
    shape.look.colour = below;
    const uint32_t first = add(low.x, low.y);
    add(high.x, low.y);
    shape.look.colour = above;
    add(high.x - in, high.y);
    add(low.x + in, high.y);
    shape.Face(first, first + 1, first + 2, first + 3);
}

void AddMound(Shape& shape, float3 low, float3 high, float in) {
    const auto corner = [&](int i, bool top) {
        const float x = top ? in : 0;
        return float3(i == 0 || i == 3 ? low.x + x : high.x - x, top ? high.y : low.y,
            i < 2 ? low.z + x : high.z - x);
    };
    for (int i = 0; i < 4; ++i) {
        const int next = (i + 1) % 4;
        shape.Quad(corner(next, false), corner(i, false), corner(i, true), corner(next, true));
    }
    shape.Quad(corner(0, true), corner(3, true), corner(2, true), corner(1, true));
}

// ---- Walls ----

void AddWalls(Block& block, float3 low, float3 high) {
    const float3 half = (high - low) / 2.0f;
    const auto at = block.Move(Shifted({low.x + half.x, 0, low.z + half.z}));
    for (int side = 0; side < 4; ++side) {
        const float2 wide = side % 2 ? float2(half.z, half.x) : float2(half.x, half.z);
        const auto wall = block.Move(OnWall(float(side) * 90, wide.y));
        AddWall(block, {-wide.x, low.y}, {wide.x, high.y});
    }
}

void AddVolume(Block& block, float3 low, float3 high) {
    AddWalls(block, low, high);
    AddFlatRoof(block, low, high);
    block.AddSolid((low + high) / 2.0f, high - low);
}

void AddFlatRoof(Block& block, float3 low, float3 high) {
    Shape& shape = block.walls;
    const Look wall = shape.look;
    // Also from afar, where nobody sees the parapet: that shape casts the shadows for both.
    const float top = high.y - Parapet;
    if (block.near) {
        const float3 half = (high - low) / 2.0f;
        shape.look.colour = Varied(wall.colour, -0.08f);
        for (int side = 0; side < 4; ++side) {
            const float2 wide = side % 2 ? float2(half.z, half.x) : float2(half.x, half.z);
            const auto inside = shape.Move(Shifted({low.x + half.x, top, low.z + half.z}) *
                                           OnWall(float(side) * 90, 0.01f - wide.y));
            AddFlat(shape, {-wide.x, 0}, {wide.x, Parapet});
        }
    }
    shape.look = {0x8C8983, 0.95f};
    shape.Quad(
        {low.x, top, low.z}, {low.x, top, high.z}, {high.x, top, high.z}, {high.x, top, low.z});
    shape.look = wall;
}

// ---- In walls ----

void AddLitGlass(
    Shape& shape, float2 low, float2 high, float depth, uint32_t light, float glow, float in) {
    // Alpha 0 marks a pane that is dark glass by day.
    shape.look = {.roughness = 0.08f, .glow = glow, .alpha = 0};
    AddFade(shape, low, high, depth, Varied(light, -0.42f), light, in);
}

void AddPane(Shape& shape, float2 size, SeededRandom& random) {
    const uint32_t warm = OneOf(random, {0xFFC27A, 0xFFD9A0, 0xFFB366, 0xFFE3B8, 0xE8F0FF});
    const float glow = random.Int(0, 2) ? random.Float(0.16f, 0.4f) : 0.015f;
    AddLitGlass(shape, -size / 2.0f, size / 2.0f, 0.02f, warm, glow);
}

void AddWindow(Shape& shape, float2 size, SeededRandom& random, uint32_t frame, bool shaded) {
    AddPane(shape, size, random);
    AddCurtains(shape, size, random);
    shape.look = {frame, 0.7f};
    const float2 half = size / 2.0f;
    AddSlab(shape, {-half.x - 0.1f, -half.y - 0.12f, 0}, {half.x + 0.1f, -half.y, 0.14f});
    AddSlab(shape, {-0.03f, -half.y, 0}, {0.03f, half.y, 0.06f});
    // A slab of concrete keeps sun and rain out.
    const float out = shaded ? 0.55f : 0.1f;
    AddSlab(shape, {-half.x - 0.18f, half.y, 0}, {half.x + 0.18f, half.y + 0.1f, out});
}

void AddSmallWindow(Shape& shape, float2 size, SeededRandom& random) {
    shape.look = {palette::PlasterTrim, 0.7f};
    AddFlat(shape, -size / 2.0f - 0.09f, size / 2.0f + 0.09f, 0.01f);
    AddPane(shape, size, random);
}

void AddWindowBand(Shape& shape, float2 size, SeededRandom& random, uint32_t frame) {
    constexpr float Apart = 1.7f;
    const int panes = std::max(1, int(size.x / Apart + 0.5f));
    const float each = size.x / float(panes), half = size.y / 2;
    for (int i = 0; i < panes; ++i) {
        const float x = (float(i) + 0.5f) * each - size.x / 2;
        const auto at = shape.Move(Shifted({x, 0, 0}));
        AddPane(shape, {each - 0.08f, size.y}, random);
        if (random.Int(0, 1)) AddCurtains(shape, {each - 0.08f, size.y}, random);
    }
    shape.look = {frame, 0.6f};
    AddFlat(shape, {-size.x / 2, -half}, {size.x / 2, half}, 0.01f);
    AddSlab(shape, {-size.x / 2 - 0.15f, half, 0}, {size.x / 2 + 0.15f, half + 0.1f, 0.6f});
    AddSlab(shape, {-size.x / 2 - 0.1f, -half - 0.1f, 0}, {size.x / 2 + 0.1f, -half, 0.15f});
}

void AddDoor(Shape& shape, float2 size, uint32_t colour) {
    shape.look = {Varied(colour, -0.35f), 0.7f};
    AddFlat(shape, {-size.x / 2 - 0.08f, 0}, {size.x / 2 + 0.08f, size.y + 0.08f}, 0.015f);
    shape.look = {colour, 0.6f};
    const int leaves = size.x > 1.3f ? 2 : 1;
    for (int i = 0; i < leaves; ++i) {
        const float from = size.x * (float(i) / float(leaves) - 0.5f);
        const float to = from + size.x / float(leaves);
        AddSlab(shape, {from + 0.02f, 0.02f, 0}, {to - 0.02f, size.y, 0.06f});
        if (Quality::Now().plain) continue;
        shape.look.colour = Varied(colour, -0.22f);
        AddFlat(shape, {from + 0.14f, 0.2f}, {to - 0.14f, size.y * 0.44f}, 0.066f);
        AddFlat(shape, {from + 0.14f, size.y * 0.54f}, {to - 0.14f, size.y - 0.16f}, 0.066f);
        shape.look = {palette::Chrome, 0.3f, 1};
        const float x = i ? from + 0.06f : to - 0.08f;
        AddSlab(shape, {x, 0.98f, 0.06f}, {x + 0.03f, 1.12f, 0.1f});
        shape.look = {colour, 0.6f};
    }
}

void AddShutter(Shape& shape, float2 size, uint32_t colour) {
    // Each slat bends out of the light into its own shade.
    const int slats = int(size.y / (Quality::Now().plain ? 0.34f : 0.15f));
    const float half = size.x / 2, each = size.y / float(slats);
    shape.look = {colour, 0.5f};
    for (int i = 0; i < slats; ++i) {
        AddFade(shape, {-half, float(i) * each}, {half, float(i + 1) * each}, 0.02f,
            Varied(colour, -0.26f), Varied(colour, 0.05f));
    }
    shape.look = {Varied(colour, -0.25f), 0.5f};
    if (!Quality::Now().plain) AddSlab(shape, {-half, 0, 0}, {half, 0.1f, 0.05f});
    AddSlab(shape, {-size.x / 2, size.y, 0}, {size.x / 2, size.y + 0.25f, 0.22f});
}

// ---- On walls and roofs ----

void AddAwning(Shape& shape, float width, float out, uint32_t colour, bool striped) {
    const float fall = out * 0.32f;
    const int stripes = striped ? std::max(3, int(width / 0.75f) | 1) : 1;
    for (int i = 0; i < stripes; ++i) {
        shape.look = {i % 2 ? palette::Cream : colour, 0.85f};
        const float left = width * (float(i) / float(stripes) - 0.5f),
                    right = left + width / float(stripes);
        const float3 a{left, 0, 0}, b{right, 0, 0}, c{right, -fall, out}, d{left, -fall, out};
        shape.Quad(a, d, c, b);
        const float3 hem{0, -0.22f, 0};
        shape.Quad(d, d + hem, c + hem, c);
    }
    // From below it is one colour.
    shape.look = {Varied(colour, -0.2f), 0.9f};
    shape.Quad({-width / 2, -0.01f, 0}, {width / 2, -0.01f, 0}, {width / 2, -fall - 0.01f, out},
        {-width / 2, -fall - 0.01f, out});
}

void AddAirConditioner(Shape& shape) {
    shape.look = {0xD9D8D2, 0.6f};
    AddSlab(shape, {-0.4f, 0, 0.05f}, {0.4f, 0.56f, 0.38f});
    shape.look = {0x55585A, 0.7f};
    AddFlat(shape, {-0.1f, 0.06f}, {0.34f, 0.5f}, 0.39f);
}

void AddWaterTank(Shape& shape, uint32_t colour) {
    shape.look = {palette::Steel, 0.7f};
    AddSlab(shape, {-0.55f, 0, -0.55f}, {0.55f, 0.7f, 0.55f});
    shape.look = {colour, 0.45f};
    shape.Lathe({{0.58f, 0.7f}, {0.6f, 1.7f}, {0.5f, 1.95f}, {0, 2.02f}}, 8);
}

void AddRailing(Shape& shape, float width, uint32_t colour) {
    shape.look = {colour, 0.5f};
    AddSlab(shape, {-width / 2, 0.92f, -0.03f}, {width / 2, 1, 0.03f});
    AddSlab(shape, {-width / 2, 0.1f, -0.02f}, {width / 2, 0.14f, 0.02f});
    const int bars = std::max(2, int(width / (Quality::Now().plain ? 0.9f : 0.4f)));
    for (int i = 0; i <= bars; ++i) {
        const float3 foot{width * (float(i) / float(bars) - 0.5f), 0.1f, 0}, up{0, 0.85f, 0},
            half{0.02f, 0, 0};
        shape.Quad(foot - half, foot + half, foot + half + up, foot - half + up);
        shape.Quad(foot + half, foot - half, foot - half + up, foot + half + up);
    }
}

void AddTube(Shape& shape, float length) {
    shape.look = {palette::TubeLight, 0.4f, 0, 1};
    AddSlab(shape, {-length / 2, -0.04f, -0.04f}, {length / 2, 0, 0.04f});
}

void AddCross(Shape& shape, float size, uint32_t colour) {
    shape.look = {colour, 0.4f, 0, 0.6f};
    const float arm = size / 2, thick = size / 6;
    AddSlab(shape, {-arm, -thick, 0}, {arm, thick, 0.1f});
    AddSlab(shape, {-thick, -arm, 0}, {thick, arm, 0.11f});
}

void AddPitchedRoof(Block& block, const PitchedRoof& roof, SeededRandom& random) {
    Shape& shape = block.walls;
    const float slope = std::hypot(roof.rise, roof.depth / 2);
    const bool plain = Quality::Now().plain;
    const int courses = block.near
                            ? std::max(2, int(slope / (plain ? 2 * roof.course : roof.course)))
                            : 1;
    const auto ring = [&](int at, float lift) {
        const float share = float(at) / float(courses),
                    x = Blend(roof.width, roof.ridge, share) / 2, y = roof.rise * share + lift,
                    z = Blend(roof.depth / 2, 0.01f, share);
        return std::array{float3(-x, y, z), float3(x, y, z), float3(x, y, -z), float3(-x, y, -z)};
    };
    const bool gables = roof.ridge >= roof.width - 0.01f;
    block.AddRoof({-roof.width / 2, 0, -roof.depth / 2},
        {roof.width / 2, roof.rise, roof.depth / 2},
        {(roof.width - roof.ridge) / 2, roof.depth / 2});
    for (int i = 0; i < courses; ++i) {
        // On the lowest tier the courses have no steps, so none may stand off the last one.
        const auto low = ring(i, plain && i ? 0 : 0.05f), high = ring(i + 1, 0),
                   under = ring(i, -0.03f);
        for (int side = 0; side < 4; ++side) {
            if (gables && side % 2) continue;
            const int next = (side + 1) % 4;
            shape.look = {Varied(roof.colour, random.Float(-0.07f, 0.05f)), 0.85f};
            shape.Quad(low[side], low[next], high[next], high[side]);
            if (!block.near || (plain && i)) continue;
            shape.look = {Varied(roof.colour, -0.3f), 0.9f};
            shape.Quad(under[side], under[next], low[next], low[side]);
        }
    }
    if (block.near) {
        shape.look = {Varied(roof.colour, -0.18f), 0.85f};
        AddSlab(shape, {-roof.ridge / 2, roof.rise - 0.06f, -0.12f},
            {roof.ridge / 2, roof.rise + 0.08f, 0.12f});
        // What one sees from below.
        const auto eaves = ring(0, -0.03f), top = ring(gables ? courses : 0, -0.06f);
        shape.look = {0xE2DAC8, 0.9f};
        if (gables) {
            shape.Quad(eaves[1], eaves[0], top[0], top[1]);
            shape.Quad(eaves[3], eaves[2], top[2], top[3]);
        } else {
            shape.Quad(eaves[0], eaves[3], eaves[2], eaves[1]);
        }
    }
    if (!gables) return;
    shape.look = {roof.gable, 0.9f};
    for (const float side : {-1.0f, 1.0f}) {
        const float half = roof.depth / 2 - roof.over, low = roof.rise * roof.over / roof.depth * 2;
        const float3 out{side, 0, 0};
        const auto add = [&](float y, float z) {
            return shape.Vertex({{side * (roof.width / 2 - roof.over), y - 0.04f, z}, out});
        };
        const uint32_t left = add(0, -half), highLeft = add(low, -half), peak = add(roof.rise, 0),
                       highRight = add(low, half), right = add(0, half);
        shape.Face(left, highLeft, highRight, right);
        shape.Triangle(highLeft, peak, highRight);
    }
}

// ---- Around houses ----

void AddPavement(Block& block, float2 low, float2 high, uint32_t colour, float height) {
    const float step = !block.near ? 100 : Quality::Now().plain ? 8 : 4;
    const int2 cells = glm::max(int2((high - low) / step), 1);
    block.ground.Patch(Steps(cells.x), Steps(cells.y), [&](float u, float v) {
        const float2 at = glm::mix(low, high, float2(u, v));
        const float3 place(at.x, height, at.y), world(block.ground.at * float4(place, 1));
        // Years of wheels and rain leave no yard in one colour.
        block.ground.look = {
            Varied(colour, 0.16f * (Noise({world.x / 7, world.z / 7}) - 0.5f)), 0.85f};
        return Spot{place, {0, 1, 0}, {world.x, world.z}};
    });
    // The step up to it, as seen from the street.
    block.ground.look = {Varied(colour, -0.2f), 0.85f, 1};
    block.ground.Quad({low.x, -0.1f, high.y}, {high.x, -0.1f, high.y}, {high.x, height, high.y},
        {low.x, height, high.y});
}

void AddLine(Block& block, float2 from, float2 to, uint32_t colour) {
    constexpr float Half = 0.06f;
    const float2 along = to - from, side = float2(along.y, -along.x) * (Half / glm::length(along));
    block.walls.look = {colour, 0.85f};
    const auto at = [](float2 place) { return float3(place.x, 0.045f, place.y); };
    block.walls.Quad(at(from - side), at(to - side), at(to + side), at(from + side));
}

void AddYardWall(Block& block, float3 from, float3 to, uint32_t colour, float height) {
    const float length = glm::distance(from, to);
    const auto at = block.Move(Along(from, to));
    block.walls.look = {colour, 0.9f};
    AddSlab(block.walls, {-0.08f, 0, 0}, {0.08f, height, length});
    block.walls.look = {Varied(colour, -0.3f), 0.85f};
    AddSlab(block.walls, {-0.14f, height, 0}, {0.14f, height + 0.1f, length});
    block.AddSolid({0, height / 2, length / 2}, {0.2f, height, length});
}

void AddFence(Block& block, float3 from, float3 to, uint32_t colour) {
    const float length = glm::distance(from, to);
    const auto at = block.Move(
        Along(from, to) * Shifted({0, 0, length / 2}) * Turned(90, {0, 1, 0}));
    block.walls.look = {0xB9B1A2, 0.9f};
    AddSlab(block.walls, {-length / 2, 0, -0.1f}, {length / 2, 0.4f, 0.1f});
    const auto up = block.Move(Shifted({0, 0.4f, 0}));
    AddRailing(block.walls, length, colour);
    block.AddSolid({0, 0.5f, 0}, {length, 1.6f, 0.2f});
}

void AddGate(Block& block, float width, uint32_t colour) {
    Shape& shape = block.walls;
    for (const int side : {-1, 1}) {
        shape.look = {colour, 0.5f};
        const auto leaf = shape.Move(Shifted({side * width / 4, 0, 0}));
        AddSlab(shape, {-width / 4 + 0.03f, 0.08f, -0.02f}, {width / 4 - 0.03f, 0.75f, 0.02f});
        const auto up = shape.Move(Shifted({0, 0.55f, 0}));
        AddRailing(shape, width / 2 - 0.06f, colour);
    }
    block.AddSolid({0, 0.8f, 0}, {width, 1.6f, 0.15f});
}

void AddPost(Shape& shape, float3 foot, float height, float thick) {
    AddSlab(
        shape, foot - float3(thick / 2, 0, thick / 2), foot + float3(thick / 2, height, thick / 2));
}

void AddPillar(Block& block, float3 foot, float height, float thick) {
    AddPost(block.walls, foot, height, thick);
    block.AddSolid(foot + float3(0, height / 2, 0), {thick, height, thick});
}

void AddPot(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    const bool plain = Quality::Now().plain;
    block.walls.look = {OneOf(random, {palette::PlasterBase, 0x8E8A80, 0x2E6FA8}), 0.8f};
    if (plain)
        block.walls.Lathe({{0.14f, 0}, {0.21f, 0.32f}, {0, 0.3f}}, 5);
    else
        block.walls.Lathe(
            {{0.14f, 0}, {0.19f, 0.27f}, {0.22f, 0.27f}, {0.22f, 0.32f}, {0, 0.3f}}, 8);
    // Some plants stand up like swords, others hang over.
    const bool swords = random.Int(0, 2) == 0;
    const int leaves = plain ? 5 : swords ? 9 : 13;
    Shape& shape = block.leaves;
    for (int i = 0; i < leaves; ++i) {
        const float turn = float(i) * 2.4f, high = random.Float(0.4f, 0.8f),
                    reach = swords ? 0.12f : random.Float(0.3f, 0.48f);
        const float3 out{std::sin(turn), 0, std::cos(turn)}, side{out.z, 0, -out.x};
        const uint32_t colour = Varied(palette::Leaves, random.Float(-0.15f, 0.15f));
        const auto add = [&](float share, float wide) {
            const float up = swords ? share : std::sin(share * 2.1f) * 0.9f;
            const float3 at = out * (reach * share) + float3(0, 0.28f + high * up, 0);
            shape.look = {Varied(colour, share * 0.5f - 0.35f), 0.7f};
            // The whole plant shades as one soft body.
            const float3 away = Unit(out * share + float3(0, 0.6f, 0));
            const uint32_t first = shape.Vertex({at - side * wide, away});
            if (wide > 0) shape.Vertex({at + side * wide, away});
            return first;
        };
        const float wide = swords ? 0.035f : 0.07f;
        uint32_t last = add(0, wide * 0.3f);
        for (const float share : {0.5f, 0.8f}) {
            if (plain && share > 0.5f) break;
            const uint32_t next = add(share, wide * (1.3f - 0.6f * share));
            shape.Face(last, last + 1, next + 1, next);
            last = next;
        }
        shape.Triangle(last, last + 1, add(1, 0));
    }
}

void AddWashing(Block& block, int count, SeededRandom& random) {
    constexpr float Apart = 0.56f;
    Shape& shape = block.leaves;  // one sees it from both sides
    uint32_t colour = 0;
    // From the upper left corner on, clockwise; it is darker towards the hem.
    const auto add = [&](std::initializer_list<float2> corners, float out = 0) {
        const auto first = uint32_t(shape.mesh.positions.size());
        for (const float2 corner : corners) {
            shape.look = {Varied(colour, 0.05f + corner.y * 0.3f), 0.9f};
            shape.Vertex({{corner, out + corner.y * 0.06f}, Unit({corner.x, 0.1f, 1})});
        }
        shape.Face(first, first + 1, first + 2, first + 3);
    };
    for (int i = 0; i < count; ++i) {
        const auto at = shape.Move(
            Shifted({(float(i) - float(count - 1) / 2) * Apart, -random.Float(0, 0.03f), 0}));
        colour = OneOf(random,
            {palette::Red, palette::Cream, 0x3F78B5, palette::Gold, 0x6B9A3A, 0xC9748E, 0x2C3A52});
        switch (random.Int(0, 3)) {
        case 0:  // trousers
            add({{-0.16f, 0}, {0.16f, 0}, {0.18f, -0.3f}, {-0.18f, -0.3f}});
            for (const float x : {-1.0f, 1.0f}) {
                add({{x * 0.18f, -0.3f}, {x * 0.01f, -0.3f}, {x * 0.05f, -0.84f},
                    {x * 0.16f, -0.84f}});
            }
            break;
        case 1:  // a sarong
            add({{-0.26f, 0}, {0.26f, 0}, {0.25f, -0.78f}, {-0.25f, -0.78f}});
            colour = Mixed(colour, palette::Gold, 0.6f);
            for (const float y : {-0.14f, -0.56f})
                add({{-0.26f, y}, {0.26f, y}, {0.255f, y - 0.08f}, {-0.255f, y - 0.08f}}, 0.012f);
            break;
        default:  // a shirt
            add({{-0.17f, 0}, {0.17f, 0}, {0.19f, -0.58f}, {-0.19f, -0.58f}});
            for (const float x : {-1.0f, 1.0f}) {
                add({{x * 0.17f, 0}, {x * 0.31f, -0.2f}, {x * 0.23f, -0.27f}, {x * 0.17f, -0.18f}});
            }
        }
    }
    block.walls.look = {palette::Cream, 0.8f};
    const float half = float(count) * Apart / 2;
    AddSlab(block.walls, {-half, 0, -0.006f}, {half, 0.012f, 0.006f});
}

void AddCrates(Shape& shape, int count, SeededRandom& random) {
    for (int i = 0; i < count; ++i) {
        shape.look = {Varied(OneOf(random, {palette::Wood, 0xB98E5A, 0x2E6FA8, palette::Red}),
                          random.Float(-0.1f, 0.1f)),
            0.85f};
        const float x = float(i % 3) * 0.62f - 0.62f, y = float(i / 3) * 0.34f;
        AddSlab(shape, {x - 0.29f, y, -0.2f}, {x + 0.29f, y + 0.32f, 0.2f});
        if (Quality::Now().plain) continue;
        // The gaps between its boards, and those of its side.
        shape.look.colour = Varied(shape.look.colour, -0.5f);
        for (const float gap : {0.1f, 0.21f}) {
            AddFlat(shape, {x - 0.25f, y + gap}, {x + 0.25f, y + gap + 0.022f}, 0.206f);
            for (const float side : {-90.0f, 90.0f}) {
                const auto at = shape.Move(Shifted({x, y, 0}) * Turned(side, {0, 1, 0}));
                AddFlat(shape, {-0.17f, gap}, {0.17f, gap + 0.022f}, 0.296f);
            }
        }
    }
}

void AddFruit(Shape& shape, float2 size, float radius, uint32_t colour) {
    if (Quality::Now().plain) {
        shape.look = {colour, 0.8f};
        AddMound(shape, {-size.x / 2, 0, -size.y / 2},
            {size.x / 2, std::min(size.x, size.y) * 0.4f, size.y / 2}, size.y * 0.28f);
        return;
    }
    constexpr int Sides = 5;
    const auto add = [&](float3 middle) {
        shape.look = {Varied(colour, 0.08f), 0.5f};
        const uint32_t top = shape.Vertex({middle + float3(0, radius, 0), {0, 1, 0}});
        for (const float up : {0.66f, 0.0f}) {
            if (up == 0) shape.look.colour = Varied(colour, -0.4f);  // where they touch
            for (int i = 0; i < Sides; ++i) {
                const float turn = 2 * Pi * float(i) / Sides, out = std::sqrt(1 - up * up);
                const float3 way{std::sin(turn) * out, up, std::cos(turn) * out};
                shape.Vertex({middle + way * radius, way});
            }
        }
        for (uint32_t i = 0; i < Sides; ++i) {
            const uint32_t here = top + 1 + i, next = top + 1 + (i + 1) % Sides;
            shape.Triangle(top, here, next);
            shape.Face(here, next, next + Sides, here + Sides);
        }
    };
    int2 count = glm::max(int2(size / (2 * radius)), 1);
    for (float y = 0; count.x > 0 && count.y > 0; --count.x, --count.y, y += radius * 1.2f) {
        for (int i = 0; i < count.x; ++i) {
            for (int j = 0; j < count.y; ++j) {
                const bool covered = i > 0 && j > 0 && i < count.x - 1 && j < count.y - 1;
                if (covered) continue;
                const float2 at = (float2(i, j) - float2(count - 1) / 2.0f) * 2.0f * radius;
                add({at.x, y, at.y});
            }
        }
    }
}

namespace {

// Full of rice, lying on its side.
void AddSack(Shape& shape, float3 centre, float3 reach) {
    const auto full = [](float round) { return std::copysign(std::sqrt(std::abs(round)), round); };
    shape.Patch(Steps(8), Steps(4), [&](float u, float v) {
        const float turn = 2 * Pi * u, rise = Pi * (v - 0.5f), flat = std::sqrt(std::cos(rise));
        const float3 out{flat * full(std::sin(turn)), std::sin(rise), flat * full(std::cos(turn))};
        return Spot{centre + out * reach, Unit(out / reach)};
    });
}

}  // namespace

void AddSacks(Shape& shape, int count, uint32_t colour) {
    const bool plain = Quality::Now().plain;
    for (int i = 0; i < count; ++i) {
        shape.look = {Varied(colour, float(i * 7 % 5) * 0.04f - 0.08f), 0.95f};
        const int row = i / 4;
        const float x = float(i % 4) * 0.62f - 0.93f + float(row % 2) * 0.1f,
                    y = float(row) * 0.24f;
        if (plain)
            AddMound(shape, {x - 0.31f, y, -0.42f}, {x + 0.31f, y + 0.25f, 0.42f}, 0.08f);
        else
            AddSack(shape, {x, y + 0.13f, 0}, {0.33f, 0.15f, 0.45f});
    }
}

void AddTable(Shape& shape, uint32_t colour) {
    shape.look = {colour, 0.7f};
    AddSlab(shape, {-0.9f, 0.7f, -0.38f}, {0.9f, 0.76f, 0.38f});
    for (const float x : {-0.7f, 0.7f})
        AddSlab(shape, {x - 0.04f, 0, -0.3f}, {x + 0.04f, 0.7f, 0.3f});
    for (const float z : {-0.72f, 0.72f})
        AddSlab(shape, {-0.85f, 0.38f, z - 0.13f}, {0.85f, 0.44f, z + 0.13f});
}

void AddHeapOf(Shape& shape, float radius, uint32_t colour) {
    shape.look = {colour, 0.95f};
    shape.Lathe({{radius, 0}, {radius * 0.72f, radius * 0.16f}, {radius * 0.2f, radius * 0.52f},
                    {0, radius * 0.56f}},
        9);
}

void AddDrum(Shape& shape, uint32_t colour) {
    shape.look = {colour, 0.55f};
    shape.Lathe({{0.29f, 0}, {0.29f, 0.88f}, {0.29f, 0.88f}, {0, 0.86f}}, 8);
}

void AddShine(
    Block& block, float2 middle, float2 reach, float strength, uint32_t colour, float height) {
    constexpr int Cells = 6;
    const auto at = block.Move(Shifted({middle.x, 0, middle.y}));
    block.lamps.push_back({float3(block.light.at * float4(0, height, 0, 1)),
        std::max(reach.x, reach.y) + height / 2, strength});
    Shape& shape = block.light;
    shape.look = {.colour = colour};
    const size_t first = shape.mesh.positions.size();
    shape.Patch(Steps(Cells), Steps(Cells), [&](float u, float v) {
        const float2 place = (float2(u, v) * 2.0f - 1.0f) * reach;
        return Spot{{place.x, 0.08f, place.y}, {0, 1, 0}, {u, v}};
    });
    for (size_t i = first; i < shape.mesh.positions.size(); ++i) {
        const float near = SmoothStep(1 - glm::length(shape.mesh.uvs[i] * 2.0f - 1.0f));
        shape.mesh.colours[i] = ColourBytes(Varied(colour, strength * near - 1));
    }
}
