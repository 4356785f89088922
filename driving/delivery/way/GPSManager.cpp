#include "driving/delivery/way/GPSManager.h"

#include "driving/delivery/GameManager.h"
#include "engine/base/Log.h"
#include "engine/objects/World.h"

#include <deque>
#include <set>
#include <unordered_map>

namespace {

// How far a place lies from the streets that begin at that point.
float FromStreets(const GPSNode& node, float3 place) {
    const float3 begin = node.Owner().Position();
    float least = glm::distance(begin, place);
    for (const GPSNode::Connection& connection : node.connections) {
        if (!connection.targetNode) continue;
        const float3 along = connection.targetNode->Owner().Position() - begin;
        const float share = Clamp01(
            glm::dot(place - begin, along) / std::max(glm::dot(along, along), 0.01f));
        least = std::min(least, glm::distance(place, begin + along * share));
    }
    return least;
}

}  // namespace

void GPSNode::ConnectTo(GPSNode& target, bool bidirectional) {
    if (&target == this) return;
    const auto add = [=](GPSNode& from, GPSNode& to) {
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

std::vector<GPSNode*> GPSManager::FindPathAhead(GPSNode* start, GPSNode* goal, float3 ahead) const {
    constexpr float SharpestTurn = -0.5f;  // the cosine
    struct Step {
        GPSNode* node;
        int before;
    };
    const auto place = [](const GPSNode* node) { return node->Owner().Position(); };
    std::vector<Step> steps{{start, -1}};
    std::set<std::pair<GPSNode*, GPSNode*>> driven;
    for (int i = 0; start && goal && i < std::ssize(steps); ++i) {
        const auto [node, before] = steps[i];
        if (node == goal) {
            std::vector<GPSNode*> path;
            for (int at = i; at >= 0; at = steps[at].before)
                path.push_back(steps[at].node);
            std::ranges::reverse(path);
            return path;
        }
        const float3 along = before < 0 ? ahead : Unit(place(node) - place(steps[before].node));
        for (const GPSNode::Connection& on : node->connections) {
            GPSNode* next = on.targetNode.Get();
            if (next && glm::dot(Unit(place(next) - place(node)), along) > SharpestTurn &&
                driven.emplace(node, next).second)
                steps.push_back({next, i});
        }
    }
    return FindPath(start, goal);
}

std::vector<GPSNode*> GPSManager::NearestNodes(float3 place) const {
    std::vector<std::pair<float, size_t>> all;
    for (size_t i = 0; i < nodes.size(); ++i) {
        if (nodes[i]) all.emplace_back(glm::distance(nodes[i]->Owner().Position(), place), i);
    }
    const size_t count = std::min(all.size(), size_t(std::max(startNodeCandidates, 1)));
    std::ranges::partial_sort(all, all.begin() + std::ptrdiff_t(count));
    std::vector<GPSNode*> nearest;
    for (size_t i = 0; i < count; ++i)
        nearest.push_back(nodes[all[i].second].Get());
    return nearest;
}

GPSManager::Way GPSManager::FindWay(float3 from, float3 ahead, float3 to) const {
    constexpr float ThroughHouses = 4;  // times as far, so that he stays on the street where he is
    GPSNode* goal = GetNearestNode(to);
    Way best;
    float least = INFINITY;
    for (GPSNode* start : NearestNodes(from)) {
        std::vector<GPSNode*> path = FindPathAhead(start, goal, ahead);
        if (path.empty()) continue;
        const float length = glm::distance(from, start->Owner().Position()) + LengthOf(path) +
                             glm::distance(goal->Owner().Position(), to);
        const float cost = length + ThroughHouses * FromStreets(*start, from);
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
