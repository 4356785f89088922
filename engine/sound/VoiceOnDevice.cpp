/*
 * Streams one voice to an OpenAL source through a few buffers that go round: filled, queued,
 * played and taken back. Each Play sets loudness, pitch and direction and refills what has been
 * played; FadeOut only lowers the gain. Play has to come again before the queue runs dry, after
 * about 0.4 seconds at pitch 1.
 */
#include "engine/sound/VoiceOnDevice.h"

#include <AL/alext.h>

namespace {

constexpr int Pieces = 4;
constexpr int PiecesPerSecond = 10;
constexpr float FadeStep = 0.25f;

}  // namespace

// A sound from its beginning is at full volume at once. One that starts in the middle rises from
// silence, or it would crack.
VoiceOnDevice::VoiceOnDevice(const Voice& voice)
    : reader(voice.recording, voice.position), rate(voice.recording->data.rate),
      channels(voice.recording->data.channels), placed(voice.placed),
      fade(voice.position > 0 ? 0 : 1), buffers(Pieces) {
    alGenSources(1, &source);
    alGenBuffers(Pieces, buffers.data());
    empty = buffers;
    // The direction is already seen from the ear, so the source is placed relative to the
    // listener.
    alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
    // Left and right go to the loudspeakers as they are.
    alSourcei(source, AL_DIRECT_CHANNELS_SOFT, !placed);
}

VoiceOnDevice::~VoiceOnDevice() {
    // The source goes first, since OpenAL does not delete buffers that are still queued.
    alDeleteSources(1, &source);
    alDeleteBuffers(Pieces, buffers.data());
}

void VoiceOnDevice::Play(const Voice& voice) {
    volume = voice.volume;
    alSourcef(source, AL_GAIN, volume * fade);
    alSourcef(source, AL_PITCH, voice.pitch);
    // Behind the screen z points the other way.
    alSource3f(source, AL_POSITION, voice.direction.x, voice.direction.y, -voice.direction.z);
    // Raised only after the gain is set, so a voice that fades in has its first Play at 0 and its
    // fifth at full volume.
    fade = std::min(fade + FadeStep, 1.0f);
    Refill(voice.loop);
}

bool VoiceOnDevice::FadeOut() {
    // True only in the call after the gain has reached 0: from full volume, that is the fifth.
    if (fade <= 0) return true;
    fade = std::max(fade - FadeStep, 0.0f);
    alSourcef(source, AL_GAIN, volume * fade);
    return false;
}

void VoiceOnDevice::Refill(bool loop) {
    ALint done = 0;
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &done);
    const size_t before = empty.size();
    // Makes room behind the free buffers for those that are taken back.
    empty.resize(before + done);
    alSourceUnqueueBuffers(source, done, empty.data() + before);

    while (!empty.empty()) {
        const std::vector<int16_t> piece = NextPiece(loop);
        // The end of a sound without a loop. The buffers left stay free, and the source plays out
        // what is queued.
        if (piece.empty()) break;
        const ALuint buffer = empty.back();
        empty.pop_back();
        alBufferData(buffer, placed ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, piece.data(),
            static_cast<ALsizei>(piece.size() * sizeof(int16_t)), rate);
        alSourceQueueBuffers(source, 1, &buffer);
    }

    // It also stops when the game was too busy to bring the next piece in time.
    ALint state = AL_STOPPED;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    // If all buffers are free, nothing is queued and there is nothing to start.
    if (state != AL_PLAYING && empty.size() < buffers.size()) alSourcePlay(source);
}

// The device places sounds with one channel only, and plays those with two as they are.
std::vector<int16_t> VoiceOnDevice::NextPiece(bool loop) {
    // At a rate of 44,100 this is 4410 samples for one channel and 8820 for two, so pairs are
    // never split.
    const std::vector<int16_t> read = reader.Read(
        static_cast<size_t>(rate / PiecesPerSecond * channels), loop);
    // One channel for a placed voice, or two for another, is already what the device needs.
    if (placed == (channels == 1)) return read;

    std::vector<int16_t> piece;
    if (placed) {
        // The mean of left and right; the sum is an int and cannot overflow.
        for (size_t i = 0; i + 1 < read.size(); i += 2)
            piece.push_back(static_cast<int16_t>((read[i] + read[i + 1]) / 2));
    } else {
        for (const int16_t sample : read)
            piece.insert(piece.end(), 2, sample);
    }
    return piece;
}
