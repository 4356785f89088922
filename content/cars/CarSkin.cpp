#include "content/cars/CarPanels.h"

namespace {

constexpr float ArchGap = 0.05f;     // between a tyre and the body
constexpr float BehindEdge = 0.02f;  // so far the skin goes on behind the glass

// The skin of a car is two sheets that meet at its shoulder. The lower one has the wheel arches cut
// out of it.
class SkinBuilder {
public:
    SkinBuilder(const CarPanels& panels, Shape& shape)
        : panels(panels), car(panels.car), skin(panels.skin), shape(shape), paint(panels.Paint()) {}

    void Build() {
        shape.look = paint;
        const std::vector<float> columns = Columns();
        shape.Patch(columns, Steps(panels.Parts(4, 2)),
            [&](float along, float v) { return Below(along, v); });
        shape.Patch(
            columns, Heights(), [&](float along, float h) { return skin.At(along, h); },
            [&](float2 from, float2 to) { return BehindGlass(from, to); });
        std::vector<float> roof = Steps(panels.Parts(5, 3));
        for (float& up : roof)
            ++up;
        shape.Patch(columns, roof, [&](float along, float up) { return skin.Roof(along, up); });
        AddFloor();
        for (int side : BothSides)
            for (float axle : {car.frontAxle, car.rearAxle})
                AddArch(side, axle);
    }

private:
    float ArchRadius() const { return car.wheelRadius + ArchGap; }

    float ArchHeight(float z) const {  // 0 beside the arches
        for (float axle : {car.frontAxle, car.rearAxle}) {
            const float away = (z - axle) / ArchRadius();
            if (std::abs(away) < 1)
                return car.wheelRadius + ArchRadius() * std::sqrt(1 - away * away);
        }
        return 0;
    }

    // Places round the plan. They stand close together where an arch is cut out.
    std::vector<float> Columns() const {
        const int ends = panels.Parts(6, 3), arch = panels.Parts(8, 5), middle = panels.Parts(5, 2);
        std::vector<float> right;
        for (int i = 1; i <= ends; ++i)
            right.push_back(i * 0.98f / ends);
        for (int i = 0; i < ends; ++i)
            right.push_back(2.02f + i * 0.98f / ends);
        right.push_back(3);
        const auto add = [&](float z) { right.push_back(skin.AlongAt(z, car.shoulder)); };
        for (float axle : {car.frontAxle, car.rearAxle}) {
            for (float edge : {-1.002f, 1.002f})
                add(axle + ArchRadius() * edge);
            for (int i = 0; i <= arch; ++i)
                add(axle - ArchRadius() * 0.999f * std::cos(Pi * i / arch));
        }
        for (int i = 1; i < middle; ++i)
            add(std::lerp(
                car.rearAxle + ArchRadius(), car.frontAxle - ArchRadius(), float(i) / middle));
        std::ranges::sort(right);

        std::vector<float> all(right.rbegin(), right.rend());
        for (float& along : all)
            along = -along;
        all.push_back(0);
        all.insert(all.end(), right.begin(), right.end());
        return all;
    }

    Spot Below(float along, float v) const {
        const float z = skin.At(along, car.shoulder).place.z;
        const float height = std::lerp(std::max(car.outline.sill, ArchHeight(z)), car.shoulder, v);
        const bool flank = std::abs(along) > 0.6f && std::abs(along) < 2.4f;
        return flank ? skin.Side(along < 0 ? -1 : 1, z, height) : skin.At(along, height);
    }

    // Up to the windows, rows lie as far apart on the bonnet as on the doors.
    std::vector<float> Heights() const {
        constexpr int Fine = 200;
        const int rows = panels.Parts(9, 5);
        const float low = car.shoulder, high = car.glassLow + BehindEdge;
        const auto height = [&](int i) { return std::lerp(low, high, float(i) / Fine); };
        std::vector<float> way{0};
        for (int i = 0; i < Fine; ++i) {
            const float from = height(i), to = height(i + 1);
            way.push_back(way.back() + (to - from) +
                          std::abs(car.outline.nose(to) - car.outline.nose(from)) +
                          std::abs(car.outline.tail(to) - car.outline.tail(from)));
        }
        std::vector<float> heights;
        for (int row = 0, i = 0; row <= rows; ++row) {
            while (i < Fine && way[i] < way.back() * row / rows)
                ++i;
            heights.push_back(height(i));
        }
        const float top = car.glassHigh - BehindEdge;
        for (int row = 1; row <= 3; ++row)
            heights.push_back(std::lerp(high, top, row / 3.0f));
        heights.push_back(car.outline.eave);
        return heights;
    }

    // There the skin is left out. A cell is given by two corners: places round the plan and
    // heights.
    bool BehindGlass(float2 from, float2 to) const {
        const float low = from.y, high = to.y;
        if (low < car.glassLow + BehindEdge / 2 || high > car.glassHigh - BehindEdge / 2)
            return false;
        const float inner = std::min(std::abs(from.x), std::abs(to.x)),
                    outer = std::max(std::abs(from.x), std::abs(to.x));
        if (outer < CarPanels::ScreenEdge - 0.03f ||
            (inner > 3 - CarPanels::RearEdge + 0.03f && low > car.glassLow + 2 * BehindEdge))
            return true;

        const auto covers = [&](float fromPost, float toPost) {
            for (float height : {low, high})
                for (float along : {inner, outer}) {
                    const float z = skin.At(along, height).place.z;
                    if (z > panels.WindowFront(height, fromPost) - BehindEdge ||
                        z < panels.WindowBack(height, toPost) + BehindEdge)
                        return false;
                }
            return true;
        };
        float post = INFINITY;
        for (float next : car.posts) {
            if (covers(post, next)) return true;
            post = next;
        }
        return covers(post, -INFINITY);
    }

    void AddFloor() {
        shape.look = looks::Under;
        const float half = car.outline.halfWidth(0.3f) - 0.03f, low = car.outline.sill + 0.02f;
        const float front = car.outline.nose(low) - 0.25f, back = car.outline.tail(low) + 0.2f;
        shape.Patch({-half, half}, {back, front}, [&](float x, float z) {
            return Spot{{x, low, z}, {0, -1, 0}};
        });
    }

    // The edge of the body turns inwards there, and behind it all is dark.
    void AddArch(int side, float axle) {
        const auto edge = [&](float turn, float inwards) {
            const float3 out{0, std::sin(Pi * turn), std::cos(Pi * turn)};
            Spot spot = skin.Side(
                side, axle + ArchRadius() * out.z, car.wheelRadius + ArchRadius() * out.y, 0.002f);
            spot.place.x -= side * inwards;
            spot.normal = -out;
            return spot;
        };
        shape.look = car.cladding ? looks::Plastic : paint;
        const std::vector<float> round = Steps(panels.Parts(10, 6));  // for all, or slits open
        shape.Patch(round, {0, 0.03f}, edge);
        shape.look = looks::Under;
        shape.Patch(round, {0.03f, 0.36f}, edge);
        const float inside = car.outline.halfWidth(0.6f) - 0.33f, low = car.outline.sill + 0.02f;
        shape.Patch(round, {0, 1}, [&](float u, float v) {
            const float z = -ArchRadius() * std::cos(Pi * u);
            const float height = car.wheelRadius + ArchRadius() * std::sin(Pi * u);
            return Spot{{side * inside, std::lerp(low, height, v), axle + z}, {side, 0, 0}};
        });

        // A lip round it, which catches the light.
        if (!panels.near) return;
        const float wide = car.cladding ? 0.065f : 0.022f;
        shape.look = car.cladding ? looks::Plastic : paint;
        shape.Patch(Steps(panels.Parts(12, 0)), {0, 0.5f, 1}, [&](float u, float v) {
            const float turn = Pi * (u * 1.08f - 0.04f);
            // From a little inside, where straight pieces of the edge reach into the round arch.
            const float radius = ArchRadius() - 0.01f + v * (wide + 0.01f);
            const float lift = 0.012f * std::sin(Pi * (0.25f + v * 0.75f));
            return skin.Side(side, axle + radius * std::cos(turn),
                std::max(car.outline.sill, car.wheelRadius + radius * std::sin(turn)), lift);
        });
    }

    const CarPanels& panels;
    const CarShape& car;
    const BodySkin& skin;
    Shape& shape;
    const Look paint;
};

}  // namespace

void AddSkin(const CarPanels& panels, Shape& paint) {
    SkinBuilder(panels, paint).Build();
}
