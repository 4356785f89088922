#include "tools/builders/POITool.h"

#include "engine/base/Number.h"
#include "tools/builders/Built.h"
#include "tools/builders/Triangulate.h"

#include <set>

// ---- The plots of a scene ----

Object& POITool::GetOrCreateCategoryFolder() const {
    return FolderOf(ContainerRoot(), "POI");
}

int POITool::ParseIndexFromName(std::string_view name) {
    constexpr std::string_view Prefix = "POI_";
    if (!name.starts_with(Prefix)) return -1;
    return std::max(ReadNumber<int>(name.substr(Prefix.size())).value_or(-1), -1);
}

int POITool::FindFirstFreeIndex() const {
    std::set<int> taken;
    if (const Object* folder = TryGetCategoryFolder()) {
        for (const Object* plot : folder->Children())
            taken.insert(ParseIndexFromName(plot->name));
    }
    int free = 0;
    while (taken.contains(free))
        ++free;
    return free;
}

Object* POITool::FindContainerWithMaxIndex() const {
    Object* last = nullptr;
    int most = -1;
    if (const Object* folder = TryGetCategoryFolder()) {
        for (Object* plot : folder->Children()) {
            const int index = ParseIndexFromName(plot->name);
            if (index > most) most = index, last = plot;
        }
    }
    return last;
}

void POITool::SortContainersByIndex() const {
    const Object* folder = TryGetCategoryFolder();
    if (!folder) return;
    std::vector<Object*> plots;
    std::ranges::copy_if(folder->Children(), std::back_inserter(plots),
        [](const Object* child) { return ParseIndexFromName(child->name) >= 0; });
    std::ranges::stable_sort(
        plots, {}, [](const Object* plot) { return ParseIndexFromName(plot->name); });
    for (int i = 0; i < std::ssize(plots); ++i)
        plots[i]->SetIndex(i);
}

// ---- Floor ----

Object* POITool::EnsurePOIChildren() {
    if (!currentPOI) return nullptr;
    for (const char* name : {"Floor", "Fence"})
        FolderOf(*currentPOI, name);
    return currentPOI.Get();
}

void POITool::UpdateMesh() {
    if (!EnsurePOIChildren()) return;
    constexpr float Repeats = 0.04f;  // a metre; the picture covers 25
    MeshData floor{.name = "POI_Floor_Mesh"};
    std::vector<float2> outline;
    for (const float3 point : controlPoints) {
        outline.emplace_back(point.x, point.z);
        floor.positions.emplace_back(point.x, groundOffset, point.z);
        floor.uvs.emplace_back(outline.back() * Repeats);
    }
    floor.indices = Triangulate(outline);
    GiveMesh(*currentPOI->Child("Floor"), std::move(floor), material);
}

// ---- Fence ----

bool POITool::IsGate(int from, int to) const {
    return std::ranges::count(gateEdges, int2(from, to)) ||
           std::ranges::count(gateEdges, int2(to, from));
}

float POITool::PieceLength() const {
    constexpr float Unknown = 2, Shortest = 0.01f;
    float length = Unknown;
    Inspect(fenceTemplate, [&](const Object& piece) {
        for (const MeshRenderer* part : piece.AllBelow<MeshRenderer>(Find::All)) {
            if (!part->GetMesh()) continue;
            length = std::max(part->GetMesh()->Box().Size().z, Shortest);
            return;
        }
    });
    return length;
}

void POITool::GenerateFence(Object& fenceRoot) {
    const int points = int(controlPoints.size());
    if (!useFence || !currentPOI || !HasTemplate(fenceTemplate) || points < 2) return;
    constexpr float Gap = 0.001f;  // that nobody sees
    const float whole = PieceLength();
    Object& pieces = fenceRoot.Add("Pieces");
    for (int i = 0; i < points; ++i) {
        const int j = (i + 1) % points;
        if (IsGate(i, j)) continue;
        const float3 from = currentPOI->ToWorld(controlPoints[i]),
                     to = currentPOI->ToWorld(controlPoints[j]), ahead = Unit(to - from);
        const float length = glm::distance(from, to);
        float done = 0;
        for (int k = 0; length - done > Gap; ++k) {
            const float piece = std::min(whole, length - done);
            Object& copy = *Place(fenceTemplate, {.parent = &pieces});
            copy.name = "Fence_" + Digits(i) + "_" + Digits(j) + "_" + Digits(k);
            copy.SetPose(from + ahead * (done + piece / 2), LookAlong(ahead));
            if (piece < whole) copy.SetLocalScale(copy.LocalScale() * float3(1, 1, piece / whole));
            done += piece;
        }
    }
}

void POITool::CombineFence(Object& fenceRoot) const {
    const Object* pieces = fenceRoot.Child("Pieces");
    if (!useFence || !pieces) return;
    const mat4 toRoot = glm::inverse(fenceRoot.World());
    MeshData fence{.name = "POI_Fence_Mesh"};
    Ref<Material> look;
    for (const MeshRenderer* part : pieces->AllBelow<MeshRenderer>(Find::All)) {
        if (!part->GetMesh()) continue;
        if (!look && !part->Materials().empty()) look = part->Materials()[0];
        fence.Append(part->GetMesh()->Data(), toRoot * part->Owner().World());
    }
    if (!fence.positions.empty()) GiveMesh(fenceRoot, std::move(fence), look);
}

// ---- Origin ----

void POITool::ShiftPivotToLocal(float3 pivot) {
    if (!currentPOI) return;
    pivot.y = 0;
    for (float3& point : controlPoints)
        point -= pivot;
    currentPOI->SetPosition(currentPOI->ToWorld(pivot));
    UpdateMesh();
}

void POITool::RecenterContainerPivotToFirstNode() {
    if (!controlPoints.empty()) ShiftPivotToLocal(controlPoints.front());
}

void POITool::CenterPivot() {
    const int last = int(controlPoints.size()) - 1;
    if (last < 1 || gateEdges.empty()) return RecenterContainerPivotToFirstNode();
    const int2 gate = glm::clamp(gateEdges.front(), int2(0), int2(last));
    ShiftPivotToLocal((controlPoints[gate.x] + controlPoints[gate.y]) / 2.0f);
}
