#include "content/trains/CabDesk.h"
#include "content/trains/Cars.h"
#include "content/trains/Trains.h"

// A diesel locomotive: a cab between a short hood, over which the driver looks, and the long one
// with the engine. One can walk around both.

namespace {

constexpr uint32_t Red = 0xB2332B, Cream = palette::Cream, Gold = palette::Gold, Grey = 0x3A3D40;
constexpr float Deck = 1.5f, DeckHalf = 1.4f;
constexpr float CabFrom = 2.7f, CabTo = 4.85f, CabHalf = 1.4f, CabEave = 3.36f, CabTop = 3.68f;
constexpr float Sill = 2.42f, Lintel = 3.25f;  // of the cab's windows
constexpr CarFrame Frame{
    .length = DieselLength, .bogies = 4.3f, .floor = Deck, .halfWidth = DeckHalf};

// A hood with rounded upper edges, from z to z.
struct Hood {
    float from, to, halfWidth, top;
};
void AddHood(Shape& shape, const Hood& hood, bool near) {
    constexpr float Line = 2.05f, Edge = 0.28f;
    const float length = hood.to - hood.from, middle = (hood.from + hood.to) / 2;
    const auto body = [&](uint32_t colour, float low, float high) {
        shape.look = {colour, 0.35f};
        shape.Box({0, (low + high) / 2, middle}, {2 * hood.halfWidth, high - low, length},
            near ? 0.03f : 0);
    };
    body(Red, Deck, hood.top - Edge);
    // The upper edges lean inwards.
    const float x = hood.halfWidth, in = x - Edge, y = hood.top - Edge;
    shape.look = {Red, 0.35f};
    for (const float side : {-1.0f, 1.0f}) {
        const float a = side > 0 ? hood.from : hood.to, b = side > 0 ? hood.to : hood.from;
        shape.Quad(
            {side * x, y, a}, {side * in, hood.top, a}, {side * in, hood.top, b}, {side * x, y, b});
    }
    shape.look = {Varied(Red, -0.12f), 0.5f};
    shape.Quad({-in, hood.top, hood.from}, {-in, hood.top, hood.to}, {in, hood.top, hood.to},
        {in, hood.top, hood.from});
    shape.look = {Red, 0.35f};
    for (const float z : {hood.from, hood.to}) {
        const float s = z == hood.to ? -1.0f : 1.0f;
        shape.Quad({-s * x, y, z}, {-s * in, hood.top, z}, {s * in, hood.top, z}, {s * x, y, z});
    }
    // A cream band with a thin line of gold above it runs round both hoods and the cab.
    const auto band = [&](uint32_t colour, float low, float high, float out) {
        shape.look = {colour, 0.35f};
        shape.Box({0, (low + high) / 2, middle},
            {2 * (hood.halfWidth + out), high - low, length + 2 * out}, 0);
    };
    band(Cream, Line - 0.2f, Line + 0.16f, 0.008f);
    band(Gold, Line + 0.2f, Line + 0.24f, 0.009f);
}

void AddDoorsAndGrilles(Shape& shape, const Hood& hood) {
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * (hood.halfWidth + 0.012f);
        for (float z = hood.from + 0.55f; z < hood.to - 0.3f; z += 0.82f) {
            shape.look = {Varied(Red, -0.35f), 0.6f};
            shape.Box({x, 2.28f, z + 0.41f}, {0.012f, 1.3f, 0.018f}, 0);
            shape.look = {palette::Chrome, 0.35f, 0.8f};
            shape.Box({x + side * 0.012f, 2.48f, z + 0.3f}, {0.03f, 0.14f, 0.03f}, 0.008f);
        }
        // Air for the radiator, at the end, and for the engine.
        for (const float2 part : {float2(hood.from + 0.25f, 1.5f), float2(hood.to - 2.1f, 1.1f)}) {
            shape.look = {Grey, 0.8f};
            shape.Box({x, 2.72f, part.x + part.y / 2}, {0.03f, 0.5f, part.y}, 0.008f);
            for (float up = 2.52f; up < 2.95f; up += 0.09f) {
                shape.look = {Varied(Red, -0.2f), 0.6f};
                shape.Box({x + side * 0.012f, up, part.x + part.y / 2}, {0.03f, 0.03f, part.y}, 0);
            }
        }
    }
    shape.look = {Grey, 0.7f};  // fans and the exhaust
    for (const float z : {hood.from + 0.75f, hood.from + 1.95f}) {
        const auto at = shape.Move(Shifted({0, hood.top, z}));
        shape.Lathe(
            {{0.5f, 0}, {0.5f, 0.08f}, {0.44f, 0.09f}, {0.44f, 0.03f}, {0.001f, 0.03f}}, 18);
    }
    const auto at = shape.Move(Shifted(DieselExhaust - float3(0, 0.18f, 0)));
    shape.look = {0x2A2622, 0.8f};
    shape.Box({0, 0.08f, 0}, {0.5f, 0.2f, 0.8f}, 0.04f);
}

// Walls with windows on all sides. Each is a frame of posts, so that one looks out of them.
void AddCab(Shape& shape, bool near) {
    constexpr float Wall = 0.07f, Post = 0.13f;
    const float length = CabTo - CabFrom, middle = (CabFrom + CabTo) / 2;
    const auto wall = [&](float3 centre, float3 size) { shape.Box(centre, size, 0.02f); };
    if (!near) {
        shape.look = {Red, 0.35f};
        shape.Box({0, (Deck + Sill) / 2, middle}, {2 * CabHalf, Sill - Deck, length}, 0);
        shape.look = {palette::Dark, 0.2f};
        shape.Box(
            {0, (Sill + Lintel) / 2, middle}, {2 * CabHalf - 0.03f, Lintel - Sill, length}, 0);
    }
    for (const float side : {-1.0f, 1.0f}) {
        if (near) {
            shape.look = {Red, 0.35f};
            wall({side * (CabHalf - Wall / 2), (Deck + Sill) / 2, middle},
                {Wall, Sill - Deck, length});
            for (const float z : {CabFrom + Post / 2, middle, CabTo - Post / 2})
                wall({side * (CabHalf - Wall / 2), (Sill + Lintel) / 2, z},
                    {Wall, Lintel - Sill, Post});
            // The wall ahead and the one behind: between the hood and the side a window each.
            const float z = side > 0 ? CabTo - Wall / 2 : CabFrom + Wall / 2;
            wall({0, (Deck + Sill) / 2, z}, {2 * CabHalf, Sill - Deck, Wall});
            for (const float x : {-CabHalf + Post / 2, 0.0f, CabHalf - Post / 2})
                wall({x, (Sill + Lintel) / 2, z}, {Post, Lintel - Sill, Wall});
        }
        shape.look = {Cream, 0.35f};
        shape.Box({side * (CabHalf + 0.006f), 2.03f, middle}, {0.02f, 0.36f, length + 0.02f}, 0);
        shape.look = {Gold, 0.35f};
        shape.Box({side * (CabHalf + 0.007f), 2.27f, middle}, {0.02f, 0.04f, length + 0.02f}, 0);
    }
    AddShell(shape,
        {.from = CabFrom - 0.12f,
            .to = CabTo + 0.22f,
            .halfWidth = CabHalf + 0.04f,
            .eave = CabEave,
            .top = CabTop,
            .bands = {{Lintel, Red}},
            .roof = Varied(Red, -0.2f)},
        near);
    if (!near) return;
    // Inside it is painted in a quiet green, up to the ceiling.
    constexpr uint32_t Lining = 0x8C9A8E;
    constexpr float In = 0.015f;
    shape.look = {Lining, 0.8f};
    for (const float side : {-1.0f, 1.0f}) {
        shape.Box({side * (CabHalf - Wall - In / 2), (Deck + Sill) / 2, middle},
            {In, Sill - Deck - 0.02f, length - 2 * Wall}, 0);
        shape.Box(
            {0, (Deck + Sill) / 2, side > 0 ? CabTo - Wall - In / 2 : CabFrom + Wall + In / 2},
            {2 * (CabHalf - Wall), Sill - Deck - 0.02f, In}, 0);
        for (const float z : {CabFrom + Wall + In / 2, CabTo - Wall - In / 2}) {
            for (const float x : {0.0f, side * (CabHalf - Post / 2)})
                shape.Box({x, (Sill + Lintel) / 2, z}, {Post + 0.005f, Lintel - Sill, In}, 0);
        }
    }
    shape.look = {0xC6CDBF, 0.8f, 0, 0.02f};  // the ceiling
    shape.Box({0, Lintel + 0.03f, middle}, {2 * CabHalf, 0.03f, length}, 0);
    for (const float side : {-1.0f, 1.0f}) {
        constexpr float Wide = CabHalf - 1.5f * Post, High = Lintel - Sill - 0.03f;
        const float up = (Sill + Lintel) / 2, deep = length / 2 - 1.5f * Post;
        for (const float z : {CabFrom + Wall, CabTo - Wall}) {
            const auto at = shape.Move(Shifted({side * (Post + Wide) / 2, up, z}));
            AddCabFrame(shape, {Wide, High});
        }
        for (const float end : {-1.0f, 1.0f}) {
            const auto at = shape.Move(
                Shifted({side * (CabHalf - Wall), up, middle + end * (Post + deep) / 2}) *
                Turned(90, {0, 1, 0}));
            AddCabFrame(shape, {deep, High});
        }
    }
    AddSunVisor(shape, {0.7f, Lintel, CabTo - 0.18f});
    AddCabFan(shape, {0.02f, Lintel, CabTo - 0.3f});
    shape.look = {0x4E4A45, 0.9f};
    shape.Box({0, Deck + 0.02f, middle}, {2 * CabHalf, 0.04f, length}, 0);
}

constexpr float3 DeskTop{0.62f, 2.3f, CabTo - 0.36f};

void AddRailings(Shape& shape) {
    constexpr float Up = 0.95f, X = DeckHalf - 0.06f;
    const float half = DieselLength / 2 - CouplerReach;
    shape.look = {Cream, 0.45f};
    for (const float side : {-1.0f, 1.0f}) {
        const auto rail = [&](float from, float to) {
            shape.Pipe({{side * X, Deck + Up, from}, {side * X, Deck + Up, to}}, 0.022f, 5);
            const int posts = std::max(1, int((to - from) / 1.5f));
            for (int i = 0; i <= posts; ++i) {
                const float z = std::lerp(from, to, float(i) / float(posts));
                shape.Box({side * X, Deck + Up / 2, z}, {0.03f, Up, 0.03f}, 0);
            }
        };
        rail(-half + 0.5f, CabFrom - 0.1f);
        rail(CabTo + 0.1f, half - 0.5f);
        for (const float end : {-1.0f, 1.0f}) {  // steps at all four corners
            const float z = end * (half - 0.28f);
            shape.look = {palette::Steel, 0.6f};
            for (const float up : {0.45f, 0.82f, 1.17f})
                shape.Box({side * 1.22f, up, z}, {0.34f, 0.04f, 0.42f}, 0.01f);
            shape.look = {Cream, 0.45f};
            shape.Box({side * X, 1.3f, z + end * 0.26f}, {0.03f, 1.9f, 0.03f}, 0);
        }
    }
}

void AddEnds(Shape& shape, float end, float hood, float top) {
    const float half = DieselLength / 2 - CouplerReach;
    // Yellow and black warn who walks on the track.
    for (int i = 0; i < 9; ++i) {
        shape.look = {i % 2 ? 0x1E1F20 : 0xE3B23Cu, 0.6f};
        shape.Box({(float(i) - 4) * 0.3f, 1.28f, end * (half + 0.01f)}, {0.3f, 0.34f, 0.06f}, 0);
    }
    shape.look = {palette::Steel, 0.6f};
    shape.Box({0, 0.42f, end * (half - 0.02f)}, {2.3f, 0.4f, 0.08f}, 0.02f);
    for (const float x : {-0.2f, 0.2f}) {
        const auto lamp = shape.Move(
            Shifted({x, top - 0.42f, end * hood}) * Turned(end * 90, {1, 0, 0}));
        shape.look = {palette::Chrome, 0.3f, 0.9f};
        shape.Lathe({{0.17f, 0}, {0.17f, 0.07f}, {0.14f, 0.07f}}, 14);
        shape.look = {palette::Headlight, 0.2f, 0, end > 0 ? 1.0f : 0.1f};
        shape.Lathe({{0.145f, 0.05f}, {0.001f, 0.06f}}, 14);
    }
}

constexpr Hood Long{-6.75f, CabFrom, 0.86f, 3.25f}, Short{CabTo, 6.55f, 0.86f, 2.56f};

// All that the driver sees of it: a hatch with its handles, and the horns.
void AddOnShortHood(Shape& shape, const Hood& hood) {
    const float middle = (hood.from + hood.to) / 2;
    shape.look = {Grey, 0.8f};
    shape.Box({0, hood.top, middle}, {0.86f, 0.012f, 1.06f}, 0);
    shape.look = {Varied(Red, -0.06f), 0.4f};
    for (const float side : {-1.0f, 1.0f})
        shape.Box({side * 0.21f, hood.top + 0.012f, middle}, {0.4f, 0.03f, 1.02f}, 0.012f);
    shape.look = {palette::Chrome, 0.3f, 0.8f};
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * 0.1f, up = hood.top + 0.02f;
        shape.Pipe({{x, up, middle - 0.12f}, {x, up + 0.05f, middle - 0.09f},
                       {x, up + 0.05f, middle + 0.09f}, {x, up, middle + 0.12f}},
            0.009f, 5);
        const auto horn = shape.Move(
            Shifted({0.4f + side * 0.06f, hood.top + 0.1f, hood.to - 0.42f - side * 0.05f}) *
            Turned(90, {1, 0, 0}));
        shape.Lathe({{0.001f, -0.3f}, {0.024f, -0.29f}, {0.02f, 0}, {0.034f, 0.1f}, {0.065f, 0.16f},
                        {0.055f, 0.16f}, {0.001f, 0.02f}},
            12);
        shape.Box({0, 0, 0.05f}, {0.02f, 0.03f, 0.1f}, 0);
    }
}

}  // namespace

MeshData MakeDiesel(bool near) {
    Shape shape;
    const float half = DieselLength / 2 - CouplerReach;
    shape.look = {Grey, 0.6f};
    shape.Box({0, Deck - 0.15f, 0}, {2 * DeckHalf, 0.3f, 2 * half}, near ? 0.02f : 0);
    shape.look = {Cream, 0.45f};
    shape.Box({0, Deck - 0.05f, 0}, {2 * DeckHalf + 0.02f, 0.05f, 2 * half + 0.02f}, 0);
    shape.look = {0x33363A, 0.6f};  // fuel, and air for the brakes
    shape.Box({0, 0.82f, 0}, {2.3f, 0.8f, 3.1f}, near ? 0.12f : 0);
    for (const float end : {-1.0f, 1.0f})
        AddBogie(shape, end * Frame.bogies, 3, 1.65f, near);
    AddHood(shape, Long, near);
    AddHood(shape, Short, near);
    AddCab(shape, near);
    AddEnds(shape, 1, Short.to, Short.top + 0.08f);
    AddEnds(shape, -1, -Long.from, Long.top);
    if (!near) return std::move(shape.mesh);
    AddDoorsAndGrilles(shape, Long);
    AddOnShortHood(shape, Short);
    AddRailings(shape);
    AddDesk(shape, DeskTop);
    for (const float x : {-0.72f, 0.72f})
        AddDriversSeat(shape, {x, Deck, CabFrom + 0.75f});
    return std::move(shape.mesh);
}

// Panes in all windows of the cab, for "glass".
MeshData MakeDieselGlass() {
    Shape shape;
    shape.look = {0x1A2226, 0.04f, 0, 0, 0.34f};
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * (CabHalf - 0.03f);
        const float a = side > 0 ? CabFrom : CabTo, b = side > 0 ? CabTo : CabFrom;
        shape.Quad({x, Sill, a}, {x, Lintel, a}, {x, Lintel, b}, {x, Sill, b});
        const float z = side > 0 ? CabTo - 0.03f : CabFrom + 0.03f, half = side * CabHalf;
        shape.Quad({half, Sill, z}, {half, Lintel, z}, {-half, Lintel, z}, {-half, Sill, z});
    }
    return std::move(shape.mesh);
}

std::vector<Ref<MeshRenderer>> AddDieselDesk(Object& model) {
    return AddCabDesk(model, DeskTop);
}
