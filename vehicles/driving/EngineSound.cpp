#include "vehicles/driving/EngineSound.h"

#include "vehicles/driving/VehicleSound.h"

namespace {

constexpr float Outside = 0.75f, InCabin = 0.5f;  // there is room for the horn, the road and rain
constexpr float LoadPerSecond = 5;                // a pedal moves faster than an engine answers

}  // namespace

// Loops that are strangers to each other keep their loudness when the squares of their shares make
// one.
std::array<EngineSound::Heard, std::size(EngineSound::Loops)> EngineSound::Hear(
    float rpm, float load) {
    std::array<Heard, std::size(Loops)> heard;
    for (size_t slow = 0; slow < heard.size(); slow += 2) {
        const float faster = Clamp01(
            (rpm - Loops[slow].rpm) / (Loops[slow + 1].rpm - Loops[slow].rpm));
        const float pulls = Loops[slow].load > 0 ? load : 1 - load;
        heard[slow] = {std::sqrt(pulls * (1 - faster)), rpm / Loops[slow].rpm};
        heard[slow + 1] = {std::sqrt(pulls * faster), rpm / Loops[slow + 1].rpm};
    }
    return heard;
}

void EngineSound::OnCreate() {
    for (size_t i = 0; i < sources.size(); i++) {
        auto& source = Owner().Add("Loop").Add<SoundSource>();
        source.sound = Sound::Packaged(inCabin ? Loops[i].inCabin : Loops[i].outside);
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
    const auto heard = Hear(rpm, heardLoad);
    for (size_t i = 0; i < sources.size(); i++) {
        sources[i]->volume = heard[i].volume * (inCabin ? InCabin : Outside);
        sources[i]->pitch = heard[i].pitch;
    }
}
