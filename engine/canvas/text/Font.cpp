/*
 * Turns a string with tags into glyphs, each with a place in a box and a picture on a letter page.
 * Lay leads: ReadText gives characters with their styles, the font size is taken or searched for,
 * LayLines breaks and stacks the lines, CutLines drops those without room, and Place puts down the
 * letters. Lines are measured downwards in canvas units, and Place turns them to y upwards.
 * TextWidth and TextHeight stop after the lines, so they place no letters.
 */
#include "engine/canvas/text/Font.h"

#include "engine/base/Text.h"
#include "engine/canvas/text/LetterPage.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <charconv>
#include <cmath>
#include <functional>

namespace {

// A text fits a box of exactly its own width.
constexpr float Rounding = 0.01f;

// A line may lose this share of its height to the box before it is cut: its capitals are still
// whole then.
constexpr float Air = 0.4f;

// Letters up to this size stand on quarters of a pixel, or they would seem unevenly spaced; larger
// ones on whole pixels.
constexpr float FinePixels = 24;

// What the tags around a character ask for; 0 follows the text.
struct Style {
    bool bold = false;
    int size = 0;
    uint32_t colour = 0;
};

struct Character {
    char32_t code;
    Style style;
    // Its advance is a share of the letter's size, so the same characters serve for each size that
    // is tried.
    Letter letter;

    float Size(int textSize) const { return float(style.size ? style.size : textSize); }
    bool IsSpace() const { return code == ' '; }
};
using Characters = std::vector<Character>;

// ---- Tags ----

class OpenTags {
public:
    const Style& Top() const { return styles.back(); }

    // Takes what stands between < and >; false if it is no tag but part of the text.
    bool Read(std::string_view tag) {
        const size_t equals = std::min(tag.find('='), tag.size());
        const std::string_view name = tag.substr(0, equals);
        const std::string_view value = tag.substr(std::min(equals + 1, tag.size()));
        if (SameNoCase(tag, "/b") || SameNoCase(tag, "/size") || SameNoCase(tag, "/color")) {
            // A closing tag ends the innermost open one, whatever its name. The first style stays,
            // so that Top has one to return.
            if (styles.size() > 1) styles.pop_back();
            return true;
        }

        Style style = Top();
        if (SameNoCase(tag, "b")) {
            style.bold = true;
        } else if (SameNoCase(name, "size")) {
            // If no number can be read, the size from the surrounding style stays.
            std::from_chars(value.data(), value.data() + value.size(), style.size);
        } else if (SameNoCase(name, "color")) {
            const Colour colour = ReadColour(value).value_or(Colour{1, 1, 1});
            // Opaque black packs to 0xFF000000, which differs from the 0 that follows the text.
            style.colour = glm::packUnorm4x8({colour.r, colour.g, colour.b, colour.a});
        } else {
            return false;
        }
        styles.push_back(style);
        return true;
    }

private:
    std::vector<Style> styles{{}};
};

Characters ReadText(std::string_view text, const TextFormat& format) {
    Characters characters;
    characters.reserve(text.size());
    OpenTags tags;
    const auto typeface = [&] {
        return &Typeface::Get(format.font, format.bold || tags.Top().bold, format.italic);
    };
    const Typeface* letters = typeface();

    for (size_t at = 0; at < text.size();) {
        // An opening bracket without a closing one, or with a tag that Read refuses, goes on below
        // as a plain character.
        const size_t tagEnd = format.tags && text[at] == '<' ? text.find('>', at) : text.npos;
        if (tagEnd != text.npos && tags.Read(text.substr(at + 1, tagEnd - at - 1))) {
            at = tagEnd + 1;
            letters = typeface();
            continue;
        }
        char32_t code;
        // Moves the index past the whole character; broken UTF-8 becomes U+FFFD.
        U8_NEXT_OR_FFFD(text.data(), at, text.size(), code);
        characters.push_back({code, tags.Top(), (*letters)[code]});
    }
    return characters;
}

// ---- Lines ----

struct Line {
    size_t begin, end;
    float width = 0;
    float letterSize = 0;       // the largest one
    float top = 0, bottom = 0;  // downwards from the first line's top
};

struct Lines {
    std::vector<Line> all;
    bool wordsWhole = true;

    float2 Size() const {
        float width = 0;
        for (const Line& line : all)
            width = std::max(width, line.width);
        return {width, all.empty() ? 0 : all.back().bottom};
    }
};

// "Surabaya-Malang" may go on in the next line; a date or an amount may not.
bool MayBreakAfter(const Characters& text, size_t at) {
    if (text[at].code != '-' && text[at].code != U'–') return false;
    return at > 0 && at + 1 < text.size() && u_isalpha(text[at - 1].code) &&
           u_isalpha(text[at + 1].code);
}

// Moves a pen along and goes back to the last possible break when a letter passes the width. If
// "one two" has room for "one t", the w sends it back to index 4: the first line ends there with
// the width of "one", and the t begins the next. A word without such a break is split before the
// letter that passed, which clears wordsWhole. Even an empty text gives one line.
Lines BreakLines(const Characters& text, int size, float width) {
    Lines lines;
    Line line{0, 0};
    Line ended = line;  // the same line, if it ended after its last whole word
    float pen = 0;
    const auto end = [&](Line finished, size_t next) {
        // An empty line has no letters to give it a height, so it takes the text's size.
        if (finished.begin == finished.end) finished.letterSize = float(size);
        lines.all.push_back(finished);
        line = ended = {next, next};
        pen = 0;
    };

    for (size_t i = 0; i < text.size(); i++) {
        const Character& letter = text[i];
        if (letter.code == '\n') {
            line.width = pen;
            end(line, i + 1);
            continue;
        }
        const float letterSize = letter.Size(size);
        pen += letter.letter.advance * letterSize;
        // A space may hang over the edge. The first character of a line stays however narrow the
        // box is, or the loop would not end.
        if (pen > width + Rounding && i > line.begin && !letter.IsSpace()) {
            const bool betweenWords = ended.end > line.begin;
            lines.wordsWhole &= betweenWords;
            end(betweenWords ? ended : line, betweenWords ? ended.end : i);
            i = line.begin - 1;  // the letters that are left begin the new line
            continue;
        }
        line.end = i + 1;
        line.letterSize = std::max(line.letterSize, letterSize);
        if (!letter.IsSpace()) line.width = pen;
        if (letter.IsSpace() || MayBreakAfter(text, i)) ended = line;
    }
    line.width = pen;
    end(line, text.size());
    return lines;
}

Lines LayLines(const Characters& text, const TextFormat& format, int size, float width) {
    Lines lines = BreakLines(text, size, format.wrap ? width : INFINITY);
    const float lineHeight = Typeface::Get(format.font, format.bold, format.italic).LineHeight();
    float down = 0;
    for (Line& line : lines.all) {
        const float height = line.letterSize * lineHeight;
        // The spacing adds a gap before each line but the first: with a height of 12 and a spacing
        // of 1.5, a line starts 6 below the one above.
        line.top = down > 0 ? down + height * (format.lineSpacing - 1) : 0;
        line.bottom = down = line.top + height;
    }
    return lines;
}

int FittingSize(const Characters& text, const TextFormat& format, float2 box) {
    // Takes the first size, from the largest down, that fits with whole words. The smallest is not
    // tried; it is the answer when nothing above it fits. Letters with a size tag keep their size
    // throughout.
    for (int size = format.largest; size > format.smallest; size--) {
        const Lines lines = LayLines(text, format, size, box.x);
        const float2 needed = lines.Size() - Rounding;
        if (lines.wordsWhole && needed.x <= box.x && needed.y <= box.y) return size;
    }
    return format.smallest;
}

void CutLines(Lines& lines, float height) {
    // With two lines of 12 in a height of 20, the second ends at 24; less 4.8 that is 19.2, and it
    // stays. In a height of 19 it goes.
    const auto fits = [height](const Line& line) {
        return line.bottom - (line.bottom - line.top) * Air <= height;
    };
    while (!lines.all.empty() && !fits(lines.all.back()))
        lines.all.pop_back();
}

// ---- Letters ----

// False if the page is full: then some letters are missing.
bool Place(const Characters& text, const Lines& lines, const TextFormat& format, float2 box,
    float pixelsPerUnit, TextLayout& layout) {
    const Typeface& typeface = Typeface::Get(format.font, format.bold, format.italic);
    // The alignment counts through three columns in each of three rows: 5 gives column 1 and row
    // 0.5, the right edge at half height.
    const float column = static_cast<int>(format.align) % 3 / 2.0f;
    const float row = static_cast<int>(format.align) / 3 / 2.0f;
    bool complete = true;

    layout.glyphs.clear();
    const float top = (box.y - layout.size.y) * row;
    for (const Line& line : lines.all) {
        // The letters of a line share one baseline, on a whole pixel.
        const float baseline = std::round(
            (top + line.top + line.letterSize * typeface.Baseline()) * pixelsPerUnit);
        float pen = (box.x - line.width) * column;
        for (size_t i = line.begin; i < line.end; i++) {
            const auto& [code, style, letter] = text[i];
            const float size = text[i].Size(layout.fontSize);
            const float pixelSize = size * pixelsPerUnit;
            const float pixel = pen * pixelsPerUnit;
            // At 10.3 pixels a small letter gets 41 quarters, which is pixel 10 and quarter 1; a
            // large one gets 40, with quarter 0. The shift below rounds down, so -1 is pixel -1
            // and quarter 3.
            const long quarters = pixelSize > FinePixels ? std::lround(pixel) * 4
                                                         : std::lround(pixel * 4);
            // Comes before the skips, since spaces take room too. The pen itself is not rounded,
            // so rounding errors do not add up along the line.
            pen += letter.advance * size;
            if (!letter.face || text[i].IsSpace()) continue;

            const LetterPage::Picture* picture = layout.page->Find(letter, pixelSize, quarters & 3);
            if (!picture) {
                complete = false;
                continue;
            }
            const float left = static_cast<float>((quarters >> 2) + picture->left);
            // From here on y points upwards from the box's upper edge: a baseline at 20 and a
            // picture top of 15 give -5.
            const float upper = static_cast<float>(picture->top) - baseline;
            const Rect place{left / pixelsPerUnit, (upper - picture->height) / pixelsPerUnit,
                (left + picture->width) / pixelsPerUnit, upper / pixelsPerUnit};
            layout.glyphs.push_back({place, picture->uv, style.colour});
        }
    }
    return complete;
}

TextLayout Lay(std::string_view text, const TextFormat& format, float2 box, LetterPage::Use use,
    const std::function<float(int fontSize)>& pixelsPerUnit) {
    const Characters characters = ReadText(text, format);
    TextLayout layout;
    layout.fontSize = format.bestFit ? FittingSize(characters, format, box) : format.size;

    Lines lines = LayLines(characters, format, layout.fontSize, box.x);
    // Cut first, so that the size by which Place aligns the text counts only the lines that stay.
    if (format.cut) CutLines(lines, box.y);
    layout.lines = static_cast<int>(lines.all.size());
    layout.size = lines.Size();

    const float pixels = pixelsPerUnit(layout.fontSize);
    layout.page = LetterPage::Current(use);
    // A layout has one page for its glyphs, so if some letters are missing, the whole text is
    // placed again on the next page. Place needs the font size and the layout's size set before.
    if (!Place(characters, lines, format, box, pixels, layout)) {
        layout.page = LetterPage::Next(use);
        Place(characters, lines, format, box, pixels, layout);
    }
    return layout;
}

}  // namespace

Ref<Texture> TextLayout::Letters() const {
    return page ? page->GetTexture() : nullptr;
}

TextLayout LayText(
    std::string_view text, const TextFormat& format, float2 box, float pixelsPerUnit) {
    return Lay(text, format, box, LetterPage::Use::Canvas, [&](int) { return pixelsPerUnit; });
}

TextLayout LayWorldText(std::string_view text, const TextFormat& format, float2 box) {
    constexpr float LetterPixels = 64;  // sharp enough for a sign that fills half the screen
    // The font size may come from fitting, so the scale is asked for only after that. Size 10
    // gives 6.4 pixels a unit, and size 20 gives 3.2: both draw their letters at 64 pixels.
    return Lay(text, format, box, LetterPage::Use::World,
        [](int fontSize) { return LetterPixels / float(fontSize); });
}

float TextWidth(std::string_view text, const TextFormat& format) {
    // Without a limit only the line breaks in the text end a line, and the widest one counts. The
    // format's own size is used, not a fitted one.
    return BreakLines(ReadText(text, format), format.size, INFINITY).Size().x;
}

// Counts the lines that a layout would cut, too.
float TextHeight(std::string_view text, const TextFormat& format, float width) {
    return LayLines(ReadText(text, format), format, format.size, width).Size().y;
}
