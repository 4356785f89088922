/*
 * Gives each lamp of a flashing film its colour, from the frame and the place across the display.
 * Flashing binds a pattern and two colours into a Look, which asks Shown for the colour and puts a
 * faint glow in place of darkness. The height plays no part, so whole columns light up together.
 */
#include "bus_company/bodywork/led/LampField.h"
#include "vehicles/lamps/Rainbow.h"

namespace {

constexpr Colour Dark{0, 0, 0, 0};

// The colour of a column in a frame.
Colour Shown(Flash pattern, int frame, float across, Colour first, Colour second) {
    const int beat = frame % 8;
    const bool left = across < 0.5f;
    // For patterns that play eight frames in the first colour and the same eight in the second.
    const Colour half = frame < 8 ? first : second;
    switch (pattern) {
    case Flash::Police:  // twice on the left, twice on the right
        if (left) return beat == 0 || beat == 2 ? first : Dark;
        return beat == 4 || beat == 6 ? second : Dark;
    case Flash::Halves:
        if (left) return frame / 2 % 2 == 0 ? first : Dark;
        return frame / 2 % 2 == 1 ? second : Dark;
    case Flash::Sweep: {  // there and back
        // Frame 4 and frame 12 both give place 0.5, once on the way there and once on the way
        // back.
        const float way = float(frame) / 8, place = way <= 1 ? way : 2 - way;
        return std::abs(across - place) < 0.09f ? first : Dark;
    }
    case Flash::Meteor: {
        constexpr float Tail = 0.3f;
        // The head runs on to 1.3, so that the tail has left before the film repeats. In frame 7
        // the head is at 0.65; a lamp at 0.5 is halfway down the tail, with both colours mixed
        // equally at 0.6 of the brightness.
        const float behind = float(frame + 1) / 16 * (1 + Tail) - across;
        if (behind < 0 || behind > Tail) return Dark;
        const float share = behind / Tail;
        const Colour mixed{std::lerp(first.r, second.r, share), std::lerp(first.g, second.g, share),
            std::lerp(first.b, second.b, share), 1};
        return Times(mixed, 1 - 0.8f * share);
    }
    case Flash::Lightning: return beat == 0 || beat == 2 || beat == 4 ? half : Dark;
    case Flash::FromMiddle: {
        // The ring reaches the edges at beat 7, where it is 8 / 16 = 0.5.
        const float away = std::abs(across - 0.5f), ring = float(beat + 1) / 16;
        return away > ring - 0.12f && away <= ring ? half : Dark;
    }
    case Flash::Segments: return (int(across * 8) + frame / 2) % 2 == 0 ? first : second;
    case Flash::Rainbow: return Rainbow(std::fmod(float(frame) / 16 + across, 1.0f));
    }
    return Dark;
}

}  // namespace

LampFilm::Look Flashing(Flash pattern, Colour first, Colour second) {
    return [=](int frame, float across, float) {
        constexpr float Unlit = 0.05f;  // a lamp is seen also while it is off
        const Colour shown = Shown(pattern, frame, across, first, second);
        return std::max({shown.r, shown.g, shown.b}) > 0.01f ? shown : Times(first, Unlit);
    };
}
