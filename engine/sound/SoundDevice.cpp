/*
 * Plays voices through OpenAL, with one VoiceOnDevice for each voice id. Play compares its list
 * with what sounds: a new id gets a VoiceOnDevice, a known one goes on, and a missing one fades
 * out over several calls. An empty list therefore has to be played repeatedly too.
 */
#include "engine/sound/SoundDevice.h"

#include "engine/sound/VoiceOnDevice.h"

#include <AL/alext.h>

#include <algorithm>

std::unique_ptr<SoundDevice> SoundDevice::Open() {
    ALCdevice* device = alcOpenDevice(nullptr);
    return device ? std::make_unique<SoundDevice>(device, nullptr) : nullptr;
}

SoundDevice::SoundDevice(ALCdevice* device, const ALCint* attributes)
    : device(device), context(alcCreateContext(device, attributes)) {
    alcMakeContextCurrent(context);
    alDistanceModel(AL_NONE);  // the game works out the loudness itself
}

SoundDevice::~SoundDevice() {
    // The sources and buffers belong to the context, so they go while it is still current.
    sounding.clear();
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
}

bool SoundDevice::Lost() const {
    ALCint connected = 0;
    alcGetIntegerv(device, ALC_CONNECTED, 1, &connected);
    return !connected;
}

void SoundDevice::Mute() {
    alListenerf(AL_GAIN, 0);
}

void SoundDevice::Play(const std::vector<Voice>& voices) {
    for (const Voice& voice : voices) {
        auto& onDevice = sounding[voice.id];
        if (!onDevice) onDevice = std::make_unique<VoiceOnDevice>(voice);
        onDevice->Play(voice);
    }
    // FadeOut is asked only of voices no longer wanted, and is true once they are silent.
    std::erase_if(sounding, [&](const auto& each) {
        const bool wanted = std::ranges::count(voices, each.first, &Voice::id);
        return !wanted && each.second->FadeOut();
    });
}
