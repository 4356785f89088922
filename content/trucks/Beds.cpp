#include "content/trucks/TruckPaint.h"
#include "content/trucks/TruckParts.h"

namespace {

using namespace looks;

// One bed from the floor up. Its walls stand inside its outline; all that is painted takes its part
// of the livery at the end.
class BedBuilder {
public:
    BedBuilder(const Bed& bed, Detail detail, TruckParts& parts)
        : bed(bed), near(detail == Detail::Near), tips(near && bed.kind == BedKind::Tipper),
          paint(tips ? parts.tub : parts.paint), solid(tips ? parts.tubSolid : parts.solid),
          cover(near ? parts.cover : parts.paint), gate(tips ? parts.gate : parts.paint),
          gateSolid(tips ? parts.gateSolid : parts.solid), first(paint.mesh.positions.size()) {}

    void Pickup();
    void Box();
    void Stakes();
    void DropSides();
    void Walls();
    void Tipper();
    void Afar();
    void TakeLivery() {
        TakeLivery(paint, first);
        if (near) TakeLivery(cover, 0);
        if (tips) TakeLivery(gate, 0);
    }

private:
    // From far away nobody sees a bevel.
    float Bevel(float of) const { return near ? of : 0; }
    // It ends inside the walls, or it would flicker through them.
    void Floor(const Look& look, float thick) {
        constexpr float Inset = 0.012f;
        solid.look = look;
        solid.Box({0, bed.floor - thick / 2, bed.Middle()},
            {2 * (bed.halfWidth - Inset), thick, bed.Length() - 2 * Inset}, Bevel(0.015f));
    }
    // A tall tail is painted as high as the picture is wide, and plain above.
    float PictureHeight() const {
        constexpr float Shape = 0.66f;
        return std::min(bed.walls, 2 * bed.halfWidth * Shape);
    }
    void Boards(float gap);
    // A wall on each side, from one height above the floor to another.
    void Sides(Shape& shape, float low, float high, float thick, float front, float back) {
        for (const int side : BothSidesOf) {
            shape.Box({side * (bed.halfWidth - thick / 2), bed.floor + (low + high) / 2,
                          (front + back) / 2},
                {thick, high - low, front - back}, Bevel(0.012f));
        }
    }
    void End(Shape& shape, float z, float low, float high, float thick) {
        const float inwards = z > bed.Middle() ? -thick / 2 : thick / 2;
        shape.Box({0, bed.floor + (low + high) / 2, z + inwards},
            {2 * bed.halfWidth, high - low, thick}, Bevel(0.012f));
    }
    // Upright bars along both sides, outside of the wall.
    void Posts(Shape& shape, int count, float low, float high, float2 size, float out = 0) {
        for (int i = 0; i < count; ++i) {
            const float z = std::lerp(
                bed.front - size.y / 2, bed.back + size.y / 2, i / (count - 1.0f));
            for (const int side : BothSidesOf)
                shape.Box(
                    {side * (bed.halfWidth + out - size.x / 2), bed.floor + (low + high) / 2, z},
                    {size.x, high - low, size.y}, Bevel(0.01f));
        }
    }

    const Bed& bed;
    const bool near, tips;
    void TakeLivery(Shape& shape, size_t from) const;
    Shape &paint, &solid, &cover, &gate, &gateSolid;
    const size_t first;
};

void BedBuilder::Boards(float gap) {
    if (!near) return;
    solid.look = Gap;
    for (float x = -bed.halfWidth + 0.2f; x < bed.halfWidth - 0.1f; x += 0.2f)
        solid.Box({x, bed.floor + 0.001f, bed.Middle()}, {gap, 0.004f, bed.Length() - 0.1f}, 0);
}

void BedBuilder::Pickup() {
    constexpr float Thick = 0.045f;
    Floor({.colour = 0x4A4E54, .roughness = 0.6f}, 0.05f);
    Sides(paint, -0.14f, bed.walls, Thick, bed.front, bed.back);
    End(paint, bed.back, -0.14f, bed.walls - 0.02f, Thick);
    End(paint, bed.front, -0.1f, bed.walls + 0.03f, Thick);
    solid.look = {.colour = 0x33373C, .roughness = 0.5f};
    Sides(solid, bed.walls, bed.walls + 0.022f, Thick + 0.012f, bed.front, bed.back);
    if (!near) return;
    // Ribs in the floor, hooks for ropes, and a frame behind the window.
    for (float x = -0.6f; x < 0.65f; x += 0.15f)
        solid.Box(
            {x, bed.floor + 0.004f, bed.Middle()}, {0.05f, 0.01f, bed.Length() - 0.12f}, 0.004f);
    solid.look = Black;
    for (float z = bed.back + 0.25f; z < bed.front; z += 0.42f) {
        for (const int side : BothSidesOf)
            solid.Box({side * (bed.halfWidth + 0.012f), bed.floor + 0.12f, z},
                {0.022f, 0.022f, 0.05f}, 0.006f);
    }
    for (const int side : BothSidesOf) {
        solid.Pipe({{side * 0.72f, bed.floor + 0.3f, bed.front - 0.03f},
                       {side * 0.66f, bed.floor + 0.93f, bed.front - 0.03f},
                       {0, bed.floor + 0.95f, bed.front - 0.03f}},
            0.017f, 6);
    }
    for (const float height : {0.62f, 0.78f})
        solid.Pipe({{-0.69f, bed.floor + height, bed.front - 0.03f},
                       {0.69f, bed.floor + height, bed.front - 0.03f}},
            0.011f, 5);
}

// Closed all round, with two doors at the back.
void BedBuilder::Box() {
    constexpr float Thick = 0.05f;
    Floor(Frame, 0.12f);
    End(paint, bed.front, 0, bed.walls, Thick);
    End(paint, bed.back, 0, PictureHeight(), Thick);
    End(paint, bed.back, PictureHeight() + 0.004f, bed.walls, Thick);
    // Cargo comes from the right.
    for (const int side : BothSidesOf) {
        (side > 0 ? cover : paint)
            .Box({side * (bed.halfWidth - Thick / 2), bed.floor + bed.walls / 2, bed.Middle()},
                {Thick, bed.walls, bed.Length()}, Bevel(0.012f));
    }
    cover.Box({0, bed.floor + bed.walls + 0.02f, bed.Middle()},
        {2 * bed.halfWidth, 0.05f, bed.Length()}, Bevel(0.02f));

    solid.look = Steel;
    const float high = bed.floor + bed.walls;
    for (const int side : BothSidesOf) {
        for (const float z : {bed.front, bed.back})
            solid.Box({side * bed.halfWidth, (bed.floor + high) / 2, z},
                {0.06f, bed.walls + 0.06f, 0.06f}, Bevel(0.015f));
        for (const float height : {bed.floor, high + 0.02f})
            solid.Box({side * bed.halfWidth, height, bed.Middle()}, {0.06f, 0.07f, bed.Length()},
                Bevel(0.015f));
    }
    for (const float z : {bed.front, bed.back}) {
        for (const float height : {bed.floor, high + 0.02f})
            solid.Box({0, height, z}, {2 * bed.halfWidth, 0.07f, 0.06f}, Bevel(0.015f));
    }
    if (!near) return;
    solid.look = Gap;
    solid.Box(
        {0, bed.floor + bed.walls / 2, bed.back - 0.002f}, {0.012f, bed.walls - 0.08f, 0.008f}, 0);
    for (const int side : BothSidesOf) {
        solid.look = Steel;
        for (const float x : {0.12f, 0.5f}) {
            solid.Pipe({{side * x, bed.floor + 0.03f, bed.back - 0.03f},
                           {side * x, high - 0.03f, bed.back - 0.03f}},
                0.013f, 6);
            solid.Box(
                {side * x, bed.floor + 0.75f, bed.back - 0.03f}, {0.05f, 0.09f, 0.04f}, 0.01f);
        }
        solid.Pipe({{side * 0.12f, bed.floor + 0.75f, bed.back - 0.05f},
                       {side * 0.34f, bed.floor + 0.72f, bed.back - 0.05f}},
            0.011f, 6);
        solid.look = Black;
        for (const float share : {0.12f, 0.5f, 0.88f})
            solid.Box(
                {side * (bed.halfWidth - 0.07f), bed.floor + share * bed.walls, bed.back - 0.02f},
                {0.14f, 0.05f, 0.03f}, 0.01f);
    }
}

// Painted boards all round: closed below, with slats above.
void BedBuilder::Stakes() {
    constexpr float Thick = 0.035f, Closed = 0.62f;
    Floor(Wood, 0.07f);
    Boards(0.012f);
    constexpr int Low = 3;
    for (int board = 0; board < Low; ++board) {
        Sides(paint, board * Closed / Low, (board + 1) * Closed / Low, Thick, bed.front, bed.back);
    }
    const float slats[][2] = {
        {0.70f, 0.83f}, {0.91f, 1.04f}, {bed.walls - 0.10f, bed.walls + 0.02f}};
    for (const auto& [from, to] : slats)
        Sides(paint, from, to, Thick, bed.front, bed.back);
    // The tail is the truck's face for all who follow: one wide board to paint on.
    End(paint, bed.back, 0.01f, bed.walls + 0.02f, Thick);
    End(paint, bed.front, 0, bed.walls + 0.34f, Thick);

    solid.look = {.colour = 0x7E2B20, .roughness = 0.6f};
    Posts(solid, 6, -0.06f, bed.walls + 0.03f, {0.05f, 0.07f}, 0.03f);
    solid.look = {.colour = 0xE0A83A, .roughness = 0.5f};
    Sides(solid, bed.walls + 0.02f, bed.walls + 0.06f, 0.07f, bed.front + 0.01f, bed.back - 0.01f);
    End(solid, bed.back - 0.015f, bed.walls + 0.02f, bed.walls + 0.06f, 0.07f);
    solid.look = Steel;
    End(solid, bed.back - 0.02f, -0.06f, 0.02f, 0.05f);
    if (!near) return;
    for (const int side : BothSidesOf) {  // hinges and chains of the tail
        solid.Box(
            {side * 0.62f, bed.floor + 0.02f, bed.back - 0.025f}, {0.06f, 0.16f, 0.03f}, 0.01f);
        solid.Box({side * (bed.halfWidth - 0.02f), bed.floor + 0.95f, bed.back - 0.02f},
            {0.09f, 0.05f, 0.05f}, 0.01f);
    }
    // Where the driver's mate keeps ropes and a crate, over the cab.
    solid.look = {.colour = 0xE0A83A, .roughness = 0.5f};
    End(solid, bed.front + 0.01f, bed.walls + 0.34f, bed.walls + 0.39f, 0.07f);
}

void BedBuilder::DropSides() {
    constexpr float Thick = 0.035f;
    const int pieces = bed.Length() > 8 ? 5 : 3;
    Floor({.colour = 0x8A6A48, .roughness = 0.85f}, 0.09f);
    Boards(0.01f);
    Sides(paint, 0.01f, bed.walls, Thick, bed.front, bed.back);
    End(paint, bed.back, 0.01f, bed.walls, Thick);
    End(paint, bed.front, 0, bed.walls + 0.55f, 0.05f);
    solid.look = Steel;
    Posts(solid, pieces + 1, -0.08f, bed.walls + 0.03f, {0.055f, 0.08f}, 0.012f);
    solid.look = Frame;
    Sides(solid, -0.13f, -0.01f, 0.06f, bed.front, bed.back);
    if (!near) return;
    solid.look = Black;
    for (int piece = 0; piece < pieces; ++piece) {
        for (const float share : {0.22f, 0.78f}) {
            const float z = bed.front - bed.Length() * (piece + share) / pieces;
            for (const int side : BothSidesOf)
                solid.Box({side * (bed.halfWidth + 0.005f), bed.floor + 0.03f, z},
                    {0.03f, 0.12f, 0.05f}, 0.008f);
        }
    }
}

// Steel walls as high as a man, stiffened by ribs.
void BedBuilder::Walls() {
    constexpr float Thick = 0.05f;
    Floor({.colour = 0x5A5D61, .roughness = 0.7f, .metal = 0.3f}, 0.1f);
    Sides(paint, 0, bed.walls, Thick, bed.front, bed.back);
    End(paint, bed.back, 0.01f, bed.walls, Thick);
    End(paint, bed.front, 0, bed.walls + 0.25f, Thick);
    Posts(paint, 12, -0.05f, bed.walls, {0.05f, 0.085f}, 0.045f);
    solid.look = {.colour = 0xE0A83A, .roughness = 0.5f};
    Sides(solid, bed.walls, bed.walls + 0.07f, 0.1f, bed.front + 0.02f, bed.back - 0.02f);
    End(solid, bed.back - 0.02f, bed.walls, bed.walls + 0.07f, 0.1f);
    if (!near) return;
    solid.look = Steel;
    for (const int side : BothSidesOf) {
        for (const float height : {0.25f, 0.8f, 1.3f})
            solid.Box({side * (bed.halfWidth - 0.06f), bed.floor + height, bed.back - 0.03f},
                {0.2f, 0.05f, 0.04f}, 0.01f);
    }
}

// A tub that leans out, with a lip over the cab. It rests on a frame of its own.
void BedBuilder::Tipper() {
    constexpr float Thick = 0.06f;
    Floor({.colour = 0x6A6258, .roughness = 0.75f, .metal = 0.2f}, 0.08f);
    Sides(paint, 0, bed.walls, Thick, bed.front, bed.back);
    End(paint, bed.front, 0, bed.walls + 0.35f, Thick);
    End(gate, bed.back, 0.02f, bed.walls - 0.08f, Thick);
    Posts(paint, 7, -0.04f, bed.walls - 0.04f, {0.06f, 0.11f}, 0.055f);
    Sides(paint, bed.walls - 0.02f, bed.walls + 0.08f, 0.13f, bed.front, bed.back);
    paint.Box({0, bed.floor + bed.walls + 0.37f, bed.front + 0.38f},
        {2 * bed.halfWidth - 0.08f, 0.05f, 0.85f}, Bevel(0.015f));
    solid.look = Frame;
    for (const int side : BothSidesOf)
        solid.Box({side * 0.42f, bed.floor - 0.16f, bed.Middle()},
            {0.1f, 0.16f, bed.Length() - 0.1f}, Bevel(0.015f));
    if (!near) return;
    solid.look = Steel;
    for (const int side : BothSidesOf) {
        solid.Pipe(
            {{side * (bed.halfWidth + 0.02f), bed.floor + bed.walls - 0.02f, bed.back - 0.03f},
                {side * (bed.halfWidth + 0.02f), bed.floor + 0.1f, bed.back - 0.03f}},
            0.022f, 6);
        gateSolid.look = Steel;
        for (float x : {0.35f, 0.8f})
            gateSolid.Box({side * x, bed.floor + 0.62f * bed.walls, bed.back - 0.02f},
                {0.07f, 0.5f * bed.walls, 0.04f}, 0.01f);
    }
}

void BedBuilder::Afar() {
    const float high = bed.walls + (bed.kind == BedKind::Box ? 0.05f : 0);
    paint.Box({0, bed.floor + high / 2, bed.Middle()}, {2 * bed.halfWidth, high, bed.Length()}, 0);
    solid.look = Frame;
    solid.Box({0, bed.floor - 0.1f, bed.Middle()}, {1.2f, 0.2f, bed.Length()}, 0);
}

// What faces inwards, forwards or up is plain.
void BedBuilder::TakeLivery(Shape& shape, size_t from) const {
    // Low walls show only the lower part of a picture, not all of it pressed flat.
    const float shown = bed.LowWalls() ? 0.6f : 1;
    for (size_t i = from; i < shape.mesh.positions.size(); ++i) {
        const float3 place = shape.mesh.positions[i], normal = shape.mesh.normals[i];
        const float up = shown * Clamp01((place.y - bed.floor) / bed.walls);
        const bool outwards = std::abs(place.x) > bed.halfWidth - 0.03f;
        float2& uv = shape.mesh.uvs[i];
        if (outwards && normal.x * place.x > 0.5f)
            uv = painted::BedSide(
                place.x > 0 ? 1 : -1, Clamp01((bed.front - place.z) / bed.Length()), up);
        else if (const float onTail = (place.y - bed.floor) / PictureHeight();
                 normal.z < -0.5f && place.z < bed.back + 0.02f &&
                 (bed.kind != BedKind::Box || onTail < 1.001f))
            uv = painted::Tail(Clamp01(0.5f + place.x / bed.halfWidth / 2),
                bed.LowWalls() ? up * 0.45f : Clamp01(onTail));
        else
            uv = painted::Plain();
    }
}

}  // namespace

void AddBed(const Bed& bed, Detail detail, TruckParts& parts) {
    BedBuilder builder(bed, detail, parts);
    if (detail == Detail::Far) {
        builder.Afar();
    } else {
        switch (bed.kind) {
        case BedKind::Pickup: builder.Pickup(); break;
        case BedKind::Box: builder.Box(); break;
        case BedKind::Stakes: builder.Stakes(); break;
        case BedKind::DropSides: builder.DropSides(); break;
        case BedKind::Walls: builder.Walls(); break;
        case BedKind::Tipper: builder.Tipper(); break;
        }
    }
    builder.TakeLivery();
}

TipperJoints JointsOf(const Bed& bed) {
    return {.hinge = {0, bed.floor - 0.2f, bed.back + 0.25f},
        .gate = {0, bed.floor + bed.walls - 0.08f, bed.back},
        .ramFoot = {0, bed.floor - 0.5f, bed.front - 1.5f},
        .ramHead = {0, bed.floor - 0.06f, bed.front - 0.5f}};
}
