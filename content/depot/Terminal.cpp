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
    uint32_t plaster, base;
    float2 window;
    uint32_t seed;
};

void AddHallWindows(Shape& shape, const Hall& hall) {
    const float middle = 1.0f + hall.window.y / 2;
    uint32_t seed = hall.seed;
    const auto add = [&](float heading, float fromMiddle, float x) {
        const auto on = shape.Move(OnWall(heading, fromMiddle) * Shifted({x, middle, 0}));
        AddWindow(shape, hall.window, seed++);
    };
    for (float x : {-7.0f, -4.2f, -1.4f, 1.4f, 4.2f, 7.0f}) {
        add(180, Front, x);
        if (std::abs(x) > DoorWidth) add(0, Front, x);
    }
    for (float x : {-3.6f, 0.0f, 3.6f}) {
        add(90, Side, x);
        add(-90, Side, x);
    }
}

// Four walls with a way in.
void AddHall(Shape& shape, const Hall& hall) {
    const float beside = (Width - DoorWidth) / 2;
    const auto walls = [&](float height, float thick, float out) {
        const float up = height / 2, far = Front - thick / 2 + out;
        shape.Box({0, up, -far}, {Width + 2 * out, height, thick}, 0.03f);
        for (int side : {-1, 1}) {
            shape.Box(
                {side * (Side - thick / 2 + out), up, 0}, {thick, height, Depth - 0.02f}, 0.03f);
            shape.Box(
                {side * (Side - beside / 2), up, far}, {beside + 2 * out, height, thick}, 0.03f);
        }
    };
    shape.look = {hall.plaster, 0.9f};
    walls(hall.height, Thick, 0);
    shape.Box({0, (DoorHeight + hall.height) / 2, Front - Thick / 2},
        {DoorWidth, hall.height - DoorHeight, Thick}, 0.02f);
    shape.look = {hall.base, 0.88f};
    walls(0.7f, 0.1f, 0.04f);
    shape.look = {palette::PlasterTrim, 0.9f};
    shape.Box({0, hall.height - 0.05f, 0}, {Width - 0.3f, 0.1f, Depth - 0.3f});
    AddHallWindows(shape, hall);
}

// The triangles under a roof whose ridge runs along x.
void AddGables(Shape& shape, float height, float rise, uint32_t colour) {
    shape.look = {colour, 0.9f};
    for (int side : {-1, 1}) {
        const float x = side * (Side - 0.03f);
        const float3 out{side, 0, 0};
        const uint32_t top = shape.Vertex({{x, height + rise, 0}, out});
        shape.Vertex({{x, height - 0.05f, -Front}, out});
        shape.Vertex({{x, height - 0.05f, Front}, out});
        shape.Triangle(top, top + 1, top + 2);
    }
}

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

void AddPilasters(Shape& shape, float height) {
    shape.look = {palette::PlasterTrim, 0.7f};
    for (int i = 0; i <= 6; ++i) {
        const float x = (i - 3) * 2.8f;
        for (int side : {-1, 1}) {
            if (side > 0 && i == 3) continue;  // the door
            shape.Box({x, height / 2, side * Front}, {0.34f, height, 0.24f}, 0.04f);
        }
    }
    for (float z : {-Front, -1.8f, 1.8f, Front}) {
        for (int side : {-1, 1})
            shape.Box({side * Side, height / 2, z}, {0.24f, height, 0.34f}, 0.04f);
    }
}

}  // namespace

MeshData MakeFirstOffice() {
    constexpr float Height = 3.3f, Rise = 1.7f;
    Shape shape;
    shape.at = Place;
    AddHall(shape, {Height, 0xD9CDB2, 0x9A8A70, {1.6f, 1.2f}, 20});
    AddGables(shape, Height, Rise * 0.92f, 0xCBBE9F);
    const auto up = shape.Move(Shifted({0, Height, 0}));
    AddSheetRoof(shape, {Width + 1.2f, Depth + 1.8f, Rise, 0x9BA3A4, 3}, 0.3f);
    return std::move(shape.mesh);
}

MeshData MakeCityTerminal() {
    constexpr float Height = 3.7f;
    Shape shape;
    shape.at = Place;
    AddHall(shape, {Height, palette::Plaster, palette::PlasterBase, {1.8f, 1.5f}, 40});
    AddPorch(shape, 2.9f, 10);
    const auto up = shape.Move(Shifted({0, Height, 0}));
    AddHipRoof(shape, {Width + 2, Depth + 2, 2.6f}, Width - Depth);
    return std::move(shape.mesh);
}

MeshData MakeGrandTerminal() {
    constexpr float Height = 5;
    Shape shape;
    shape.at = Place;
    AddHall(shape, {Height, palette::Plaster, palette::PlasterBase, {2.0f, 2.6f}, 60});
    AddPilasters(shape, Height);
    AddPorch(shape, 3.3f, Width);
    const auto up = shape.Move(Shifted({0, Height + 0.1f, 0}));
    AddJogloRoof(shape, Width, Depth);
    return std::move(shape.mesh);
}

MeshData MakeLounge() {
    Shape shape;
    shape.at = Place;
    shape.look = {0xCFC6B4, 0.35f};
    shape.Box({0, 0.01f, 0}, {Width - 0.1f, 0.06f, Depth - 0.1f}, 0.01f);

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
    shape.Box({0, 0.55f, Counter}, {12, 1.1f, 0.6f}, 0.03f);
    shape.look = {palette::Navy, 0.4f};
    shape.Box({0, 2.7f, Counter}, {12, 0.5f, 0.3f}, 0.03f);
    for (int i = 0; i < 7; ++i)
        shape.Box({(i - 3) * 2.0f, 1.8f, Counter}, {0.08f, 1.4f, 0.08f}, 0.02f);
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
