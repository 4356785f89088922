#include "vehicles/driving/EngineSound.h"

#include "vehicles/driving/VehicleSound.h"

namespace {

constexpr float Outside = 0.75f, InCabin = 0.5f;  // there is room for the horn, the road and rain
constexpr float LoadPerSecond = 5;                // a pedal moves faster than an engine answers

}  // namespace

const EngineVoice EngineVoice::Heavy{{{{"Sounds/DieselIdle", "Sounds/CabinIdle", 600, 0},
    {"Sounds/DieselCoast", "Sounds/CabinCoast", 1400, 0},
    {"Sounds/DieselLow", "Sounds/CabinLow", 1000, 1},
    {"Sounds/DieselHigh", "Sounds/CabinHigh", 1800, 1}}}};
const EngineVoice EngineVoice::Light{{{{"Sounds/LightIdle", "Sounds/LightCabinIdle", 650, 0},
    {"Sounds/LightCoast", "Sounds/LightCabinCoast", 1900, 0},
    {"Sounds/LightLow", "Sounds/LightCabinLow", 1400, 1},
    {"Sounds/LightHigh", "Sounds/LightCabinHigh", 2500, 1}}}};
const EngineVoice EngineVoice::Van{{{{"Sounds/VanIdle", "Sounds/VanCabinIdle", 800, 0},
    {"Sounds/VanCoast", "Sounds/VanCabinCoast", 2600, 0},
    {"Sounds/VanLow", "Sounds/VanCabinLow", 1900, 1},
    {"Sounds/VanHigh", "Sounds/VanCabinHigh", 3400, 1}}}};

// Loops that are strangers to each other keep their loudness when the squares of their shares make
// one.
EngineSound::Mix EngineSound::Hear(const EngineVoice& voice, float rpm, float load) {
    const auto& loops = voice.loops;
    Mix heard;
    for (size_t slow = 0; slow < heard.size(); slow += 2) {
        const float faster = Clamp01(
            (rpm - loops[slow].rpm) / (loops[slow + 1].rpm - loops[slow].rpm));
        const float pulls = loops[slow].load > 0 ? load : 1 - load;
        heard[slow] = {std::sqrt(pulls * (1 - faster)), rpm / loops[slow].rpm};
        heard[slow + 1] = {std::sqrt(pulls * faster), rpm / loops[slow + 1].rpm};
    }
    return heard;
}

void EngineSound::OnCreate() {
    for (size_t i = 0; i < sources.size(); i++) {
        auto& source = Owner().Add("Loop").Add<SoundSource>();
        source.sound = Sound::Packaged(inCabin ? voice->loops[i].inCabin : voice->loops[i].outside);
        source.loop = source.playOnCreate = true;
        source.group = "Effects";
        source.volume = 0;
        if (!inCabin) VehicleSound::PlaceOutside(source);
        source.Play();
        sources[i] = source;
    }
}

void EngineSound::OnFrame(float dt) {
    heardLoad = MoveTowards(heardLoad, load, LoadPerSecond * dt);
    const auto heard = Hear(*voice, rpm, heardLoad);
    for (size_t i = 0; i < sources.size(); i++) {
        sources[i]->volume = heard[i].volume * (inCabin ? InCabin : Outside);
        sources[i]->pitch = heard[i].pitch * tuned;
    }
}
