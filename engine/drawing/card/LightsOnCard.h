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
    void Send(const Quality& quality);  // before each picture

private:
    static utils::Entity Add(filament::LightManager::Type type);
    static void Remove(utils::Entity entity);
    void SendSun(const Light* light, const Quality& quality);
    void SendSpot(utils::Entity entity, const Light& light);

    utils::Entity sun;
    std::vector<utils::Entity> spots;
};
