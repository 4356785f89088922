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

RendererOnCard::RendererOnCard(const MeshRenderer& renderer)
    : object(renderer.Owner()), mesh(MeshOnCard::Of(renderer.GetMesh())) {
    for (size_t slot = 0; slot < renderer.materials.size(); ++slot) {
        materials.push_back(
            MaterialOnCard::Of(renderer.materials[slot], renderer.OverridesFor(slot)));
    }
    for (const MeshOnCard::Piece& piece : mesh->pieces)
        Add(piece, renderer);
    if (mesh->bones && renderer.bones) SendBones(*renderer.bones);
    // The ground is the mirror.
    isGround = !renderer.materials.empty() && renderer.materials.front() &&
               renderer.materials.front()->Shader() == "ground";
    object.Follow(*this);
    SendPlace();
}

void RendererOnCard::Add(const MeshOnCard::Piece& piece, const MeshRenderer& renderer) {
    filament::RenderableManager::Builder builder(piece.parts.size());
    builder.boundingBox(piece.box)
        .castShadows(renderer.CastsShadow())
        .receiveShadows(renderer.ReceivesShadow());

    // A part without a material is not drawn.
    const size_t drawn = std::min(piece.parts.size(), materials.size());
    for (size_t i = 0; i < drawn; ++i) {
        const auto [first, count] = piece.parts[i];
        if (!materials[i] || count == 0) continue;
        builder.material(i, materials[i]->instance)
            .geometry(i, filament::RenderableManager::PrimitiveType::TRIANGLES, mesh->vertices,
                mesh->indices, first, count)
            .priority(PriorityFor(renderer.Materials()[i]->DrawOrder()));
    }
    if (mesh->bones) builder.skinning(mesh->bones);
    entities.push_back(utils::EntityManager::get().create());
    builder.build(Card::Engine(), entities.back());
    Card::Scene().addEntity(entities.back());
}

void RendererOnCard::Introduce() {
    SendPlace(EyeOnCard::Newcomer);
    OnMove();  // the next picture takes the mark away
}

RendererOnCard::~RendererOnCard() {
    object.Unfollow(*this);
    if (moved) std::erase(movedOnes, this);
    for (utils::Entity entity : entities) {
        Card::Scene().remove(entity);
        Card::Engine().destroy(entity);
        utils::EntityManager::get().destroy(entity);
    }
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
    for (utils::Entity entity : entities)
        renderables.setBones(renderables.getInstance(entity), bones.data(), bones.size());
}

bool RendererOnCard::SendOverrides(const MeshRenderer& renderer) {
    for (size_t slot = 0; slot < materials.size(); ++slot) {
        const Overrides overrides = renderer.OverridesFor(slot);
        if (!materials[slot]) continue;
        if (materials[slot]->IsVariant() == overrides.empty()) return false;
        if (!overrides.empty()) materials[slot]->SetOverrides(overrides, *renderer.materials[slot]);
    }
    return true;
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
    auto& transforms = Card::Engine().getTransformManager();
    uint8_t eyes = EyesFor(object.Layer());
    if (eyes & EyeOnCard::Bit(0) && !isGround) eyes |= EyeOnCard::Mirrored;
    for (utils::Entity entity : entities) {
        renderables.setLayerMask(renderables.getInstance(entity), 0xFF, eyes | mark);
        transforms.setTransform(transforms.getInstance(entity), ToCard(object.World()));
    }
}
