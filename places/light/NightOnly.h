#pragma once

#include "places/light/CarWashLighting.h"

// Switches objects on at dusk and off at dawn, wherever their scene's lighting has no hold of them.
// What it serves may move, such as the head lamp of a train.
class NightOnly : public Component {
public:
    std::vector<Ref<Object>> objects;

    void OnEnable() override {
        Switch(CarWashLighting::Night);
        changes = CarWashLighting::NightChanged.Listen([this](bool night) { Switch(night); });
    }

private:
    void Switch(bool night) {
        for (const Ref<Object>& object : objects) {
            if (object) object->SetActive(night);
        }
    }

    Subscription changes;
};
