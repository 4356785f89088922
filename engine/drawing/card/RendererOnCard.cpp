#include "engine/drawing/card/RendererOnCard.h"

#include "engine/drawing/Quality.h"
#include "engine/drawing/card/EyeOnCard.h"
#include "engine/drawing/card/KeptShadows.h"

#include <filament/RenderableManager.h>
#include <filament/Scene.h>
#include <filament/TransformManager.h>
#include <utils/EntityManager.h>

namespace {

std::vector<RendererOnCard*> movedOnes;
std::vector<RendererOnCard*> movingOnes;  // they cast their shadows in each picture
int pictures = 1;                         // so far
constexpr int RestPictures = 2 * KeptShadows::RestPictures + 2;  // until their shadows are kept

struct Eye {
    uint32_t layers;
    float3 place;
    float farthest;
};
std::vector<Eye> eyes;
float3 shadowsAt{0};           // a corner of the kept ones
constexpr float Stride = 500;  // metres until an eye looks round anew

// The card knows no layers, only which eye sees a thing. What is too far away for an eye is kept
// from it altogether, or its shadows would have to reach that far, and be coarse.
uint8_t EyesFor(int layer, float3 place, float radius) {
    uint8_t seen = 0;
    for (size_t i = 0; i < eyes.size(); ++i) {
        const float reach = eyes[i].farthest + Stride + radius;
        if (eyes[i].layers >> layer & 1 && glm::distance(eyes[i].place, place) < reach)
            seen |= EyeOnCard::Bit(i);
    }
    return seen;
}

// The farther away something throws a shadow, the coarser the library tells heights apart: one
// train 5 km ahead takes half of the shadows of all others.
bool ShadowCounts(float3 place) {
    constexpr float Reach = 300;
    return std::ranges::any_of(
        eyes, [=](const Eye& eye) { return glm::distance(eye.place, place) < Reach + Stride; });
}

// The card knows eight steps; see-through things, from 3000 on, come in the upper ones.
uint8_t PriorityFor(int drawOrder) {
    return static_cast<uint8_t>(std::clamp(drawOrder / 500, 0, 7));
}

}  // namespace

RendererOnCard::RendererOnCard(const MeshRenderer& renderer)
    : object(renderer.Owner()), mesh(MeshOnCard::Of(renderer.GetMesh())),
      casts(renderer.CastsShadow()), bends(mesh->bones) {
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
    // Perhaps it is driving, and only shows other details from now on.
    if (casts && !bends) SetOut();
    SendPlace();
}

void RendererOnCard::SetOut() {
    if (!std::exchange(movedAt, pictures)) movingOnes.push_back(this);
}

void RendererOnCard::Add(const MeshOnCard::Piece& piece, const MeshRenderer& renderer) {
    filament::RenderableManager::Builder builder(piece.parts.size());
    builder.boundingBox(piece.box).castShadows(false).receiveShadows(renderer.ReceivesShadow());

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
    LookAgain();  // the next picture takes the mark away
}

RendererOnCard::~RendererOnCard() {
    object.Unfollow(*this);
    if (moved) std::erase(movedOnes, this);
    if (movedAt) std::erase(movingOnes, this);
    for (utils::Entity entity : entities) {
        Card::Scene().remove(entity);
        Card::Engine().destroy(entity);
        utils::EntityManager::get().destroy(entity);
    }
}

void RendererOnCard::OnMove() {
    setsOut = casts && !bends;
    LookAgain();
}

void RendererOnCard::LookAgain() {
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
    ++pictures;
    for (RendererOnCard* each : movedOnes) {
        each->SendPlace();
        if (!std::exchange(each->setsOut, false)) continue;
        each->SetOut();
        each->ChooseShadow();
    }
    movedOnes.clear();
    std::erase_if(movingOnes, [](RendererOnCard* each) {
        if (pictures - each->movedAt < RestPictures) return false;
        each->movedAt = 0;
        each->ChooseShadow();
        return true;
    });
}

// The library draws the shadows of what moves, and with a card those of what is far away.
void RendererOnCard::ChooseShadow() {
    const bool far = !Quality::Now().lean && !KeptShadows::Reach(middle);
    const bool now = casts && (bends || movedAt || far) && ShadowCounts(middle);
    if (now == std::exchange(castsNow, now)) return;
    auto& renderables = Card::Engine().getRenderableManager();
    for (utils::Entity entity : entities)
        renderables.setCastShadows(renderables.getInstance(entity), now);
}

bool RendererOnCard::SetEyes(std::span<Camera* const> cameras) {
    const bool same = std::ranges::equal(eyes, cameras, [](const Eye& eye, const Camera* camera) {
        return eye.layers == camera->layers && eye.farthest == camera->farthest &&
               glm::distance(eye.place, camera->Owner().Position()) < Stride;
    });
    const bool sameShadows = shadowsAt == KeptShadows::Corner();
    if (same && sameShadows) return false;
    shadowsAt = KeptShadows::Corner();
    eyes.clear();
    for (const Camera* each : cameras)
        eyes.push_back({each->layers, each->Owner().Position(), each->farthest});
    return true;
}

void RendererOnCard::SendPlace(uint8_t mark) {
    moved = false;
    auto& renderables = Card::Engine().getRenderableManager();
    auto& transforms = Card::Engine().getTransformManager();
    const mat4& world = object.World();
    const filament::Box box = mesh->WholeBox();
    middle = float3(world * float4(box.center.x, box.center.y, -box.center.z, 1));
    const float scale = std::max(
        {glm::length(world[0]), glm::length(world[1]), glm::length(world[2])});
    uint8_t eyes = EyesFor(object.Layer(), middle, length(box.halfExtent) * scale);
    if (eyes & EyeOnCard::Bit(0) && !isGround) eyes |= EyeOnCard::Mirrored;
    for (utils::Entity entity : entities) {
        renderables.setLayerMask(renderables.getInstance(entity), 0xFF, eyes | mark);
        transforms.setTransform(transforms.getInstance(entity), ToCard(world));
    }
    ChooseShadow();
}
