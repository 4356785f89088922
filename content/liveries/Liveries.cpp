#include "content/liveries/Liveries.h"

#include "content/shapes/Line.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

#include <algorithm>
#include <cmath>

namespace {

// Schemes are drawn in metres on a coach of this size: `s` counts from the middle of the nose, y
// from the ground.
constexpr float Length = 14.4f, Sill = 0.34f, Height = 4.54f;

// A batik motif says for each place how far it is from the nearest edge of a figure, in metres;
// negative inside.
using Motif = float (*)(float2 place);

// Four palm seeds round a cross, an old court batik.
float Kawung(float2 place) {
    constexpr float Cell = 0.34f;
    const float2 at = glm::fract(place / Cell);
    float nearest = 9;
    for (int i = 0; i < 4; i++) {
        const float2 from = at - float2(i & 1 ? 0.75f : 0.25f, i & 2 ? 0.75f : 0.25f);
        const float lean = i == 0 || i == 3 ? 1.0f : -1.0f;
        const float along = (from.x + lean * from.y) * 0.7071f,
                    across = (from.x - lean * from.y) * 0.7071f;
        nearest = std::min(
            nearest, std::sqrt(along * along / 0.095f + across * across / 0.026f) - 1);
    }
    return nearest * 0.14f * Cell;
}

// Leaning waves like blades.
float Parang(float2 place) {
    constexpr float Cell = 0.42f;
    const float across = (place.x + place.y) / Cell, along = (place.x - place.y) / Cell;
    const float wave = glm::fract(across + 0.16f * std::sin(along * 2 * Pi));
    return (std::abs(wave - 0.5f) - 0.22f) * Cell * 0.6f;
}

// Colour between two lines over the length of the bus; with a motif only its figures, behind
// `motifFrom`.
struct Band {
    Line low, high;
    uint32_t colour;
    Motif motif = nullptr;
    float motifFrom = 0;
};

struct Livery {
    std::string name;
    uint32_t base;
    std::vector<Band> bands;
    float emblemAt = 0;  // 0: none
    uint32_t emblem = palette::Gold;
};

constexpr float Ground = 0, Sky = 9;
constexpr float MotifFade = 1.4f;  // metres over which a motif appears

// The same line, higher by `by` and, towards the tail, by up to `more`.
Line Risen(const Line& line, float by, float more = 0) {
    std::vector<float2> points = line.Points();
    for (float2& point : points)
        point.y += by + more * SmoothStep((point.x - 1.5f) / 8.5f);
    return Line(std::move(points));
}

std::vector<Livery> MakeLiveries() {
    using namespace palette;
    constexpr uint32_t NavyMotif = 0x203F72;
    const Line rise{{0, 0.62f}, {1.6f, 0.66f}, {3.4f, 0.90f}, {5.6f, 1.38f}, {8.0f, 1.66f},
        {10.2f, 2.10f}, {11.8f, 3.05f}, {13.0f, 3.9f}, {14.4f, 4.3f}};
    const Line field{{0, 1.15f}, {1.8f, 1.08f}, {4.5f, 0.84f}, {7.5f, 1.05f}, {10.0f, 1.8f},
        {12.0f, 3.1f}, {14.4f, 4.5f}};
    const Line dusk{{0, 0.9f}, {2.0f, 0.95f}, {5.0f, 1.3f}, {8.0f, 1.15f}, {10.5f, 0.9f},
        {12.5f, 1.3f}, {14.4f, 2.2f}};
    const Line wave{{0, 0.95f}, {2.2f, 1.0f}, {4.4f, 1.42f}, {6.6f, 1.25f}, {8.8f, 1.48f},
        {11.0f, 2.6f}, {12.6f, 3.7f}, {14.4f, 4.2f}};
    const Line flame{{0, 0.70f}, {3.0f, 0.72f}, {6.0f, 0.95f}, {8.5f, 1.75f}, {10.5f, 3.3f},
        {11.6f, 4.6f}, {14.4f, 5.0f}};
    const Line moon{{0, 3.56f}, {9.0f, 3.62f}, {12.6f, 3.50f}, {13.5f, 2.9f}, {14.4f, 2.5f}};
    const Line leaf{{0, 0.58f}, {2.5f, 0.56f}, {5.0f, 0.72f}, {8.0f, 1.22f}, {10.5f, 1.70f},
        {12.5f, 2.5f}, {14.4f, 3.6f}};
    const Line fruit{{0, 1.02f}, {1.8f, 0.98f}, {3.6f, 0.72f}, {6.5f, 0.86f}, {9.0f, 1.62f},
        {11.2f, 3.2f}, {12.4f, 4.4f}, {14.4f, 5.0f}};
    const Line edge{
        {0, 1.38f}, {2.0f, 1.34f}, {7.0f, 0.84f}, {9.0f, 0.98f}, {12.0f, 1.9f}, {14.4f, 2.9f}};
    const Line wing{{0, 0.72f}, {2.0f, 0.78f}, {4.5f, 1.20f}, {7.0f, 1.48f}, {9.4f, 1.55f},
        {11.5f, 2.4f}, {13.0f, 3.6f}, {14.4f, 4.3f}};
    return {
        {"01_nusantara", Cream,
            {{Risen(rise, 0.11f, 0.53f), Risen(rise, 0.125f, 0.60f), Gold},
                {rise, Risen(rise, 0.10f, 0.50f), Red}, {Ground, rise, Navy},
                {Ground, rise, NavyMotif, Kawung, 9.6f},
                {Risen(rise, -0.07f), Risen(rise, -0.035f, 0.01f), Gold}},
            11.78f},
        {"02_sawah", Green,
            {{Ground, field, Cream}, {Ground, field, 0xE9E0C8, Parang, 9.0f},
                {field, Risen(field, 0.05f, 0.34f), Orange},
                {Risen(field, 0.07f, 0.38f), Risen(field, 0.09f, 0.52f), Cream}}},
        {"03_senja", 0xB6282C,
            {{Ground, dusk, 0x7A1420}, {Ground, dusk, 0x93202C, Kawung, 9.6f},
                {dusk, Risen(dusk, 0.05f, 0.22f), Gold},
                {Risen(dusk, 0.08f, 0.30f), Risen(dusk, 0.10f, 0.42f), Cream}}},
        {"04_samudra", Cream,
            {{Ground, Risen(wave, 0.16f, 0.55f), 0x8FBDBE},
                {Ground, Risen(wave, 0.06f, 0.22f), Teal},
                {Ground, Risen(wave, -0.10f, -0.25f), Navy},
                {Ground, Risen(wave, -0.10f, -0.25f), NavyMotif, Parang, 9.4f}}},
        {"05_kenari", Cream,
            {{Ground, flame, Gold}, {Ground, Risen(flame, -0.10f, -0.40f), Orange},
                {Ground, Risen(flame, -0.10f, -0.40f), 0xCB7A24, Parang, 9.0f},
                {Risen(flame, 0.03f, 0.08f), Risen(flame, 0.045f, 0.14f), Red}}},
        {"06_malam", 0x10213F,
            {{moon, Sky, Cream}, {Risen(moon, -0.07f, -0.04f), Risen(moon, -0.04f), Gold},
                {Ground, Risen(moon, -0.12f, -0.08f), 0x1B3157, Kawung, 9.0f},
                {Ground, Risen(leaf, -0.02f, -1.35f), Teal}},
            12.2f},
        {"07_melati", Cream,
            {{Ground, Risen(leaf, 0.10f, 0.62f), 0xBFD0B4}, {Ground, leaf, Green},
                {Ground, leaf, 0x27775F, Parang, 9.0f},
                {Risen(leaf, 0.03f), Risen(leaf, 0.045f, 0.05f), Gold}}},
        {"08_delima", Cream,
            {{Ground, fruit, 0x8E1B2C}, {Ground, fruit, 0xA02839, Kawung, 9.2f},
                {Risen(fruit, 0.05f, 0.10f), Risen(fruit, 0.10f, 0.36f), Red},
                {Risen(fruit, 0.12f, 0.42f), Risen(fruit, 0.135f, 0.50f), Gold}}},
        {"09_baja", 0xD9DBDA,
            {{Ground, edge, Steel}, {Ground, edge, 0x39404A, Parang, 9.7f},
                {Risen(edge, 0.03f, 0.02f), Risen(edge, 0.08f, 0.22f), Orange}}},
        {"10_garuda", Cream,
            {{Ground, Risen(wing, 0.08f, 0.46f), Gold}, {Ground, Risen(wing, 0.05f, 0.34f), Cream},
                {Ground, wing, Red}, {Ground, wing, 0xC23A3C, Kawung, 9.4f},
                {Ground, Risen(wing, -0.30f, -0.70f), Navy}}},
    };
}

const std::vector<Livery>& Liveries() {
    static const std::vector<Livery> liveries = MakeLiveries();
    return liveries;
}

void Mix(uint32_t& pixel, uint32_t colour, float share) {
    if (share <= 0) return;
    const auto weight = static_cast<uint32_t>(std::min(share, 1.0f) * 256);
    uint32_t mixed = 0xFF000000;
    for (int shift : {0, 8, 16}) {
        const uint32_t under = pixel >> shift & 0xFF, over = colour >> shift & 0xFF;
        mixed |= (under * (256 - weight) + over * weight) >> 8 << shift;
    }
    pixel = mixed;
}

// Paints the left flank, with the nose at x 0. The right one is its mirror image.
class Painter {
public:
    Painter(int width, uint32_t base)
        : picture(PictureData::Filled(width, width / 2, ColourBytes(base))), flankHeight(width / 4),
          metres(Length / width) {}

    void Paint(const Band& band) {
        for (int x = 0; x < picture.width; x++) {
            const float s = (x + 0.5f) * metres;
            const float strength = band.motif ? Clamp01((s - band.motifFrom) / MotifFade) : 1;
            if (strength == 0) continue;
            const float low = Row(band.low(s)), high = Row(band.high(s));
            // Edges are soft by one pixel across, which is more upwards where they are steep.
            const float softLow = Softness(band.low, s), softHigh = Softness(band.high, s);
            const int first = std::max(0, static_cast<int>(low - softLow));
            const int last = std::min(flankHeight - 1, static_cast<int>(high + softHigh) + 1);
            for (int y = first; y <= last; y++) {
                const float row = y + 0.5f;
                float share = std::min((row - low) / softLow, (high - row) / softHigh) + 0.5f;
                if (band.motif) {
                    const float figure = 0.5f - band.motif({s, Metres(row)}) / metres / 1.4f;
                    share = std::min(share, figure * strength);
                }
                Mix(picture.At(x, y), ColourBytes(band.colour), share);
            }
        }
    }

    // The leaf that opens and closes a shadow play, one line thick.
    void PaintGunungan(float at, uint32_t colour) {
        constexpr float Foot = 1.34f, Tall = 0.98f, Stroke = 0.018f;
        for (int y = 0; y < flankHeight; y++) {
            const float up = (Metres(y + 0.5f) - Foot) / Tall;
            if (up < -0.1f || up > 1.1f) continue;
            for (int x = 0; x < picture.width; x++) {
                const float aside = std::abs((x + 0.5f) * metres - at);
                if (aside > Tall / 2) continue;
                const float t = Clamp01(up), turn = t < 0.34f ? t / 0.34f : (t - 0.34f) / 0.66f;
                const float half = Tall * 0.40f *
                                   (t < 0.34f ? 0.62f + 0.38f * std::sin(turn * Pi / 2)
                                              : std::pow(
                                                    std::max(0.0f, std::cos(turn * Pi / 2)), 0.8f) *
                                                    (1 - 0.18f * std::sin(turn * Pi)));
                const float edge = std::max({(aside - half) * 0.8f, -up * Tall, (up - 1) * Tall});
                // Its tree: a stem with rising branches.
                const float branch = glm::fract((up * Tall - aside * 0.9f) / 0.13f) * 0.13f -
                                     0.065f;
                const float tree = edge > -0.08f
                                       ? 1.0f
                                       : std::min(aside - 0.012f, std::abs(branch) - 0.013f);
                const float line = std::min(std::abs(edge) - Stroke, tree);
                Mix(picture.At(x, y), ColourBytes(colour), 0.5f - line / metres / 1.2f);
            }
        }
    }

    PictureData Finished() && {
        const auto left = picture.pixels.begin(),
                   right = left + size_t(flankHeight) * picture.width;
        for (int y = 0; y < flankHeight; y++) {
            const auto row = left + size_t(y) * picture.width;
            std::reverse_copy(row, row + picture.width, right + size_t(y) * picture.width);
        }
        return std::move(picture);
    }

private:
    float Row(float y) const { return (y - Sill) / Height * flankHeight; }
    float Metres(float row) const { return row / flankHeight * Height + Sill; }
    float Softness(const Line& line, float s) const {
        const float rise = (Row(line(s + 0.05f)) - Row(line(s - 0.05f))) /
                           (0.1f / Length * picture.width);
        return std::sqrt(1 + rise * rise);
    }

    PictureData picture;
    int flankHeight;
    float metres;  // for one pixel
};

}  // namespace

const std::vector<std::string>& LiveryNames() {
    static const std::vector<std::string> names = [] {
        std::vector<std::string> all;
        for (const Livery& livery : Liveries())
            all.push_back(livery.name);
        return all;
    }();
    return names;
}

PictureData DrawLivery(std::string_view name, int width) {
    const auto livery = std::ranges::find(Liveries(), name, &Livery::name);
    if (livery == Liveries().end()) return {};

    Painter painter(width, livery->base);
    for (const Band& band : livery->bands)
        painter.Paint(band);
    if (livery->emblemAt > 0) painter.PaintGunungan(livery->emblemAt, livery->emblem);
    return std::move(painter).Finished();
}
