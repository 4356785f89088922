#include "content/sounds/maker/Signal.h"
#include "content/sounds/maker/Sounds.h"

// A heavy sheet falls into its seal, and the lock snaps a moment earlier.
Track DoorSlam() {
    constexpr float Pi = std::numbers::pi_v<float>;
    Track track(0.6);
    for (const double snap : {0.004, 0.022}) {
        LowPass bright{0.6f};
        track.Add(snap, 0.05, 0.1f, [&](float time) {
            return (0.35f * bright(Any(-1, 1)) + 0.3f * std::sin(2 * Pi * 1750 * time)) *
                   SmoothStep(0, 0.001f, time) * std::exp(-time / 0.006f);
        });
    }
    track.Add(0.02, 0.4, 0, [](float time) {
        return 1.2f * std::sin(2 * Pi * (74 + 50 * std::exp(-time / 0.012f)) * time) *
               SmoothStep(0, 0.002f, time) * std::exp(-time / 0.055f);
    });
    LowPass sheet{0.16f};
    track.Add(0.02, 0.3, 0, [&](float time) {
        return 1.3f * sheet(Any(-1, 1)) * SmoothStep(0, 0.002f, time) * std::exp(-time / 0.03f);
    });
    track.AddRoom(0.08f, 0.3f);
    track.FadeOut(0.15f);
    track.SetPeak(0.6f);
    return track;
}
