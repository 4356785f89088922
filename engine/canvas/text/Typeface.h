#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <unordered_map>
#include <vector>

struct FT_FaceRec_;

// One font file, on request made bolder or slanted. Measures are parts of the letter size.
class FontFace {
public:
    // What a letter covers at one size: a byte for each pixel, from the top row down.
    struct Ink {
        int left, top;  // of its upper left corner, from the pen
        int width, height, pitch;
        const uint8_t* rows;  // until the next letter is drawn
    };

    FontFace(FT_FaceRec_* file, bool embolden, bool slant);

    uint32_t Glyph(char32_t character) const;  // 0 if the font lacks it
    float Advance(uint32_t glyph) const;
    float CapitalHeight() const;
    float LineHeight() const;

    // `shift` moves the letter to the right by a part of a pixel.
    Ink Draw(uint32_t glyph, float pixelSize, float shift) const;

    int Number() const { return number; }  // tells faces apart

private:
    FT_FaceRec_* file;
    bool embolden, slant;
    int number;
};

struct Letter {
    const FontFace* face = nullptr;
    uint32_t glyph = 0;
    float advance = 0;
};

// A font in one style, with a second font for the letters that it lacks.
class Typeface {
public:
    static const Typeface& Get(const std::string& font, bool bold, bool italic);

    const Letter& operator[](char32_t character) const;

    float LineHeight() const { return lineHeight; }
    float Baseline() const { return baseline; }  // below the line's top

private:
    Typeface(const std::string& font, bool bold, bool italic);
    const FontFace* Face(size_t index) const;  // none if there are not so many

    const std::string font;
    const bool bold, italic;
    // A font is opened when those before it lack a letter. The last name is the next one.
    mutable std::vector<std::string> unopened;
    mutable std::deque<FontFace> faces;
    mutable std::unordered_map<char32_t, Letter> letters;
    float lineHeight = 1.2f;
    float baseline = 0.95f;
};
