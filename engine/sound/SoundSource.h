#pragma once

#include "engine/sound/Sound.h"

// Plays sounds from where its object stands.
class SoundSource : public Component {
public:
    Ref<Sound> sound;
    bool loop = false;
    float volume = 1;
    float pitch = 1;            // also changes what still sounds
    bool playOnCreate = false;  // and whenever it is switched on again
    bool ignoresPause = false;
    std::string group;                 // "Music", "Effects" or none; see Sounds::SetGroupVolume
    float inSpace = 0;                 // 0 is flat, 1 fully placed
    float nearest = 1, farthest = 50;  // between these distances it grows softer
    enum class Fall { Linear, Logarithmic } fall = Fall::Logarithmic;

    void Play();  // from the beginning, or from where Pause or SetPosition left it
    void PlayOnce(Ref<Sound> once, float itsVolume = 1);  // overlaps what else is playing
    void Pause();
    void Stop();
    bool Playing() const;  // also while everything is paused, or playlists would skip
    float Position() const;
    void SetPosition(float seconds);

    void OnEnable() override;
    void OnPause() override;
    void OnResume() override;

private:
    float begin = 0;  // where Play begins
};

// The ear: the first one that works counts. While there is none, the ear stays where it was.
class SoundListener : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
};
