#pragma once

#include "engine/sound/SoundDevice.h"

#include <condition_variable>
#include <mutex>
#include <thread>

// Opens the sound device and feeds it beside the game, so that it never makes a frame late.
class SoundThread {
public:
    void Play(std::vector<Voice> voices);

private:
    void Run(const std::stop_token& stop);
    void Feed(SoundDevice& device, const std::stop_token& stop);

    std::mutex mutex;
    std::condition_variable_any changed;
    std::vector<Voice> voices;
    bool fresh = false;
    std::jthread thread{[this](const std::stop_token& stop) { Run(stop); }};
};
