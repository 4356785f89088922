#include "content/buildings/Roofs.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/depot/Pieces.h"

namespace {

// Its front looks east onto the entry lane: z here is east in the yard, and x south.
const mat4 Place = Shifted({-40.6f, 0, -30.5f}) * Turned(90, {0, 1, 0});
constexpr float Width = 17.8f, Depth = 11.8f, Thick = 0.2f;
constexpr float DoorWidth = 2.9f, DoorHeight = 2.5f;
constexpr float Front = Depth / 2, Side = Width / 2;

struct Hall {
    float height;
    float sill, lintel;  // of its windows
    uint32_t plaster, base;
};

// Large windows between posts, in a wall that looks along z; `door` leaves the middle open.
void AddWindowWall(
    Shape& solid, Shape& glass, const Hall& hall, float length, int fields, bool door) {
    constexpr float PostWidth = 0.4f, Frame = 0.07f;
    const float width = length / fields, in = -Thick / 2;
    const auto besideDoor = [&](float height, float thick) {
        const float part = (length - (door ? DoorWidth : 0)) / 2;
        for (int side : {-1, 1})
            solid.Box({side * (length - part) / 2, height / 2, in}, {part, height, thick}, 0.02f);
    };
    solid.look = {hall.plaster, 0.9f};
    besideDoor(hall.sill, Thick);
    solid.Box({0, (hall.lintel + hall.height) / 2, in}, {length, hall.height - hall.lintel, Thick},
        0.02f);
    for (int i = 0; i <= fields; ++i) {
        const float x = (i - fields / 2.0f) * width;
        if (door && std::abs(x) < DoorWidth / 2) continue;
        solid.Box({x, hall.height / 2, in}, {PostWidth, hall.height, Thick + 0.1f}, 0.03f);
    }
    solid.look = {hall.base, 0.88f};
    besideDoor(hall.sill * 0.7f, Thick + 0.06f);

    for (int i = 0; i < fields; ++i) {
        const float x = (i + 0.5f - fields / 2.0f) * width;
        if (door && std::abs(x) < DoorWidth / 2) continue;
        const float3 middle{x, (hall.sill + hall.lintel) / 2, in};
        const float2 size{width - PostWidth, hall.lintel - hall.sill};
        solid.look = {palette::PlasterTrim, 0.6f};
        solid.Box({x, hall.sill, in}, {size.x, 0.08f, Thick + 0.16f}, 0.02f);
        solid.Box(middle, {Frame, size.y, Frame}, 0.01f);
        solid.Box(middle + float3(0, size.y * 0.22f, 0), {size.x, Frame, Frame}, 0.01f);
        glass.look = {.colour = 0x10161C, .roughness = 0.04f, .alpha = 0.3f};
        glass.Box(middle, {size.x, size.y, 0.02f}, 0.002f);
    }
}

// Open to the yard on three sides. The clerks' rooms lie at the back.
struct Building {
    Shape solid, glass;

    explicit Building(const Hall& hall) {
        solid.at = glass.at = Place;
        const auto wall = [&](float heading, float fromMiddle, float length, int fields,
                              bool door) {
            const mat4 on = OnWall(heading, fromMiddle);
            const auto solidOn = solid.Move(on), glassOn = glass.Move(on);
            AddWindowWall(solid, glass, hall, length, fields, door);
        };
        wall(0, Front, Width, 7, true);
        wall(90, Side, Depth - 2 * Thick, 4, false);
        wall(-90, Side, Depth - 2 * Thick, 4, false);

        solid.look = {hall.plaster, 0.9f};
        solid.Box({0, hall.height / 2, -Front + Thick / 2}, {Width, hall.height, Thick}, 0.03f);
        // Behind the counter: with its corners alone it would miss the light of the lamps.
        solid.Sheet(12, 3, [&](float u, float v) {
            return float3((u - 0.5f) * (Width - 2 * Thick), v * hall.height, 0.01f + Thick - Front);
        });
        solid.look = {hall.base, 0.88f};
        solid.Box({0, 0.35f, -Front + Thick / 2}, {Width + 0.06f, 0.7f, Thick + 0.06f});
        for (int i = 0; i < 6; ++i) {
            const auto on = solid.Move(OnWall(180, Front) * Shifted({(i - 2.5f) * 2.8f, 1.9f, 0}));
            AddWindow(solid, {1.7f, 1.3f}, uint32_t(20 + i + hall.height * 10));
        }
        solid.look = {palette::PlasterTrim, 0.9f};
        solid.Box({0, hall.height - 0.05f, 0}, {Width - 0.3f, 0.1f, Depth - 0.3f});
    }

    MeshData Finished() const { return WithParts("", {&solid, &glass}); }
};

// Over the footpath before the door.
void AddPorch(Shape& shape, float height, float length) {
    constexpr float Reach = 2.5f;
    shape.look = {palette::Navy, 0.4f};
    for (int i = 0; i < 4; ++i) {
        const float x = length * (i / 3.0f - 0.5f) * 0.94f;
        shape.Limb(
            {x, 0.1f, Front + Reach - 0.2f}, {x, height, Front + Reach - 0.2f}, 0.06f, 0.05f, 8, 1);
    }
    shape.look = {0xCDD2D6, 0.45f, 0.2f};
    shape.Box({0, height + 0.1f, Front + Reach / 2}, {length, 0.1f, Reach}, 0.03f);
    shape.look = {palette::Navy, 0.4f};
    shape.Box({0, height + 0.12f, Front + Reach}, {length + 0.1f, 0.26f, 0.08f}, 0.03f);
    shape.look = {palette::TubeLight, 0.4f, 0, 0.9f};
    for (float x : {-0.3f, 0.0f, 0.3f})
        shape.Box({x * length, height + 0.02f, Front + Reach * 0.6f}, {1.5f, 0.05f, 0.1f}, 0.015f);
}

}  // namespace

MeshData MakeFirstOffice() {
    constexpr float Height = 3.3f, Rise = 1.7f;
    Building office({Height, 0.9f, 2.5f, 0xD9CDB2, 0x9A8A70});
    Shape& shape = office.solid;
    for (const float end : {-90.0f, 90.0f}) {
        const auto gable = shape.Move(OnWall(end, Side - 0.03f) * Shifted({0, Height - 0.05f, 0}));
        AddGable(shape, Depth, Rise * 0.95f, 0xCBBE9F);
    }
    const auto up = shape.Move(Shifted({0, Height, 0}));
    AddSheetRoof(shape, {Width + 1.2f, Depth + 1.8f, Rise, 0x9BA3A4, 3}, 0.3f);
    return office.Finished();
}

MeshData MakeCityTerminal() {
    constexpr float Height = 3.7f;
    Building terminal({Height, 0.7f, 2.9f, palette::Plaster, palette::PlasterBase});
    Shape& shape = terminal.solid;
    AddPorch(shape, 2.95f, 10);
    const auto up = shape.Move(Shifted({0, Height, 0}));
    AddHipRoof(shape, {Width + 2, Depth + 2, 2.6f}, Width - Depth);
    return terminal.Finished();
}

MeshData MakeGrandTerminal() {
    constexpr float Height = 4.8f;
    Building terminal({Height, 0.45f, 3.9f, palette::PlasterTrim, palette::PlasterBase});
    Shape& shape = terminal.solid;
    AddPorch(shape, 3.3f, Width);
    const auto up = shape.Move(Shifted({0, Height + 0.1f, 0}));
    AddJogloRoof(shape, Width, Depth);
    return terminal.Finished();
}

MeshData MakeLounge() {
    Shape shape;
    shape.at = Place;
    shape.look = {0xCFC6B4, 0.35f};
    shape.Sheet(12, 18, [](float u, float v) {
        return float3((v - 0.5f) * (Width - 0.1f), 0.04f, (u - 0.5f) * (Depth - 0.1f));
    });

    // Three rows of seats, which look at the counter. Two blocks leave an aisle to the door.
    constexpr int SeatsInBlock = 9;
    constexpr float BlockLength = 5.5f, SeatWidth = BlockLength / SeatsInBlock;
    for (float row : {2.3f, 3.8f, 5.3f}) {
        for (float block : {-7.7f, 2.2f}) {
            for (int i = 0; i < SeatsInBlock; ++i) {
                const float x = block + (i + 0.5f) * SeatWidth;
                shape.look = {i % 3 ? palette::Navy : palette::Teal, 0.5f};
                shape.Box({x, 0.46f, row}, {SeatWidth - 0.08f, 0.06f, 0.44f});
                shape.Box({x, 0.74f, row + 0.24f}, {SeatWidth - 0.08f, 0.46f, 0.05f});
            }
            shape.look = {palette::Chrome, 0.3f, 1};
            const float middle = block + BlockLength / 2;
            shape.Box({middle, 0.38f, row}, {BlockLength, 0.06f, 0.06f}, 0.01f);
            for (float x : {-2.3f, 0.0f, 2.3f})
                shape.Box({middle + x, 0.2f, row}, {0.06f, 0.4f, 0.4f}, 0.01f);
        }
    }
    // The ticket counter, with a window for each clerk.
    constexpr float Counter = -2.6f;
    shape.look = {palette::Wood, 0.5f};
    for (int i = 0; i < 6; ++i)
        shape.Box({(i - 2.5f) * 2, 0.55f, Counter}, {2, 1.1f, 0.6f}, 0.01f);
    shape.look = {palette::Dark, 0.4f};
    shape.Box({0, 2.45f, Counter}, {7.6f, 1.3f, 0.1f});
    shape.look = {palette::Navy, 0.4f};
    shape.Box({0, 1.77f, Counter}, {12, 0.08f, 0.3f}, 0.02f);
    for (int i = 0; i < 7; ++i)
        shape.Box({(i - 3) * 2.0f, 1.45f, Counter}, {0.08f, 0.7f, 0.08f}, 0.02f);
    shape.look = {palette::TubeLight, 0.4f, 0, 0.9f};
    for (int i = 0; i < 6; ++i)
        shape.Box({(i % 3 - 1) * 5.0f, 3.12f, i / 3 * 3.4f}, {1.6f, 0.06f, 0.12f}, 0.015f);
    return std::move(shape.mesh);
}

MeshData MakeDoorLeaf() {
    constexpr float LeafWidth = DoorWidth / 2, Frame = 0.07f;
    Shape frame, pane;
    frame.look = {palette::Steel, 0.4f};
    for (int side : {-1, 1}) {
        frame.Box(
            {0, DoorHeight / 2, side * (LeafWidth - Frame) / 2}, {0.05f, DoorHeight, Frame}, 0.01f);
        frame.Box({0, DoorHeight / 2 + side * (DoorHeight - Frame) / 2, 0},
            {0.05f, Frame, LeafWidth}, 0.01f);
    }
    pane.look = {.colour = 0x10161C, .roughness = 0.04f, .alpha = 0.45f};
    pane.Box({0, DoorHeight / 2, 0}, {0.02f, DoorHeight - Frame, LeafWidth - Frame}, 0.002f);
    return WithParts("", {&frame, &pane});
}

MeshData MakeShowcase() {
    constexpr float Height = 2.1f, ShelfDepth = 0.36f, Wall = 0.05f;
    Shape shape;
    shape.look = {0x6B4A30, 0.5f};
    shape.Box({0, 0.25f, ShelfDepth / 2}, {ShowcaseWidth, 0.5f, ShelfDepth}, 0.02f);
    shape.Box(
        {0, Height, ShelfDepth / 2}, {ShowcaseWidth + 0.06f, 0.08f, ShelfDepth + 0.06f}, 0.02f);
    for (int side : {-1, 1}) {
        shape.Box({side * (ShowcaseWidth - Wall) / 2, Height / 2, ShelfDepth / 2},
            {Wall, Height, ShelfDepth}, 0.01f);
    }
    shape.look = {palette::Cream, 0.8f};
    shape.Box({0, Height / 2, 0.01f}, {ShowcaseWidth - Wall, Height, 0.02f}, 0.002f);
    for (const float board : ShowcaseBoards) {
        shape.look = {palette::Wood, 0.45f};
        shape.Box({0, board - 0.015f, ShelfDepth / 2},
            {ShowcaseWidth - 2 * Wall, 0.03f, ShelfDepth}, 0.005f);
        shape.look = {palette::TubeLight, 0.4f, 0, 0.7f};
        shape.Box({0, board + 0.41f, 0.03f}, {ShowcaseWidth - 4 * Wall, 0.02f, 0.02f}, 0.004f);
    }
    return std::move(shape.mesh);
}
