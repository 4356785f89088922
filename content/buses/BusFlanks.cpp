/*
 * Dresses the sides of a bus on top of its cut skin: luggage lids, window frames, painted blades,
 * side lamps, wheel arches, the belly, and the door with its step. Nearly all of it is placed
 * through BusPanels, with a lift that says how far a piece stands off the skin, so that layers do
 * not share one depth. The look of a shape stays in force until it is set again, so it has to be
 * set before the pieces that need it. DrawFlanks ends with AddBelly, and AddDoor ends with
 * AddDoorStep.
 */
#include "content/buses/BusParts.h"
#include "content/shapes/Palette.h"

namespace {

std::vector<float> Axles(const BusShape& bus) {
    std::vector<float> axles = bus.rearAxles;
    axles.push_back(bus.frontAxle);
    return axles;
}

// Lids over the luggage between the wheels, told by their gaps.
void DrawLuggageDoors(const BusPanels& panels, Shape& shape, int side) {
    const BusShape& bus = panels.Bus();
    // z grows towards the nose, so the lids run from behind the front wheel back to the first
    // entry of rearAxles, which must not be empty. At both ends 0.35 stays free beyond the arch.
    const float front = bus.frontAxle - ArchRadius - 0.35f,
                back = bus.rearAxles.front() + ArchRadius + 0.35f;
    const float top = std::min(1.70f, bus.entrance + 0.1f);
    // Rounding down keeps every lid at least 1.05 long: a run of 5.5 gives 5 lids of 1.1. The run
    // has to hold at least one lid, since the loops divide by this count.
    const int doors = static_cast<int>((front - back) / 1.05f);
    shape.look = looks::Gap;
    // There is one gap more than there are lids, so that the last one is closed off as well.
    for (int i = 0; i <= doors; i++) {
        const float z = std::lerp(front, back, static_cast<float>(i) / doors);
        panels.Lay(shape, Piece::Flank, side, z + 0.007f, z - 0.007f, 0.44f, top, 0.006f);
    }
    panels.Lay(shape, Piece::Flank, side, front, back, top - 0.007f, top + 0.007f, 0.006f);
    for (int i = 0; i < doors; i++) {
        const float z = std::lerp(front, back, (i + 0.5f) / doors);  // its handle
        panels.Lay(shape, Piece::Flank, side, z + 0.07f, z - 0.07f, 0.60f, 0.63f, 0.008f);
    }
}

// Posts over one long sheet of glass, or frames round single panes.
void DrawWindowFrames(const BusPanels& panels, Shape& shape, int side, const Pane& pane) {
    const WindowStyle style = panels.Bus().windows;
    if (style == WindowStyle::Band) {
        constexpr float Every = 1.62f;
        shape.look = {.colour = palette::Dark, .roughness = 0.5f};
        // Posts are counted from the front, and none comes within 1 of the rear end. A pane from 4
        // to -4 gets them at 2.38, 0.76, -0.86 and -2.48.
        for (float z = pane.from - Every; z > pane.to + 1; z -= Every) {
            panels.Lay(shape, Piece::Flank, side, z + 0.035f, z - 0.035f, pane.low.Raised(0.03f),
                pane.high.Raised(-0.03f), 0.022f);
        }
    }
    if (style == WindowStyle::Sliding) {
        // The level bar lies 0.36 below the upper edge as measured at pane.from, even where that
        // edge slopes. The short bar in the middle stands on it.
        const float split = pane.high(pane.from) - 0.36f, middle = (pane.from + pane.to) / 2;
        const auto bar = [&](float from, float to, const Line& low, const Line& high) {
            panels.Lay(shape, Piece::Flank, side, from, to, low, high, 0.024f);
        };
        shape.look = {.colour = 0xB9BDC2, .roughness = 0.35f, .metal = 1};
        bar(pane.from, pane.from - 0.025f, pane.low, pane.high);
        bar(pane.to + 0.025f, pane.to, pane.low, pane.high);
        bar(pane.from, pane.to, pane.low, pane.low.Raised(0.025f));
        bar(pane.from, pane.to, pane.high.Raised(-0.025f), pane.high);
        bar(pane.from, pane.to, split, split + 0.022f);
        bar(middle + 0.011f, middle - 0.011f, split, pane.high);
    }
}

void AddBlade(const BusPanels& panels, Shape& paint, int side, const Blade& blade) {
    const Pane& pane = panels.Bus().sideGlass.front().front();
    // A blade leans because its front edge moves from foot to head as v rises: with foot 3, head
    // 2.5 and width 0.4 it covers 3 to 2.6 below and 2.5 to 2.1 above. The lift of 0.03 carries it
    // over the window frames, which stand off 0.024 at most. The look is whatever paint already
    // has.
    paint.Patch(Steps(1), Steps(8), [&](float u, float v) {
        const float z = std::lerp(blade.foot, blade.head, v) - u * blade.width;
        return panels.On(Piece::Flank, side, z, std::lerp(pane.low(z), pane.high(z), v), 0.03f);
    });
}

}  // namespace

void DrawFlanks(const BusPanels& panels, BusParts& parts) {
    const BusShape& bus = panels.Bus();
    for (int side : BothSides) {
        DrawLuggageDoors(panels, parts.solid, side);
        for (const PaneRow& row : bus.sideGlass) {
            for (const Pane& pane : row)
                DrawWindowFrames(panels, parts.solid, side, pane);
        }
        for (const Blade& blade : bus.blades)
            AddBlade(panels, parts.paint, side, blade);
        parts.solid.look = {.colour = palette::SignalLight, .roughness = 0.2f, .glow = 0.25f};
        for (float z : {4.55f, 1.9f, -0.3f, -1.9f, -5.0f}) {
            panels.Lay(parts.solid, Piece::Flank, side, z + 0.06f, z - 0.06f, 0.50f, 0.54f, 0.010f);
        }
    }
    // A dark lip and the box behind each wheel arch.
    parts.solid.look = {.colour = 0x17181A, .roughness = 0.7f};
    for (int side : BothSides) {
        for (float axle : Axles(bus)) {
            const auto arch = [&](float outer, float radius, float turn) {
                // The arc is a little more than half a circle, from -5.4 to 185.4 degrees, so its
                // ends reach below the centre. That centre is the one BusPanels::ArchAt cuts the
                // skin round; the two must stay in step.
                const float angle = Pi * (turn * 1.06f - 0.03f);
                const float3 out{0, std::sin(angle), std::cos(angle)};
                return std::pair{
                    float3(side * outer, WheelRadius - 0.02f, axle) + out * radius, out};
            };
            const float skin = bus.outline.halfWidth(0.95f) + 0.012f;
            // The box goes 0.6 inwards from the skin, and its normals point back at the wheel, as
            // it is seen from within the arch.
            parts.solid.Patch(Steps(20), {0, 0.6f}, [&](float u, float inwards) {
                const auto [place, out] = arch(skin - inwards, ArchRadius - 0.004f, u);
                return Spot{place, -out};
            });
            // The lip is a flat band across the cut edge, 0.025 to the inside of the radius and
            // 0.02 to the outside, so it hides where skin and box meet.
            parts.solid.Patch(Steps(20), {-0.025f, 0.02f}, [&](float u, float wider) {
                return Spot{arch(skin, ArchRadius + wider, u).first, float3(side, 0, 0)};
            });
        }
    }
    AddBelly(panels, parts.solid);
}

void AddBelly(const BusPanels& panels, Shape& shape) {
    const BusShape& bus = panels.Bus();
    const float half = 1.15f, low = 0.40f;
    const float front = bus.outline.nose(low) - 0.6f, back = bus.outline.tail(low) + 0.3f;
    shape.look = {.colour = 0x121315, .roughness = 0.9f};
    shape.Quad({-half, low, back}, {half, low, back}, {half, low, front}, {-half, low, front});
}

// Folded out. It goes back in under the sill.
void AddDoorStep(const BusPanels& panels, Shape& shape) {
    constexpr float Top = 0.30f, Thick = 0.035f, Deep = 0.32f, Gap = 0.06f;
    // The front end is taken a tenth of the way along the door, where the corner has already
    // turned towards the side. Gap keeps the step short of both ends.
    const float back = panels.Bus().doorBack + Gap,
                front = panels.On(Piece::Corner, -1, 0.1f, DoorSill).place.z - Gap;
    // The inner edge lands 0.02 inside the skin at the height of the tread, so no slit shows
    // between them.
    const float x = -panels.Bus().outline.halfWidth(Top) - Deep / 2 + 0.02f, z = (front + back) / 2;
    shape.look = {.colour = 0x3A3D42, .roughness = 0.6f, .metal = 0.3f};
    shape.Box({x, Top - Thick / 2, z}, {Deep, Thick, front - back}, 0.01f);
    shape.look = {.colour = palette::Gold, .roughness = 0.6f};
    shape.Box({x - Deep / 2 + 0.02f, Top, z}, {0.035f, 0.012f, front - back - 0.03f}, 0.004f);
}

void AddDoor(const BusPanels& panels, BusParts& parts) {
    const float top = panels.Bus().doorTop;
    // Along the door, from and to are shares of its width, 0 at the windscreen and 1 at the back,
    // while low and high are heights.
    const auto lay = [&](Shape& shape, float from, float to, float low, float high, float lift) {
        panels.Lay(shape, Piece::Corner, -1, from, to, low, high, lift);
    };
    parts.doorPaint.look = {.roughness = 0.42f};
    lay(parts.doorPaint, 0, 1, DoorSill, top, 0);

    parts.doorSolid.look = looks::Gap;
    // This is the inner face of the door: the same surface 0.035 further in, with its normals
    // turned towards the cabin.
    parts.doorSolid.Patch(Steps(3), Steps(4), [&](float u, float v) {
        Spot spot = panels.On(Piece::Corner, -1, u, std::lerp(DoorSill, top, v), -0.035f);
        spot.normal = -spot.normal;
        return spot;
    });
    // Its rubber seal: a thinner one would break into dots across the yard.
    constexpr float Seal = 0.035f, OffThePaint = 0.009f;
    lay(parts.doorSolid, 0, Seal, DoorSill, top, OffThePaint);
    lay(parts.doorSolid, 1 - Seal, 1, DoorSill, top, OffThePaint);
    lay(parts.doorSolid, 0, 1, DoorSill, DoorSill + Seal, OffThePaint);
    lay(parts.doorSolid, 0, 1, top - Seal, top, OffThePaint);
    parts.doorSolid.look = looks::Bright;
    lay(parts.doorSolid, 0.10f, 0.13f, 1.12f, 1.42f, 0.03f);

    // BusPanels::Openings repeats these ends and heights for the door seen from afar; change both
    // together or the window jumps as the detail changes.
    const Pane window{.from = 0.05f,
        .to = 0.95f,
        .low = 1.0f,
        .high = top - 0.04f,
        .rim = 0.07f,
        .opacity = 0.92f};
    panels.SetPane(parts.doorGlass, Piece::Corner, -1, window, 0.008f);
    AddDoorStep(panels, parts.doorStep);
}
