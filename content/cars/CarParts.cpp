#include "content/cars/CarPanels.h"
#include "content/cars/NumberPlate.h"

// ---- Windows ----

void AddWindows(const CarPanels& panels, Shape& paint, Shape& glass) {
    constexpr float Seal = 0.018f;
    const CarShape& car = panels.car;
    // A pane with round corners and, all round it, a dark seal. The surface gets how much larger
    // than the pane it has to be.
    using Pane = std::function<Spot(float u, float v, float grow, float lift)>;
    const auto add = [&](int columns, float across, float corner, const Pane& pane) {
        glass.look = looks::Glass;
        CarPanels::Rounded(
            glass, columns, [&](float u, float v) { return pane(u, v, 0, 0.01f); }, across, corner);
        if (!panels.near) return;
        paint.look = looks::Gap;
        const auto edge = [&](float turn, float grow) {
            const float side = turn - std::floor(turn);
            const int corner = int(turn) % 4;
            const float u = corner == 0 ? side : corner == 1 ? 1 : corner == 2 ? 1 - side : 0;
            const float v = corner == 0 ? 0 : corner == 1 ? side : corner == 2 ? 1 : 1 - side;
            return pane(u, v, grow, 0.006f);
        };
        std::vector<float> turns;
        for (int corner = 0; corner < 4; ++corner)
            for (int i = 0; i < (corner % 2 ? 3 : columns); ++i)
                turns.push_back(corner + float(i) / (corner % 2 ? 3 : columns));
        turns.push_back(4);
        paint.Patch(turns, {-0.035f, Seal}, edge);
    };

    const auto across = [&](End end, float way, float from) {
        add(panels.Parts(10, 6), 0.04f, 0.3f,
            [=, &panels, &car](float u, float v, float grow, float lift) {
                const float height = std::lerp(from - grow, car.glassHigh + grow, v);
                return panels.On(end, (u * 2 - 1) * (way + grow * 0.7f), height, lift);
            });
    };
    across(End::Nose, CarPanels::ScreenEdge, car.glassLow);
    across(End::Tail, CarPanels::RearEdge, car.glassLow + 0.02f);

    for (int side : BothSides) {
        float from = INFINITY;
        std::vector<float> posts = car.posts;
        posts.push_back(-INFINITY);
        for (float post : posts) {
            add(panels.Parts(5, 2), 0.05f, 0.25f,
                [=, &panels, &car](float u, float v, float grow, float lift) {
                    const float height = std::lerp(car.glassLow - grow, car.glassHigh + grow, v);
                    const float z = std::lerp(panels.WindowFront(height, from) + grow,
                        panels.WindowBack(height, post) - grow, u);
                    return panels.skin.Side(side, z, height, lift);
                });
            from = post;
        }
    }
}

// ---- The face ----

void AddNose(const CarPanels& panels, Shape& paint) {
    const CarShape& car = panels.car;
    const Piece &lamp = car.headlamp, &grille = car.grille;

    paint.look = panels.Seam();
    if (panels.near) panels.Line(paint, End::Nose, 0.97f, lamp.high + 0.035f + lamp.rise);
    if (grille.to > 0) {
        paint.look = looks::Gap;
        panels.Lay(paint, End::Nose, 1, grille, 0.008f, 0.6f);
        paint.look = looks::Chrome;
        for (int bar = 0; panels.near && bar < car.bars; ++bar) {
            const float height = std::lerp(grille.low, grille.high, (bar + 1.0f) / (car.bars + 1));
            panels.Lay(paint, End::Nose, 1,
                {0, grille.to - 0.02f, height - 0.007f, height + 0.007f}, 0.018f, 0.8f);
        }
    }
    // The air intake, between fog lamps.
    const float low = car.outline.sill + 0.06f, high = car.plateHeight - 0.075f;
    paint.look = looks::Plastic;
    panels.Lay(paint, End::Nose, 1, {0, 0.62f, low, high}, 0.008f, 0.7f);
    for (int side : BothSides) {
        if (panels.near) {
            paint.look = looks::Gap;
            panels.Lay(paint, End::Nose, side, {0.68f, 0.86f, low + 0.02f, high + 0.06f, 0.02f},
                0.008f, 0.9f);
            paint.look = {.colour = 0xE8E2CC, .roughness = 0.1f};
            panels.Lay(paint, End::Nose, side, {0.73f, 0.81f, low + 0.05f, high + 0.03f, 0.01f},
                0.014f, 1);
        }
        // Dark houses for the lamps.
        paint.look = {.colour = 0x0E1216, .roughness = 0.08f};
        panels.Lay(paint, End::Nose, side, lamp, 0.014f, 0.7f);
    }

    const Spot plate = panels.On(End::Nose, 0, car.plateHeight);
    const auto at = paint.Move(Shifted(plate.place + float3(0, 0, 0.022f)));
    AddNumberPlate(paint, panels.near ? car.plate : "");
}

void AddTail(const CarPanels& panels, Shape& paint) {
    const CarShape& car = panels.car;
    const float bumper = car.outline.sill + 0.3f;
    paint.look = panels.Seam();
    if (panels.near) panels.Line(paint, End::Tail, 0.97f, bumper);
    if (panels.near && car.bedFrom == 0) {
        for (int side : BothSides)  // the hatch
            paint.Patch({0.755f, 0.765f}, Steps(6), [&](float way, float v) {
                return panels.On(End::Tail, side * way, std::lerp(bumper, car.glassLow, v), 0.004f);
            });
    }
    paint.look = looks::Plastic;
    panels.Lay(paint, End::Tail, 1, {0, 0.8f, car.outline.sill + 0.02f, car.outline.sill + 0.13f},
        0.008f, 0.8f);
    paint.look = looks::Chrome;
    panels.Lay(paint, End::Tail, 1,
        {0, 0.3f, car.tailPlateHeight + 0.085f, car.tailPlateHeight + 0.105f}, 0.016f, 0.8f);
    paint.look = {.colour = 0x1A0A0C, .roughness = 0.08f};
    for (int side : BothSides)
        panels.Lay(paint, End::Tail, side, car.taillamp, 0.012f, 0.6f);

    const Spot plate = panels.On(End::Tail, 0, car.tailPlateHeight);
    const auto at = paint.Move(
        Shifted(plate.place - float3(0, 0, 0.022f)) * Turned(180, {0, 1, 0}));
    AddNumberPlate(paint, panels.near ? car.plate : "");
}

// ---- Doors, handles and mirrors ----

namespace {

void AddDoors(const CarPanels& panels, Shape& paint, int side) {
    const CarShape& car = panels.car;
    const float low = car.outline.sill + 0.1f, half = HalfSeam();
    paint.look = panels.Seam();
    for (float z : car.doors)
        panels.Flank(paint, side, {z + half, z - half}, {low, car.glassLow}, 0.004f);
    panels.Flank(
        paint, side, {car.doors.front(), car.doors.back()}, {low - half, low + half}, 0.004f);
    paint.look = car.cladding ? looks::Chrome : panels.Paint();
    for (size_t i = 1; i < car.doors.size(); ++i) {
        const Spot at = panels.skin.Side(side, car.doors[i] + 0.16f, car.glassLow - 0.12f, 0.014f);
        paint.Box(at.place, {0.03f, 0.028f, 0.17f}, 0.012f);
    }
}

}  // namespace

void AddFlanks(const CarPanels& panels, Shape& paint) {
    const CarShape& car = panels.car;
    const float sill = car.outline.sill, arch = car.wheelRadius + 0.06f;
    for (int side : BothSides) {
        if (panels.near) AddDoors(panels, paint, side);
        paint.look = looks::Plastic;
        panels.Flank(paint, side, {car.frontAxle - arch, car.rearAxle + arch},
            {sill, sill + (car.cladding ? 0.12f : 0.05f)}, 0.009f);

        const float z = panels.WindowFront(car.glassLow) - 0.05f;
        const float3 foot = panels.skin.Side(side, z, car.glassLow + 0.02f).place;
        const float3 head = foot + float3(side * 0.12f, 0.055f, 0.02f);
        if (panels.near) paint.Limb(foot, head, 0.022f, 0.03f, 5, 1);
        paint.look = panels.Paint();
        paint.Ball(
            head + float3(side * 0.03f, 0.015f, 0.01f), {0.1f, 0.066f, 0.05f}, panels.Parts(9, 5));
        paint.look = looks::Gap;
        if (panels.near)
            paint.Ball(head + float3(side * 0.03f, 0.015f, -0.012f), {0.088f, 0.055f, 0.04f}, 6);
    }
    if (!panels.near) return;
    // The lid of the tank.
    paint.look = panels.Seam();
    const float z = car.rearAxle - 0.12f, height = car.shoulder + 0.1f;
    paint.Patch(Steps(12), {0.07f - HalfSeam(), 0.07f + HalfSeam()}, [&](float u, float radius) {
        const float turn = 2 * Pi * u;
        return panels.skin.Side(
            -1, z + radius * std::sin(turn), height + radius * std::cos(turn), 0.004f);
    });
}

// ---- On top ----

namespace {

// A pickup carries its load under a taut cover, behind a bar that holds lamps.
void AddBed(const CarPanels& panels, Shape& paint) {
    const CarShape& car = panels.car;
    const float back = car.Back() + 0.1f, front = car.bedFrom - 0.1f, top = car.glassLow - 0.095f;
    const float half = car.outline.halfWidth(top) - 0.1f;
    paint.look = {.colour = 0x2B2E32, .roughness = 0.75f};
    paint.Box({0, top, (front + back) / 2}, {2 * half, 0.035f, front - back}, 0.015f);
    for (int rib = 1; rib < 5; ++rib)
        paint.Box({0, top + 0.02f, std::lerp(back, front, rib / 5.0f)},
            {2 * half - 0.04f, 0.016f, 0.05f}, 0.007f);
    paint.look = looks::Chrome;
    const float z = front - 0.12f, high = car.glassHigh + 0.06f;
    paint.Pipe({{-half, top, z - 0.25f}, {-half + 0.12f, high, z}, {half - 0.12f, high, z},
                   {half, top, z - 0.25f}},
        0.032f, 8);
}

}  // namespace

void AddRoof(const CarPanels& panels, Shape& paint) {
    const CarShape& car = panels.car;
    if (car.bedFrom != 0) AddBed(panels, paint);
    if (!panels.near) return;
    if (car.rails) {
        paint.look = looks::Chrome;
        for (int side : BothSides) {
            std::vector<float3> way;
            constexpr int Steps = 8;
            for (int i = 0; i <= Steps; ++i) {
                const float lift = i == 0 || i == Steps ? 0 : 0.045f;
                way.push_back(
                    panels.skin.Roof(side * std::lerp(1.12f, 1.95f, float(i) / Steps), 1.42f, lift)
                        .place);
            }
            paint.Pipe(way, 0.015f, 6);
        }
    }
    if (car.spoiler) {
        paint.look = panels.Paint();
        const Spot at = panels.skin.Roof(3, 1.05f);
        paint.Box(at.place + float3(0, 0.045f, 0.02f),
            {car.outline.halfWidth(car.outline.eave) * 1.5f, 0.03f, 0.2f}, 0.014f);
    }
    // An aerial like a fin, and the wipers at rest.
    paint.look = looks::Gap;
    const float3 foot = panels.skin.Roof(3, 1.7f).place;
    paint.Limb(foot, foot + float3(0, 0.035f, -0.07f), 0.025f, 0.006f, 6, 2);
    for (float from : {-0.1f, 0.55f}) {
        std::vector<float3> way;  // along the bent glass
        for (float share : Steps(4))
            way.push_back(panels
                              .On(End::Nose, from - 0.5f * share,
                                  car.glassLow - 0.005f + 0.05f * share, 0.018f)
                              .place);
        paint.Pipe(way, 0.008f, 4);
    }
}
