#include "engine/drawing/Mesh.h"

#include "engine/drawing/Kept.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/card/MeshOnCard.h"

namespace {

Kept<Mesh>& Meshes() {
    static Kept<Mesh>& kept = *new Kept<Mesh>;
    return kept;
}

// What scenes have asked for under one name.
struct Order {
    int details;    // for which it was made, see Quality
    int lastAsked;  // after so many scenes
    std::vector<Ref<Mesh>> meshes;
};

std::map<std::string, Order>& Orders() {
    static auto& orders = *new std::map<std::string, Order>;
    return orders;
}

int scenesSoFar = 0;

// Whoever shows one of the meshes that were there before shows the new one.
void Deliver(const std::string& name, std::vector<MeshData> made, int details) {
    Order& order = Orders()[name];
    std::vector<Ref<Mesh>> before = std::exchange(order.meshes, {});
    for (MeshData& data : made) {
        const auto same = std::ranges::find_if(
            before, [&](const Ref<Mesh>& each) { return each && each->Name() == data.name; });
        if (same == before.end()) {
            order.meshes.push_back(Mesh::Make(std::move(data)));
        } else {
            (*same)->SetData(std::move(data));
            order.meshes.push_back(std::exchange(*same, nullptr));
        }
    }
    for (const Ref<Mesh>& each : before) {
        if (!each) continue;
        each->SetData({});
        each->Destroy();
    }
    order.details = details;
    order.lastAsked = scenesSoFar;
}

// A new scene has asked for all that it shows, and nothing else is left that shows a mesh.
const Subscription loads = Scenes::OnLoaded.Listen([](Scene&, LoadMode mode) {
    if (mode == LoadMode::Additive) return;
    std::erase_if(Orders(), [](const auto& each) {
        const Order& order = each.second;
        if (order.details == Quality::Details() || order.lastAsked == scenesSoFar) return false;
        for (const Ref<Mesh>& mesh : order.meshes) {
            if (mesh) mesh->Destroy();
        }
        return true;
    });
    ++scenesSoFar;
});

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
    const bool isShown = onCard || data.indices.empty();
    const bool sameForm = now.positions == data.positions && now.indices == data.indices &&
                          now.parts == data.parts && now.bones.size() == data.bones.size();
    data = std::move(now);
    if (onCard && sameForm) return onCard->SendVertices(data);
    box = BoundsOf(data);
    onCard.reset();
    if (isShown) MeshRenderer::MeshChanged(*this);
}

void Mesh::Destroy() {
    Meshes().Destroy(*this);
}

void Mesh::CardCloses() {
    for (const auto& mesh : Meshes())
        mesh->onCard.reset();
}

Ref<Mesh> Mesh::Once(const std::string& name, const std::function<MeshData()>& make) {
    MeshAsset(name, make).make()();
    return Named(name);
}

Asset MeshAsset(std::string name, std::function<MeshData()> make) {
    return MeshesAsset(name, [name, make = std::move(make)] {
        std::vector<MeshData> one;
        one.push_back(make());
        one.front().name = name;
        return one;
    });
}

Asset MeshesAsset(std::string name, std::function<std::vector<MeshData>()> make) {
    const auto known = Orders().find(name);
    const bool there = known != Orders().end() &&
                       std::ranges::all_of(known->second.meshes, &Ref<Mesh>::operator bool);
    if (there) known->second.lastAsked = scenesSoFar;
    const int details = Quality::Details();
    if (there && known->second.details == details) return {std::move(name), [] { return [] {}; }};
    const auto makeAll = [=, make = std::move(make)] {
        const auto made = std::make_shared<std::vector<MeshData>>(make());
        return [=] { Deliver(name, std::move(*made), details); };
    };
    return {name, makeAll, there};
}

Ref<Mesh> UnitBox() {
    static const Ref<Mesh> box = Mesh::Make(Box());
    return box;
}

Ref<Mesh> UnitQuad() {
    static const Ref<Mesh> quad = Mesh::Make(Quad());
    return quad;
}
