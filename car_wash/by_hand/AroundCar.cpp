#include "car_wash/by_hand/AroundCar.h"

namespace {

constexpr float ElbowRoom = 0.25f, CornerRoom = 0.85f;  // metres

}  // namespace

AroundCar::AroundCar(const DirtGrid& car)
    : centre(float2(car.bMin.x, car.bMin.z) + float2(car.bSize.x, car.bSize.z) / 2.0f),
      half(float2(car.bSize.x, car.bSize.z) / 2.0f) {}

std::array<float2, 8> AroundCar::Stations(float ring) const {
    const float side = half.x + ring, end = half.y + ring, length = 2 * half.y;
    constexpr float Ahead = 0.3f, Middle = -0.05f, Behind = -0.35f;  // shares of the length
    return {centre + float2(0, end), centre + float2(side, Ahead * length),
        centre + float2(side, Middle * length), centre + float2(side, Behind * length),
        centre + float2(0, -end), centre + float2(-side, Behind * length),
        centre + float2(-side, Middle * length), centre + float2(-side, Ahead * length)};
}

float2 AroundCar::StandSpot(float2 cell, float ring) const {
    constexpr float SidesFirst = 0.55f, NotBeyond = 0.3f;
    const float2 from = cell - centre, share = glm::abs(from) / (half + 0.001f),
                 room = half + ring - NotBeyond;
    const auto outside = [&](int axis) {
        return from[axis] < 0 ? -half[axis] - ring : half[axis] + ring;
    };
    if (share.x >= SidesFirst * share.y)
        return centre + float2(outside(0), std::clamp(from.y, -room.y, room.y));
    return centre + float2(std::clamp(from.x, -room.x, room.x), outside(1));
}

float2 AroundCar::OffCorner(float2 cell, float2 stand) const {
    constexpr float FromCorner = 0.35f;
    const int axis = std::abs(stand.x - centre.x) > half.x ? 1 : 0;
    const float most = half[axis] - FromCorner;
    cell[axis] = std::clamp(cell[axis], centre[axis] - most, centre[axis] + most);
    return cell;
}

bool AroundCar::SegmentHitsBox(float2 from, float2 to) const {
    constexpr int Parts = 12;
    for (int i = 1; i < Parts; ++i) {
        const float2 place = glm::abs(from + (to - from) * (float(i) / Parts) - centre);
        if (place.x < half.x + ElbowRoom && place.y < half.y + ElbowRoom) return true;
    }
    return false;
}

std::optional<float2> AroundCar::Detour(float2 from, float2 to) const {
    if (!SegmentHitsBox(from, to)) return {};
    constexpr float Reached = 0.35f;  // else he would go on choosing the one where he stands
    std::optional<float2> best;
    float shortest = INFINITY;
    for (const float2 corner : {float2(-1, -1), {1, -1}, {-1, 1}, {1, 1}}) {
        const float2 place = centre + corner * (half + CornerRoom);
        const float way = glm::distance(from, place) + glm::distance(place, to);
        if (way >= shortest || glm::distance(from, place) < Reached || SegmentHitsBox(from, place))
            continue;
        shortest = way;
        best = place;
    }
    return best;
}

float2 AroundCar::Clear(float2 place, float room) const {
    const float2 from = place - centre, inside = half + room - glm::abs(from);
    if (inside.x <= 0 || inside.y <= 0) return place;
    const int axis = inside.x < inside.y ? 0 : 1;
    place[axis] += std::copysign(inside[axis], from[axis]);
    return place;
}
