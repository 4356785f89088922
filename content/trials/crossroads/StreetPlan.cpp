/*
 * Works out, on land with one hill, the middle lines of the streets and from them the lanes that
 * cars follow. Streets() rounds a few corners into evenly spaced points, Beside() shifts such a
 * line to one side, and MakeLanes() cuts, turns and joins the results into a graph whose `next`
 * holds indices into the same list. Both lists are built on first use and then kept, so references
 * to them stay good.
 */
#include "content/trials/crossroads/StreetPlan.h"

#include <algorithm>

namespace street_plan {

namespace {

constexpr float Spacing = 5, Size = 210;

float3 OnLand(float2 place) {
    return {place.x, HeightAt(place), place.y};
}

// A way through these corners, which it cuts as a street does.
Way Rounded(const std::vector<float2>& corners, float radius) {
    std::vector<float2> fine;
    for (size_t i = 0; i < corners.size(); ++i) {
        if (i == 0 || i + 1 == corners.size()) {
            fine.push_back(corners[i]);
            continue;
        }
        const float2 in = glm::normalize(corners[i] - corners[i - 1]),
                     out = glm::normalize(corners[i + 1] - corners[i]);
        // Half the angle by which the way turns here. The arc touches both legs `cut` away from
        // the corner: a right angle with radius 38 gives 38 * tan(45°) = 38 m. Each leg needs room
        // for the cuts at its ends.
        const float half = std::acos(std::clamp(glm::dot(in, out), -1.0f, 1.0f)) / 2;
        const float cut = radius * std::tan(half);
        const float2 begins = corners[i] - in * cut;
        // Points from the leg towards the arc's centre. This needs a real bend: on a straight line
        // nothing would be left to normalise.
        const float2 inside = glm::normalize(out - in * glm::dot(in, out));
        for (int part = 0; part <= 12; ++part) {
            const float turn = 2 * half * float(part) / 12;
            fine.push_back(
                begins + in * (radius * std::sin(turn)) + inside * (radius * (1 - std::cos(turn))));
        }
    }
    float length = 0;
    for (size_t i = 1; i < fine.size(); ++i)
        length += glm::distance(fine[i - 1], fine[i]);
    // The spacing gives way so that the points divide the length evenly: 52 m make 10 parts of 5.2
    // m.
    const int parts = std::max(1, int(std::round(length / Spacing)));
    Way way{OnLand(fine.front())};
    float passed = 0;
    for (size_t i = 1; i < fine.size(); ++i) {
        const float step = glm::distance(fine[i - 1], fine[i]);
        // `way.size()` is the number of the next point. The last one is left to the line after the
        // loop, so rounding can neither lose nor double it.
        while (int(way.size()) < parts && passed + step >= length * float(way.size()) / parts) {
            const float share = (length * float(way.size()) / parts - passed) / step;
            way.push_back(OnLand(glm::mix(fine[i - 1], fine[i], share)));
        }
        passed += step;
    }
    way.push_back(OnLand(fine.back()));
    return way;
}

Way Reversed(Way way) {
    std::ranges::reverse(way);
    return way;
}

Way Part(const Way& way, size_t from, size_t to) {
    return {way.begin() + from, way.begin() + std::min(to, way.size())};
}

// Across the crossing, from where one lane ends to where the other begins.
Way Through(const Way& from, const Way& to) {
    const float3 a = from.back(), d = to.front();
    const float3 in = Unit(a - from[from.size() - 2]), out = Unit(to[1] - d);
    // With this pull a right-angled turn comes close to a quarter circle, whose handles are 0.55
    // of the radius and whose chord is 1.41 of it.
    const float pull = glm::distance(a, d) * 0.39f;
    const float3 b = a + in * pull, c = d - out * pull;
    Way way;
    const int parts = std::max(3, int(std::round(glm::distance(a, d) / 4.5f)));
    // Both ends are left out, since they are already points of the lanes that are joined.
    for (int i = 1; i < parts; ++i) {
        const float t = float(i) / parts, s = 1 - t;
        way.push_back(s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d);
    }
    return way;
}

std::vector<Lane> MakeLanes() {
    const Way &east = Streets()[0], &west = Streets()[1], &side = Streets()[2];
    std::vector<Lane> lanes{
        {"East inwards", Beside(east, -LaneMiddle)},
        {"West inwards", Beside(west, -LaneMiddle)},
        {"West outwards", Reversed(Beside(west, LaneMiddle))},
    };
    // The side street leaves this one and comes back to it. Whose last point lies nearest to the
    // next lane has right of way, so this one ends where that begins.
    const Way outer = Reversed(Beside(east, LaneMiddle));
    const auto nearest = [&](float3 place) {
        return std::ranges::min_element(outer, {}, [&](float3 each) {
            return glm::distance(each, place);
        }) - outer.begin();
    };
    const size_t leaves = nearest(side.front()), returns = nearest(side.back());
    // The numbers in `next` are places in this list, so the order of these pushes counts: 3 leads
    // on to 4 or 6, and both of those to 5.
    lanes.push_back({"East outwards", Part(outer, 0, leaves), {4, 6}});
    lanes.push_back({"East outwards", Part(outer, leaves, returns + 1), {5}});
    lanes.push_back({"East outwards", Part(outer, returns, outer.size())});
    lanes.push_back({"Side street", Part(side, 1, side.size() - 1), {5}});

    // The lanes that end at the crossing, and those that begin there.
    const int ending[] = {0, 1, 2, 5}, beginning[] = {0, 1, 2, 3};
    for (const int from : ending) {
        for (const int to : beginning) {
            // The two lanes of one arm are 3.5 m apart here, below the limit of 4.5, which leaves
            // 12 of the 16 pairs.
            const float3 begins = lanes[to].points.front(), ends = lanes[from].points.back();
            if (glm::distance(begins, ends) < 2 * LaneMiddle + 1) continue;  // the same street
            lanes[from].next.push_back(int(lanes.size()));
            lanes.push_back({"Crossing", Through(lanes[from].points, lanes[to].points), {to}});
        }
    }
    return lanes;
}

}  // namespace

float HeightAt(float2 place) {
    const float away = glm::distance(place, float2(-Size, -Size) * 0.75f);
    return 9 * SmoothStep(150, 20, away);
}

// MakeLanes() picks these by index. The side street starts and ends 1.75 m off the middle of the
// first one, on its outer lane.
const std::vector<Way>& Streets() {
    static const std::vector<Way> streets{
        Rounded({{LanesEnd, 0}, {Size, 0}, {Size, Size * 0.45f}, {Size * 0.82f, Size}, {0, Size},
                    {0, LanesEnd}},
            38),
        Rounded({{-LanesEnd, 0}, {-Size, 0}, {-Size, -Size}, {0, -Size}, {0, -LanesEnd}}, 45),
        Rounded({{Size - 70, Size + 1.75f}, {Size - 30, Size + 16}, {Size + 45, Size - 50},
                    {Size + 42, 95}, {Size + 16, 72}, {Size + 1.75f, 42}},
            14),
    };
    return streets;
}

// Taken from the neighbours on both sides, or from the one there is at an end, so a way needs two
// points. The cross product with the vertical keeps the result level on a slope.
float3 RightOf(const Way& way, size_t at) {
    const float3 along = way[std::min(at + 1, way.size() - 1)] - way[at ? at - 1 : 0];
    return Unit(glm::cross(float3(0, 1, 0), along));
}

// A negative `right` gives the left side. Heights are read anew, as the land there may differ from
// that in the middle.
Way Beside(const Way& way, float right) {
    Way beside;
    for (size_t i = 0; i < way.size(); ++i) {
        const float3 place = way[i] + RightOf(way, i) * right;
        beside.push_back(OnLand({place.x, place.z}));
    }
    return beside;
}

const std::vector<Lane>& Lanes() {
    static const std::vector<Lane> lanes = MakeLanes();
    return lanes;
}

}  // namespace street_plan
