#pragma once

#include "engine/sound/SoundSource.h"

// The sounds of buttons and of money, played from anywhere: SoundManager::playClick(). A scene
// without a manager stays silent.
class SoundManager : public Component {
public:
    static inline Ref<SoundManager> current;  // the latest one

    Ref<SoundSource> audioSource;
    Ref<Sound> musicClip, clickClip, controlClickClip, earnMoneyClip, lowMoneyClip;

    static void playClick() { Play(&SoundManager::clickClip); }
    static void playControlClick() { Play(&SoundManager::controlClickClip); }
    static void playEarnMoney() { Play(&SoundManager::earnMoneyClip); }
    static void playLowMoney() { Play(&SoundManager::lowMoneyClip); }
    static void PlayMusic();

    void OnCreate() override;

private:
    static void Play(Ref<Sound> SoundManager::*clip);
};

// With the game's own sounds, for scenes that are being built.
SoundManager& AddSoundManager(Scene& scene);
