/*
 * Works out where each piece of a cargo stands, as numbers only, without touching an object.
 * LayOut sends heaps to HeapUp, which stretches a single piece over the bed; other kinds are
 * scaled to their real size, turned whichever way more fit, shrunk if need be and set out in a
 * centred grid. Slots are stored layer by layer and row by row, and Mirror and Seen reckon a
 * slot's position back from its number alone.
 */
#include "driving/delivery/cargo/CargoLayout.h"

#include <cmath>

namespace {

constexpr float Gap = 0.02f;  // between pieces
constexpr float LayerGap = 0.005f, UnderRoof = 0.03f;

quat Yaw(float degrees) {
    return Euler(0, degrees);
}

Bounds Placed(const Bounds& piece, float3 scale, const quat& turn) {
    return piece.MovedBy(glm::mat4_cast(turn) * glm::scale(mat4(1), scale));
}

// From the middle of the box's underside to the origin of its piece.
float3 ToOrigin(const Bounds& box) {
    return {-box.Centre().x, -box.low.y, -box.Centre().z};
}

int HowMany(float room, float size) {
    // There is one gap fewer than there are pieces, hence the gap added to the room: pieces 0.5
    // wide on 2.1 give 2.12 / 0.52, so 4.
    return int(std::floor((Gap + room) / (size + Gap)));
}

// One heap covers the bed, and when there is too much of it, it stands above the walls.
CargoLayout HeapUp(bool overload, const Bounds& piece, float3 bed, float roof) {
    constexpr float Cover = 0.96f, High = 0.9f, Overloaded = 2.4f;
    constexpr float OverWalls = 0.8f;  // metres; higher it would not stay there
    const float height = std::min(
        {bed.y * (overload ? Overloaded : High), bed.y + OverWalls, roof - UnderRoof});
    const float3 size = piece.Size();
    const bool turned = (size.x > size.z) != (bed.x > bed.z);
    const quat turn = Yaw(turned ? 90 : 0);
    // The scale works before the turn, so the room is given along the piece's own sides.
    const float2 room = turned ? float2(bed.z, bed.x) : float2(bed.x, bed.z);
    CargoLayout layout{.heap = true};
    layout.scale = {Cover * room.x / size.x, height / size.y, Cover * room.y / size.z};
    layout.slots = {{ToOrigin(Placed(piece, layout.scale, turn)), turn}};
    return layout;
}

}  // namespace

int CargoLayout::Mirror(int slot) const {
    // With 3 layers of 6, slot 2 gives 2 + 2 * 6 = 14.
    const int mirrored = slot % perLayer + (layers - 1 - slot / perLayer) * perLayer;
    return heap || mirrored < 0 || mirrored >= int(slots.size()) ? slot : mirrored;
}

bool CargoLayout::Seen(int slot) const {
    const int place = slot % perLayer, column = place % columns, row = place / columns;
    return slot / perLayer == layers - 1 || column == 0 || column == columns - 1 || row == 0 ||
           row == rows - 1;
}

CargoLayout LayOut(
    const CargoKind& kind, bool overload, const Bounds& piece, float3 bed, float roof) {
    if (kind.heap) return HeapUp(overload, piece, bed, roof);

    const float3 made = piece.Size();
    float scale = kind.round
                      ? kind.realSize.y / made.y
                      : std::max(kind.realSize.x, kind.realSize.z) / std::max(made.x, made.z);
    if (overload && !kind.round) scale *= kind.overloadScale;
    float2 size = float2(made.x, made.z) * scale;

    // Lengthwise or across, whichever way more of them find room.
    const int straight = HowMany(bed.x, size.x) * HowMany(bed.z, size.y),
              across = HowMany(bed.x, size.y) * HowMany(bed.z, size.x);
    const quat turn = Yaw(across > straight ? 90 : 0);
    if (across > straight) std::swap(size.x, size.y);
    // What is larger than the bed is made smaller.
    constexpr float Fits = 0.98f;
    // One factor for all sides keeps the shape: a piece 1 wide on a bed 0.5 wide becomes 0.49.
    const float shrink = std::min({1.0f, bed.x * Fits / size.x, bed.z * Fits / size.y,
        (roof - UnderRoof) / (made.y * scale)});
    scale *= shrink;
    size *= shrink;

    const int columns = std::max(1, HowMany(bed.x, size.x)),
              rows = std::max(1, HowMany(bed.z, size.y));
    CargoLayout layout{
        .scale = float3(scale), .columns = columns, .rows = rows, .perLayer = columns * rows};
    const Bounds box = Placed(piece, layout.scale, turn);
    const float room = (roof - UnderRoof) / (box.Size().y + LayerGap);
    // Without a roof the room is infinite, so the kind's own limit must be applied before the cast
    // to int.
    layout.layers = std::max(
        1, int(std::min(room, float(overload ? kind.overloadLayers : kind.layers))));
    const float3 toOrigin = ToOrigin(box);
    // Four columns of 0.5 with their gaps take 2.06, so the first stands at 0.25 - 1.03 = -0.78
    // and the grid is centred on the bed.
    const float2 first = size / 2.0f -
                         (size * float2(columns, rows) + Gap * float2(columns - 1, rows - 1)) /
                             2.0f;
    for (int layer = 0; layer < layout.layers; ++layer) {
        for (int row = 0; row < rows; ++row) {
            for (int column = 0; column < columns; ++column) {
                // Drums and bottles stand as they were put down.
                const quat yaw = Yaw(
                    kind.round ? float((5 * layer + 13 * row + 7 * column) % 6 * 30) : 0);
                const float2 place = first + (size + Gap) * float2(column, row);
                // The offset to the origin turns with the piece; otherwise one made off its middle
                // would leave its place.
                layout.slots.push_back(
                    {float3(place.x, (box.Size().y + LayerGap) * float(layer), place.y) +
                            yaw * toOrigin,
                        turn * yaw});
            }
        }
    }
    return layout;
}
