#include "content/town_life/Footway.h"

#include "content/town/Plan.h"
#include "driving/town/streets/Flat.h"

#include <array>

namespace {

constexpr float Apart = 1.25f, AsideApart = 0.22f;  // of the places that are tried
constexpr int MostAside = 12;
constexpr int MostTurn = 3;  // places aside from one step to the next

// Outside of the barriers.
bool OnRails(float3 place) {
    constexpr float FromRails = 10;
    return std::ranges::any_of(LevelCrossings(), [&](const LevelCrossing& crossing) {
        return glm::distance(crossing.place, place) < FromRails;
    });
}

struct Step {
    float3 place;
    float cost = INFINITY;
    int before = 0;  // the place aside in the last step
};

}  // namespace

std::vector<float3> MakeFootway(
    const StreetNet::Piece& piece, const Footway& way, const Obstacles& obstacles) {
    const Walk walk(piece);
    const StreetProfile& street = ProfileOf(piece.kind);
    const float wide = street.footpath + street.gravel;
    // In a street, parked motorcycles fill the footpath. One walks round them beside the kerb.
    constexpr float StepsDown = 2;  // what that costs
    const int down = piece.kind == StreetKind::Street ? 3 : 0;
    const int across = std::clamp(
        int((wide - 2 * BodyRadius) / AsideApart) + 1 + down, 1, MostAside);
    const auto aside = [&](int place) { return BodyRadius + AsideApart * float(place - down); };
    const auto height = [&](float fromKerb) {
        return street.footpath <= 0 ? -0.2f * fromKerb / wide : fromKerb > 0 ? KerbHeight : 0.02f;
    };

    std::vector<std::array<Step, MostAside>> steps;
    const int count = int(std::abs(way.to - way.from) / Apart) + 1;
    for (int i = 0; i < count; ++i) {
        const float along = way.from + (way.to > way.from ? Apart : -Apart) * float(i);
        std::array<Step, MostAside> next;
        bool goesOn = false;
        for (int place = 0; place < across; ++place) {
            Step& step = next[place];
            step.place = walk.At(
                along, way.side * (street.Half() + aside(place)), height(aside(place)));
            const float2 at = Flat(step.place);
            if (OnRails(step.place) || !obstacles.Free(at, BodyRadius)) continue;
            float least = steps.empty() ? 0 : INFINITY;
            // Straight on first: then there is little to look at on the others.
            for (int turn = 0; !steps.empty() && turn <= 2 * MostTurn; ++turn) {
                const int other = place + (turn % 2 ? (turn + 1) / 2 : -turn / 2);
                if (other < 0 || other >= across) continue;
                const Step& before = steps.back()[other];
                const float cost = before.cost + std::abs(float(other - place));
                if (cost >= least ||
                    !obstacles.Free((at + Flat(before.place)) / 2.0f, BodyRadius - 0.02f))
                    continue;
                least = cost;
                step.before = other;
            }
            step.cost = least + 0.5f * std::abs(aside(place) - way.fromKerb) +
                        (place < down ? StepsDown : 0);
            goesOn = goesOn || step.cost < INFINITY;
        }
        if (!goesOn) break;
        steps.push_back(next);
    }

    std::vector<float3> points;
    if (steps.empty()) return points;
    int place = int(std::ranges::min_element(steps.back(), {}, &Step::cost) - steps.back().begin());
    for (size_t i = steps.size(); i-- > 0;) {
        points.push_back(steps[i][place].place);
        place = steps[i][place].before;
    }
    std::ranges::reverse(points);
    // Those on a straight line tell nothing, unless it is so long that it may be a bend after all.
    constexpr float Longest = 20;
    std::vector<float3> corners{points.front()};
    for (size_t i = 1; i + 1 < points.size(); ++i) {
        const float2 in = Flat(points[i] - corners.back()), out = Flat(points[i + 1] - points[i]);
        if (std::abs(Across(in, out)) > 0.04f * glm::length(in) * glm::length(out) ||
            glm::length(in) > Longest)
            corners.push_back(points[i]);
    }
    if (points.size() > 1) corners.push_back(points.back());
    return corners;
}
