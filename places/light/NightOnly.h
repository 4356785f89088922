#pragma once

#include "places/light/CarWashLighting.h"

// Switches an object on at dusk and off at dawn, wherever its scene's lighting has no hold of it.
class NightOnly : public Component {
public:
    Ref<Object> lamps;

    void OnCreate() override {
        lamps->SetActive(CarWashLighting::Night);
        changes = CarWashLighting::NightChanged.Listen([this](bool night) {
            if (lamps) lamps->SetActive(night);
        });
    }

private:
    Subscription changes;
};
