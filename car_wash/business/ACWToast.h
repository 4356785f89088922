#pragma once

#include <functional>
#include <string>

// A word to the player. The screen that is open shows it, and plays the sound that goes with it.
struct ACWToast {
    enum class Tone { Plain, Good, Poor };
    static inline std::function<void(const std::string& message, Tone tone)> Receiver;

    static void Show(const std::string& message, Tone tone = Tone::Plain) {
        if (Receiver) Receiver(message, tone);
    }
};
