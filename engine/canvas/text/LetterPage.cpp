/*
 * Draws letters into a square texture when they are first asked for, and remembers where each one
 * lies. Find looks a letter up by its key; if it is new, it is drawn, gets room on a shelf and is
 * copied there. A null answer means that the page is full, and Next then puts a larger one in its
 * place. Old pages live on only through the shared pointers that others hold.
 */
#include "engine/canvas/text/LetterPage.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

constexpr int FirstSide = 512, FirstSideInWorld = 1024;
constexpr int LargestSide = 4096;
constexpr int AirInWorld = 4;
constexpr int Gap = 1;  // or a letter's edge would show in its neighbour when the canvas is scaled
constexpr uint32_t Clear = 0x00FFFFFF;  // white without cover; black would darken the edges

// The array is never destroyed, so its pages do not touch their textures while the program ends.
std::shared_ptr<LetterPage>& CurrentPage(LetterPage::Use use) {
    static auto& pages = *new std::array<std::shared_ptr<LetterPage>, 2>;
    return pages[size_t(use)];
}

// The size in 64ths of a pixel starts at bit 32, the face at 24, the glyph at 8, and the quarter
// fills the lowest byte. 16 pixels count as 1024. Faces must stay below 256 and glyphs below 65536
// to keep out of their neighbour's bits.
uint64_t KeyOf(const Letter& letter, float pixelSize, int quarter) {
    const auto size = static_cast<uint64_t>(std::lround(pixelSize * 64));
    return size << 32 | uint64_t(letter.face->Number()) << 24 | uint64_t(letter.glyph) << 8 |
           uint64_t(quarter);
}

}  // namespace

std::shared_ptr<LetterPage> LetterPage::Current(Use use) {
    std::shared_ptr<LetterPage>& page = CurrentPage(use);
    if (!page)
        page = std::make_shared<LetterPage>(use, use == Use::World ? FirstSideInWorld : FirstSide);
    return page;
}

std::shared_ptr<LetterPage> LetterPage::Next(Use use) {
    // 512 is followed by 1024, 2048 and 4096, and from then on by further pages of 4096.
    const int side = std::min(Current(use)->side * 2, LargestSide);
    return CurrentPage(use) = std::make_shared<LetterPage>(use, side);
}

LetterPage::LetterPage(Use use, int side)
    : side(side), air(use == Use::World ? AirInWorld : 0),
      texture(Texture::Make(PictureData::Filled(side, side, Clear),
          {.name = "Letters", .mipmaps = use == Use::World})) {
    // Plain colours show this corner, so that boxes and the letters on them are drawn in one go.
    texture->Put(PictureData::Filled(1, 1, 0xFFFFFFFF), *Reserve(1 + Gap, 1 + Gap));
}

LetterPage::~LetterPage() {
    if (texture) texture->Destroy();
}

const LetterPage::Picture* LetterPage::Find(const Letter& letter, float pixelSize, int quarter) {
    const uint64_t key = KeyOf(letter, pixelSize, quarter);
    if (const auto known = pictures.find(key); known != pictures.end()) return &known->second;

    const FontFace::Ink ink = letter.face->Draw(letter.glyph, pixelSize, quarter / 4.0f);
    // A letter without ink, such as a space, takes only the gap, but is remembered like the
    // others. With air of 4, ink of 10 by 12 becomes 18 by 20.
    const int2 whole = ink.width > 0 ? int2(ink.width, ink.height) + 2 * air : int2(0);
    const std::optional<int2> corner = Reserve(whole.x + Gap, whole.y + Gap);
    if (!corner) return nullptr;

    if (ink.width > 0) {
        auto picture = PictureData::Filled(ink.width, ink.height);
        for (int y = 0; y < ink.height; y++) {
            // The ink begins with its top row, the picture with its bottom one: of 12 rows, y = 0
            // reads row 11.
            const uint8_t* row = ink.rows + ptrdiff_t(ink.pitch) * (ink.height - 1 - y);
            for (int x = 0; x < ink.width; x++)
                picture.At(x, y) = uint32_t(row[x]) << 24 | Clear;
        }
        texture->Put(picture, *corner + air);
    }
    const float2 low = float2(*corner) / float(side);
    const float2 high = float2(*corner + whole) / float(side);
    const Picture picture{
        ink.left - air, ink.top + air, whole.x, whole.y, float4(low, high)};
    // The pointer stays good when more letters are added, as an unordered_map does not move its
    // entries.
    return &pictures.emplace(key, picture).first->second;
}

// Letters of about the same height share a shelf.
std::optional<int2> LetterPage::Reserve(int width, int height) {
    // A letter 20 high takes a shelf between 20 and 28 high, so that low letters do not waste a
    // high shelf.
    auto shelf = std::ranges::find_if(shelves, [&](const Shelf& each) {
        return each.height >= height && each.height <= height + 3 + height / 4 &&
               each.used + width <= side;
    });
    if (shelf == shelves.end()) {
        const int bottom = shelves.empty() ? 0 : shelves.back().bottom + shelves.back().height;
        if (width > side || bottom + height > side) return {};
        // Here `shelf` is the end, so the new one goes last, and the last shelf is always the
        // topmost.
        shelf = shelves.insert(shelf, {.bottom = bottom, .height = height, .used = 0});
    }
    const int2 corner{shelf->used, shelf->bottom};
    shelf->used += width;
    return corner;
}
