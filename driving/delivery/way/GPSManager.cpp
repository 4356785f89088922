/*
 * Knows the streets as a graph of GPSNodes and finds the way through it to the chosen destination.
 * FindWay takes a few nodes near the traveller, searches from each with StreetsAhead, which
 * refuses sharp turns, falls back on the plain FindPath, and keeps the cheapest result. Starts and
 * goal come from the list that RefreshNodes gathers, so it has to run again after nodes are added.
 */
#include "driving/delivery/way/GPSManager.h"

#include "driving/delivery/GameManager.h"
#include "engine/base/Log.h"
#include "engine/objects/World.h"

#include <deque>
#include <unordered_map>

namespace {

// How far a place lies from the streets that begin at that point.
float FromStreets(const GPSNode& node, float3 place) {
    const float3 begin = node.Owner().Position();
    float least = glm::distance(begin, place);
    for (const GPSNode::Connection& connection : node.connections) {
        if (!connection.targetNode) continue;
        const float3 along = connection.targetNode->Owner().Position() - begin;
        // Where the place falls on the street, as a share from 0 to 1; the 0.01 guards against two
        // nodes at one spot.
        const float share = Clamp01(
            glm::dot(place - begin, along) / std::max(glm::dot(along, along), 0.01f));
        least = std::min(least, glm::distance(place, begin + along * share));
    }
    return least;
}

// The streets for who does not turn round on them. What is known of them is gathered once for a few
// searches.
class StreetsAhead {
public:
    explicit StreetsAhead(const std::vector<Ref<GPSNode>>& all) {
        std::unordered_map<const GPSNode*, int> indices;
        for (const Ref<GPSNode>& node : all) {
            // A node that is gone keeps its entry, so that indices here stay the same as those in
            // the manager's list, which NearestNodes returns.
            indices.emplace(node.Get(), int(nodes.size()));
            nodes.push_back(node.Get());
            places.push_back(node ? node->Owner().Position() : float3(0));
        }
        for (int from = 0; from < std::ssize(nodes); ++from) {
            first.push_back(int(ways.size()));
            if (!nodes[from]) continue;
            for (const GPSNode::Connection& on : nodes[from]->connections) {
                const auto to = indices.find(on.targetNode.Get());
                // A connection whose target is gone may find the entry of a node that is gone too,
                // so the entry is checked as well.
                if (to != indices.end() && nodes[to->second])
                    ways.push_back({to->second, Unit(places[to->second] - places[from])});
            }
        }
        // One more entry closes the last range. Nodes with 2, 0 and 1 ways give 0, 2, 2, 3.
        first.push_back(int(ways.size()));
    }

    // Over the fewest nodes; empty if he would have to turn round.
    std::vector<GPSNode*> Find(size_t start, const GPSNode* goal, float3 ahead) const {
        constexpr float SharpestTurn = -0.5f;  // the cosine
        struct Step {
            int node, before;
            float3 along;
        };
        // Breadth first over ways rather than nodes: whether he may go on depends on how he came,
        // so a node can be passed twice, as when he drives round a block to come back. As each way
        // is taken once at most, the search ends.
        std::vector<Step> steps{{int(start), -1, ahead}};
        std::vector<bool> driven(ways.size());
        for (int i = 0; i < std::ssize(steps); ++i) {
            // A copy, as push_back below may move the steps.
            const Step at = steps[i];
            if (nodes[at.node] == goal) {
                std::vector<GPSNode*> path;
                for (int step = i; step >= 0; step = steps[step].before)
                    path.push_back(nodes[steps[step].node]);
                std::ranges::reverse(path);
                return path;
            }
            for (int way = first[at.node]; way < first[at.node + 1]; ++way) {
                // Turns of 120 degrees and more are refused. If ahead is zero the product is 0, so
                // he may set out along any way.
                if (driven[way] || glm::dot(ways[way].along, at.along) <= SharpestTurn) continue;
                driven[way] = true;
                steps.push_back({ways[way].to, i, ways[way].along});
            }
        }
        return {};
    }

private:
    struct Leg {
        int to;
        float3 along;
    };
    std::vector<GPSNode*> nodes;
    std::vector<float3> places;
    std::vector<Leg> ways;   // those of the first node, then those of the next one
    std::vector<int> first;  // where those of each begin
};

}  // namespace

bool GPSNode::IsYardOf(float3 place) const {
    constexpr float OnKerb = 1.5f;  // metres
    // The product is how far the place lies past the node towards the street; up to 1.5 m beyond
    // it still counts as the yard. A node without a direction answers false.
    return toStreet != float3(0) && glm::dot(place - Owner().Position(), toStreet) < OnKerb;
}

void GPSNode::ConnectTo(GPSNode& target, bool bidirectional) {
    if (&target == this) return;
    const auto add = [=](GPSNode& from, GPSNode& to) {
        // A connection that is there already stays as it is, its flag too.
        if (!std::ranges::count(from.connections, Ref(to), &Connection::targetNode))
            from.connections.push_back({to, bidirectional});
    };
    add(*this, target);
    if (bidirectional) add(target, *this);
}

void GPSManager::OnCreate() {
    Instance = this;
    RefreshNodes();
}

void GPSManager::OnStart() {
    if (!gameManager) gameManager = FindOne<GameManager>();
    if (!Player) Player = FirstTagged("Player");
}

void GPSManager::RefreshNodes() {
    nodes.clear();
    for (GPSNode* node : FindAll<GPSNode>(Find::All))
        nodes.push_back(node);
}

Object* GPSManager::GetDestination(int index) const {
    if (!gameManager || index < 0 || index >= std::ssize(gameManager->citySpawnPoints))
        return nullptr;
    return gameManager->citySpawnPoints[index].Get();
}

void GPSManager::SetDestination(int index) {
    const Object* destination = GetDestination(index);
    // The old destination stays if the index is no good.
    if (!destination) return Log::Warning("[GPS] There is no destination " + std::to_string(index));
    currentDestinationIndex = index;
    Log::Info("[GPS] Destination: " + std::to_string(index) + " | " + destination->name);
}

GPSNode* GPSManager::GetNearestNode(float3 place) const {
    GPSNode* nearest = nullptr;
    float least = INFINITY;
    for (const Ref<GPSNode>& node : nodes) {
        if (!node) continue;
        const float away = glm::distance(node->Owner().Position(), place);
        if (away >= least) continue;
        least = away;
        nearest = node.Get();
    }
    return nearest;
}

std::vector<GPSNode*> GPSManager::FindPath(GPSNode* start, GPSNode* goal) const {
    if (!start || !goal) return {};
    // Holds the nodes already met as well as the way back; the start has none before it, which
    // ends the walk back.
    std::unordered_map<GPSNode*, GPSNode*> cameFrom{{start, nullptr}};
    std::deque<GPSNode*> open{start};
    while (!open.empty() && open.front() != goal) {
        GPSNode* node = open.front();
        open.pop_front();
        for (const GPSNode::Connection& connection : node->connections) {
            GPSNode* next = connection.targetNode.Get();
            if (next && cameFrom.try_emplace(next, node).second) open.push_back(next);
        }
    }
    if (!cameFrom.contains(goal)) return {};
    std::vector<GPSNode*> path;
    for (GPSNode* node = goal; node; node = cameFrom[node])
        path.push_back(node);
    std::ranges::reverse(path);
    return path;
}

std::vector<size_t> GPSManager::NearestNodes(float3 place) const {
    std::vector<std::pair<float, size_t>> all;
    for (size_t i = 0; i < nodes.size(); ++i) {
        // Who drives past a yard is not in it.
        const GPSNode* node = nodes[i].Get();
        if (node && (node->toStreet == float3(0) || node->IsYardOf(place)))
            all.emplace_back(glm::distance(node->Owner().Position(), place), i);
    }
    // At least one candidate, even if the setting is 0 or less, but no more than there are.
    const size_t count = std::min(all.size(), size_t(std::max(startNodeCandidates, 1)));
    std::ranges::partial_sort(all, all.begin() + std::ptrdiff_t(count));
    std::vector<size_t> nearest;
    for (size_t i = 0; i < count; ++i)
        nearest.push_back(all[i].second);
    return nearest;
}

GPSManager::Way GPSManager::FindWay(float3 from, float3 ahead, float3 to) const {
    constexpr float ThroughHouses = 4;  // times as far, so that he stays on the street where he is
    GPSNode* goal = GetNearestNode(to);
    if (!goal) return {};
    const StreetsAhead streets(nodes);
    const std::vector<size_t> starts = NearestNodes(from);
    // In a yard he has room to turn, and may leave either way; but who stands along the street
    // drives on.
    constexpr float Across = 0.6f;  // a cosine
    // Within about 53 degrees of the line between yard and street, either way round, he is free to
    // turn. If the nearest node lies on a street its toStreet is zero, so ahead stays.
    if (!starts.empty() && std::abs(glm::dot(ahead, nodes[starts[0]]->toStreet)) > Across)
        ahead = float3(0);
    Way best;
    float least = INFINITY;
    for (const size_t start : starts) {
        std::vector<GPSNode*> path = streets.Find(start, goal, ahead);
        // Turning round is accepted where this start has no other way.
        if (path.empty()) path = FindPath(nodes[start].Get(), goal);
        if (path.empty()) continue;
        const float length = glm::distance(from, path[0]->Owner().Position()) + LengthOf(path) +
                             glm::distance(goal->Owner().Position(), to);
        // The extra is for comparing and does not go into the length returned. A start whose
        // streets are 10 m off with 300 m to go costs 340 and loses to one of 330 m on the street
        // where he is.
        const float cost = length + ThroughHouses * FromStreets(*path[0], from);
        if (cost >= least) continue;
        least = cost;
        best = {std::move(path), length};
    }
    return best;
}

float GPSManager::LengthOf(const std::vector<GPSNode*>& path) {
    float length = 0;
    for (size_t i = 0; i + 1 < path.size(); ++i)
        length += glm::distance(path[i]->Owner().Position(), path[i + 1]->Owner().Position());
    return length;
}
