#pragma once

#include "engine/base/Colour.h"
#include "engine/drawing/Listed.h"

#include <optional>

class Camera;

// What is done to a picture once it is drawn. A value that is not set leaves it as it was.
struct Grading {
    std::optional<float> exposure;                  // in stops
    std::optional<float> contrast, saturation;      // -100 to 100
    std::optional<float> temperature, tint;         // -100 to 100; above 0 warmer, and more purple
    std::optional<Colour> filter;                   // everything is seen through it
    std::optional<Colour> shadows, highlights;      // their tones; grey changes nothing
    std::optional<float> vignette, grain, fringes;  // 0 to 1
    std::optional<float> bloom;                     // light around what is bright; 1 is a lot
    std::optional<float> blurFrom, blurTo;  // metres: sharp up to the first, soft from the second

    static constexpr float MostBloom = 0.3f;  // of the sky's own numbers

    bool operator==(const Grading&) const = default;
};

// Grades the picture of all cameras that see its layer and have effects.
//
//   auto& look = scene.Add("Evening look").Add<Volume>();
//   look.grading = {.saturation = 12, .temperature = 38};
class Volume : public Listed<Volume> {
public:
    float priority = 0;  // higher ones are laid over lower ones
    float weight = 1;
    Grading grading;

    // All of them together, with the sky's own bloom.
    static Grading Over(const Camera& camera);
};
