#pragma once

#include "engine/sound/Voice.h"

#include <AL/alc.h>

#include <map>

// The loudspeakers, and what sounds from them.
class SoundDevice {
public:
    static std::unique_ptr<SoundDevice> Open();  // none if the machine has none

    SoundDevice(ALCdevice* device, const ALCint* attributes);
    ~SoundDevice();
    SoundDevice(const SoundDevice&) = delete;
    SoundDevice& operator=(const SoundDevice&) = delete;

    bool Lost() const;  // somebody has pulled the plug

    // Makes just these voices sound. Comes often, since the device holds only the next few tenths
    // of a second.
    void Play(const std::vector<Voice>& voices);
    void Mute();

private:
    ALCdevice* device;
    ALCcontext* context;
    std::map<int, std::unique_ptr<class VoiceOnDevice>> sounding;  // by the voice's id
};
