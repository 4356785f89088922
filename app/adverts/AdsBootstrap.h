#pragma once

#include "engine/objects/Component.h"

// Starts the network of adverts, once in a run.
class AdsBootstrap : public Component {
public:
    void OnCreate() override;
};
