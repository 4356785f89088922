#include "driving/delivery/way/GPSManager.h"

#include "driving/delivery/GameManager.h"
#include "engine/base/Log.h"
#include "engine/objects/World.h"

#include <deque>
#include <unordered_map>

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

float GPSManager::LengthOf(const std::vector<GPSNode*>& path) {
    float length = 0;
    for (size_t i = 0; i + 1 < path.size(); ++i)
        length += glm::distance(path[i]->Owner().Position(), path[i + 1]->Owner().Position());
    return length;
}
