#pragma once

#include "engine/objects/Object.h"

// Cameras, lights, screens and whatever else rests while another scene is shown. What was off before
// stays off afterwards.
class Backstage {
public:
    void Hide(Component& each) {
        if (!each.Enabled()) return;
        each.SetEnabled(false);
        hidden.push_back(each);
    }
    void Restore() {
        for (const Ref<Component>& each : hidden) {
            if (each) each->SetEnabled(true);
        }
        hidden.clear();
    }

private:
    std::vector<Ref<Component>> hidden;
};
