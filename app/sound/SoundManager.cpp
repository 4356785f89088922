#include "app/sound/SoundManager.h"

void SoundManager::OnCreate() {
    current = *this;
    audioSource = Get<SoundSource>();
}

void SoundManager::Play(Ref<Sound> SoundManager::*clip) {
    if (current && current->audioSource) current->audioSource->PlayOnce((*current).*clip);
}

void SoundManager::PlayMusic() {
    if (!current || !current->audioSource) return;
    current->audioSource->sound = current->musicClip;
    current->audioSource->loop = true;
    current->audioSource->Play();
}
