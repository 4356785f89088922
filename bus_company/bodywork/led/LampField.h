#pragma once

#include "engine/base/Colour.h"
#include "engine/base/Math.h"
#include "engine/pictures/Picture.h"

#include <functional>

// The colour of a lamp that shines less.
inline Colour Times(Colour colour, float share) {
    return {colour.r * share, colour.g * share, colour.b * share, colour.a * share};
}

// A picture of lamps in rows: round dots with dark gaps between them.
class LampField {
public:
    static int Texels(int rows) { return rows < 32 ? 4 : 3; }  // across each lamp of a display
    static constexpr int MostWidth = 4096;

    LampField(int columns, int rows, int texels);
    void Set(int column, int row, Colour colour);  // row 0 is the upper one
    PictureData Take() { return std::move(picture); }

private:
    int rows, texels;
    PictureData picture;
};

// What a display shows when it shows no text: so many pictures, played one after the other. All of
// them lie in one picture, so that only the part that is seen changes.
struct LampFilm {
    static constexpr int Frames = 16;
    // Of one lamp, whose place is a share of the display from left to right and from the top down.
    using Look = std::function<Colour(int frame, float across, float down)>;

    int columns, rows;
    int InARow() const;
    int Lines() const { return (Frames + InARow() - 1) / InARow(); }
    PictureData Draw(const Look& look) const;
    float4 AreaOf(int frame) const;  // corner and size, as shares of the whole
};

// Lamps that flash in a pattern. Most patterns are played in the first colour and then in the
// second one.
enum class Flash { Police, Halves, Sweep, Meteor, Lightning, FromMiddle, Segments, Rainbow };
LampFilm::Look Flashing(Flash pattern, Colour first, Colour second);

// A pair of eyes that looks about and blinks. `aspect` is the display's width by its height.
enum class Eyes { Calm, Angry, Sleepy, Wide, Cat, Hearts, Wink, Rainbow };
LampFilm::Look Looking(Eyes eyes, Colour white, Colour iris, float aspect);
