#include "content/sounds/maker/Instruments.h"

#include "content/sounds/maker/Signal.h"

#include <complex>
#include <span>

namespace {

constexpr double Turn = 2 * std::numbers::pi;

// A point that runs round a circle. Seen from the side it swings, and it fades as the circle
// shrinks.
class Ringing {
public:
    explicit Ringing(double hertz, double loudness = 1, double seconds = INFINITY)
        : point(0, -loudness),
          step(std::polar(std::exp(-7 / seconds / Track::Rate), Turn * hertz / Track::Rate)) {}
    float operator()() {
        point *= step;
        return static_cast<float>(point.real());
    }

private:
    std::complex<double> point, step;
};

// One of the tones in which a struck thing rings.
struct Partial {
    float ratio;  // to the note
    float loudness;
    float seconds;  // until nothing is left of it
};

void Strike(Track& track, const Note& note, std::span<const Partial> partials) {
    constexpr float Softness = 0.02f;  // the mallet is wrapped in cloth
    constexpr float Damping = 0.15f;
    const auto end = static_cast<float>(note.seconds);
    for (const Partial& partial : partials) {
        Ringing tone(note.hertz * partial.ratio, note.loudness * partial.loudness, partial.seconds);
        LowPass touch{Softness};
        track.Add(note.start, std::min(partial.seconds, end + Damping), note.pan,
            [&](float time) { return touch(1) * tone() * SmoothStep(end + Damping, end, time); });
    }
}

}  // namespace

float Hertz(const std::string& name) {
    constexpr int Semitones[] = {9, 11, 0, 2, 4, 5, 7};  // A to G, from C up
    const int octave = name.back() - '0';
    const int semitone = 12 * octave + Semitones[name[0] - 'A'] + (name[1] == '#');
    return 440 * std::exp2((semitone - 57) / 12.0f);  // counted from A4
}

void PlayGender(Track& track, const Note& note) {
    // Two bars that are not quite in tune make the bronze breathe.
    constexpr Partial Bars[] = {
        {1, 0.75f, 3.4f},
        {1.002f, 0.2f, 3.4f},
        {2, 0.06f, 1.1f},
        {2.756f, 0.18f, 0.7f},
        {5.404f, 0.09f, 0.2f},
    };
    Strike(track, note, Bars);
}

void PlayGong(Track& track, const Note& note) {
    constexpr Partial Bronze[] = {
        {1, 0.6f, 9},
        {1.012f, 0.35f, 8},
        {1.5f, 0.16f, 4},
        {2.01f, 0.2f, 5},
        {2.74f, 0.08f, 2.4f},
        {3.76f, 0.05f, 1.4f},
    };
    Strike(track, note, Bronze);
}

void PlayKacapi(Track& track, const Note& note) {
    constexpr Partial String[] = {
        {1, 0.6f, 2.4f},
        {2, 0.36f, 1.9f},
        {3.002f, 0.24f, 1.5f},
        {4.005f, 0.16f, 1.1f},
        {5.01f, 0.13f, 0.8f},
        {6.02f, 0.09f, 0.6f},
        {8.04f, 0.06f, 0.35f},
        {11.1f, 0.03f, 0.2f},
    };
    Strike(track, note, String);
}

void PlayKendang(Track& track, const Note& note) {
    constexpr Partial Skin[] = {{1, 0.8f, 0.5f}, {1.59f, 0.25f, 0.22f}, {2.3f, 0.12f, 0.1f}};
    Strike(track, note, Skin);
}

void PlayBamboo(Track& track, const Note& note) {
    constexpr Partial Tube[] = {{1, 0.7f, 0.1f}, {0.5f, 0.3f, 0.08f}, {2.6f, 0.2f, 0.04f}};
    Strike(track, note, Tube);
}

void PlayCoin(Track& track, const Note& note) {
    constexpr Partial Metal[] = {{1, 0.5f, 0.22f}, {1.48f, 0.3f, 0.16f}, {2.3f, 0.2f, 0.08f}};
    Strike(track, note, Metal);
}

void PlayShaker(Track& track, const Note& note) {
    constexpr float Swell = 0.025f, Seconds = 0.11f;
    LowPass low{0.5f};
    track.Add(note.start, Seconds, note.pan, [&](float time) {
        const float noise = Any(-1, 1);
        return note.loudness * (noise - low(noise)) * SmoothStep(0, Swell, time) *
               SmoothStep(Seconds, Swell, time);
    });
}

void PlaySuling(Track& track, const Note& note) {
    constexpr float Attack = 0.08f, Release = 0.18f;
    const auto end = static_cast<float>(note.seconds);
    LowPass breath{0.3f};
    double phase = 0;
    track.Add(note.start, end + Release, note.pan, [&](float time) {
        // The finger slides onto its hole, and a held note begins to tremble.
        const double slide = 0.035 * std::exp(-time / 0.03);
        const double tremble = 0.006 * SmoothStep(0.3f, 0.9f, time) * std::sin(Turn * 5.1 * time);
        phase += Turn * note.hertz * (1 - slide + tremble) / Track::Rate;
        const double tone = std::sin(phase) + 0.16 * std::sin(2 * phase) +
                            0.07 * std::sin(3 * phase);
        return note.loudness * (float(tone) + 0.07f * breath(Any(-1, 1))) *
               SmoothStep(0, Attack, time) * SmoothStep(end + Release, end, time);
    });
}

void PlayStrings(Track& track, const Note& note) {
    constexpr float Attack = 1.3f, Release = 1.6f;
    const auto end = static_cast<float>(note.seconds);
    for (const float side : {-1.0f, 1.0f}) {
        for (int harmonic = 1; harmonic <= 5; ++harmonic) {
            // A little apart, so that the carpet is wide and never stands still.
            Ringing tone(note.hertz * harmonic * (1 + 0.0011f * side),
                note.loudness / std::pow(harmonic, 1.9));
            track.Add(note.start, end + Release, 0.6f * side, [&](float time) {
                return tone() * SmoothStep(0, Attack, time) * SmoothStep(end + Release, end, time);
            });
        }
    }
}
