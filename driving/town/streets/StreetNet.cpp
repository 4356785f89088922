/*
 * Turns the sketched streets of a plan into a net of pieces between junctions, and then tells how
 * near a place is to them. The constructor does the building, in an order that matters: Join finds
 * the junctions on the smoothed lines, the lines are cut into pieces there, Trim shortens the
 * pieces and fills the arms, and Remember sorts the final points into a grid of squares. Pieces,
 * junctions and arms refer to one another by index, so pieces and junctions must keep their order
 * once they are made. Corner, Nearest and FromStreets only read, the last two by way of the grid.
 */
#include "driving/town/streets/StreetNet.h"

#include "driving/town/streets/Flat.h"

#include <algorithm>
#include <array>

namespace {

constexpr float Pi = std::numbers::pi_v<float>;
constexpr float Step = 4;       // metres between the points of a street while it is joined
constexpr float Together = 16;  // crossings that lie so close are one junction
constexpr float Stub = 30;      // what is left of a street behind its last crossing
constexpr float CornerWay = 7;  // a kerb begins to turn so far before the corner

}  // namespace

// A street as a line, and the junctions on it.
struct StreetNet::Drawn {
    std::vector<float2> line;
    struct Cut {
        // `at` is an index into the line, `junction` one into the junctions of the net.
        int at, junction;
    };
    std::vector<Cut> cuts;
    // These start inside out, so that the first point sets both.
    float2 low{1e9f}, high{-1e9f};

    // A second cut for the same junction is dropped and the first one stays. Otherwise an end that
    // was joined and a crossing found close to it would make a piece that leads from a junction to
    // itself.
    void CutAt(int at, int junction) {
        if (std::ranges::find(cuts, junction, &Cut::junction) == cuts.end())
            cuts.push_back({at, junction});
    }
};

StreetNet::StreetNet(const TownPlan& plan, const Height& height) : height(height) {
    std::vector<Drawn> drawn;
    for (const TownPlan::Street& street : plan.streets) {
        Drawn& each = drawn.emplace_back(SmoothWay(street.way, Step));
        for (const float2 place : each.line)
            each.low = glm::min(each.low, place), each.high = glm::max(each.high, place);
        names.emplace_back(street.name);
    }
    Join(drawn);
    for (size_t street = 0; street < drawn.size(); ++street) {
        // Cuts come in the order in which they were found, but a piece has to lead from one to the
        // next along the line. Three cuts make two pieces; what lies before the first or behind
        // the last is left out.
        std::ranges::sort(drawn[street].cuts, {}, &Drawn::Cut::at);
        const auto& cuts = drawn[street].cuts;
        for (size_t i = 0; i + 1 < cuts.size(); ++i) {
            Piece& piece = pieces.emplace_back(
                int(street), plan.streets[street].kind, cuts[i].junction, cuts[i + 1].junction);
            for (int at = cuts[i].at; at <= cuts[i + 1].at; ++at) {
                const float2 place = drawn[street].line[at];
                piece.line.push_back({place.x, height(place), place.y});
            }
            // A cut is a point of the line and may lie some metres from the junction. Moving both
            // ends to the middle lets all pieces meet there, and Trim measures from it.
            piece.line.front() = junctions[piece.from].middle;
            piece.line.back() = junctions[piece.to].middle;
        }
    }
    Trim();
    Remember();
    for (const float2 place : plan.signals) {
        // There is no limit to the distance: a signal drawn far from every junction still goes to
        // the nearest.
        std::ranges::min_element(junctions, {}, [&](const Junction& each) {
            return glm::distance(Flat(each.middle), place);
        })->signals = true;
    }
}

// Takes the first junction within reach, or makes one. A junction stays where it was first put, so
// the order of the calls in Join decides its place. The result is an index because a reference
// would not outlast the next push_back.
int StreetNet::JunctionAt(float2 place) {
    for (size_t i = 0; i < junctions.size(); ++i) {
        if (glm::distance(Flat(junctions[i].middle), place) < Together) return int(i);
    }
    junctions.push_back({.middle = {place.x, height(place), place.y}});
    return int(junctions.size()) - 1;
}

void StreetNet::Join(std::vector<Drawn>& drawn) {
    // A street that ends at another one is joined to it, even if the sketch misses by some metres.
    for (Drawn& street : drawn) {
        for (const int end : {0, int(street.line.size()) - 1}) {
            const float2 place = street.line[end];
            // Starting at the limit means that only points nearer than 16 m count; without one the
            // end stays free.
            float nearest = Together;
            Drawn* other = nullptr;
            int at = 0;
            for (Drawn& each : drawn) {
                if (&each == &street) continue;
                for (size_t i = 0; i < each.line.size(); ++i) {
                    const float away = glm::distance(each.line[i], place);
                    if (away < nearest) nearest = away, other = &each, at = int(i);
                }
            }
            if (!other) continue;
            // The junction is asked for on the other street's line, not at the loose end, so that
            // the street that goes through keeps its course and the end is drawn to it.
            const int junction = JunctionAt(other->line[at]);
            street.CutAt(end, junction);
            other->CutAt(at, junction);
        }
    }
    for (size_t a = 0; a < drawn.size(); ++a) {
        for (size_t b = a + 1; b < drawn.size(); ++b) {
            Drawn &one = drawn[a], &two = drawn[b];
            // Streets whose boxes don't overlap can't cross. This saves comparing every step with
            // every other: 100 by 100 for two streets of 400 m.
            if (glm::any(glm::greaterThan(one.low, two.high)) ||
                glm::any(glm::greaterThan(two.low, one.high)))
                continue;
            for (size_t i = 0; i + 1 < one.line.size(); ++i) {
                for (size_t j = 0; j + 1 < two.line.size(); ++j) {
                    const float2 from = one.line[i], other = two.line[j];
                    const float2 along = one.line[i + 1] - from, across = two.line[j + 1] - other;
                    const float turn = Across(along, across);
                    // How far along each of the two steps they cross, as a share. From (0, 0)
                    // along (4, 0), and from (3, -1) along (0, 4), u is 0.75 and v 0.25: they
                    // cross at (3, 0).
                    const float u = Across(other - from, across) / turn,
                                v = Across(other - from, along) / turn;
                    // Written as a negation so that parallel steps, where the division by 0 may
                    // give NaN, are passed over too. A share of 1 belongs to the next step, or a
                    // crossing right on a point would count twice.
                    if (!(u >= 0 && u < 1 && v >= 0 && v < 1)) continue;
                    const int junction = JunctionAt(from + along * u);
                    one.CutAt(int(i), junction);
                    two.CutAt(int(j), junction);
                }
            }
        }
    }
    // What remains is a dead end, or too short to be one.
    for (Drawn& street : drawn) {
        const int last = int(street.line.size()) - 1;
        // These are copies, so CutAt may add to the cuts below. Seven steps behind the last cut
        // are 28 m and fall away; eight are 32 m and get a junction of their own as a dead end.
        const auto [first, end] = std::ranges::minmax(street.cuts, {}, &Drawn::Cut::at);
        if (float(first.at) * Step > Stub) street.CutAt(0, JunctionAt(street.line.front()));
        if (float(last - end.at) * Step > Stub) street.CutAt(last, JunctionAt(street.line.back()));
    }
}

// A junction reaches as far as its corners need.
void StreetNet::Trim() {
    constexpr float Ahead = 14, Least = 6;
    // The place so many metres along a piece, counted from its begin or its end. Beyond the other
    // end it stays there.
    const auto placeAt = [](const Piece& piece, bool begins, float away) {
        const auto& line = piece.line;
        const size_t count = line.size();
        const auto point = [&](size_t i) { return line[begins ? i : count - 1 - i]; };
        for (size_t i = 0; i + 1 < count; ++i) {
            const float length = glm::distance(point(i), point(i + 1));
            if (away <= length) return Blend(point(i), point(i + 1), away / length);
            away -= length;
        }
        return point(count - 1);
    };
    for (size_t i = 0; i < pieces.size(); ++i) {
        for (const bool begins : {true, false}) {
            Junction& junction = junctions[begins ? pieces[i].from : pieces[i].to];
            // The direction is taken some way out, as the first step may be bent by moving the end
            // to the middle. It serves to sort the arms and is replaced once the pieces are
            // trimmed.
            const float3 out = placeAt(pieces[i], begins, Ahead) - junction.middle;
            junction.arms.push_back({.piece = int(i),
                .begins = begins,
                .out = Unit(float3(out.x, 0, out.z)),
                .profile = ProfileOf(pieces[i].kind)});
        }
    }
    std::vector<std::array<float, 2>> trims(pieces.size(), {Least, Least});  // at begin and end
    for (Junction& junction : junctions) {
        auto& arms = junction.arms;
        const auto heading = [](const Arm& arm) { return std::atan2(arm.out.x, arm.out.z); };
        std::ranges::sort(arms, {}, heading);
        for (size_t i = 0; i < arms.size() && arms.size() > 1; ++i) {
            const Arm &arm = arms[i], &next = arms[(i + 1) % arms.size()];
            // Adding two full turns keeps fmod from a negative result: from 170 to -170 degrees
            // gives 380, and so 20.
            const float gap = std::fmod(heading(next) - heading(arm) + 4 * Pi, 2 * Pi);
            // Arms that lie nearly opposite, or farther round, have no corner between them that
            // needs room. This also keeps the sine well away from 0 on that side.
            if (gap > 0.9f * Pi) continue;
            const float a = arm.profile.Edge(), b = next.profile.Edge();
            const float sine = std::sin(gap), cosine = std::cos(gap);
            float &mine = trims[arm.piece][!arm.begins], &its = trims[next.piece][!next.begins];
            // Where the outer edges of the two streets meet, measured along each of them. At a
            // right angle an Avenue with an edge of 9.65 m and a Street with 5.95 m are cut back
            // by 12.95 m and 16.65 m. The widest need of both corners of an arm counts.
            mine = std::max(mine, (b + a * cosine) / sine + CornerWay);
            its = std::max(its, (a + b * cosine) / sine + CornerWay);
        }
    }
    for (size_t i = 0; i < pieces.size(); ++i) {
        Piece& piece = pieces[i];
        const float apart = piece.kind == StreetKind::Pass ? 4 : 8;  // hairpin bends stay round
        float length = 0;
        for (size_t k = 0; k + 1 < piece.line.size(); ++k)
            length += glm::distance(piece.line[k], piece.line[k + 1]);
        // At least a metre is left, even where the trims at both ends would use up the whole
        // piece.
        const float from = trims[i][0], to = std::max(length - trims[i][1], from + 1);
        // The spacing is stretched to fit: from 6 m to 183.35 m at 8 m apart makes 22 steps of
        // about 8.06 m.
        const int steps = std::max(1, int(std::round((to - from) / apart)));
        // Built aside, because placeAt still reads the old line.
        std::vector<float3> line;
        for (int step = 0; step <= steps; ++step) {
            float3 place = placeAt(piece, true, std::lerp(from, to, float(step) / float(steps)));
            place.y = height(Flat(place));
            line.push_back(place);
        }
        piece.line = std::move(line);
        for (size_t k = 0; k < piece.line.size(); ++k) {
            // Taken across both neighbours of a point; at the ends the point itself stands in for
            // the one that is not there.
            piece.right.push_back(RightOf(
                piece.line[std::min(k + 1, piece.line.size() - 1)] - piece.line[k ? k - 1 : 0]));
        }
    }
    for (Junction& junction : junctions) {
        for (Arm& arm : junction.arms) {
            const Piece& piece = pieces[arm.piece];
            arm.end = arm.begins ? piece.line.front() : piece.line.back();
            // An arm looks out of the junction, but a piece that ends there runs into it, so its
            // right side is the arm's left.
            arm.right = arm.begins ? piece.right.front() : -piece.right.back();
            arm.out = float3(-arm.right.z, 0, arm.right.x);
        }
    }
}

std::vector<float3> StreetNet::Corner(
    const Junction& junction, size_t arm, float from, float to, int steps) const {
    // At a dead end the next arm is the same one again, and the corner leads round the end from
    // its right side to its left.
    const Arm &here = junction.arms[arm], &next = junction.arms[(arm + 1) % junction.arms.size()];
    std::vector<float3> corner = Round(here.end + here.right * from, here.out,
        next.end - next.right * to, next.out, steps, &here == &next ? 2 * from : 0);
    for (float3& place : corner)
        place.y = height(Flat(place));
    return corner;
}

void StreetNet::Remember() {
    map.resize(Squares * Squares);
    for (size_t piece = 0; piece < pieces.size(); ++piece) {
        for (size_t at = 0; at < pieces[piece].line.size(); ++at) {
            // The grid has its middle at the origin and covers 2000 m each way; points beyond go
            // into the squares at its border. The floor matters below 0: x = -30 gives -1 and so
            // column 39, where a plain cast would give 40.
            const int2 square = glm::clamp(
                int2(glm::floor(Flat(pieces[piece].line[at]) / Square)) + Squares / 2, 0,
                Squares - 1);
            map[square.y * Squares + square.x].emplace_back(int(piece), int(at));
        }
    }
}

StreetNet::Spot StreetNet::Nearest(float2 place) const {
    const int2 middle = int2(glm::floor(place / Square)) + Squares / 2;
    Spot nearest{-1, 0, 1e9f};
    // Looks 1, 4, 16 and then 64 squares around, and stops at the first reach that finds a point.
    // If none does, the piece stays -1, which callers have to check.
    for (int reach = 1; reach < Squares && nearest.piece < 0; reach *= 4) {
        const int2 low = glm::clamp(middle - reach, 0, Squares - 1),
                   high = glm::clamp(middle + reach, 0, Squares - 1);
        for (int y = low.y; y <= high.y; ++y) {
            for (int x = low.x; x <= high.x; ++x) {
                for (const auto& [piece, at] : map[y * Squares + x]) {
                    const float away = glm::distance(Flat(pieces[piece].line[at]), place);
                    if (away < nearest.away) nearest = {piece, size_t(at), away};
                }
            }
        }
    }
    return nearest;
}

float StreetNet::FromStreets(float2 place) const {
    // Also the most that is ever returned: 50 means that no street was found nearer.
    float nearest = Square;
    const int2 middle = int2(glm::floor(place / Square)) + Squares / 2;
    for (int y = std::max(middle.y - 1, 0); y <= std::min(middle.y + 1, Squares - 1); ++y) {
        for (int x = std::max(middle.x - 1, 0); x <= std::min(middle.x + 1, Squares - 1); ++x) {
            for (const auto& [piece, at] : map[y * Squares + x]) {
                // Between two points of a line it is nearer than to either.
                const Piece& each = pieces[piece];
                const float2 from = Flat(each.line[at]),
                             to = Flat(each.line[std::min<size_t>(at + 1, each.line.size() - 1)]);
                const float2 along = to - from;
                // The last point of a line is its own successor, so the length is 0 there and the
                // lower bound avoids dividing by it.
                const float share = Clamp01(
                    glm::dot(place - from, along) / std::max(glm::dot(along, along), 1e-4f));
                nearest = std::min(nearest,
                    glm::distance(place, from + along * share) - ProfileOf(each.kind).Edge());
            }
        }
    }
    // Trim took the lines out of the junctions, so there the way from the middle to each arm's end
    // stands in for them. Only x is checked beforehand; the distance itself settles the rest.
    for (const Junction& junction : junctions) {
        if (std::abs(junction.middle.x - place.x) > Square) continue;
        for (const Arm& arm : junction.arms) {
            const float2 from = Flat(junction.middle), along = Flat(arm.end) - from;
            const float share = Clamp01(glm::dot(place - from, along) / glm::dot(along, along));
            nearest = std::min(
                nearest, glm::distance(place, from + along * share) - arm.profile.Edge());
        }
    }
    return nearest;
}
