#include "tools/builders/Built.h"

#include "engine/physics/MeshCollider.h"

namespace {

// Each corner's is the mean of its faces'.
void AddNormals(MeshData& mesh) {
    mesh.normals.assign(mesh.positions.size(), float3(0));
    for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const uint32_t* corners = &mesh.indices[i];
        const float3 a = mesh.positions[corners[0]], b = mesh.positions[corners[1]],
                     c = mesh.positions[corners[2]];
        for (int corner = 0; corner < 3; ++corner)
            mesh.normals[corners[corner]] += glm::cross(b - a, c - a);
    }
    for (float3& normal : mesh.normals)
        normal = Unit(normal);
}

}  // namespace

Object& FolderOf(Object& parent, const std::string& name) {
    Object* folder = parent.Child(name);
    return folder ? *folder : parent.Add(name);
}

void ClearFolder(Object& folder) {
    while (!folder.Children().empty()) {
        Object& last = *folder.Children().back();
        const MeshRenderer* shown = last.Get<MeshRenderer>();
        const Ref<Mesh> mesh = shown ? shown->GetMesh() : nullptr;
        last.DestroyNow();
        if (mesh) mesh->Destroy();
    }
}

MeshRenderer& GiveMesh(Object& object, MeshData mesh, const Ref<Material>& material) {
    AddNormals(mesh);
    auto& shown = object.GetOrAdd<MeshRenderer>();
    if (shown.GetMesh())
        shown.GetMesh()->SetData(std::move(mesh));
    else
        shown.SetMesh(Mesh::Make(std::move(mesh)));
    if (material) shown.SetMaterials({material});

    const MeshData& made = shown.GetMesh()->Data();
    if (auto* before = object.Get<MeshCollider>()) object.Remove(*before);
    if (!made.indices.empty()) object.Add<MeshCollider>(made.positions, made.indices);
    return shown;
}

void JoinRows(MeshData& mesh, int columns, int gap, bool turned) {
    const auto next = uint32_t(columns);
    for (uint32_t row = 0; row + 2 * next <= mesh.positions.size(); row += next) {
        for (int column = 0; column + 1 < columns; ++column) {
            if (column == gap) continue;
            const uint32_t a = row + uint32_t(column);
            if (turned)
                mesh.indices.insert(
                    mesh.indices.end(), {a, a + 1, a + next, a + 1, a + next + 1, a + next});
            else
                mesh.indices.insert(
                    mesh.indices.end(), {a, a + next, a + 1, a + 1, a + next, a + next + 1});
        }
    }
}

MeshData MakeWall(const std::vector<float3>& line, const Wall& wall) {
    MeshData mesh;
    float along = 0;
    for (size_t i = 0; i < line.size(); ++i) {
        if (i) along += glm::distance(line[i - 1], line[i]);
        const float u = along / Repeat(wall.uvScale.y);
        for (const bool top : {false, true}) {
            mesh.positions.push_back(line[i] + float3(0, wall.foot + (top ? wall.height : 0), 0));
            mesh.uvs.emplace_back(u, top ? Repeat(wall.uvScale.x) : 0);
        }
    }
    JoinRows(mesh, 2, NoGap, wall.turned);
    return mesh;
}
