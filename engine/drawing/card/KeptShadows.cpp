#include "engine/drawing/card/KeptShadows.h"

#include "engine/drawing/card/MaterialOnCard.h"
#include "engine/drawing/card/MeshOnCard.h"

#include <filament/Camera.h>
#include <filament/Material.h>
#include <filament/RenderTarget.h>
#include <filament/RenderableManager.h>
#include <filament/Scene.h>
#include <filament/Texture.h>
#include <filament/TransformManager.h>
#include <filament/View.h>
#include <filament/Viewport.h>
#include <utils/EntityManager.h>

namespace {

using CardTexture = filament::Texture;
using filament::math::mat4f;

constexpr uint32_t Width = 4096, Height = 2048;
const mat4f Nowhere(0.0f);  // outside the picture the sun always shines

filament::Scene* scene = nullptr;  // of all that casts shadows and rests
std::vector<ShadowCaster*> movingOnes;
int pictures = 0;  // so far
bool changed = true;
bool setsOut = false;  // something has left its shadow behind

CardTexture* MakePicture(CardTexture::InternalFormat format, CardTexture::Usage usage) {
    return CardTexture::Builder().width(Width).height(Height).format(format).usage(usage).build(
        Card::Engine());
}

}  // namespace

KeptShadows::KeptShadows()
    : distances(MakePicture(CardTexture::InternalFormat::DEPTH24,
          CardTexture::Usage::DEPTH_ATTACHMENT | CardTexture::Usage::SAMPLEABLE)),
      colours(MakePicture(CardTexture::InternalFormat::R8, CardTexture::Usage::COLOR_ATTACHMENT)),
      target(filament::RenderTarget::Builder()
                 .texture(filament::RenderTarget::COLOR, colours)
                 .texture(filament::RenderTarget::DEPTH, distances)
                 .build(Card::Engine())),
      view(Card::Engine().createView()), eye(utils::EntityManager::get().create()) {
    scene = Card::Engine().createScene();
    camera = Card::Engine().createCamera(eye);
    view->setScene(scene);
    view->setCamera(camera);
    view->setViewport({0, 0, Width, Height});
    view->setRenderTarget(target);
    view->setPostProcessingEnabled(false);
    view->setShadowingEnabled(false);
    MaterialOnCard::SetShadows({distances, Nowhere});
    changed = true;
}

KeptShadows::~KeptShadows() {
    MaterialOnCard::SetShadows({});
    Card::Engine().destroy(view);
    Card::Engine().destroy(std::exchange(scene, nullptr));
    Card::Engine().destroyCameraComponent(eye);
    utils::EntityManager::get().destroy(eye);
    Card::Engine().destroy(target);
    Card::Engine().destroy(distances);
    Card::Engine().destroy(colours);
}

bool KeptShadows::Send(const Light* sun, bool atOnce) {
    if (!sun || !sun->castsShadow) {
        if (std::exchange(aimedAlong, float3(0)) != float3(0))
            MaterialOnCard::SetShadows({distances, Nowhere});
        return false;
    }
    ++pictures;
    bool now = atOnce || setsOut;
    if (sun->Owner().Forward() != aimedAlong || sun->area.low != area.low) {
        Aim(*sun);
        now = changed = true;
    }
    std::erase_if(movingOnes, [=](ShadowCaster* each) { return each->Rests(atOnce); });
    if (!changed || (pictures - drawnAt < RestPictures && !now)) return false;
    changed = setsOut = false;
    drawnAt = pictures;
    return true;
}

// The picture covers the light's whole area, with its long side along that of the area.
void KeptShadows::Aim(const Light& sun) {
    aimedAlong = sun.Owner().Forward();
    area = sun.area;
    constexpr float Away = 300;
    const float3 middle = area.Centre();
    camera->lookAt(ToCard(middle - aimedAlong * Away), ToCard(middle),
        area.Size().x > area.Size().z ? filament::math::float3{0, 0, -1}
                                      : filament::math::float3{1, 0, 0});
    const mat4f toEye(camera->getViewMatrix());
    filament::math::float3 low(1e9f), high(-1e9f);
    for (int i = 0; i < 8; ++i) {
        const float3 corner{i & 1 ? area.low.x : area.high.x, i & 2 ? area.low.y : area.high.y,
            i & 4 ? area.low.z : area.high.z};
        const auto seen = (toEye * filament::math::float4(ToCard(corner), 1)).xyz;
        low = min(low, seen);
        high = max(high, seen);
    }
    camera->setProjection(
        filament::Camera::Projection::ORTHO, low.x, high.x, low.y, high.y, 0, -low.z + 1);

    // Near things have the larger depth on the card.
    using Column = filament::math::float4;
    const mat4f toPicture{Column{0.5f, 0, 0, 0}, Column{0, 0.5f, 0, 0}, Column{0, 0, -0.5f, 0},
        Column{0.5f, 0.5f, 0.5f, 1}};
    MaterialOnCard::SetShadows(
        {distances, toPicture * mat4f(camera->getProjectionMatrix()) * toEye});
}

ShadowCaster::ShadowCaster(const MeshRenderer& renderer)
    : mesh(renderer.GetMesh()), object(renderer.Owner()),
      entity(utils::EntityManager::get().create()), onCard(MeshOnCard::Of(mesh)) {
    object.Follow(*this);
    filament::Material* shader = Card::Shader("shadow");
    if (!shader) return;
    // Of what is drawn so seldom, all pieces are one.
    filament::RenderableManager::Builder(1)
        .boundingBox(onCard->WholeBox())
        .material(0, shader->getDefaultInstance())
        .geometry(0, filament::RenderableManager::PrimitiveType::TRIANGLES, onCard->vertices,
            onCard->indices)
        .castShadows(false)
        .receiveShadows(false)
        .build(Card::Engine(), entity);
    SendPlace();
}

ShadowCaster::~ShadowCaster() {
    object.Unfollow(*this);
    if (moving) std::erase(movingOnes, this);
    if (scene) scene->remove(entity);
    Card::Engine().destroy(entity);
    utils::EntityManager::get().destroy(entity);
    changed = true;
}

void ShadowCaster::OnMove() {
    movedAt = pictures;
    if (std::exchange(moving, true)) return;
    movingOnes.push_back(this);
    scene->remove(entity);
    changed = setsOut = true;
}

bool ShadowCaster::Rests(bool atOnce) {
    if (pictures - movedAt < KeptShadows::RestPictures && !atOnce) return false;
    moving = false;
    SendPlace();
    return true;
}

void ShadowCaster::SendPlace() {
    auto& transforms = Card::Engine().getTransformManager();
    transforms.setTransform(transforms.getInstance(entity), ToCard(object.World()));
    scene->addEntity(entity);
    changed = true;
}
