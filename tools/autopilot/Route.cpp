#include "tools/autopilot/Route.h"

#include "driving/delivery/way/GPSManager.h"
#include "driving/town/streets/Flat.h"
#include "engine/base/Log.h"

#include <set>

namespace {

constexpr float ArrivalDistance = 8;
constexpr float Shortest = 0.1f;  // of a leg that has a direction

float Length(float3 from, float3 to) {
    return glm::distance(Flat(from), Flat(to));
}

float3 Level(float3 way) {
    return Unit({way.x, 0, way.z});
}

float3 ClosestOn(float3 from, float3 to, float3 place) {
    const float2 along = Flat(to - from);
    const float square = glm::dot(along, along);
    if (square < 0.001f) return from;
    const float share = Clamp01(glm::dot(Flat(place - from), along) / square);
    return from + float3(along.x, 0, along.y) * share;
}

float Angle(float3 a, float3 b) {
    return std::abs(SignedAngle(Level(a), Level(b), {0, 1, 0}));
}

// Off the streets there are no lanes.
bool InYard(const GPSNode& node) {
    return node.outerLane == 0;
}

// Where the queue of a crossing reaches, one does not get across.
bool IsAtCorner(const GPSNode& node) {
    constexpr float Queue = 45;  // metres
    return std::ranges::any_of(node.connections, [&](const GPSNode::Connection& on) {
        return on.targetNode && on.targetNode->isConnector && !on.targetNode->leadsToYard &&
               Length(on.targetNode->Owner().Position(), node.Owner().Position()) < Queue;
    });
}

// The shortest way, but nobody turns round on the road, each bend takes as long as some metres of
// street, and lanes between houses are slow. A truck enters or leaves a yard across those who come
// along only where it would have to drive round the houses otherwise. `side` is above 0 where one
// keeps left.
std::vector<GPSNode*> PathAhead(GPSNode* start, const GPSNode* goal, float3 ahead, float side) {
    constexpr float SharpestTurn = -0.5f, SetsOut = -0.1f, Straight = 0.1f;  // cosines and a sine
    constexpr float Crossing = 200, AtCorner = 600, RightAngle = 50;         // metres
    constexpr float NarrowLane = 1.6f, Slower = 1.4f;
    struct Step {
        GPSNode* node;
        int before;
        float metres;
    };
    std::vector<Step> steps{{start, -1, 0}};
    std::set<std::pair<float, int>> open{{0, 0}};  // the nearest first
    std::set<std::pair<const GPSNode*, GPSNode*>> driven;
    const auto place = [](const GPSNode* node) { return node->Owner().Position(); };
    while (!open.empty()) {
        const int at = open.begin()->second;
        open.erase(open.begin());
        const auto [node, before, metres] = steps[at];
        if (node == goal) {
            std::vector<GPSNode*> path;
            for (int step = at; step >= 0; step = steps[step].before)
                path.push_back(steps[step].node);
            std::ranges::reverse(path);
            return path;
        }
        const GPSNode* last = before < 0 ? nullptr : steps[before].node;
        if (!driven.emplace(last, node).second) continue;
        const float3 along = last ? Unit(place(node) - place(last)) : ahead;
        for (const GPSNode::Connection& on : node->connections) {
            GPSNode* next = on.targetNode.Get();
            if (!next) continue;
            const float3 to = Unit(place(next) - place(node));
            const float turn = glm::dot(to, along);
            if (turn <= (last ? SharpestTurn : SetsOut)) continue;
            // In with a turn to his own side of the street, and out with one to the other.
            const float kerb = !last || InYard(*node) == InYard(*next) ? 0
                               : InYard(*next)                         ? side
                                                                       : -side;
            const bool crosses = Across(Flat(along), Flat(to)) * kerb < -Straight;
            const bool narrow = !InYard(*next) && next->outerLane < NarrowLane;
            const float length = metres + Length(place(node), place(next)) * (narrow ? Slower : 1) +
                                 RightAngle * (1 - turn) +
                                 (!crosses                                    ? 0
                                     : IsAtCorner(*node) || IsAtCorner(*next) ? AtCorner
                                                                              : Crossing);
            open.emplace(length, int(steps.size()));
            steps.push_back({next, at, length});
        }
    }
    return {};
}

}  // namespace

void Route::Plan(const Object& vehicle, float side) {
    const float3 place = vehicle.Position();
    const GPSManager* gps = GPSManager::Instance.Get();
    destination = gps ? gps->GetCurrentDestination() : nullptr;
    ready = false;
    if (!destination) return;
    const float3 there = destination->Position(), ahead = Level(vehicle.Forward());
    // Out of a yard one gets only over its kerb.
    GPSNode* start = gps->GetNearestNode(place);
    inYard = start && start->IsYardOf(place);
    const std::vector<GPSNode*> usual = gps->FindWay(place, ahead, there).path;
    if (!inYard && !usual.empty()) start = usual.front();
    std::vector<GPSNode*> path = PathAhead(start, gps->GetNearestNode(there), ahead, side);
    // Unless that leads round half the town.
    constexpr float Detour = 700;
    const bool far = GPSManager::LengthOf(path) > GPSManager::LengthOf(usual) + Detour;
    if (path.empty() || (far && !usual.empty())) path = usual;
    if (path.empty()) return Log::Warning("DemoAutoDriver: Route tidak ditemukan.");
    nodes.clear();
    // The first node may lie at the next corner, and he must not cut that.
    constexpr float Near = 5;
    const float3 first = path.front()->Owner().Position();
    if (path.size() == 1 || (!inYard && Length(place, first) > Near))
        nodes.push_back({place + RightOf(Level(first - place)) * side, true});
    for (size_t i = 0; i < path.size(); ++i) {
        const auto& on = path[i]->connections;
        const auto next = i + 1 == path.size() ? on.end()
                                               : std::ranges::find(on, Ref(path[i + 1]),
                                                     &GPSNode::Connection::targetNode);
        nodes.push_back({path[i]->Owner().Position(), next == on.end() || next->bidirectional,
            path[i]->outerLane});
    }
    leg = NearestLeg(place);
    ready = true;
    arrived = false;
    Log::Info("DemoAutoDriver: Route Ready | Nodes: " + std::to_string(Nodes()));
}

float3 Route::Point(int number) const {
    if (number < Nodes()) return nodes[std::max(number, 0)].place;
    const float3 last = nodes.back().place;
    // Before a door it stands as it came, along the street.
    constexpr float Further = 6;
    if (Nodes() > 1 && nodes.back().InYard())
        return last + Level(last - nodes[nodes.size() - 2].place) * Further;
    return destination ? destination->Position() : last;
}

float Route::Away(float3 place, int number) const {
    return Length(place, Point(number));
}

int Route::NearestLeg(float3 place) const {
    int nearest = 0;
    float least = INFINITY;
    for (int i = 0; i + 1 < Nodes(); ++i) {
        const float away = glm::distance(place, ClosestOn(Point(i), Point(i + 1), place));
        if (away >= least) continue;
        least = away;
        nearest = i;
    }
    return nearest;
}

bool Route::Advance(float3 place, float speed, float left) {
    if (Nodes() < 2) return false;
    leg = Leg();
    while (leg < Nodes() - 2 && Leaves(place, speed, left))
        ++leg;
    if (leg < Nodes() - 2 || !destination ||
        glm::distance(place, destination->Position()) >= ArrivalDistance)
        return false;
    // In a yard it drives on until all of it has left the street.
    constexpr float There = 1;
    const float3 last = nodes.back().place;
    const float passed = glm::dot(Flat(place - last), Flat(Level(last - Point(Nodes() - 2))));
    if (nodes.back().InYard() && passed < pastDoor - There) return false;
    ready = false;
    arrived = true;
    return true;
}

// Before a bend, and the earlier the sharper that is. The corner on one's own side comes sooner.
bool Route::Leaves(float3 place, float speed, float left) const {
    constexpr float LeastTurn = 15, Base = 2.5f, Sharp = 7, SharpTurn = 80, PerSpeed = 0.1f,
                    Most = 9;
    const float3 from = Point(leg), to = Point(leg + 1), next = Point(leg + 2);
    if (Length(from, to) < Shortest) return true;
    if (glm::dot(Flat(to - place), Flat(to - from)) < 0) return true;
    if (Length(to, next) < Shortest) return false;
    const float turn = Angle(to - from, next - to);
    const float sharp = Clamp01((turn - LeastTurn) / (SharpTurn - LeastTurn));
    const float early = Base + (Sharp - Base) * sharp + PerSpeed * speed;
    const float sooner = std::abs(left) * (Turn(leg + 1) * left < 0 ? 1 + 0.6f * sharp : sharp);
    return turn >= LeastTurn && Length(place, to) <= std::min(early, Most) + sooner;
}

float Route::LookAhead(float speed) {
    constexpr float Nearest = 5.5f, Farthest = 14, PerSpeed = 0.6f;
    return std::clamp(Nearest + PerSpeed * speed, Nearest, Farthest);
}

float3 Route::Ahead(float3 place, float metres, float left) const {
    constexpr float LinesUpWithin = 18;
    float3 from = ClosestOn(Point(Leg()), Point(Leg() + 1), place);
    for (int i = Leg() + 1; i < Points(); ++i) {
        const float3 to = Point(i);
        const float length = Length(from, to);
        if (length < 0.01f) continue;
        // In a yard it keeps to the middle, and in a narrow lane off the footpath.
        const auto inLane = [&](int node) {
            const Node& at = nodes[std::min(node, Nodes() - 1)];
            const float most = node < Nodes() || at.InYard() ? at.lane : INFINITY;
            return std::clamp(left, -most, most);
        };
        const float begins = inLane(i - 1), ends = inLane(i);
        if (metres <= length) {
            const float share = 1 - (length - metres) / std::max(Length(Point(i - 1), to), length);
            float aside = Blend(begins, ends, share);
            if (i == Nodes() && !nodes.back().InYard())
                aside *= std::min(
                    glm::distance(place, destination->Position()) / LinesUpWithin, 1.0f);
            const float3 ahead = Level(to - from);
            return from + ahead * metres - RightOf(ahead) * aside;
        }
        metres -= length;
        from = to;
    }
    return Point(Points() - 1);
}

std::vector<float3> Route::Course(
    float3 place, float3 nose, float speed, float left, float reach) const {
    const float look = LookAhead(speed);
    const float3 to = Ahead(place, look, left) - nose, along = Level(to);
    const float straight = glm::length(Flat(to));
    std::vector<float3> course;
    for (float metres = 0; metres < reach; ++metres)
        course.push_back(metres < straight ? nose + along * metres
                                           : Ahead(place, look + metres - straight, left));
    return course;
}

std::optional<Route::Spot> Route::Nearest(float3 place) const {
    if (Nodes() < 2) return {};
    const float3 from = Point(Leg()), to = Point(Leg() + 1);
    if (Length(from, to) < Shortest) return {};
    return Spot{ClosestOn(from, to, place), Level(to - from)};
}

float Route::Left(float3 place) const {
    if (Nodes() < 2) return 0;
    float length = Away(place, Leg() + 1);
    for (int i = Leg() + 1; i + 1 < Points(); ++i)
        length += Away(Point(i), i + 1);
    return length;
}

float Route::Beside(float3 place) const {
    constexpr int Legs = 6;
    float least = INFINITY, left = 0;
    for (int i = Leg(); i < std::min(Leg() + Legs, Points() - 1); ++i) {
        const float3 from = Point(i), to = Point(i + 1), closest = ClosestOn(from, to, place);
        if (Length(from, to) < Shortest || Length(closest, place) >= least) continue;
        least = Length(closest, place);
        left = -glm::dot(place - closest, RightOf(to - from));
    }
    return left;
}

bool Route::Straight(float3 place, float metres, float degrees) const {
    if (Nodes() < 2 || Away(Point(Leg()), Leg() + 1) < Shortest) return false;
    const float3 first = Point(Leg() + 1) - Point(Leg());
    float covered = Away(place, Leg() + 1);
    for (int i = Leg() + 1; i + 1 < Points() && covered < metres; ++i) {
        const float length = Away(Point(i), i + 1);
        if (length < 0.01f) continue;
        if (Angle(first, Point(i + 1) - Point(i)) > degrees) return false;
        covered += length;
    }
    return covered >= metres;
}

bool Route::TwoWay() const {
    return Nodes() < 2 || nodes[Leg()].twoWay;
}

float Route::Turn(int node) const {
    return SignedAngle(
        Level(Point(node) - Point(node - 1)), Level(Point(node + 1) - Point(node)), {0, 1, 0});
}

std::vector<Route::Bend> Route::Bends(float3 place, float reach) const {
    constexpr int MostLegs = 20;
    std::vector<Bend> bends;
    float away = 0;
    float3 from = Nodes() < 2 ? place : ClosestOn(Point(Leg()), Point(Leg() + 1), place);
    for (int i = Leg() + 1; i <= std::min(Leg() + 1 + MostLegs, Points() - 2); ++i) {
        away += Away(from, i);
        from = Point(i);
        if (away > reach) break;
        if (Away(Point(i - 1), i) >= Shortest && Away(from, i + 1) >= Shortest)
            bends.push_back({away, Turn(i)});
    }
    return bends;
}
