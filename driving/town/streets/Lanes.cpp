/*
 * Turns the net of streets into lanes for the traffic and nodes for the navigation. Each piece
 * first gets its lanes in both directions, and every junction notes which of them arrive and which
 * leave. Then bends, which are lanes themselves, join the arriving ones to the leaving ones. Lanes
 * and nodes refer to each other by index, since the lists grow while they are built.
 */
#include "driving/town/streets/Flat.h"
#include "driving/town/streets/StreetNet.h"

namespace {

constexpr float NodesApart = 5;
constexpr float KnownApart = 25;  // nodes of the navigation

// Where a lane comes into a junction or leaves it. 0 is the lane at the kerb.
struct End {
    int lane, number, of;
    const StreetNet::Arm* arm;
};

// Who turns does so from the lane on that side into the lane on that side.
bool MayDrive(const End& in, const End& out) {
    // An arm points out of its junction, so who comes in along it drives the other way.
    const float3 ahead = -in.arm->out;
    const float turn = Across(Flat(ahead), Flat(out.arm->out));  // above 0 to the left
    // With directions of length one, 0.6 is a bend of about 37 degrees. Traffic keeps left, so a
    // left turn joins the kerb lanes and a right turn the innermost ones.
    if (turn > 0.6f) return in.number == 0 && out.number == 0;
    if (turn < -0.6f) return in.number == in.of - 1 && out.number == out.of - 1;
    // Straight on one keeps his lane, but where the number of lanes differs any of them will do.
    return in.number == out.number || in.of != out.of;
}

// In a bend a lorry needs more room on either side. A pass has gravel for that.
float FartherOut(const StreetNet::Piece& piece, size_t point) {
    constexpr float Most = 0.6f, AtOneMetre = 13;
    constexpr float Begins = 6;  // points from a junction, where the lanes have to meet
    if (piece.kind != StreetKind::Pass) return 0;
    const float toEnd = float(std::min(point, piece.line.size() - 1 - point));
    // At a radius of 40 m that is 13 / 40 = 0.325 m, and three points from the end half of it. At
    // the end itself it is 0, so the lanes meet there.
    return std::min(AtOneMetre / piece.RadiusAt(point), Most) * Clamp01(toEnd / Begins);
}

}  // namespace

float StreetNet::Piece::RadiusAt(size_t point) const {
    constexpr size_t Around = 3;
    const size_t from = point - std::min(point, Around),
                 to = std::min(point + Around, line.size() - 1);
    float length = 0;
    for (size_t i = from; i < to; ++i)
        length += glm::distance(line[i], line[i + 1]);
    // Rounding may bring the product a little above 1, where acos has no result.
    const float turn = std::acos(std::clamp(glm::dot(right[from], right[to]), -1.0f, 1.0f));
    // Length over angle: 30 m that turn by 0.5 have a radius of 60 m. A straight line would divide
    // by 0, so it counts as a very wide bend.
    return length / std::max(turn, 1e-3f);
}

std::vector<StreetNet::Lane> StreetNet::Lanes() const {
    std::vector<Lane> lanes;
    std::vector<std::vector<End>> in(junctions.size()), out(junctions.size());
    for (size_t piece = 0; piece < pieces.size(); ++piece) {
        const Piece& each = pieces[piece];
        const StreetProfile& profile = ProfileOf(each.kind);
        for (const bool forth : {true, false}) {
            const int from = forth ? each.from : each.to, to = forth ? each.to : each.from;
            const auto armAt = [&](int junction, bool begins) {
                const auto& arms = junctions[junction].arms;
                // A street that comes back to its own junction has two arms there, which only
                // `begins` tells apart. The arm has to exist, as it is dereferenced below.
                return std::ranges::find_if(arms, [&](const Arm& arm) {
                    return arm.piece == int(piece) && arm.begins == begins;
                });
            };
            const auto leaves = armAt(from, forth), comes = armAt(to, !forth);
            for (int number = 0; number < profile.lanes; ++number) {
                // Of two lanes of 3.5 m, the one at the kerb runs 5.25 m from the middle and the
                // inner one 1.75 m.
                const float aside = (float(profile.lanes - number) - 0.5f) * profile.laneWidth;
                std::vector<float3> line;
                for (size_t i = 0; i < each.line.size(); ++i) {
                    const float left = aside + FartherOut(each, i);
                    line.push_back(each.line[i] - each.right[i] * (forth ? left : -left));
                }
                // Turned round only after the shift, since `right` follows the piece's own order
                // of points.
                if (!forth) std::ranges::reverse(line);
                const int index = int(lanes.size());
                lanes.push_back(
                    {.name = "Traffic " + names[each.street] + (forth ? " forth" : " back") +
                             (number ? " inner" : ""),
                        .nodes = Even(line, NodesApart),
                        .piece = int(piece),
                        .junction = to,
                        .arm = int(comes - junctions[to].arms.begin())});
                out[from].push_back({index, number, profile.lanes, &*leaves});
                in[to].push_back({index, number, profile.lanes, &*comes});
            }
        }
    }
    for (size_t junction = 0; junction < junctions.size(); ++junction) {
        const bool deadEnd = junctions[junction].arms.size() == 1;
        for (const End& from : in[junction]) {
            for (const End& to : out[junction]) {
                // Only in a dead end may one turn back into the same arm, and there each lane
                // leads to each.
                if (from.arm == to.arm ? !deadEnd : !MayDrive(from, to)) continue;
                const float3 begin = lanes[from.lane].nodes.back(),
                             end = lanes[to.lane].nodes.front();
                const int steps = std::max(2, int(glm::distance(begin, end) / NodesApart));
                const int turn = int(lanes.size());
                // Who follows his street goes on in lanes of the same name.
                const std::string &name = lanes[from.lane].name, &next = lanes[to.lane].name;
                // Both names refer into the list that grows here. They are copied into the new
                // lane before that and must not be read afterwards.
                lanes.push_back({.name = name == next ? name : name + " to " + next.substr(8),
                    .nodes = Round(begin, from.arm->out, end, to.arm->out, steps, deadEnd ? 8 : 0),
                    .next = {to.lane},
                    .junction = int(junction),
                    .arm = int(from.arm - junctions[junction].arms.data())});
                lanes[from.lane].next.push_back(turn);
            }
        }
    }
    return lanes;
}

std::vector<StreetNet::Node> StreetNet::Nodes() const {
    // The junctions come first, so the number of a junction is also that of its node.
    std::vector<Node> nodes;
    for (const Junction& junction : junctions)
        nodes.push_back({.place = junction.middle});
    for (const Piece& piece : pieces) {
        std::vector<float3> line{junctions[piece.from].middle};
        line.insert(line.end(), piece.line.begin(), piece.line.end());
        line.push_back(junctions[piece.to].middle);
        // 110 m make four steps of 27.5 m and so three new nodes. A short piece gets none, and its
        // junctions are joined directly.
        line = Even(line, KnownApart);
        const StreetProfile& profile = ProfileOf(piece.kind);
        const float outer = (float(profile.lanes) - 0.5f) * profile.laneWidth,
                    inner = profile.laneWidth / 2;
        for (const int junction : {piece.from, piece.to}) {
            nodes[junction].outerLane = std::max(nodes[junction].outerLane, outer);
            nodes[junction].innerLane = std::max(nodes[junction].innerLane, inner);
        }
        int last = piece.from;
        const auto join = [&](int next) {
            nodes[last].next.push_back(next);
            nodes[next].next.push_back(last);
            last = next;
        };
        for (size_t i = 1; i + 1 < line.size(); ++i) {
            nodes.push_back({.place = line[i], .outerLane = outer, .innerLane = inner});
            join(int(nodes.size()) - 1);
        }
        join(piece.to);
    }
    return nodes;
}
