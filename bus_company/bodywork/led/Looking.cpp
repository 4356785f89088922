/*
 * Draws a pair of eyes, lamp by lamp, for a film of 16 frames. Looking turns a lamp's place into
 * one inside the nearer eye, mirrored so that both eyes share one shape, and takes the frame's
 * gaze and lid from Moments. Seen then decides whether the lamp is darkness, white, iris or pupil.
 */
#include "bus_company/bodywork/led/LampField.h"
#include "vehicles/lamps/Rainbow.h"

namespace {

constexpr Colour Dark{0, 0, 0, 1};

// What a pair of eyes does in a frame: where it looks, and how far it is open.
struct Moment {
    float looks = 0, open = 1;
};
// One entry for each frame: a look to the left, one to the right, then a blink in the last three.
constexpr Moment Moments[LampFilm::Frames] = {{}, {}, {}, {-0.5f}, {-1}, {-1}, {-1}, {0}, {1}, {1},
    {1}, {0.5f}, {}, {0, 0.5f}, {0, 0.08f}, {0, 0.6f}};

bool InHeart(float2 at) {
    const float2 p{at.x * 1.5f, at.y * 1.5f + 0.12f};
    const float round = p.x * p.x + p.y * p.y - 0.3f;
    return round * round * round < p.x * p.x * p.y * p.y * p.y;
}

// Places count from the middle of the eye, in heights of the display; x grows towards the nose.
Colour Seen(Eyes eyes, const Moment& now, float2 at, float looks, Colour white, Colour iris) {
    // Hearts have no lid; they shrink a little instead, to 0.77 of their size at 0.08 open.
    if (eyes == Eyes::Hearts) return InHeart(at / (0.75f + 0.25f * now.open)) ? white : Dark;

    const float wide = eyes == Eyes::Wide ? 0.8f : 1, high = eyes == Eyes::Wide ? 0.5f : 0.45f;
    const float inside = at.x * at.x / (wide * wide) + at.y * at.y / (high * high);
    // The lid comes down from the top: fully open it is at `high`, half open at the middle of the
    // eye.
    float lid = high * (2 * now.open - 1);
    // Lowest towards the nose, which gives the frown; taking the smaller value still lets the eye
    // blink.
    if (eyes == Eyes::Angry) lid = std::min(lid, 0.16f - 0.38f * at.x);
    if (eyes == Eyes::Sleepy) lid = std::min(lid, 0.04f);
    if (inside > 1 || at.y > lid) return Dark;

    const float2 fromIris = at - float2(looks * 0.38f, 0);
    const float away = glm::length(fromIris);
    const bool slit = eyes == Eyes::Cat;
    const bool pupil = slit ? std::abs(fromIris.x) < 0.07f && away < 0.34f : away < 0.14f;
    // The glint comes before pupil and iris, so that it lies over both.
    if (glm::distance(fromIris, float2(-0.12f, 0.14f)) < 0.07f) return {1, 1, 1, 1};
    return pupil ? Dark : away < 0.33f ? iris : white;
}

}  // namespace

LampFilm::Look Looking(Eyes eyes, Colour white, Colour iris, float aspect) {
    return [=](int frame, float across, float down) {
        constexpr float FromMiddle = 1.75f;  // of each eye
        const float x = (across - 0.5f) * aspect;
        const bool left = x < 0;
        Moment now = Moments[frame];
        // Replaces the common blink: only the left eye closes, from frame 10 on.
        if (eyes == Eyes::Wink) now.open = left && frame > 9 ? 0.08f : 1;
        const float side = left ? 1.0f : -1.0f;
        const float2 at{side * (x + side * FromMiddle), 0.5f - down};
        const Colour ring = eyes == Eyes::Rainbow ? Rainbow(float(frame) / LampFilm::Frames) : iris;
        // The right eye is mirrored, so its gaze is turned round too; otherwise the eyes would
        // squint.
        return Seen(eyes, now, at, side * now.looks, white, ring);
    };
}
