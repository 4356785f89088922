/*
 * Plays short sounds through the one source of the latest manager, and does nothing while there is
 * no manager or source.
 */
#include "app/sound/SoundManager.h"

void SoundManager::OnCreate() {
    current = *this;
    audioSource = Get<SoundSource>();
}

// Takes the field and not the sound, so that the clip is read from whichever manager is current.
void SoundManager::Play(Ref<Sound> SoundManager::*clip) {
    if (current && current->audioSource) current->audioSource->PlayOnce((*current).*clip);
}

void SoundManager::PlayMusic() {
    if (!current || !current->audioSource) return;
    current->audioSource->sound = current->musicClip;
    current->audioSource->loop = true;
    current->audioSource->Play();
}

SoundManager& AddSoundManager(Scene& scene) {
    Object& sounds = scene.Add("Sounds");
    // Added before the manager, whose OnCreate looks for it on the same object.
    auto& source = sounds.Add<SoundSource>();
    source.group = "Effects";
    source.ignoresPause = true;  // the photo studio silences all else, but not its own buttons
    SoundManager& manager = sounds.Add<SoundManager>();
    manager.clickClip = Sound::Packaged("Sounds/Click");
    manager.controlClickClip = Sound::Packaged("Sounds/ControlClick");
    manager.earnMoneyClip = Sound::Packaged("Sounds/EarnMoney");
    manager.lowMoneyClip = Sound::Packaged("Sounds/LowMoney");
    return manager;
}
