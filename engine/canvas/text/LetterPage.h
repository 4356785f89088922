#pragma once

#include "engine/canvas/text/Typeface.h"
#include "engine/drawing/Texture.h"

#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

// A texture full of letters, each as it looks at one size in pixels. Letters never move: when a
// page is full, further texts take a new one, and the old one stays for as long as a text shows
// letters of it.
class LetterPage {
public:
    struct Picture {
        int left, top;  // of its upper left corner, from the pen, in pixels
        int width, height;
        float4 uv;  // left, bottom, right, top
    };

    // The canvas shows letters pixel by pixel. In the world they are seen from afar and at a slant,
    // so there they have smaller copies, and air around them into which their edges can blur.
    enum class Use { Canvas, World };

    static std::shared_ptr<LetterPage> Current(Use use);
    static std::shared_ptr<LetterPage> Next(Use use);  // the current one is full

    LetterPage(Use use, int side);
    ~LetterPage();

    // Draws it if it is not there yet; none if the page is full. The pen stands `quarter` quarters
    // of a pixel to the right of a whole one.
    const Picture* Find(const Letter& letter, float pixelSize, int quarter);

    Ref<Texture> GetTexture() const { return texture; }

private:
    struct Shelf {
        int bottom, height, used;
    };
    std::optional<int2> Reserve(int width, int height);

    const int side, air;
    Ref<Texture> texture;
    std::vector<Shelf> shelves;
    std::unordered_map<uint64_t, Picture> pictures;
};

struct TextFormat;
struct TextLayout;

// Lays a text that stands in the world. All its letters are drawn at one size, however large they are
// there: so small words are as sharp as big ones, and the same letter is kept only once.
TextLayout LayWorldText(std::string_view text, const TextFormat& format, float2 box);
