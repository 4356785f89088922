#include "content/train_line/Line.h"

namespace line {
namespace {

// A straight, or a bend that begins and ends softly.
struct Stretch {
    float length, turn;  // metres and degrees to the right
};
constexpr Stretch Stretches[] = {{1500, 0}, {160, 12}, {340, 0}, {160, -12}, {540, 0}, {1300, 180}};

std::vector<float3> MakePoints() {
    std::vector<float2> points;
    float heading = 90;
    float2 place(0);
    for (int half = 0; half < 2; half++) {
        for (const Stretch& stretch : Stretches) {
            constexpr float Soft = 110;  // metres until a bend is as tight as it gets
            const float soft = std::min(Soft, stretch.length / 2);
            for (float along = 0.5f; along < stretch.length; along++) {
                const float share = std::min({along, stretch.length - along, soft}) / soft;
                const float turn = stretch.turn / (stretch.length - soft) * share;
                const float middle = glm::radians(heading + turn / 2);
                points.push_back(place);
                place += float2(std::sin(middle), std::cos(middle));
                heading += turn;
            }
        }
    }
    const float2 middle = (points[0] + points[size_t(Half)]) / 2.0f;
    std::vector<float3> raised;
    for (const float2 point : points)
        raised.push_back({point.x - middle.x, RailHeight, point.y - middle.y});
    return raised;
}

const std::vector<float3>& Points() {
    static const std::vector<float3> points = MakePoints();
    return points;
}

}  // namespace

float3 At(float metres) {
    const auto& points = Points();
    const float turned = metres - std::floor(metres / Length) * Length;
    const size_t from = size_t(turned) % points.size();
    return Blend(points[from], points[(from + 1) % points.size()], turned - std::floor(turned));
}

float MetresOf(float3 place) {
    constexpr size_t Step = 4;
    size_t nearest = 0;
    float least = std::numeric_limits<float>::max();
    for (size_t i = 0; i < Points().size(); i += Step) {
        const float3 away = Points()[i] - place;
        if (const float square = glm::dot(away, away); square < least) least = square, nearest = i;
    }
    return float(nearest);
}

float3 SidingAt(float metres) {
    const float away = SidingAway * std::min(SmoothStep(SidingFrom, SidingFrom + Turnout, metres),
                                        SmoothStep(SidingTo, SidingTo - Turnout, metres));
    constexpr float Lower = 0.006f;  // where both lie in the same place, one of them is seen
    return At(metres) - RightOf(At, metres) * away - float3(0, Lower, 0);
}

float3 MillLineAt(float metres) {
    return {metres - MillHalf, RailHeight, 0};
}

const std::vector<Piece>& Pieces() {
    static const std::vector<Piece> pieces = [] {
        std::vector<Piece> all;
        const auto cut = [&](float3 (*way)(float), float from, float to) {
            constexpr float Longest = 100;
            const float count = std::ceil((to - from) / Longest), length = (to - from) / count;
            for (float i = 0; i < count; ++i)
                all.push_back({way, from + i * length, from + (i + 1) * length});
        };
        cut(At, 0, Length);
        cut(SidingAt, SidingFrom, SidingTo);
        cut(MillLineAt, 0, 2 * MillHalf);
        return all;
    }();
    return pieces;
}

float RiverMiddle(float z) {
    constexpr float AtBridges = 398;  // it runs straight under them
    const float bridge = std::min(std::abs(std::abs(z) - AtBridges), std::abs(z) + 30);
    return RiverX + 34 * std::sin(z / 47) * SmoothStep(60, 130, bridge);
}

float Away(float2 place) {
    const float beyond = std::max(std::abs(place.x) - MillHalf, 0.0f);
    float nearest = glm::length(float2(beyond, place.y));
    for (size_t i = 0; i < Points().size(); i += 5) {
        const float3 point = Points()[i];
        nearest = std::min(nearest, glm::distance(float2(point.x, point.z), place));
    }
    return nearest;
}

}  // namespace line
