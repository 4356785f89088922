#pragma once

#include <string_view>
#include <vector>

struct Voice;

// What is heard of everything. The listener's volume, the pause and the groups are three separate
// things that multiply.
class Sounds {
public:
    // The game never waits for the sound device. Without one, and in a test that does not call
    // this, all else behaves the same.
    static void Open();
    static void Close();

    static float Volume();
    static void SetVolume(float volume);
    static bool Paused();
    static void SetPaused(bool paused);

    // In decibels: "mainVolume"; "fxVolume", of sources in the group "Effects"; "musicVolume", of
    // those in "Music".
    static float GroupVolume(std::string_view parameter);
    static void SetGroupVolume(std::string_view parameter, float decibels);

    static float Loudness(std::string_view group);  // all that is set here, but for the pause

    // What sounds at this moment, also without a device.
    static const std::vector<Voice>& Heard();
    static void SetHeard(std::vector<Voice> voices);
};
