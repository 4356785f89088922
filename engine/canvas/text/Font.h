#pragma once

#include "engine/canvas/Box.h"
#include "engine/drawing/Texture.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

enum class Align {
    TopLeft,
    Top,
    TopRight,
    Left,
    Centre,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
};

struct TextFormat {
    std::string font;  // none is "BarlowCondensed-Medium"; what it lacks comes from a second font
    int size = 16;
    bool bold = false, italic = false;
    Align align = Align::TopLeft;
    float lineSpacing = 1;
    bool wrap = true;  // or run over sideways
    bool cut = true;   // whole lines that do not fit; or run over downwards
    bool tags = true;  // <b>, <size=20>, <color=#FFC400>, nested, in any case of letters
    // The largest whole size between the two at which the wrapped text fits; the smallest and cut
    // otherwise.
    bool bestFit = false;
    int smallest = 10, largest = 40;

    bool operator==(const TextFormat&) const = default;
};

// Where each letter of a text lies in a box of that size, from the box's upper left corner, y up.
// Keep it for as long as the text stays the same: it also keeps the pictures of its letters.
struct TextLayout {
    struct Glyph {
        Rect place;
        float4 uv;        // left, bottom, right, top in the texture
        uint32_t colour;  // of a tag; 0 follows the text
    };
    std::vector<Glyph> glyphs;
    std::shared_ptr<class LetterPage> page;
    float2 size{0};
    int lines = 0;
    int fontSize = 0;  // the one in use under best fit

    Ref<Texture>
    Letters() const;  // one texture for all glyphs; also when the next text has another one
};

// Letters are sharp when the box's corner lies on a whole pixel.
TextLayout LayText(
    std::string_view text, const TextFormat& format, float2 box, float pixelsPerUnit);

// In canvas units, right at once.
float TextWidth(std::string_view text, const TextFormat& format);  // of the longest line, unwrapped
float TextHeight(std::string_view text, const TextFormat& format, float width);
