/*
 * Turns the nodes' connections into lines for the map. Graph gives the nodes indices and joins
 * neighbours both ways, Lines follows each stretch between ends or crossings once and notes it in
 * drawn, and GPSRoads smooths what has more than two points.
 */
#include "driving/delivery/way/GPSRoad.h"

#include "driving/delivery/way/GPSManager.h"
#include "engine/base/Spline.h"

#include <set>
#include <unordered_map>

namespace {

constexpr int Subdivisions = 6;  // between two nodes

// Both ways count as one, and in the order in which they were met.
class Graph {
public:
    explicit Graph(std::span<const Ref<GPSNode>> nodes) {
        for (const Ref<GPSNode>& node : nodes) {
            if (!node || node->leadsToYard) continue;
            const int from = IndexOf(node.Get());
            for (const GPSNode::Connection& connection : node->connections) {
                if (!connection.targetNode || connection.targetNode->leadsToYard) continue;
                const int to = IndexOf(connection.targetNode.Get());
                Join(from, to);
                Join(to, from);
            }
        }
    }

    std::vector<std::vector<float3>> Lines() {
        std::vector<std::vector<float3>> lines;
        for (const bool rings : {false, true}) {
            for (int from = 0; from < std::ssize(places); ++from) {
                // First from ends and crossings, which have one neighbour or more than two. What
                // is left undrawn are rings in which each node has two, and those may begin
                // anywhere.
                if (next[from].empty() || (next[from].size() == 2) != rings) continue;
                for (const int to : next[from]) {
                    if (!drawn.contains(std::minmax(from, to))) lines.push_back(Follow(from, to));
                }
            }
        }
        return lines;
    }

private:
    int IndexOf(const GPSNode* node) {
        const auto [at, isNew] = indices.try_emplace(node, int(places.size()));
        if (isNew) {
            // places and next grow together, as both are read by the same index.
            places.push_back(node->Owner().Position());
            next.emplace_back();
        }
        return at->second;
    }

    void Join(int from, int to) {
        // Two connections between the same nodes must count once, or a plain node would look like
        // a crossing.
        if (!std::ranges::count(next[from], to)) next[from].push_back(to);
    }

    std::vector<float3> Follow(int start, int at) {
        std::vector<float3> line{places[start]};
        for (int before = start;;) {
            line.push_back(places[at]);
            drawn.insert(std::minmax(before, at));
            if (at == start || next[at].size() != 2) return line;
            // The comparison picks the other neighbour: with 4 and 7 there and 4 behind, it is
            // true, so index 1 gives 7.
            const int on = next[at][next[at][0] == before];
            if (drawn.contains(std::minmax(at, on))) return line;
            before = std::exchange(at, on);
        }
    }

    std::unordered_map<const GPSNode*, int> indices;
    std::vector<float3> places;
    std::vector<std::vector<int>> next;
    std::set<std::pair<int, int>> drawn;
};

}  // namespace

std::vector<std::vector<float3>> GPSRoads(std::span<const Ref<GPSNode>> nodes) {
    std::vector<std::vector<float3>> roads = Graph(nodes).Lines();
    for (std::vector<float3>& road : roads)
        if (road.size() > 2) road = SmoothThrough(road, Subdivisions);
    return roads;
}
