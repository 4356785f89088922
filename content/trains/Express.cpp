#include "content/trains/CabDesk.h"
#include "content/trains/Cars.h"
#include "content/trains/Trains.h"

// The express locomotive: one smooth body over its whole length, with a cab behind a sloping
// windscreen.

namespace {

constexpr uint32_t Blue = 0x24527E, Cream = palette::Cream, Gold = palette::Gold, Grey = 0x8D9292;
constexpr float Half = ExpressLength / 2 - CouplerReach, HalfWidth = 1.42f;
constexpr float Floor = 1.5f, Sill = 2.42f, Lintel = 3.22f, Eave = 3.34f, Top = 3.82f;
constexpr float CabFrom = Half - 2.5f, CabTo = Half - 0.25f;  // the nose stands out further
constexpr float Leans = 0.42f;                                // the windscreen, at its upper edge
constexpr float3 DeskTop{0.62f, 2.3f, CabTo - 0.4f};

constexpr uint32_t Lining = 0x8C9A8E;

// A beam from below to above, which leans as the windscreen does.
void AddScreenPost(Shape& shape, float x, float width) {
    const float3 foot{x, Sill, CabTo}, head{x, Lintel, CabTo - Leans};
    const float turn = -glm::degrees(std::atan2(Leans, Lintel - Sill));
    const auto at = shape.Move(Shifted((foot + head) / 2.0f) * Turned(turn, {1, 0, 0}));
    const float length = glm::distance(foot, head) + 0.03f;
    shape.Box({0, 0, -0.035f}, {width, length, 0.07f}, 0.012f);
    const Look outside = std::exchange(shape.look, {Lining, 0.8f});
    shape.Box({0, 0, -0.072f}, {width + 0.004f, length, 0.01f}, 0);
    shape.look = outside;
}

void AddCab(Shape& shape, bool near) {
    constexpr float Wall = 0.07f, Post = 0.14f;
    const float length = CabTo - CabFrom, middle = (CabFrom + CabTo) / 2;
    if (!near) {
        shape.look = {palette::Dark, 0.2f};
        shape.Box({0, (Sill + Lintel) / 2, middle - Leans / 2},
            {2 * HalfWidth - 0.04f, Lintel - Sill, length - Leans}, 0);
    }
    shape.look = {Blue, 0.32f};
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * (HalfWidth - Wall / 2);
        shape.Box({x, (0.95f + Sill) / 2, middle}, {Wall, Sill - 0.95f, length}, 0.01f);
        shape.Box({x, (Sill + Lintel) / 2, CabFrom + 0.25f}, {Wall, Lintel - Sill, 0.5f}, 0.01f);
        shape.Box(
            {x, (Sill + Lintel) / 2, CabTo - Leans - 0.2f}, {Wall, Lintel - Sill, Post}, 0.01f);
        AddScreenPost(shape, side * (HalfWidth - Post / 2), Post);
    }
    AddScreenPost(shape, 0, 0.09f);

    // The nose: rounded by three flat sheets, with a band that carries the line of the flanks on.
    const auto nose = [&](uint32_t colour, float low, float high, float out) {
        shape.look = {colour, 0.32f};
        const float z = CabTo + out, ahead = Half + out, inner = 0.85f, outer = HalfWidth + out;
        shape.Quad(
            {inner, low, ahead}, {inner, high, ahead}, {-inner, high, ahead}, {-inner, low, ahead});
        shape.Quad({outer, low, z}, {outer, high, z}, {inner, high, ahead}, {inner, low, ahead});
        shape.Quad(
            {-inner, low, ahead}, {-inner, high, ahead}, {-outer, high, z}, {-outer, low, z});
    };
    nose(Blue, 0.95f, Sill, 0);
    nose(Cream, 1.66f, 2.0f, 0.008f);
    nose(Gold, 2.04f, 2.08f, 0.009f);
    shape.look = {Varied(Blue, -0.1f), 0.4f};  // its upper side, below the windscreen
    shape.Quad({-HalfWidth, Sill, CabTo}, {-0.85f, Sill, Half}, {0.85f, Sill, Half},
        {HalfWidth, Sill, CabTo});
    if (!near) return;

    constexpr float In = 0.015f;
    shape.look = {Lining, 0.8f};
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * (HalfWidth - Wall - In);
        shape.Box({x, (Floor + Sill) / 2, middle}, {In, Sill - Floor, length - 0.05f}, 0);
        shape.Box({x, (Sill + Lintel) / 2, CabFrom + 0.25f}, {In, Lintel - Sill, 0.505f}, 0);
        shape.Box(
            {x, (Sill + Lintel) / 2, CabTo - Leans - 0.2f}, {In, Lintel - Sill, Post + 0.005f}, 0);
    }
    shape.Box({0, (Floor + Lintel) / 2, CabFrom + 0.03f},
        {2 * HalfWidth - 0.16f, Lintel - Floor, 0.04f}, 0);
    shape.Box(
        {0, (Floor + Sill) / 2, CabTo - 0.03f}, {2 * HalfWidth - 0.16f, Sill - Floor, 0.04f}, 0);
    shape.look = {0xC6CDBF, 0.8f, 0, 0.02f};  // the ceiling
    shape.Box(
        {0, Lintel + 0.03f, middle - Leans / 2}, {2 * HalfWidth - 0.1f, 0.03f, length - Leans}, 0);
    const float3 foot{0, Sill, CabTo}, head{0, Lintel, CabTo - Leans};
    for (const float side : {-1.0f, 1.0f}) {
        constexpr float Wide = HalfWidth - Post - 0.045f;
        const auto at = shape.Move(
            Shifted((foot + head) / 2.0f) *
            Turned(-glm::degrees(std::atan2(Leans, Lintel - Sill)), {1, 0, 0}) *
            Shifted({side * (Wide / 2 + 0.045f), 0, -0.06f}));
        AddCabFrame(shape, {Wide, glm::distance(foot, head) - 0.03f});
    }
    AddSunVisor(shape, {0.7f, Lintel, CabTo - Leans - 0.12f});
    AddCabFan(shape, {0.02f, Lintel, CabTo - Leans - 0.22f});
    shape.look = {0x4E4A45, 0.9f};
    shape.Box({0, Floor, middle}, {2 * HalfWidth - 0.1f, 0.04f, length}, 0);
    AddDesk(shape, DeskTop);
    for (const float x : {-0.72f, 0.72f})
        AddDriversSeat(shape, {x, Floor, CabFrom + 0.8f});
}

void AddGrilles(Shape& shape) {
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * (HalfWidth + 0.01f);
        for (const float z : {-6.2f, -3.9f, 1.6f, 3.6f}) {
            shape.look = {0x2E3338, 0.8f};
            shape.Box({x, 2.72f, z}, {0.02f, 0.62f, 1.5f}, 0.008f);
            for (float up = 2.48f; up < 3.0f; up += 0.1f) {
                shape.look = {0x5A6570, 0.6f};
                shape.Box({x + side * 0.012f, up, z}, {0.03f, 0.03f, 1.5f}, 0);
            }
        }
        for (const float z : {-1.6f, -0.1f})  // the engine's room has round windows
        {
            const auto at = shape.Move(Shifted({x, 2.72f, z}) * Turned(-90 * side, {0, 0, 1}));
            shape.look = {palette::Chrome, 0.3f, 0.8f};
            shape.Lathe({{0.27f, 0}, {0.27f, 0.03f}, {0.22f, 0.03f}}, 18);
            shape.look = {palette::Dark, 0.1f};
            shape.Lathe({{0.225f, 0.015f}, {0.001f, 0.015f}}, 18);
        }
        shape.look = {palette::Chrome, 0.35f, 0.8f};  // beside the driver's door
        for (const float z : {CabFrom - 0.1f, CabFrom + 0.62f})
            shape.Box({side * (HalfWidth + 0.05f), 2.0f, z}, {0.03f, 1.5f, 0.03f}, 0);
        shape.look = {palette::Steel, 0.7f};
        for (const float up : {0.5f, 0.8f})
            shape.Box({side * 1.3f, up, CabFrom + 0.26f}, {0.3f, 0.04f, 0.6f}, 0.01f);
    }
    shape.look = {0x6E7374, 0.7f};  // fans on the roof, and the exhaust between them
    for (const float z : {-6.0f, -4.2f, 2.4f}) {
        const auto at = shape.Move(Shifted({0, Top - 0.02f, z}));
        shape.Lathe(
            {{0.62f, 0}, {0.62f, 0.1f}, {0.55f, 0.11f}, {0.55f, 0.04f}, {0.001f, 0.04f}}, 20);
    }
    shape.look = {0x2A2622, 0.8f};
    shape.Box(ExpressExhaust - float3(0, 0.1f, 0), {0.5f, 0.24f, 0.9f}, 0.04f);
}

void AddLamps(Shape& shape, float end) {
    const float z = end > 0 ? Half : -Half;
    shape.look = {0x34383C, 0.6f};  // the beam that carries the coupler, and the plough
    shape.Box({0, 0.86f, end * (Half - 0.1f)}, {2.5f, 0.4f, 0.24f}, 0.03f);
    shape.Box({0, 0.42f, end * (Half - 0.08f)}, {2.2f, 0.4f, 0.08f}, 0.02f);
    shape.look = {0x4B4038, 0.6f};
    shape.Box({0, 0.78f, end * (Half + 0.2f)}, {0.22f, 0.24f, CouplerReach}, 0.05f);
    for (const float x : {-0.62f, 0.62f}) {
        const auto lamp = shape.Move(Shifted({x, 1.42f, z}) * Turned(end * 90, {1, 0, 0}));
        shape.look = {palette::Chrome, 0.3f, 0.9f};
        shape.Lathe({{0.16f, -0.02f}, {0.16f, 0.05f}, {0.13f, 0.05f}}, 16);
        shape.look = {palette::Headlight, 0.2f, 0, end > 0 ? 1.0f : 0.1f};
        shape.Lathe({{0.135f, 0.035f}, {0.001f, 0.045f}}, 16);
    }
}

}  // namespace

MeshData MakeExpress(bool near) {
    Shape shape;
    shape.look = {0x34383C, 0.6f};
    shape.Box({0, 1.02f, 0}, {2.5f, 0.3f, 2 * Half - 0.3f}, near ? 0.02f : 0);
    shape.Box({0, 0.72f, 0}, {2.3f, 0.6f, 3.4f}, near ? 0.12f : 0);
    for (const float end : {-1.0f, 1.0f}) {
        AddBogie(shape, end * 5.3f, 3, 1.7f, near);
        AddLamps(shape, end);
    }
    // The engine's room, and the roof, which reaches over the cab.
    AddShell(shape,
        {.from = -Half,
            .to = CabFrom,
            .halfWidth = HalfWidth,
            .eave = Eave,
            .top = Top,
            .bands = {{0.95f, Blue}, {1.66f, Cream}, {2.0f, Blue}, {2.04f, Gold}, {2.08f, Blue}},
            .roof = Grey},
        near);
    AddShell(shape,
        {.from = CabFrom,
            .to = CabTo - Leans + 0.12f,
            .halfWidth = HalfWidth,
            .eave = Eave,
            .top = Top,
            .bands = {{Lintel, Blue}},
            .roof = Grey},
        near);
    AddCab(shape, near);
    // Along the cab the bands are laid on its walls.
    const float middle = (CabFrom + CabTo) / 2, length = CabTo - CabFrom;
    for (const float side : {-1.0f, 1.0f}) {
        shape.look = {Cream, 0.32f};
        shape.Box({side * (HalfWidth + 0.001f), 1.83f, middle}, {0.014f, 0.34f, length}, 0);
        shape.look = {Gold, 0.32f};
        shape.Box({side * (HalfWidth + 0.002f), 2.06f, middle}, {0.014f, 0.04f, length}, 0);
    }
    if (near) AddGrilles(shape);
    return std::move(shape.mesh);
}

// Panes in the windscreen and in the cab's side windows, for "glass".
MeshData MakeExpressGlass() {
    Shape shape;
    shape.look = {0x1A2226, 0.04f, 0, 0, 0.34f};
    const float x = HalfWidth - 0.03f, z = CabTo - 0.04f, from = CabFrom + 0.5f;
    shape.Quad({x, Sill, z}, {x, Lintel, z - Leans}, {-x, Lintel, z - Leans}, {-x, Sill, z});
    shape.Quad({x, Sill, from}, {x, Lintel, from}, {x, Lintel, z - Leans}, {x, Sill, z});
    shape.Quad({-x, Sill, z}, {-x, Lintel, z - Leans}, {-x, Lintel, from}, {-x, Sill, from});
    return std::move(shape.mesh);
}

std::vector<Ref<MeshRenderer>> AddExpressDesk(Object& model) {
    return AddCabDesk(model, DeskTop);
}
