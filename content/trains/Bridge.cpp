#include "content/trains/Bridge.h"

#include "content/shapes/Palette.h"

namespace {

constexpr uint32_t Paint = 0x7E958D, Stone = 0xA39A8A;
constexpr float Deck = -0.36f;  // below it the steel begins

// A beam from a to b.
void AddBeam(Shape& shape, float3 a, float3 b, float width, float height) {
    const float3 along = b - a;
    const bool upright = std::abs(Unit(along).y) > 0.99f;
    const auto at = shape.Move(Shifted((a + b) / 2.0f) *
                               mat4(LookAlong(along, upright ? float3(0, 0, 1) : float3(0, 1, 0))));
    shape.Box({0, 0, 0}, {width, height, glm::length(along)}, 0.02f);
}

// Two walls of triangles, higher in the middle, that hold each other above the train.
void AddTruss(Shape& shape, float length) {
    constexpr int Fields = 8;
    constexpr float Half = 2.55f, Low = Deck - 0.35f, End = 5.2f, Middle = 7.6f;
    const auto at = [&](int field, float side, bool up) {
        const float share = float(field) / Fields * 2 - 1;
        const float height = up ? Low + std::lerp(Middle, End, share * share) : Low;
        return float3(side * Half, height, share * length / 2);
    };
    shape.look = {Paint, 0.55f};
    for (const float side : {-1.0f, 1.0f}) {
        for (int i = 0; i < Fields; ++i) {
            AddBeam(shape, at(i, side, false), at(i + 1, side, false), 0.34f, 0.42f);
            const bool first = i == 0, last = i == Fields - 1;
            if (first || last) {
                AddBeam(shape, at(first ? 0 : Fields, side, false), at(first ? 1 : i, side, true),
                    0.36f, 0.36f);
                continue;
            }
            AddBeam(shape, at(i, side, true), at(i + 1, side, true), 0.36f, 0.36f);
            const bool risesInwards = i < Fields / 2;
            AddBeam(shape, at(risesInwards ? i : i + 1, side, true),
                at(risesInwards ? i + 1 : i, side, false), 0.2f, 0.2f);
        }
        for (int i = 1; i < Fields; ++i)
            AddBeam(shape, at(i, side, false), at(i, side, true), 0.2f, 0.24f);
    }
    shape.look = {Varied(Paint, -0.1f), 0.6f};
    for (int i = 0; i <= Fields; ++i) {
        AddBeam(shape, at(i, -1, false), at(i, 1, false), 0.24f, 0.5f);
        if (i == 0 || i == Fields) continue;
        AddBeam(shape, at(i, -1, true), at(i, 1, true), 0.18f, 0.2f);
        if (i + 1 < Fields)
            AddBeam(shape, at(i, i % 2 ? -1.0f : 1.0f, true), at(i + 1, i % 2 ? 1.0f : -1.0f, true),
                0.1f, 0.1f);
    }
}

void AddGirders(Shape& shape, float length) {
    constexpr float Half = 1.0f, Height = 1.5f;
    shape.look = {Paint, 0.55f};
    for (const float side : {-1.0f, 1.0f}) {
        shape.Box({side * Half, Deck - Height / 2, 0}, {0.12f, Height, length}, 0.02f);
        for (const float up : {Deck - 0.04f, Deck - Height})
            shape.Box({side * Half, up, 0}, {0.42f, 0.07f, length}, 0.01f);
        for (float z = -length / 2 + 1; z < length / 2; z += 2)
            shape.Box(
                {side * (Half + 0.1f), Deck - Height / 2, z}, {0.14f, Height - 0.1f, 0.06f}, 0);
        shape.look = {palette::Cream, 0.6f};  // one can walk beside the rails
        for (const float up : {0.35f, 0.85f})
            shape.Box({side * 2.1f, up, 0}, {0.05f, 0.05f, length}, 0);
        for (float z = -length / 2 + 0.5f; z < length / 2; z += 2.5f)
            shape.Box({side * 2.1f, 0.25f, z}, {0.06f, 1.3f, 0.06f}, 0);
        shape.look = {0x77624C, 0.9f};
        shape.Box({side * 1.65f, Deck + 0.05f, 0}, {0.9f, 0.06f, length}, 0);
        shape.look = {Paint, 0.55f};
    }
    shape.look = {Stone, 0.9f};
    shape.Box({0, Deck - Height - 2.2f, 0}, {3.4f, 4.4f, 1.5f}, 0.2f);
    shape.Box({0, Deck - Height - 0.15f, 0}, {4, 0.3f, 1.9f}, 0.05f);
}

}  // namespace

void AddBridge(Track& track, const Way& way, const Bridge& bridge) {
    const float from = bridge.middle - bridge.length / 2, to = bridge.middle + bridge.length / 2;
    track.AddRails(way, from, to);
    track.AddSleepers(way, from, to, 0x6F5C49);
    Shape& shape = track.steel;
    const auto at = shape.Move(PoseOn(way, bridge.middle));
    if (bridge.truss)
        AddTruss(shape, bridge.length);
    else
        AddGirders(shape, bridge.length);
    shape.look = {Stone, 0.9f};
    for (const float end : {-1.0f, 1.0f}) {
        const float z = end * (bridge.length / 2 + 0.9f);
        shape.Box({0, -2.6f, z}, {6.4f, 4.5f, 1.8f}, 0.1f);
        for (const float side : {-1.0f, 1.0f})
            shape.Box({side * 3.1f, -1.9f, z + end * 1.6f}, {0.5f, 3.5f, 4.4f}, 0.08f);
    }
}
