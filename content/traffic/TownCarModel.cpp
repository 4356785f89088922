#include "content/traffic/TownCar.h"

#include <algorithm>

namespace {

constexpr uint32_t Glass = 0x0E1319, Gap = 0x15171A;
constexpr float ArchGap = 0.06f;  // between a tyre and the skin

class Builder {
public:
    Builder(const TownCar& car, TownCar::Paint paint, Detail detail)
        : car(car), skin(car.outline), paint(paint), near(detail != Detail::Far),
          wheelsApart(detail == Detail::Near) {
        ChooseColumns();
        ChooseRows();
    }

    MeshData Body() {
        AddSkin();
        AddGlass();
        AddBottom();
        AddLampsAndGrille();
        if (near) AddDetails();
        if (!wheelsApart) AddWheels();
        if (car.load) car.load(shape, paint.colour);
        return std::move(shape.mesh);
    }

    MeshData Lamps(float lift, bool head, bool tail, bool indicators, int onlySide) {
        for (const int side : {-1, 1}) {
            if (onlySide && side != onlySide) continue;
            if (head) AddLamp(side, Lamp::Head, palette::Headlight, lift);
            if (tail) AddLamp(side, Lamp::Tail, palette::TailLight, lift);
            if (indicators) {
                AddLamp(side, Lamp::FrontSignal, palette::SignalLight, lift);
                AddLamp(side, Lamp::RearSignal, palette::SignalLight, lift);
            }
        }
        return std::move(shape.mesh);
    }

private:
    enum class Lamp { Head, Tail, FrontSignal, RearSignal };

    float Front(float height) const { return car.outline.nose(height) - car.outline.noseDepth; }
    float Back(float height) const { return car.outline.tail(height) + car.outline.tailDepth; }
    float HalfAt(float height) const { return car.outline.halfWidth(height); }

    // The lower edge of the skin: it goes round the wheels.
    float LowestAt(float z) const {
        float edge = car.outline.sill;
        const float radius = car.wheelRadius + ArchGap;
        for (const float axle : {car.frontAxle, car.rearAxle}) {
            const float away = std::abs(z - axle);
            if (away < radius)
                edge = std::max(edge, car.wheelRadius + std::sqrt(radius * radius - away * away));
        }
        return edge;
    }

    // `along` counts at the waist. What is below stands upright, so that wheel arches are round.
    Spot On(float along, float up, float lift = 0) const {
        const float t = std::abs(along), height = std::lerp(car.outline.sill, car.outline.eave, up);
        if (t <= 1 || t >= 2 || height >= car.waist) return skin.Roof(along, up, lift);
        const float z = std::lerp(Front(car.waist), Back(car.waist), t - 1);
        const float kept = std::max(height, std::min(LowestAt(z), car.waist));
        return skin.Side(along < 0 ? -1 : 1, z, kept, lift);
    }

    // What lies on the skin bends where the skin does, or one would shine through the other.
    void ChooseColumns() {
        std::vector<float> half{0, 0.35f, 0.6f, 0.8f, 1, 2, 2.3f, 2.6f, 3};
        if (near) half.insert(half.end(), {0.18f, 0.5f, 0.7f, 0.9f, 2.15f, 2.45f, 2.8f});
        const float from = Front(car.waist), to = Back(car.waist);
        for (const float axle : {car.frontAxle, car.rearAxle}) {
            const int steps = near ? 10 : 4;
            for (int i = 0; i <= steps; ++i) {
                const float z = axle + (car.wheelRadius + ArchGap) * 1.0005f *
                                           std::cos(Pi * float(i) / float(steps));
                if (z < from && z > to) half.push_back(1 + (from - z) / (from - to));
            }
        }
        std::ranges::sort(half);
        for (size_t i = half.size(); i-- > 0;)
            columns.push_back(-half[i]);
        columns.insert(columns.end(), half.begin() + 1, half.end());
    }

    void ChooseRows() {
        const BodyOutline& outline = car.outline;
        rows = {outline.sill, car.waist, outline.eave};
        for (const Line* line : {&outline.halfWidth, &outline.nose}) {
            for (const float2 point : line->Points())
                rows.push_back(point.x);
        }
        if (near)
            rows.insert(rows.end(),
                {Blend(outline.sill, car.waist, 0.3f), Blend(car.waist, outline.eave, 0.75f)});
        std::erase_if(rows, [&](float row) { return row < outline.sill || row > outline.eave; });
        std::ranges::sort(rows);
        const auto again = std::ranges::unique(
            rows, [&](float a, float b) { return b - a < (near ? 0.02f : 0.06f); });
        rows.erase(again.begin(), again.end());
    }

    static std::vector<float> Between(const std::vector<float>& lines, float from, float to) {
        if (from > to) std::swap(from, to);
        std::vector<float> between{from};
        std::ranges::copy_if(lines, std::back_inserter(between),
            [&](float line) { return line > from + 1e-3f && line < to - 1e-3f; });
        between.push_back(to);
        return between;
    }

    void AddSkin() {
        std::vector<float> ups;
        for (const float row : rows)
            ups.push_back((row - car.outline.sill) / (car.outline.eave - car.outline.sill));
        for (const float up :
            near ? std::vector{1.25f, 1.5f, 1.75f, 2.0f} : std::vector{1.5f, 2.0f})
            ups.push_back(up);
        shape.look = {paint.colour, 0.24f};
        shape.Patch(columns, ups, [&](float u, float v) { return On(u, v); });
    }

    // A piece of the nose or tail between two places round the plan, and two heights.
    void Cover(float from, float to, float low, float high, float lift) {
        shape.Patch(Between(columns, from, to), Between(rows, low, high),
            [&](float along, float height) { return skin.At(along, height, lift); });
    }
    // A piece of a flank, between two places along it.
    using Edge = std::function<float(float z)>;
    void Panel(
        int side, float from, float to, const Edge& low, const Edge& high, int count, float lift) {
        std::vector<float> heights = rows;
        heights.insert(heights.begin(), 0);
        heights.push_back(9);
        shape.Patch(Steps(near ? count : std::max(1, count / 4)), heights, [&](float u, float row) {
            const float z = std::lerp(from, to, u);
            return skin.Side(side, z, std::clamp(row, low(z), std::max(low(z), high(z))), lift);
        });
    }
    void AddGap(int side, float z, float low, float high) {
        Panel(
            side, z + 0.006f, z - 0.006f, [=](float) { return low; }, [=](float) { return high; },
            1, 0.004f);
    }

    // How high a side window may reach at that place: the pillar runs down with the windscreen.
    float GlassTop(float z) const {
        const float least = car.sideLow + 0.02f;
        for (float height = car.screenHigh; height > least; height -= 0.02f) {
            if (z < Front(height) - 0.06f && z > Back(height) + 0.05f) return height;
        }
        return least;
    }

    void AddGlass() {
        shape.look = {Glass, 0.05f};
        Cover(-0.9f, 0.9f, car.screenLow, car.screenHigh, 0.008f);
        for (const int side : {-1, 1})
            Cover(side * 2.42f, side * 3.0f, car.sideLow + 0.04f, car.screenHigh - 0.02f, 0.008f);
        const auto top = [&](float z) { return GlassTop(z); };
        for (const int side : {-1, 1}) {
            shape.look = {Glass, 0.05f};
            Panel(
                side, car.sideTo, car.sideFrom, [&](float) { return car.sideLow; }, top, 22,
                0.008f);
            if (!near) continue;
            shape.look = {Varied(paint.colour, -0.3f), 0.35f};
            for (const float z : car.posts)
                Panel(
                    side, z + 0.035f, z - 0.035f, [&](float) { return car.sideLow; }, top, 1,
                    0.013f);
        }
    }

    void AddBottom() {
        const float sill = car.outline.sill, end = car.tail ? car.tail : car.outline.tail(sill);
        shape.look = {palette::Dark, 0.95f};
        const float length = car.outline.nose(sill) - end - 0.2f, height = car.waist - sill - 0.1f;
        if (!car.load)
            shape.Box({0, sill + height / 2, end + 0.1f + length / 2},
                {2 * (car.track - 0.17f), height, length}, 0);
        for (const float axle : {car.frontAxle, car.rearAxle}) {
            if (axle < Back(car.waist)) continue;
            for (const int side : {-1, 1})  // the box behind an arch
                shape.Patch(Steps(near ? 10 : 4), Steps(1), [&](float u, float v) {
                    const float turn = Pi * u, radius = car.wheelRadius + ArchGap;
                    const float3 out(0, std::sin(turn), std::cos(turn));
                    return Spot{float3(side * std::lerp(HalfAt(0.6f) - 0.004f, car.track - 0.2f, v),
                                    car.wheelRadius, axle) +
                                    out * radius,
                        -out};
                });
        }
    }

    void AddLamp(int side, Lamp lamp, uint32_t colour, float lift) {
        const float low = car.lamps - car.lampHeight / 2, high = car.lamps + car.lampHeight / 2,
                    back = car.tailLamps - car.tailLampHeight / 2, third = car.tailLampHeight / 3;
        shape.look = {colour, 0.12f, 0, lift > 0.015f ? 1.0f : 0.0f};
        switch (lamp) {
        case Lamp::Head: return Cover(side * 0.5f, side * 0.82f, low, high, lift);
        case Lamp::FrontSignal: return Cover(side * 0.83f, side * 0.98f, low, high, lift);
        case Lamp::Tail:
            if (car.tail) return AddBoardLamp(side, 0.88f, lift);
            return Cover(side * 2.18f, side * 2.5f, back + third, back + 3 * third, lift);
        case Lamp::RearSignal:
            if (car.tail) return AddBoardLamp(side, 0.62f, lift);
            return Cover(side * 2.18f, side * 2.5f, back, back + 0.95f * third, lift);
        }
    }

    // Below what a truck carries.
    void AddBoardLamp(int side, float x, float lift) {
        shape.Box(
            {side * x, car.tailLamps, car.tail - 0.01f - lift}, {0.24f, 0.12f, 0.03f}, 0.008f);
    }

    void AddLampsAndGrille() {
        constexpr float Lift = 0.01f;
        for (const int side : {-1, 1}) {
            const float half = car.lampHeight / 2 + 0.025f;
            shape.look = {palette::Dark, 0.45f};
            Cover(side * 0.46f, side * 1.0f, car.lamps - half, car.lamps + half, 0.006f);
            AddLamp(side, Lamp::Head, 0xDDE3E8, Lift);
            AddLamp(side, Lamp::FrontSignal, 0xC9772A, Lift);
            AddLamp(side, Lamp::Tail, 0x8E1419, Lift);
            AddLamp(side, Lamp::RearSignal, 0xA86020, Lift);
        }
        shape.look = {palette::Dark, 0.45f};
        Cover(-0.44f, 0.44f, car.lamps - 0.05f, car.lamps + 0.05f, Lift);
    }

    void AddDetails() {
        const float sill = car.outline.sill;
        // Bumpers, and the plates on them.
        shape.look = {0x1B1D20, 0.6f};
        Cover(-1, 1, sill, sill + 0.09f, 0.014f);
        Cover(-0.5f, 0.5f, sill + 0.13f, sill + 0.23f, 0.009f);
        const float plateUp = sill + 0.27f;
        const auto plate = [&](float z, float turn) {
            const auto at = shape.Move(Shifted({0, plateUp, z}) * Turned(turn, {0, 1, 0}));
            shape.look = {0x111214, 0.5f};
            shape.Box({0, 0, 0}, {0.42f, 0.13f, 0.03f}, 0.005f);
            shape.look = {palette::Cream, 0.6f};
            shape.Box({0, 0.012f, 0.012f}, {0.3f, 0.05f, 0.012f}, 0);
        };
        plate(car.outline.nose(plateUp) + 0.012f, 0);
        if (!car.load) {
            plate(car.outline.tail(plateUp) - 0.012f, 180);
            shape.look = {0x1B1D20, 0.6f};
            for (const int side : {-1, 1})
                Cover(side * 2.0f, side * 3.0f, sill, sill + 0.09f, 0.014f);
        }

        for (const int side : {-1, 1}) {
            shape.look = {Gap, 0.7f};
            std::vector<float> gaps = car.posts;
            gaps.push_back(car.sideTo - 0.12f);
            for (const float z : gaps)
                AddGap(side, z, std::max(sill + 0.1f, LowestAt(z) + 0.02f), car.sideLow);
            shape.look = {palette::Chrome, 0.3f, 0.8f};
            for (const float z : car.posts)
                Panel(
                    side, z + 0.2f, z + 0.06f, [&](float) { return car.sideLow - 0.13f; },
                    [&](float) { return car.sideLow - 0.1f; }, 1, 0.018f);
            if (paint.stripe) {
                shape.look = {paint.stripe, 0.3f};
                Panel(
                    side, Front(car.sideLow - 0.1f), Back(car.sideLow - 0.1f) + 0.02f,
                    [&](float) { return car.sideLow - 0.26f; },
                    [&](float) { return car.sideLow - 0.06f; }, 12, 0.006f);
            }
            shape.look = {Varied(paint.colour, -0.1f), 0.3f};
            shape.Box(
                {side * (HalfAt(car.sideLow) + 0.12f), car.sideLow + 0.08f, car.sideTo - 0.2f},
                {0.2f, 0.13f, 0.09f}, 0.035f);
        }
    }

    void AddWheels() {
        for (const float axle : {car.frontAxle, car.rearAxle}) {
            for (const int side : {-1, 1}) {
                const auto at = shape.Move(Shifted({side * car.track, car.wheelRadius, axle}) *
                                           Turned(-90.0f * side, {0, 0, 1}));
                shape.look = {palette::Rubber, 0.9f};
                shape.Lathe({{car.wheelRadius, -0.09f}, {car.wheelRadius, 0.09f},
                                {car.wheelRadius, 0.09f}, {car.wheelRadius * 0.62f, 0.1f}},
                    9);
                shape.look = {0xA6A9AD, 0.45f};
                shape.Lathe({{car.wheelRadius * 0.62f, 0.1f}, {0, 0.06f}}, 9);
            }
        }
    }

    const TownCar& car;
    BodySkin skin;
    TownCar::Paint paint;
    bool near, wheelsApart;
    std::vector<float> columns;  // round the plan
    std::vector<float> rows;     // heights, up to the eave
    Shape shape;
};

}  // namespace

MeshData TownCarBody(const TownCar& car, TownCar::Paint paint, Detail detail) {
    return Builder(car, paint, detail).Body();
}

MeshData TownCarWheel(const TownCar& car, int side) {
    const float r = car.wheelRadius, half = 0.095f * r / 0.31f;
    Shape shape;
    const auto lying = shape.Move(Turned(-90.0f * side, {0, 0, 1}));
    shape.look = {palette::Rubber, 0.88f};
    shape.Lathe({{r * 0.6f, -half}, {r * 0.95f, -half}, {r, -half * 0.7f}, {r, half * 0.7f},
                    {r * 0.95f, half}, {r * 0.66f, half}, {r * 0.64f, half * 0.8f}},
        18);
    shape.look = {0xB9BCC0, 0.4f, 0.35f};
    shape.Lathe(
        {{r * 0.66f, half * 0.85f}, {r * 0.62f, half * 0.95f}, {r * 0.56f, half * 0.5f}}, 18);
    shape.look = {0x2A2D31, 0.6f};
    shape.Lathe({{r * 0.57f, half * 0.35f}, {0, half * 0.3f}}, 10);
    // Spokes, or the holes in a steel disc, show that it turns.
    const bool steel = r > 0.35f;
    shape.look = {steel ? 0x8E9297u : 0xB9BCC0u, 0.4f, 0.35f};
    if (steel)
        shape.Lathe({{r * 0.57f, half * 0.3f}, {r * 0.3f, half * 0.7f}, {0, half * 0.7f}}, 18);
    for (int i = 0; i < (steel ? 8 : 5); ++i) {
        const auto turned = shape.Move(Turned(float(i) * (steel ? 45 : 72), {0, 1, 0}));
        if (steel) {
            shape.look = {0x24272B, 0.7f};
            shape.Box({0, half * 0.52f, r * 0.43f}, {r * 0.12f, half * 0.1f, r * 0.12f}, 0);
        } else {
            shape.Box({0, half * 0.62f, r * 0.33f}, {r * 0.17f, half * 0.3f, r * 0.52f}, 0.006f);
        }
    }
    shape.look = {0xB9BCC0, 0.4f, 0.35f};
    shape.Lathe({{r * 0.16f, half * 0.7f}, {r * 0.12f, half * 0.95f}, {0, half * 0.95f}}, 8);
    return std::move(shape.mesh);
}

namespace {
constexpr float LitLift = 0.022f;
}

MeshData HeadAndTailLamps(const TownCar& car) {
    return Builder(car, {}, Detail::Near).Lamps(LitLift, true, true, false, 0);
}
MeshData BrakeLamps(const TownCar& car) {
    return Builder(car, {}, Detail::Near).Lamps(LitLift + 0.006f, false, true, false, 0);
}
MeshData SignalLamps(const TownCar& car, int side) {
    return Builder(car, {}, Detail::Near).Lamps(LitLift, false, false, true, side);
}
