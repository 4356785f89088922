#pragma once

#include "engine/drawing/Light.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/card/Card.h"

#include <filament/LightManager.h>
#include <utils/Entity.h>

// The lamps of all scenes, and the one sun that is shown.
class LightsOnCard {
public:
    LightsOnCard();
    ~LightsOnCard();
    void Send(const Quality& quality, float sunShare);  // before each picture
    const Light* Sun() const { return shownSun; }
    // A faint moon that throws no shadow is left to the sky: among lamps nobody sees where its
    // light comes from, but without a graphics card each pixel would reckon with it.
    static const Light* LeftToSky(const Quality& quality);

private:
    static const Light* Brightest();
    static utils::Entity Add(filament::LightManager::Type type);
    static void Remove(utils::Entity entity);
    void SendSun(const Light* light, const Quality& quality, float share);
    void SendLamps(const Bounds& area);  // for the lowest tier
    void SendSpot(utils::Entity entity, const Light& light);

    utils::Entity sun;
    bool sunShown = true;
    const Light* shownSun = nullptr;  // since the last Send
    std::vector<utils::Entity> spots;

    struct Lamp {
        float3 place, aim;
        Colour colour;
        float lumens, reach, innerAngle, outerAngle;
        bool operator==(const Lamp&) const = default;
    };
    std::vector<Lamp> lamps;
    Bounds lampArea;
    filament::Texture* lampLight = nullptr;
};
