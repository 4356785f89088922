#include "content/trucks/CabPanels.h"

#include "content/trucks/TruckPaint.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float Rim = 0.045f;  // the black edge of a pane; the hole ends behind it
constexpr float Edge = 1e-4f;  // half the width of what counts as an upright line
constexpr float LiningInset = 0.04f;
constexpr float OverWheel = 0.09f;

// Near its ends a pane with round corners is less high, above and below.
float CornerCut(float corner, float toEnd) {
    const float missing = std::clamp(corner - toEnd, 0.0f, corner);
    return corner - std::sqrt(corner * corner - missing * missing);
}

}  // namespace

CabPanels::CabPanels(const TruckShape& truck, Detail detail)
    : truck(truck), detail(detail), skin(truck.cab) {
    constexpr float Inset = Rim * 0.6f;
    for (const CabPane& pane : truck.panes) {
        const float from = MetresAt(std::max(pane.from, 0.0f), pane.low(pane.from)),
                    to = MetresAt(std::min(pane.to, 3.0f), pane.low(pane.to));
        holes.push_back({pane, pane.from + Inset / from, pane.to - Inset / to, from, to});
    }
}

float CabPanels::MetresAt(float along, float height) const {
    constexpr float Near = 0.01f;
    const float low = std::max(along - Near, 0.0f), high = std::min(along + Near, 3.0f);
    return glm::distance(skin.At(low, height).place, skin.At(high, height).place) / (high - low);
}

// Beyond the middle of the tail comes the other side.
Spot CabPanels::On(float along, float height, float lift) const {
    if (along > 3) along -= 6;
    if (std::abs(along) < 1e-5f) along = 1e-5f;  // the livery has a seam there
    Spot spot = skin.At(along, height, lift);
    const auto& [sill, eave] = std::pair(truck.cab.sill, truck.cab.eave);
    spot.uv = painted::Cab(along, (height - sill) / (eave - sill));
    return spot;
}

float CabPanels::ArchAt(float along) const {
    const float radius = truck.axles.radius, arch = radius + OverWheel;
    const float away = std::abs(skin.At(along, truck.cab.sill + 0.2f).place.z - truck.axles.front);
    if (away >= arch) return truck.cab.sill;
    return std::max(truck.cab.sill, radius + std::sqrt(arch * arch - away * away));
}

// Where there is no pane the edges meet, and the skin is closed.
CabPanels::Edges CabPanels::HoleAt(float along) const {
    const float belt = truck.panes.front().low(0);
    if (detail != Detail::Near) return {belt, belt};
    for (const Hole& hole : holes) {
        if (along <= hole.from || along >= hole.to) continue;
        const CabPane& pane = hole.pane;
        const float toEnd = std::min(
            (along - hole.from) * hole.fromMetres, (hole.to - along) * hole.toMetres);
        const float inset = Rim * 0.6f + CornerCut(pane.corner, toEnd);
        return {pane.low(along) + inset, pane.high(along) - inset};
    }
    return {belt, belt};
}

std::vector<float> CabPanels::Columns() const {
    const bool near = detail == Detail::Near;
    const int steps = near ? 14 : detail == Detail::Middle ? 5 : 2;
    std::vector<float> columns;
    for (float piece : {0, 1, 2}) {
        for (float share : Steps(steps))
            columns.push_back(piece + share);
    }
    if (detail == Detail::Far) return Sorted(std::move(columns), 0.01f);
    const float low = truck.cab.sill + 0.2f, arch = truck.axles.radius + OverWheel;
    for (float share : Steps(near ? 14 : 6))
        columns.push_back(AlongAt(truck.axles.front + 0.999f * arch * std::cos(Pi * share), low));
    for (float side : {-1.001f, 1.001f})
        columns.push_back(AlongAt(truck.axles.front + side * arch, low));
    if (!near) return Sorted(std::move(columns), 0.005f);

    // Two columns close together make the upright edge of a hole, some more its round corners.
    std::vector<float> ends;
    for (const Hole& hole : holes) {
        const auto add = [&](float end, float inwards) {
            if (end <= 0 || end >= 3) return;
            ends.insert(ends.end(), {end - Edge, end + Edge});
            for (float share : {0.12f, 0.4f, 1.0f})
                ends.push_back(end + inwards * share * hole.pane.corner);
        };
        add(hole.from, 1 / hole.fromMetres);
        add(hole.to, -1 / hole.toMetres);
    }
    // What stands too near to an edge would make a sliver.
    std::erase_if(columns, [&](float each) {
        return std::ranges::any_of(
            ends, [each](float end) { return std::abs(each - end) < 0.004f; });
    });
    columns.insert(columns.end(), ends.begin(), ends.end());
    return Sorted(std::move(columns), Edge);
}

// The skin bends where its outline has points.
std::vector<float> CabPanels::Heights() const {
    const BodyOutline& cab = truck.cab;
    if (detail == Detail::Far) return {cab.sill, truck.panes.front().low(0), cab.eave};
    std::vector<float> heights;
    for (const Line* line : {&cab.halfWidth, &cab.nose}) {
        for (float2 point : line->Points())
            heights.push_back(point.x);
    }
    if (detail == Detail::Near) {
        std::ranges::sort(heights);
        for (size_t i = heights.size() - 1; i > 0; --i)
            heights.push_back((heights[i] + heights[i - 1]) / 2);
    }
    return Sorted(std::move(heights), 0.025f);
}

// One sheet below the glass and one above it. Their lines give way to the edges.
void CabPanels::CutWalls(Shape& shape, float lift) const {
    const std::vector<float> columns = Columns(), heights = Heights();
    for (const int side : BothSidesOf) {
        for (const bool above : {false, true}) {
            const auto kept = [&](float along, float height) {
                const Edges hole = HoleAt(along);
                const float low = above ? hole.high : ArchAt(along),
                            high = above ? truck.cab.eave : hole.low;
                return std::clamp(height, std::min(low, high), high);
            };
            const auto surface = [&](float along, float height) {
                Spot spot = On(side * std::max(along, 1e-5f), kept(along, height), lift);
                if (lift < 0) spot.normal = -spot.normal;  // seen from inside
                return spot;
            };
            // Across the upright edge of a hole a sliver would stand out as a bright thread.
            const auto steps = [&](float2 from, float2 to, float height) {
                constexpr float Level = 0.01f;
                return to.x - from.x < 3 * Edge &&
                       std::abs(kept(from.x, height) - kept(to.x, height)) > Level;
            };
            shape.Patch(columns, heights, surface, [&](float2 from, float2 to) {
                return (kept(from.x, from.y) == kept(from.x, to.y) &&
                           kept(to.x, from.y) == kept(to.x, to.y)) ||
                       steps(from, to, from.y) || steps(from, to, to.y);
            });
        }
    }
}

void CabPanels::Cut(Shape& paint) const {
    CutWalls(paint, 0);
    const int rows = detail == Detail::Near ? 7 : detail == Detail::Middle ? 3 : 1;
    for (const int side : BothSidesOf) {
        paint.Patch(Columns(), Steps(rows), [&](float along, float up) {
            Spot spot = skin.Roof(side * std::max(along, 1e-5f), 1 + up);
            spot.uv = painted::Cab(side * std::max(along, 1e-5f), 1 + up);
            return spot;
        });
    }
}

void CabPanels::AddLining(Shape& inside) const {
    CutWalls(inside, -LiningInset);
    for (const int side : BothSidesOf) {
        inside.Patch(Columns(), Steps(4), [&](float along, float up) {
            Spot spot = skin.Roof(side * std::max(along, 1e-5f), 1 + up, -LiningInset);
            spot.normal = -spot.normal;
            return spot;
        });
    }
}

void CabPanels::SetGlass(Shape& glass) const {
    for (const CabPane& pane : truck.panes) {
        SetPane(glass, pane, 1);
        if (!pane.OverMiddle()) SetPane(glass, pane, -1);
    }
}

void CabPanels::SetPane(Shape& shape, const CabPane& pane, int side) const {
    constexpr float Lift = 0.012f;
    constexpr Look Dark{.colour = 0x0C1116, .roughness = 0.05f};
    if (detail != Detail::Near) {
        shape.look = Dark;
        const int columns = detail == Detail::Middle ? 6 : 2;
        shape.Patch(Steps(columns), {0, 1}, [&](float u, float v) {
            const float at = std::lerp(pane.from, pane.to, u);
            return On(
                side * at, std::lerp(pane.low(std::abs(at)), pane.high(std::abs(at)), v), 0.015f);
        });
        return;
    }
    // Measured along the pane, since round the corner a metre is a larger part of the way.
    constexpr int Pieces = 48;
    std::vector<float> metres{0};
    const auto along = [&](int piece) {
        return std::lerp(pane.from, pane.to, float(piece) / Pieces);
    };
    const auto line = [&](const Line& edge, float at) { return edge(std::abs(at)); };
    const float belt = line(pane.low, (pane.from + pane.to) / 2);
    for (int i = 1; i <= Pieces; ++i)
        metres.push_back(
            metres.back() + glm::distance(On(along(i - 1), belt).place, On(along(i), belt).place));
    const float length = metres.back(),
                high = line(pane.high, pane.from) - line(pane.low, pane.from);
    const auto at = [&](float metre) {
        const auto next = std::ranges::upper_bound(metres, metre);
        if (next == metres.end()) return pane.to;
        const int i = std::max(int(next - metres.begin()), 1);
        return std::lerp(
            along(i - 1), along(i), (metre - metres[i - 1]) / (metres[i] - metres[i - 1]));
    };
    const auto surface = [&](float u, float v) {
        const float place = at(u), cut = CornerCut(pane.corner, std::min(u, length - u));
        return On(side * place,
            std::lerp(line(pane.low, place) + cut, line(pane.high, place) - cut, v / high), Lift);
    };
    const auto steps = [](float from, float to, float step) {
        std::vector<float> values;
        for (float share : Steps(int(std::ceil((to - from) / step))))
            values.push_back(std::lerp(from, to, share));
        return values;
    };
    std::vector<float> us = steps(Rim, length - Rim, 0.14f), vs = steps(Rim, high - Rim, 0.2f);
    shape.look = {.colour = 0x10161C, .roughness = 0.04f, .alpha = pane.opacity};
    shape.Patch(us, vs, surface);
    for (float share : {0.0f, 0.1f, 0.35f, 0.65f}) {
        us.push_back(share * pane.corner);
        us.push_back(length - share * pane.corner);
    }
    vs.insert(vs.end(), {0.0f, high});
    shape.look = {.colour = 0x07080A, .roughness = 0.06f};
    shape.Patch(Sorted(us), Sorted(vs), surface, [&](float2 from, float2 to) {
        const float2 middle = (from + to) / 2.0f;
        return middle.x > Rim && middle.x < length - Rim && middle.y > Rim && middle.y < high - Rim;
    });
}

void CabPanels::LayOn(Shape& shape, int side, float from, float to, const Line& low,
    const Line& high, float lift) const {
    const float width = glm::distance(On(from, low(from)).place, On(to, low(to)).place),
                height = high(from) - low(from);
    const float step = detail == Detail::Near ? 0.09f : 0.4f;
    const auto lines = [step](float length) {
        return Steps(std::max(int(std::ceil(length / step)), 1));
    };
    shape.Patch(lines(width), lines(height / 2), [&](float u, float v) {
        const float at = std::lerp(from, to, u);
        return On(side * at, std::lerp(low(at), high(at), v), lift);
    });
}

void CabPanels::Lay(
    Shape& shape, float from, float to, const Line& low, const Line& high, float lift) const {
    for (const int side : BothSidesOf)
        LayOn(shape, side, from, to, low, high, lift);
}

void CabPanels::LayFlank(Shape& shape, float2 z, float2 heights, float lift) const {
    const bool near = detail == Detail::Near;
    const int columns = near ? 1 + int(std::abs(z.y - z.x) / 0.25f) : 1;
    for (const int side : BothSidesOf) {
        shape.Patch(Steps(columns), Steps(near ? 6 : 1), [&](float u, float v) {
            const float height = std::lerp(heights.x, heights.y, v);
            return On(side * AlongAt(std::lerp(z.x, z.y, u), height), height, lift);
        });
    }
}

void CabPanels::LayDisc(
    Shape& shape, int side, float along, float height, float inner, float outer, float lift) const {
    const float metres = MetresAt(along, height);
    shape.Patch(
        Steps(detail == Detail::Near ? 18 : 8), {inner, outer}, [&](float turn, float radius) {
            const float angle = turn * 2 * Pi;
            return On(side * (along + radius * std::cos(angle) / metres),
                height + radius * std::sin(angle), lift);
        });
}
