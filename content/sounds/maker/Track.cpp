#include "content/sounds/maker/Track.h"

#include "content/sounds/maker/Signal.h"

#include <array>

namespace {

// Eight walls, each of which throws back what the others send it, a little later and duller.
class Room {
public:
    explicit Room(float seconds) {
        constexpr int Ways[] = {1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797};  // in samples
        for (size_t i = 0; i < walls.size(); ++i) {
            walls[i].way.resize(Ways[i]);
            walls[i].left = std::pow(0.001f, float(Ways[i]) / (seconds * Track::Rate));
        }
    }

    float2 operator()(float2 in) {
        std::array<float, 8> heard;
        float all = 0;
        for (size_t i = 0; i < walls.size(); ++i) {
            heard[i] = walls[i].way[at % walls[i].way.size()];
            all += heard[i];
        }
        float2 out(0);
        for (size_t i = 0; i < walls.size(); ++i) {
            Wall& wall = walls[i];
            const int side = i % 2;
            out[side] += heard[i];
            const float sent = in[side] + wall.left * (heard[i] - all / 4);
            wall.way[at % wall.way.size()] = wall.surface(sent);
        }
        ++at;
        return out;
    }

private:
    struct Wall {
        std::vector<float> way;  // what is on its way to the wall and back
        float left = 0;          // of what comes back
        LowPass surface{0.45f};
    };
    std::array<Wall, 8> walls;
    size_t at = 0;
};

}  // namespace

void Track::FadeOut(float seconds) {
    const float end = float(samples.size());
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] *= SmoothStep(end, end - seconds * Rate, float(i));
}

void Track::Soften(float open) {
    // Twice round, so that a loop begins as it ends.
    LowPass left{open}, right{open};
    for (int round = loops ? 0 : 1; round < 2; ++round) {
        for (float2& sample : samples) {
            const float2 soft{left(sample.x), right(sample.y)};
            if (round == 1) sample = soft;
        }
    }
}

void Track::AddRoom(float share, float seconds) {
    Room room(seconds);
    if (loops) {
        // At its beginning a loop still hears its end.
        for (const float2& sample : samples)
            room(sample);
    }
    for (float2& sample : samples)
        sample += share * room(sample);
}

void Track::SetPeak(float peak) {
    float highest = 0;
    for (const float2& sample : samples)
        highest = std::max({highest, std::abs(sample.x), std::abs(sample.y)});
    for (float2& sample : samples)
        sample = peak * glm::tanh(1.2f * sample / highest) / std::tanh(1.2f);
}
