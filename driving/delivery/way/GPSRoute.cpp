#include "driving/delivery/way/GPSRoute.h"

#include "driving/delivery/way/GPSManager.h"
#include "engine/base/Log.h"

namespace {

constexpr uint32_t Ribbon = 0xFF2FB4F5, Arrow = 0xFFFFFFFF;  // red in the lowest byte
constexpr float OverRibbon = 0.03f;                          // or the two would flicker

struct Drawn {
    MeshData mesh{.name = "GPS_Route_Mesh"};

    // Four corners, the nearer two first, each from left to right. The material's picture runs
    // across; its edge is solid.
    void Quad(
        const std::array<float3, 4>& corners, uint32_t colour, float2 across = float2(0.06f)) {
        const auto first = uint32_t(mesh.positions.size());
        for (size_t i = 0; i < corners.size(); ++i) {
            mesh.positions.push_back(corners[i]);
            mesh.normals.push_back({0, 1, 0});
            mesh.uvs.push_back({across[int(i % 2)], 0.5f});
            mesh.colours.push_back(colour);
        }
        for (const uint32_t corner : {0, 2, 1, 2, 3, 1})
            mesh.indices.push_back(first + corner);
    }

    // Two strokes that meet ahead.
    void Chevron(float3 tip, float3 ahead, float width) {
        constexpr float Long = 0.8f, Thick = 0.5f;
        const float3 side = glm::cross(float3(0, 1, 0), ahead) * (width * 0.33f);
        const float3 back = ahead * -Long, thick = ahead * -Thick;
        Quad({tip - side + back + thick, tip + thick, tip - side + back, tip}, Arrow);
        Quad({tip + thick, tip + side + back + thick, tip, tip + side + back}, Arrow);
    }
};

// To the right, as far as the ribbon's edge is from a corner of its way.
float3 EdgeAt(const std::vector<float3>& way, size_t corner, float half) {
    constexpr float Sharpest = 0.45f;
    const auto rightOf = [&](size_t i) {
        return Unit(glm::cross(float3(0, 1, 0), way[i + 1] - way[i]));
    };
    const float3 before = rightOf(corner > 0 ? corner - 1 : 0),
                 behind = rightOf(std::min(corner, way.size() - 2));
    const float3 middle = Unit(before + behind);
    const float turn = glm::dot(middle, behind);
    return turn > Sharpest ? middle * (half / turn) : behind * half;
}

}  // namespace

void GPSRoute::ClearRoute() {
    routeBuilt = false;
    way.clear();
    Get<MeshRenderer>()->SetVisible(false);
}

void GPSRoute::RequestPath() {
    GPSManager* gps = GPSManager::Instance.Get();
    const Object* destination = gps ? gps->GetCurrentDestination() : nullptr;
    if (!destination || !gps->Player) return;
    const float3 from = gps->Player->Position();
    lastDestinationPos = destination->Position();
    routeBuilt = false;
    const std::vector<GPSNode*> path = gps->FindPath(
        gps->GetNearestNode(from), gps->GetNearestNode(lastDestinationPos));
    if (path.size() < 2) return Log::Warning("[GPS] There is no way to the destination");

    way = {from};
    for (const GPSNode* node : path)
        way.push_back(node->Owner().Position());
    way.push_back(lastDestinationPos);
    BuildMesh();
    routeBuilt = true;
}

void GPSRoute::BuildMesh() {
    constexpr float Shortest = 0.1f;
    Drawn drawn;
    const float3 up{0, yOffset, 0};
    for (size_t i = 0; i + 1 < way.size(); ++i) {
        if (glm::distance(way[i], way[i + 1]) < Shortest) continue;
        const float3 a = way[i] + up, b = way[i + 1] + up;
        const float3 here = EdgeAt(way, i, routeWidth / 2),
                     there = EdgeAt(way, i + 1, routeWidth / 2);
        drawn.Quad({a - here, a + here, b - there, b + there}, Ribbon, {0, 1});
    }
    // Neither to the first street nor from the last one.
    for (size_t i = 1; i + 2 < way.size(); ++i) {
        const float length = glm::distance(way[i], way[i + 1]);
        if (length < Shortest) continue;
        const float3 ahead = (way[i + 1] - way[i]) / length;
        const int count = std::max(1, int(length / arrowSpacing));
        for (int arrow = 0; arrow < count; ++arrow) {
            const float at = count == 1 ? length / 2 : arrowSpacing * float(arrow);
            drawn.Chevron(way[i] + up + float3(0, OverRibbon, 0) + ahead * at, ahead, routeWidth);
        }
    }
    auto* renderer = Get<MeshRenderer>();
    if (const Ref<Mesh> mesh = renderer->GetMesh())
        mesh->SetData(std::move(drawn.mesh));
    else
        renderer->SetMesh(Mesh::Make(std::move(drawn.mesh)));
    renderer->SetVisible(true);
}

void GPSRoute::OnFrame(float) {
    constexpr float Moved = 0.1f;
    GPSManager* gps = GPSManager::Instance.Get();
    const Object* destination = gps ? gps->GetCurrentDestination() : nullptr;
    if (!destination || !gps->Player) return;
    const float3 there = destination->Position();
    if (glm::distance(gps->Player->Position(), there) <= arrivalDistance) return;
    if (!routeBuilt || glm::distance(there, lastDestinationPos) > Moved) RequestPath();
}
