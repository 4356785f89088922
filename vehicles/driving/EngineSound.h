#pragma once

#include "engine/sound/SoundSource.h"

#include <array>

// An engine as its vehicle runs it: loops of one at steady speeds, blended. VehicleSound writes
// speed and load.
class EngineSound : public Component {
public:
    struct Loop {
        std::string_view outside, inCabin;
        float rpm, load;
    };
    static constexpr Loop Loops[] = {{"Sounds/DieselIdle", "Sounds/CabinIdle", 600, 0},
        {"Sounds/DieselCoast", "Sounds/CabinCoast", 1400, 0},
        {"Sounds/DieselLow", "Sounds/CabinLow", 1000, 1},
        {"Sounds/DieselHigh", "Sounds/CabinHigh", 1800, 1}};

    struct Heard {
        float volume = 0, pitch = 1;
    };
    static std::array<Heard, std::size(Loops)> Hear(float rpm, float load);

    bool inCabin = false;  // to be set before its object is switched on
    float rpm = 600;
    float load = 0;  // 0 to 1

    void OnCreate() override;
    void OnFrame(float dt) override;

private:
    std::array<Ref<SoundSource>, std::size(Loops)> sources;
    float heardLoad = 0;
};
