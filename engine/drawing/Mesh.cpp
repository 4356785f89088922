#include "engine/drawing/Mesh.h"

#include "engine/drawing/Kept.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/card/MeshOnCard.h"

namespace {

Kept<Mesh>& Meshes() {
    static Kept<Mesh>& kept = *new Kept<Mesh>;
    return kept;
}

// A square metre for a viewer who looks along `forward`.
void AddSquare(MeshData& mesh, float3 centre, float3 forward, float3 up) {
    const float3 right = glm::cross(up, forward);
    const auto first = static_cast<uint32_t>(mesh.positions.size());
    for (float2 corner : {float2(0, 0), float2(0, 1), float2(1, 1), float2(1, 0)}) {
        mesh.positions.push_back(centre + right * (corner.x - 0.5f) + up * (corner.y - 0.5f));
        mesh.normals.push_back(-forward);
        mesh.uvs.push_back(corner);
    }
    for (uint32_t i : {0, 1, 2, 0, 2, 3})
        mesh.indices.push_back(first + i);
}

MeshData Box() {
    MeshData mesh{.name = "Unit box"};
    for (int axis = 0; axis < 3; ++axis) {
        for (float side : {-1.0f, 1.0f}) {
            float3 outwards(0), up(0);
            outwards[axis] = side;
            up[(axis + 1) % 3] = 1;
            AddSquare(mesh, outwards * 0.5f, -outwards, up);
        }
    }
    return mesh;
}

MeshData Quad() {
    MeshData mesh{.name = "Unit quad"};
    AddSquare(mesh, float3(0), {0, 0, 1}, {0, 1, 0});
    return mesh;
}

}  // namespace

Mesh::Mesh(MeshData data) : data(std::move(data)), box(BoundsOf(this->data)) {}

Ref<Mesh> Mesh::Make(MeshData data) {
    return Meshes().Keep(std::unique_ptr<Mesh>(new Mesh(std::move(data))));
}

Ref<Mesh> Mesh::Named(std::string_view name) {
    return Meshes().Named(name);
}

Ref<Mesh> Mesh::Copy(std::string newName) const {
    MeshData copy = data;
    copy.name = std::move(newName);
    return Make(std::move(copy));
}

void Mesh::SetData(MeshData now) {
    now.name = data.name;
    const bool sameForm = now.positions == data.positions && now.indices == data.indices &&
                          now.parts == data.parts && now.bones.size() == data.bones.size();
    data = std::move(now);
    if (!onCard) {
        box = BoundsOf(data);
    } else if (sameForm) {
        onCard->SendVertices(data);
    } else {
        box = BoundsOf(data);
        onCard.reset();
        MeshRenderer::MeshChanged(*this);
    }
}

void Mesh::Destroy() {
    Meshes().Destroy(*this);
}

void Mesh::CardCloses() {
    for (const auto& mesh : Meshes())
        mesh->onCard.reset();
}

Asset MeshAsset(std::string name, std::function<MeshData()> make) {
    // A scene that is loaded again finds its shapes already made.
    if (Mesh::Named(name)) return {std::move(name), [] { return [] {}; }};
    return {name, [name, make = std::move(make)] {
                auto data = std::make_shared<MeshData>(make());
                data->name = name;
                return [data] { Mesh::Make(std::move(*data)); };
            }};
}

Ref<Mesh> UnitBox() {
    static const Ref<Mesh> box = Mesh::Make(Box());
    return box;
}

Ref<Mesh> UnitQuad() {
    static const Ref<Mesh> quad = Mesh::Make(Quad());
    return quad;
}
