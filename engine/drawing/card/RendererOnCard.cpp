#include "engine/drawing/card/RendererOnCard.h"

#include "engine/drawing/card/EyeOnCard.h"

#include <filament/RenderableManager.h>
#include <filament/Scene.h>
#include <filament/TransformManager.h>
#include <utils/EntityManager.h>

namespace {

std::vector<RendererOnCard*> movedOnes;
std::vector<uint32_t> layersOfEyes;

// The card knows no layers, only which eye sees a thing.
uint8_t EyesFor(int layer) {
    uint8_t eyes = 0;
    for (size_t i = 0; i < layersOfEyes.size(); ++i) {
        if (layersOfEyes[i] >> layer & 1) eyes |= EyeOnCard::Bit(i);
    }
    return eyes;
}

// The card knows eight steps; see-through things, from 3000 on, come in the upper ones.
uint8_t PriorityFor(int drawOrder) {
    return static_cast<uint8_t>(std::clamp(drawOrder / 500, 0, 7));
}

}  // namespace

RendererOnCard::RendererOnCard(const MeshRenderer& renderer, const Overrides& overrides)
    : object(renderer.Owner()), entity(utils::EntityManager::get().create()),
      mesh(MeshOnCard::Of(renderer.GetMesh())) {
    filament::RenderableManager::Builder builder(mesh->parts.size());
    builder.boundingBox(mesh->box)
        .castShadows(renderer.CastsShadow())
        .receiveShadows(renderer.ReceivesShadow());

    // A part without a material is not drawn.
    const size_t drawn = std::min(mesh->parts.size(), renderer.Materials().size());
    for (size_t i = 0; i < drawn; ++i) {
        const Ref<Material> material = renderer.Materials()[i];
        auto onCard = MaterialOnCard::Of(material, overrides);
        if (!onCard) continue;
        const auto [first, count] = mesh->parts[i];
        builder.material(i, onCard->instance)
            .geometry(i, filament::RenderableManager::PrimitiveType::TRIANGLES, mesh->vertices,
                mesh->indices, first, count)
            .priority(PriorityFor(material->DrawOrder()));
        materials.push_back(std::move(onCard));
    }
    if (mesh->bones) builder.skinning(mesh->bones);
    builder.build(Card::Engine(), entity);
    if (mesh->bones && renderer.bones) SendBones(*renderer.bones);
    Card::Scene().addEntity(entity);
    object.Follow(*this);
    SendPlace();
}

void RendererOnCard::Introduce() {
    SendPlace(EyeOnCard::Newcomer);
    OnMove();  // the next picture takes the mark away
}

RendererOnCard::~RendererOnCard() {
    object.Unfollow(*this);
    if (moved) std::erase(movedOnes, this);
    Card::Scene().remove(entity);
    Card::Engine().destroy(entity);
    utils::EntityManager::get().destroy(entity);
}

void RendererOnCard::OnMove() {
    if (!std::exchange(moved, true)) movedOnes.push_back(this);
}

void RendererOnCard::SendBones(const BoneMoves& moves) {
    using Bone = filament::RenderableManager::Bone;
    static std::vector<Bone> bones;
    bones.clear();
    for (const BoneMove& move : moves) {
        // Seen in the mirror, a turn about x or y goes the other way.
        const quat& turn = move.turn;
        bones.push_back({{turn.w, -turn.x, -turn.y, turn.z}, ToCard(move.shift)});
    }
    auto& renderables = Card::Engine().getRenderableManager();
    renderables.setBones(renderables.getInstance(entity), bones.data(), bones.size());
}

void RendererOnCard::SendMoved() {
    for (RendererOnCard* each : movedOnes)
        each->SendPlace();
    movedOnes.clear();
}

bool RendererOnCard::SetEyes(const std::vector<uint32_t>& layers) {
    if (layers == layersOfEyes) return false;
    layersOfEyes = layers;
    return true;
}

void RendererOnCard::SendPlace(uint8_t mark) {
    moved = false;
    auto& renderables = Card::Engine().getRenderableManager();
    renderables.setLayerMask(renderables.getInstance(entity), 0xFF, EyesFor(object.Layer()) | mark);
    auto& transforms = Card::Engine().getTransformManager();
    transforms.setTransform(transforms.getInstance(entity), ToCard(object.World()));
}
