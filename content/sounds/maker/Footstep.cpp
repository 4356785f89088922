#include "content/sounds/maker/Signal.h"
#include "content/sounds/maker/Sounds.h"

// The heel, and a moment later the sole, on asphalt with some sand on it.
Track Footstep(int number) {
    const float harder = 1 + 0.13f * float(number % 3), later = 0.045f + 0.008f * float(number % 2);
    Track track(0.24);
    const auto touch = [&](double start, float loudness, float open, float fades) {
        LowPass dull{open}, duller{open};
        track.Add(start, 0.16, 0, [&, fades, loudness](float time) {
            return loudness * duller(dull(Any(-1, 1))) * SmoothStep(0, 0.002f, time) *
                   std::exp(-time / fades);
        });
    };
    touch(0.002, 1, 0.10f * harder, 0.018f);
    touch(later, 0.7f, 0.16f * harder, 0.022f);
    touch(later, 0.10f, 0.7f, 0.035f);
    track.FadeOut(0.1f);
    track.SetPeak(0.35f);
    return track;
}
