#pragma once

#include "engine/sound/Voice.h"

#include <AL/al.h>

// One voice on the sound device, which takes its samples piece by piece.
class VoiceOnDevice {
public:
    explicit VoiceOnDevice(const Voice& voice);
    ~VoiceOnDevice();
    VoiceOnDevice(const VoiceOnDevice&) = delete;
    VoiceOnDevice& operator=(const VoiceOnDevice&) = delete;

    // These come again and again, one for as long as the voice is heard, then the other until it
    // answers that nothing is left to hear.
    void Play(const Voice& voice);
    bool FadeOut();

private:
    void Refill(bool loop);
    std::vector<int16_t> NextPiece(bool loop);

    RecordingReader reader;
    const int rate, channels;
    const bool placed;
    float volume = 0;
    float fade;  // 0 to 1: a sound that begins or ends within a wave would crack
    ALuint source = 0;
    std::vector<ALuint> buffers, empty;
};
