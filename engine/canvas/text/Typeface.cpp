/*
 * Finds the font that has a character, measures the letter and draws it with FreeType. A Typeface
 * goes through its fonts in order, opens the next one only when those before lack a character, and
 * remembers each answer. Measures are taken in the font's own units and divided by its em, so only
 * Draw sets a size. Opened fonts and typefaces are kept until the program ends, which lets others
 * hold pointers to their faces and letters.
 */
#include "engine/canvas/text/Typeface.h"

#include "engine/base/Log.h"
#include "engine/base/Resources.h"

#include <ft2build.h>

#include <cmath>
#include <map>
#include <memory>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

namespace {

constexpr char UsualFont[] = "BarlowCondensed-Medium";
constexpr char SecondFont[] = "DejaVuSansCondensed";  // knows nearly every letter and sign
constexpr float Bolder = 0.035f;  // what a stroke gains, in parts of the letter size
constexpr float Slant = 0.2f;

// A packaged font stays open once a text has asked for it.
FT_Face Open(const std::string& name) {
    struct File {
        std::optional<std::string> bytes;
        FT_Face face = nullptr;
    };
    // FreeType reads from the bytes for as long as the face is open, so they must neither move nor
    // go. Entries of a map stay in place.
    static auto& files = *new std::map<std::string, File>;
    const auto [known, isNew] = files.try_emplace(name);
    File& file = known->second;
    // A font that is absent or broken is remembered as null, so it is not read again, nor warned
    // about twice.
    if (!isNew) return file.face;

    static const FT_Library library = [] {
        FT_Library opened = nullptr;
        FT_Init_FreeType(&opened);
        return opened;
    }();
    file.bytes = Resources::Text("Fonts/" + name);
    if (!file.bytes) return nullptr;
    const auto* const bytes = reinterpret_cast<const FT_Byte*>(file.bytes->data());
    if (FT_New_Memory_Face(library, bytes, file.bytes->size(), 0, &file.face))
        Log::Warning("[Text] the font " + name + " is broken");
    return file.face;
}

// "BarlowCondensed-Medium" becomes "BarlowCondensed-Bold". A name without a hyphen is kept whole:
// "DejaVuSansCondensed-Bold".
std::string BoldOf(const std::string& font) {
    return font.substr(0, font.rfind('-')) + "-Bold";
}

}  // namespace

// ---- FontFace ----

FontFace::FontFace(FT_FaceRec_* file, bool embolden, bool slant)
    : file(file), embolden(embolden), slant(slant) {
    // Two styles of one file get different numbers, which keeps their pictures apart in the key of
    // a LetterPage.
    static int last = 0;
    number = ++last;
}

uint32_t FontFace::Glyph(char32_t character) const {
    return FT_Get_Char_Index(file, character);
}

float FontFace::Advance(uint32_t glyph) const {
    FT_Fixed advance = 0;
    FT_Get_Advance(file, glyph, FT_LOAD_NO_SCALE, &advance);
    // An advance of 500 in an em of 1000 is 0.5, or 0.535 when emboldened, since the strokes grow
    // by that much.
    return float(advance) / file->units_per_EM + (embolden ? Bolder : 0);
}

float FontFace::CapitalHeight() const {
    FT_Load_Char(file, 'H', FT_LOAD_NO_SCALE);
    return float(file->glyph->metrics.horiBearingY) / file->units_per_EM;
}

float FontFace::LineHeight() const {
    return float(file->height) / file->units_per_EM;
}

FontFace::Ink FontFace::Draw(uint32_t glyph, float pixelSize, float shift) const {
    const auto size = std::lround(pixelSize * 64);
    // At 72 dots per inch a point is a pixel, and the size counts 64ths: 16 pixels are 1024. A
    // width of 0 means the same as the height.
    FT_Set_Char_Size(file, 0, size, 72, 72);
    // Hinting would move the dot of a small "i" into its stem.
    if (FT_Load_Glyph(file, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};

    FT_Outline& outline = file->glyph->outline;
    // At 16 pixels this is 1024 * 0.035, rounded to 36 of 64 parts, a little over half a pixel.
    if (embolden) FT_Outline_Embolden(&outline, std::lround(size * Bolder));
    if (slant) {
        // 0x10000 is one. x gains a fifth of y, so the letter leans to the right while its foot
        // stays on the baseline.
        const FT_Matrix lean{0x10000, std::lround(Slant * 0x10000), 0, 0x10000};
        FT_Outline_Transform(&outline, &lean);
    }
    FT_Outline_Translate(&outline, std::lround(shift * 64), 0);
    if (FT_Render_Glyph(file->glyph, FT_RENDER_MODE_NORMAL)) return {};

    const FT_Bitmap& bitmap = file->glyph->bitmap;
    // The rows lie in the face's only glyph slot, which CapitalHeight overwrites too.
    return {.left = file->glyph->bitmap_left,
        .top = file->glyph->bitmap_top,
        .width = static_cast<int>(bitmap.width),
        .height = static_cast<int>(bitmap.rows),
        .pitch = bitmap.pitch,
        .rows = bitmap.buffer};
}

// ---- Typeface ----

const Typeface& Typeface::Get(const std::string& font, bool bold, bool italic) {
    // Held by pointer, so that the references handed out survive when the vector grows.
    static auto& all = *new std::vector<std::unique_ptr<Typeface>>;
    for (const auto& each : all) {
        if (each->bold == bold && each->italic == italic && each->font == font) return *each;
    }
    return *all.emplace_back(new Typeface(font, bold, italic));
}

Typeface::Typeface(const std::string& font, bool bold, bool italic)
    : font(font), bold(bold), italic(italic), unopened{SecondFont, UsualFont, font} {
    const FontFace* const first = Face(0);
    if (!first) {
        Log::Error("[Text] there is no font, so no text can be shown");
        return;
    }
    lineHeight = first->LineHeight();
    // Puts capitals in the middle of the line: half the spare height above them, then their own
    // height. With 1.2 and 0.7 that is 0.25 + 0.7 = 0.95.
    baseline = (lineHeight + first->CapitalHeight()) / 2;
}

const FontFace* Typeface::Face(size_t index) const {
    while (faces.size() <= index && !unopened.empty()) {
        // A bold file of its own is preferred; without one the plain file is thickened.
        const FT_Face ownBold = bold ? Open(BoldOf(unopened.back())) : nullptr;
        const FT_Face file = ownBold ? ownBold : Open(unopened.back());
        // Letters point to these faces, and a deque leaves them in place when it grows at its end.
        if (file) faces.emplace_back(file, bold && !ownBold, italic);
        unopened.pop_back();
    }
    return index < faces.size() ? &faces[index] : nullptr;
}

const Letter& Typeface::operator[](char32_t character) const {
    const auto [known, isNew] = letters.try_emplace(character);
    Letter& letter = known->second;
    // Control characters keep no face and no width.
    if (!isNew || character < ' ') return letter;

    letter.face = Face(0);  // with its sign for what no font knows
    // If no font has the character, the loop ends with glyph 0, which stands for the missing sign
    // in the first face.
    for (size_t i = 0; const FontFace* face = Face(i); i++) {
        letter.glyph = face->Glyph(character);
        if (!letter.glyph) continue;
        letter.face = face;
        break;
    }
    if (letter.face) letter.advance = letter.face->Advance(letter.glyph);
    return letter;
}
