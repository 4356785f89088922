#pragma once

#include "engine/sound/SoundSource.h"

#include <array>

// How an engine of one size sounds: recordings of it at steady speeds, from outside and as its
// driver hears it.
struct EngineVoice {
    struct Loop {
        std::string_view outside, inCabin;
        float rpm, load;
    };
    std::array<Loop, 4> loops;  // the slower one first, rolling and then pulling

    static const EngineVoice Heavy, Light, Van;
};

// An engine as its vehicle runs it: its loops, blended. VehicleSound writes speed and load.
class EngineSound : public Component {
public:
    struct Heard {
        float volume = 0, pitch = 1;
    };
    using Mix = std::array<Heard, std::tuple_size_v<decltype(EngineVoice::loops)>>;
    static Mix Hear(const EngineVoice& voice, float rpm, float load);

    // To be set before its object is switched on.
    bool inCabin = false;
    const EngineVoice* voice = &EngineVoice::Heavy;
    float tuned = 1;  // higher or lower than others of its size

    float rpm = 600;
    float load = 0;  // 0 to 1

    void OnCreate() override;
    void OnFrame(float dt) override;

private:
    std::array<Ref<SoundSource>, std::tuple_size_v<Mix>> sources;
    float heardLoad = 0;
};
