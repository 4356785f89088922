#include "content/buses/BusParts.h"

void FillLamp(Shape& lamp, size_t firstVertex, Fills way) {
    const auto place = [&](size_t vertex) {
        const float3 at = lamp.mesh.positions[vertex];
        return way == Fills::Upwards ? at.y : std::abs(at.x);
    };
    float least = INFINITY, most = -INFINITY;
    for (size_t i = firstVertex; i < lamp.mesh.positions.size(); ++i) {
        least = std::min(least, place(i));
        most = std::max(most, place(i));
    }
    for (size_t i = firstVertex; i < lamp.mesh.positions.size(); ++i)
        lamp.mesh.uvs[i] = {(place(i) - least) / (most - least), 0.5f};
}

void DrawTail(const BusPanels& panels, BusParts& parts) {
    const BusShape& bus = panels.Bus();
    parts.rearLamp.look = looks::Taillight;
    parts.reverseLamp.look = looks::Reverse;
    const auto lay = [&](Shape& shape, float from, float to, float low, float high,
                         float lift = 0.014f) {
        panels.LayBoth(shape, Piece::Tail, from, to, low, high, lift);
    };
    const auto signal = [&](float from, float to, float low, float high) {
        for (int side : BothSides) {
            Shape& lamp = parts.turnSignals[side > 0];
            lamp.look = looks::Signal;
            const size_t first = lamp.mesh.positions.size();
            panels.Lay(lamp, Piece::Tail, side, from, to, low, high, 0.014f);
            FillLamp(lamp, first, high - low > 0.12f ? Fills::Upwards : Fills::Outwards);
        }
    };
    switch (bus.taillamps) {
    case Taillamps::Towers:
        parts.solid.look = looks::DarkTrim;
        lay(parts.solid, 2.32f, 2.52f, 0.76f, 1.97f, 0.008f);
        lay(parts.rearLamp, 2.34f, 2.50f, 0.95f, 1.75f);
        lay(parts.reverseLamp, 2.34f, 2.50f, 0.80f, 0.93f);
        signal(2.34f, 2.50f, 1.77f, 1.93f);
        break;
    case Taillamps::Round:
        for (int side : BothSides) {
            Shape& turn = parts.turnSignals[side > 0];
            turn.look = looks::Signal;
            parts.solid.look = looks::Bright;
            for (float height : {1.02f, 1.30f, 1.58f}) {
                panels.LayRing(
                    parts.solid, Piece::Tail, side, 2.46f, height, 0.095f, 0.115f, 0.018f);
            }
            panels.LayRing(parts.reverseLamp, Piece::Tail, side, 2.46f, 1.02f, 0, 0.095f, 0.014f);
            panels.LayRing(parts.rearLamp, Piece::Tail, side, 2.46f, 1.30f, 0, 0.095f, 0.014f);
            const size_t first = turn.mesh.positions.size();
            panels.LayRing(turn, Piece::Tail, side, 2.46f, 1.58f, 0, 0.095f, 0.014f);
            FillLamp(turn, first, Fills::Upwards);
        }
        break;
    case Taillamps::Bar:
        parts.solid.look = looks::DarkTrim;
        lay(parts.solid, 2.28f, 3, 1.48f, 1.74f, 0.008f);
        lay(parts.rearLamp, 2.30f, 3, 1.64f, 1.71f);
        lay(parts.reverseLamp, 2.52f, 2.60f, 1.51f, 1.61f);
        signal(2.30f, 2.50f, 1.51f, 1.61f);
        break;
    }

    // The engine breathes and is reached through a lid.
    parts.solid.look = looks::Gap;
    for (int i = 0; i < 5; i++)
        lay(parts.solid, 2.66f, 3, 0.86f + i * 0.075f, 0.90f + i * 0.075f, 0.006f);
    lay(parts.solid, 2.60f, 2.605f, 0.62f, 1.42f, 0.006f);
    lay(parts.solid, 2.60f, 3, 1.42f, 1.43f, 0.006f);
    lay(parts.solid, 2.30f, 3, 0.44f, 0.56f, 0.010f);
    lay(parts.solid, 2.785f, 3, 0.635f, 0.795f, 0.013f);
    parts.solid.look = looks::NumberPlate;
    lay(parts.solid, 2.8f, 3, 0.65f, 0.78f, 0.016f);
    parts.solid.look = looks::Taillight;
    lay(parts.solid, 2.34f, 2.40f, 0.47f, 0.53f, 0.016f);
}
