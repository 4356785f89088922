/*
 * Holds the volume, the pause, the group volumes and the latest voices for the whole game, and
 * passes the voices on to the sound thread if it is open. Clearing the world sets all of them back
 * but leaves the thread running.
 */
#include "engine/sound/Sounds.h"

#include "engine/objects/World.h"
#include "engine/sound/SoundThread.h"

#include <cmath>
#include <map>

namespace {

struct State {
    float volume = 1;
    bool paused = false;
    std::map<std::string, float, std::less<>> decibels;
    std::vector<Voice> heard;
};
State now;

std::unique_ptr<SoundThread> thread;

const Subscription clears = World::OnClear().Listen([] { now = {}; });

}  // namespace

void Sounds::Open() {
    thread = std::make_unique<SoundThread>();
}

void Sounds::Close() {
    // The thread is told to stop and is waited for.
    thread.reset();
}

float Sounds::Volume() {
    return now.volume;
}

void Sounds::SetVolume(float volume) {
    now.volume = volume;
}

bool Sounds::Paused() {
    return now.paused;
}

void Sounds::SetPaused(bool paused) {
    now.paused = paused;
}

float Sounds::GroupVolume(std::string_view parameter) {
    const auto found = now.decibels.find(parameter);
    // 0 decibels change nothing.
    return found == now.decibels.end() ? 0 : found->second;
}

void Sounds::SetGroupVolume(std::string_view parameter, float decibels) {
    now.decibels.insert_or_assign(std::string(parameter), decibels);
}

float Sounds::Loudness(std::string_view group) {
    // Adding decibels multiplies the factors: -20 and -20 make -40, a factor of 0.01.
    float decibels = GroupVolume("mainVolume");
    if (group == "Effects") decibels += GroupVolume("fxVolume");
    if (group == "Music") decibels += GroupVolume("musicVolume");
    return now.volume * std::pow(10.0f, decibels / 20);
}

const std::vector<Voice>& Sounds::Heard() {
    return now.heard;
}

void Sounds::SetHeard(std::vector<Voice> voices) {
    // The first empty list must go out, or the last voices would sound on; further empty ones tell
    // nothing new.
    if (thread && !(voices.empty() && now.heard.empty())) thread->Play(voices);
    now.heard = std::move(voices);
}
