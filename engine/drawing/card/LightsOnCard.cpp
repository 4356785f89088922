#include "engine/drawing/card/LightsOnCard.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/card/MaterialOnCard.h"
#include "engine/objects/World.h"

#include <filament/DebugRegistry.h>
#include <filament/Scene.h>
#include <filament/Texture.h>
#include <utils/EntityManager.h>

namespace {

using filament::LightManager;

constexpr uint32_t ShadowPixels = 2048;  // for what moves
constexpr float Pi = std::numbers::pi_v<float>;

// Each picture reaches some times farther than the one before. What is near has sharp shadows, and a
// single picture would be stretched over whole valleys. `shadowFar` stays 0: with any other value all
// sun shadows vanish.
LightManager::ShadowOptions ShadowsUpTo(float distance, float farthest) {
    LightManager::ShadowOptions options;
    options.mapSize = ShadowPixels;
    for (float reach : {distance / 5, distance, distance * 4}) {
        if (reach < farthest)
            options.cascadeSplitPositions[options.shadowCascades++ - 1] = reach / farthest;
    }
    // With less, what moves is hatched by its own shadow. What this takes from small shadows, the
    // baked shade gives back.
    options.normalBias = 3;
    options.constantBias = 0.1f;
    options.polygonOffsetSlope = 2;
    return options;
}

// By itself the library sharpens shadows right before the eye, so that a few steps farther they are
// hatched or gone, and moves the borders between its pictures with all that comes into view. It has
// these switches only once it has drawn shadows, so this is asked before each picture.
void SpreadShadowsEvenly() {
    filament::DebugRegistry& switches = Card::Engine().getDebugRegistry();
    for (const char* name : {"d.shadowmap.lispsm", "d.shadowmap.tightly_bound_scene"}) {
        if (bool* on = switches.getPropertyAddress<bool>(name)) *on = false;
    }
}

bool Outshines(const Light& light, const Light* other) {
    if (!other) return true;
    const Scene* shown = &World::ActiveScene();
    const bool here = &light.GetScene() == shown, otherHere = &other->GetScene() == shown;
    return here != otherHere ? here : light.intensity > other->intensity;
}

filament::LinearColor ColourOf(const Light& light) {
    return {light.colour.r, light.colour.g, light.colour.b};
}

}  // namespace

LightsOnCard::LightsOnCard() : sun(Add(LightManager::Type::DIRECTIONAL)) {}

LightsOnCard::~LightsOnCard() {
    spots.push_back(sun);
    for (utils::Entity each : spots)
        Remove(each);
    if (!lampLight) return;
    MaterialOnCard::SetLamps({});
    Card::Engine().destroy(lampLight);
}

const Light* LightsOnCard::Brightest() {
    const Light* brightest = nullptr;
    for (const Light* light : Light::All()) {
        if (light->kind == Light::Kind::Sun && Outshines(*light, brightest)) brightest = light;
    }
    return brightest;
}

const Light* LightsOnCard::LeftToSky(const Quality& quality) {
    constexpr float Faint = 300;  // lux
    const Light* sun = quality.lean ? Brightest() : nullptr;
    return sun && !sun->castsShadow && sun->intensity <= Faint ? sun : nullptr;
}

void LightsOnCard::Send(const Quality& quality, float sunShare) {
    const Light* brightest = Brightest();
    size_t count = 0;
    for (const Light* light : Light::All()) {
        if (light->kind == Light::Kind::Sun) continue;
        if (count == spots.size()) spots.push_back(Add(LightManager::Type::SPOT));
        SendSpot(spots[count++], *light);
    }
    SendSun(brightest, quality, sunShare);
    shownSun = brightest;

    if (quality.plain) SendLamps(brightest ? brightest->area : Light().area);

    while (spots.size() > count) {
        Remove(spots.back());
        spots.pop_back();
    }
}

void LightsOnCard::SendSun(const Light* light, const Quality& quality, float share) {
    LightManager& lights = Card::Engine().getLightManager();
    const auto card = lights.getInstance(sun);
    lights.setShadowCaster(card, light && light->castsShadow);
    const bool shown = light && light != LeftToSky(quality);
    if (shown != std::exchange(sunShown, shown))
        shown ? Card::Scene().addEntity(sun) : Card::Scene().remove(sun);
    if (!shown) return;

    if (light->castsShadow) SpreadShadowsEvenly();
    lights.setColor(card, ColourOf(*light));
    lights.setIntensity(card, light->intensity * share);
    lights.setDirection(card, ToCard(light->Owner().Forward()));
    const Camera* eye = Camera::Main();
    lights.setShadowOptions(
        card, ShadowsUpTo(quality.shadowDistance, eye ? eye->farthest : CameraSettings().farthest));
}

// The light of all lamps on the ground, as the card reckons it for its own spots.
void LightsOnCard::SendLamps(const Bounds& area) {
    std::vector<Lamp> now;
    for (const Light* light : Light::All()) {
        // Head lamps light nothing here, but would cost a new picture in each frame.
        constexpr float Level = 0.18f;
        if (light->kind != Light::Kind::Spot || std::abs(light->Owner().Forward().y) < Level)
            continue;
        now.push_back({light->Owner().Position(), light->Owner().Forward(), light->colour,
            light->intensity, light->reach, light->innerAngle, light->outerAngle});
    }
    if (lampLight && now == lamps && area.low == lampArea.low) return;
    lamps = now;
    lampArea = area;

    constexpr int Width = 512, Depth = 256;
    std::vector<float4> pixels(Width * Depth);
    for (int i = 0; i < Width * Depth; ++i) {
        const float2 part{(i % Width + 0.5f) / Width, 1 - (i / Width + 0.5f) / Depth};
        const float3 place = area.low + area.Size() * float3(part.x, 0, part.y);
        float3 sum{0};
        float height = 0, weight = 1e-6f;
        for (const Lamp& lamp : lamps) {
            const float3 way = lamp.place - place;
            const float square = glm::dot(way, way), reach = lamp.reach * lamp.reach;
            if (square > reach || way.y < 0) continue;
            const float3 along = way / std::sqrt(square);
            const float inner = std::cos(glm::radians(lamp.innerAngle) / 2),
                        outer = std::cos(glm::radians(lamp.outerAngle) / 2);
            const float cone = Clamp01((-glm::dot(along, lamp.aim) - outer) / (inner - outer));
            const float near = 1 - square * square / (reach * reach);
            const float light = lamp.lumens / (Pi * Pi) * cone * cone * near * near * along.y /
                                square;
            sum += float3(lamp.colour.r, lamp.colour.g, lamp.colour.b) * light;
            height += lamp.place.y * light;
            weight += light;
        }
        pixels[i] = float4(sum, height / weight);
    }
    if (!lampLight) {
        lampLight = filament::Texture::Builder()
                        .width(Width)
                        .height(Depth)
                        .format(filament::Texture::InternalFormat::RGBA16F)
                        .build(Card::Engine());
    }
    lampLight->setImage(Card::Engine(), 0,
        HandOver<filament::Texture::PixelBufferDescriptor>(
            std::move(pixels), filament::Texture::Format::RGBA, filament::Texture::Type::FLOAT));
    MaterialOnCard::SetLamps(
        {lampLight, {area.low.x, -area.high.z, 1 / area.Size().x, 1 / area.Size().z}});
}

void LightsOnCard::SendSpot(utils::Entity entity, const Light& light) {
    LightManager& lights = Card::Engine().getLightManager();
    const auto card = lights.getInstance(entity);
    lights.setColor(card, ColourOf(light));
    lights.setIntensity(card, light.intensity);
    lights.setPosition(card, ToCard(light.Owner().Position()));
    lights.setDirection(card, ToCard(light.Owner().Forward()));
    lights.setFalloff(card, light.reach);
    lights.setSpotLightCone(
        card, glm::radians(light.innerAngle) / 2, glm::radians(light.outerAngle) / 2);
    lights.setShadowCaster(card, light.castsShadow);
}

utils::Entity LightsOnCard::Add(LightManager::Type type) {
    const utils::Entity entity = utils::EntityManager::get().create();
    LightManager::Builder(type).build(Card::Engine(), entity);
    Card::Scene().addEntity(entity);
    return entity;
}

void LightsOnCard::Remove(utils::Entity entity) {
    Card::Scene().remove(entity);
    Card::Engine().destroy(entity);
    utils::EntityManager::get().destroy(entity);
}
