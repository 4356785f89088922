#pragma once

#include "engine/sound/SoundSource.h"

#include <array>

// An engine as its vehicle runs it: loops of one at steady speeds, blended. Whoever drives writes
// speed and load.
class EngineSound : public Component {
public:
    struct Loop {
        std::string_view sound;
        float rpm, load;
    };
    static constexpr Loop Loops[] = {{"Sounds/DieselIdle", 600, 0}, {"Sounds/DieselCoast", 1400, 0},
        {"Sounds/DieselLow", 1000, 1}, {"Sounds/DieselHigh", 1800, 1}};

    struct Heard {
        float volume = 0, pitch = 1;
    };
    static std::array<Heard, std::size(Loops)> Hear(float rpm, float load);

    float rpm = 600;
    float load = 0;  // 0 to 1
    float volume = 1;

    void OnCreate() override;
    void OnFrame(float dt) override;

private:
    std::array<Ref<SoundSource>, std::size(Loops)> sources;
    float heardLoad = 0;
};
