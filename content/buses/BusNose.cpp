/*
 * Draws the face of a bus: the mask with its grille, the headlamps, the strip over the windscreen,
 * wipers, plate and fog lamps, and on their own call the mirrors. DrawNose lays these one over
 * another, and the lifts, from 0.008 for the mask to 0.027 for the signals, decide what lies on
 * top. Positions across the nose count from 0 in the middle outwards and are mirrored to the other
 * side. WipersOf and MirrorOf only work out places from the shape, so they can be asked without
 * drawing anything.
 */
#include "content/buses/BusParts.h"

namespace {

constexpr Look Housing{.colour = 0x1B1F25, .roughness = 0.08f};

void AddHeadlamps(const BusPanels& panels, BusParts& parts) {
    const BusShape& bus = panels.Bus();
    const float inner = 0.42f, edge = ScreenEdge;
    const Line low = bus.mask.low, high = bus.mask.high;
    const auto lay = [&](Shape& shape, float from, float to, const Line& under, const Line& over,
                         float lift) {
        // Housings get a lift of 0.014 and lamps 0.024 or more, so a lamp always lies over its
        // housing.
        panels.LayBoth(shape, Piece::Nose, from, to, under, over, lift);
    };
    parts.solid.look = Housing;
    parts.headLamp.look = looks::Headlight;

    switch (bus.headlamps) {
    case Headlamps::Squares:
        lay(parts.solid, inner, edge, low.Raised(-0.01f), high.Raised(-0.01f), 0.014f);
        // Each lamp is 0.08 wide with 0.02 between them: 0.445 to 0.525, then 0.545 to 0.625, then
        // 0.645 to 0.725.
        for (float lamp : {0.485f, 0.585f, 0.685f}) {
            lay(parts.headLamp, lamp - 0.04f, lamp + 0.04f, low.Raised(0.05f), low.Raised(0.18f),
                0.024f);
        }
        lay(parts.headLamp, inner + 0.01f, edge - 0.01f, high.Raised(-0.04f), high.Raised(-0.015f),
            0.026f);
        break;
    case Headlamps::Round:
        for (int side : BothSides) {
            for (float lamp : {0.50f, 0.66f}) {
                // The lamp sits halfway up the mask at its own place, so the outer one follows the
                // mask where its edges slope.
                const float height = (low(lamp) + high(lamp)) / 2;
                parts.solid.look = looks::Bright;
                panels.LayRing(
                    parts.solid, Piece::Nose, side, lamp, height, 0.095f, 0.125f, 0.022f);
                // An inner radius of 0 makes a full disc. It ends at 0.095, where the bright ring
                // begins, and lies a little deeper than the ring.
                panels.LayRing(parts.headLamp, Piece::Nose, side, lamp, height, 0, 0.095f, 0.018f);
            }
        }
        break;
    case Headlamps::Blades:
        // The lower edge of the housing is a slanting line of its own, from 0.12 above the mask's
        // lower edge to 0.02 above it at the outer end.
        lay(parts.solid, 0.36f, edge, Line{{0.36f, low(0) + 0.12f}, {edge, low(edge) + 0.02f}},
            high, 0.014f);
        // The strip of light widens outwards, from 0.04 high at its inner end to 0.075 at the
        // edge.
        lay(parts.headLamp, 0.40f, edge - 0.01f,
            Line{{0.4f, high(0.4f) - 0.055f}, {edge, high(edge) - 0.09f}}, high.Raised(-0.015f),
            0.026f);
        for (float lamp : {0.56f, 0.66f}) {
            lay(parts.headLamp, lamp - 0.04f, lamp + 0.04f, high.Raised(-0.19f),
                high.Raised(-0.115f), 0.024f);
        }
        break;
    case Headlamps::Towers:
        // Towers stand at fixed heights and take no notice of the mask. Three lamps of 0.14 with
        // 0.06 between them fill 0.76 to 1.30 of the housing.
        lay(parts.solid, 0.60f, edge, 0.70f, 1.34f, 0.014f);
        for (float height : {0.76f, 0.96f, 1.16f}) {
            lay(parts.headLamp, 0.63f, 0.735f, height, height + 0.14f, 0.024f);
        }
        break;
    }
    for (int side : BothSides) {
        // The left signal, side -1, is entry 0 and the right one entry 1.
        Shape& signal = parts.turnSignals[side > 0];
        signal.look = looks::Signal;
        const float under = low(edge) + 0.06f;
        // Remember where the new vertices begin, before they are laid: FillLamp is to work on this
        // lamp only, not on what the shape held already.
        const size_t first = signal.mesh.positions.size();
        panels.Lay(signal, Piece::Nose, side, 0.742f, 0.772f, under, under + 0.15f, 0.027f);
        FillLamp(signal, first, Fills::Upwards);
    }
}

}  // namespace

void DrawMask(const BusPanels& panels, Shape& shape) {
    const Mask& mask = panels.Bus().mask;
    shape.look = looks::DarkTrim;
    panels.LayBoth(shape, Piece::Nose, 0, mask.edge, mask.low, mask.high, 0.008f);
    shape.look = looks::Bright;
    panels.LayBoth(shape, Piece::Nose, 0, mask.edge, mask.high, mask.high.Raised(0.025f), 0.016f);
}

WiperArms WipersOf(const BusShape& bus) {
    const float edge = bus.noseGlass.front().front().low(0);
    return LayWipers(BodySkin(bus.outline), edge, {{{-0.52f, 0}, {0.03f, 0.58f}}});
}

void DrawNose(const BusPanels& panels, BusParts& parts) {
    const BusShape& bus = panels.Bus();
    const Mask& mask = bus.mask;
    DrawMask(panels, parts.solid);

    parts.solid.look = mask.chrome ? looks::Bright
                                   : Look{.colour = 0x2C3138, .roughness = 0.35f, .metal = 1};
    // The height is shared out into one gap more than there are bars, so none falls on an edge: 3
    // bars in 0.48 stand 0.12, 0.24 and 0.36 above the lower line. With no bars the loop is simply
    // skipped. Only the middle of the mask is measured, so bars stay level even if its edges
    // slope.
    const float gap = (mask.high(0) - mask.low(0)) / (mask.bars + 1.0f);
    for (int bar = 1; bar <= mask.bars; bar++) {
        const float middle = mask.low(0) + bar * gap;
        panels.LayBoth(
            parts.solid, Piece::Nose, 0, mask.grille, middle - 0.013f, middle + 0.013f, 0.018f);
    }
    AddHeadlamps(panels, parts);

    // A dark strip over the glass keeps the sun out of the driver's eyes, and carries the bus's
    // nickname.
    const Pane& screen = bus.noseGlass[0][0];
    parts.solid.look = {.colour = 0x0A0C0F, .roughness = 0.7f};
    panels.LayBoth(parts.solid, Piece::Nose, 0, screen.to - 0.02f, screen.high.Raised(-0.31f),
        screen.high.Raised(-0.04f), 0.02f);

    // Wipers and shapes are matched by index, so parts.wipers must not hold more shapes than
    // WipersOf returns arms.
    for (size_t i = 0; i < parts.wipers.size(); ++i)
        DrawWiper(WipersOf(bus)[i], parts.wipers[i]);
    if (bus.splitScreen) {
        parts.solid.look = looks::DarkTrim;
        // Laid on both sides from the middle out, the two halves make one post.
        panels.LayBoth(parts.solid, Piece::Nose, 0, 0.018f, screen.low, screen.high, 0.024f);
    }

    // Small things that tell the size: number plate, fog lamps in a dark lip, the emblem.
    parts.solid.look = looks::Gap;
    panels.LayBoth(parts.solid, Piece::Nose, 0.20f, 0.60f, 0.46f, 0.59f, 0.010f);
    parts.solid.look = {.colour = 0xE8ECF0, .roughness = 0.2f, .glow = 0.5f};
    panels.LayBoth(parts.solid, Piece::Nose, 0.47f, 0.57f, 0.50f, 0.555f, 0.015f);
    parts.solid.look = looks::Gap;
    // The dark border shows 0.015 round the plate. It overlaps a corner of the lip laid before,
    // hence the slightly greater lift.
    panels.LayBoth(parts.solid, Piece::Nose, 0, 0.215f, 0.575f, 0.735f, 0.013f);
    parts.solid.look = looks::NumberPlate;
    panels.LayBoth(parts.solid, Piece::Nose, 0, 0.2f, 0.59f, 0.72f, 0.016f);
}

MirrorPlace MirrorOf(const BusShape& bus, int side) {
    const bool ears = bus.mirrors == Mirrors::Ears;
    // Ears hang from the brow; arms reach out from the post beside the windscreen.
    const float root = ears ? bus.noseGlass.back().back().high(0) + 0.02f : 2.45f;
    const float3 from{0, root, BodySkin(bus.outline).At(0.8f, root).place.z};
    // Both offsets are for the side +1. Only x is multiplied by the side, so the other mirror
    // hangs at the same height and depth, and its heading turns the opposite way.
    const float3 hangs = ears ? float3(1.32f, -0.60f, 0.50f) : float3(1.36f, -0.42f, 0.22f);
    return {from, from + hangs * float3(side, 1, 1), 11.5f * float(side)};
}

void AddMirrors(const BusPanels& panels, Shape& shape) {
    for (int side : BothSides) {
        const MirrorPlace mirror = MirrorOf(panels.Bus(), side);
        const auto at = [&](float x, float y, float z) {
            return mirror.root + float3(side * x, y, z);
        };
        shape.look = {.colour = 0x0F1114, .roughness = 0.25f};
        if (panels.Bus().mirrors == Mirrors::Ears) {
            shape.Pipe({at(1.02f, 0.02f, 0), at(1.22f, 0.02f, 0.34f), at(1.29f, -0.12f, 0.48f),
                           at(1.31f, -0.28f, 0.50f)},
                0.032f, 6);
        } else {
            // They end in the skin: the driver does not see them come through his wall.
            const BodySkin skin(panels.Bus().outline);
            // The foot is set 0.025 inside the skin, measured at the height and depth where the
            // arm meets the wall.
            const auto foot = [&](float y, float z) {
                return skin.Side(side, mirror.root.z + z, mirror.root.y + y, -0.025f).place;
            };
            shape.Pipe(
                {foot(0, 0.03f), at(1.34f, 0.02f, 0.18f), at(1.36f, -0.16f, 0.22f)}, 0.02f, 6);
            shape.Pipe({foot(-0.75f, 0.05f), at(1.34f, -0.72f, 0.2f)}, 0.016f, 6);
        }
        // The turn comes before the shift, so the mirror turns about its own middle. The move ends
        // with each pass, and the next side starts without it.
        const auto moved = shape.Move(Shifted(mirror.middle) * Turned(mirror.heading, {0, 1, 0}));
        shape.Box({0, 0, 0}, {0.23f, 0.56f, 0.11f}, 0.05f);
        shape.look = {.colour = 0xAAB4C0, .roughness = 0.03f, .metal = 1};
        // The glass lies 0.003 behind the rear face of the housing, which is at -0.055, so that it
        // is not buried in it.
        shape.Quad({-0.085f, -0.23f, -0.058f}, {-0.085f, 0.23f, -0.058f}, {0.085f, 0.23f, -0.058f},
            {0.085f, -0.23f, -0.058f});
    }
}
