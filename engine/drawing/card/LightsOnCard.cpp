#include "engine/drawing/card/LightsOnCard.h"

#include "engine/objects/World.h"

#include <filament/Scene.h>
#include <utils/EntityManager.h>

namespace {

using filament::LightManager;

constexpr uint32_t ShadowPixels = 2048;

// A smaller bias shows hatching on walls in grazing light. What it takes from small shadows, the
// baked shade gives back. `shadowFar` stays 0: with any other value all sun shadows vanish.
LightManager::ShadowOptions ShadowsUpTo(float distance) {
    LightManager::ShadowOptions options;
    options.mapSize = ShadowPixels;
    options.shadowFarHint = distance;
    options.normalBias = 2;
    options.constantBias = 0.12f;
    options.polygonOffsetSlope = 4;
    return options;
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
}

void LightsOnCard::Send(const Quality& quality) {
    const Light* brightest = nullptr;
    size_t count = 0;
    for (const Light* light : Light::All()) {
        if (light->kind == Light::Kind::Sun) {
            if (Outshines(*light, brightest)) brightest = light;
            continue;
        }
        if (count == spots.size()) spots.push_back(Add(LightManager::Type::SPOT));
        SendSpot(spots[count++], *light);
    }
    SendSun(brightest, quality);

    while (spots.size() > count) {
        Remove(spots.back());
        spots.pop_back();
    }
}

void LightsOnCard::SendSun(const Light* light, const Quality& quality) {
    LightManager& lights = Card::Engine().getLightManager();
    const auto card = lights.getInstance(sun);
    lights.setShadowCaster(card, light && light->castsShadow);
    if (!light) return lights.setIntensity(card, 0.0f);

    lights.setColor(card, ColourOf(*light));
    lights.setIntensity(card, light->intensity);
    lights.setDirection(card, ToCard(light->Owner().Forward()));
    if (lights.getShadowOptions(card).shadowFarHint != quality.shadowDistance) {
        lights.setShadowOptions(card, ShadowsUpTo(quality.shadowDistance));
    }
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
