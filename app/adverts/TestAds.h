#pragma once

#include "engine/objects/Component.h"

#include <string>

// Tells developers the name under which an advert network knows this machine.
class TestAds : public Component {
public:
    static std::string GetDeviceID();

    void OnCreate() override { GetDeviceID(); }
};
