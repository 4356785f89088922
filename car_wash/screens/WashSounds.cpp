#include "car_wash/screens/WashSounds.h"

#include "engine/objects/Scene.h"
#include "engine/sound/SoundSource.h"

namespace {

Ref<SoundSource> source;

void Play(const char* sound, float volume) {
    if (source) source->PlayOnce(Sound::Packaged(sound), volume);
}

}  // namespace

void WashSounds::Add(Scene& scene) {
    source = scene.Add("Interface sounds").Add<SoundSource>();
}

void WashSounds::Click() {
    Play("Sounds/Click", 0.9f);
}
void WashSounds::Upgrade() {
    Play("Sounds/Confirm", 0.9f);
}
void WashSounds::Good() {
    Play("Sounds/EarnMoney", 0.8f);
}
void WashSounds::Poor() {
    Play("Sounds/LowMoney", 0.9f);
}
void WashSounds::Spray() {
    Play("Corva/Audio/Weather/RainLight", 0.3f);
}
