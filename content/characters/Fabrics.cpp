#include "content/characters/Fabrics.h"

#include "content/shapes/Palette.h"

namespace {

constexpr int Size = 256;
constexpr float Turn = 2 * std::numbers::pi_v<float>;

using Pattern = uint32_t (*)(float2 at);  // by shares of the picture

float Share(float value) {
    return value - std::floor(value);
}

// 1 inside, 0 outside, with an edge as soft as a pixel.
float Inside(float distance, float soft = 0.008f) {
    return SmoothStep(soft, -soft, distance);
}

// Fine threads, for all that has one colour.
uint32_t Plain(float2 at) {
    const float threads = std::sin(at.x * 64 * Turn) * std::sin(at.y * 64 * Turn);
    return Varied(0xF4F4F4, 0.025f * threads - 0.02f);
}

// Hair, from the crown down.
uint32_t Strands(float2 at) {
    const float thick = Noise({at.x * 26, 0.5f + at.y}), thin = Noise({at.x * 90, 7.5f});
    return Varied(0xE6E6E6, 0.42f * (thick - 0.5f) + 0.24f * (thin - 0.5f));
}

uint32_t Denim(float2 at) {
    const float twill = std::sin((at.x + at.y) * 48 * Turn), worn = Noise(at * 9.0f) - 0.5f;
    return Varied(0xE8ECF2, 0.06f * twill + 0.10f * worn);
}

uint32_t Leather(float2 at) {
    const float crease = std::abs(Noise(at * 14.0f) - 0.5f) +
                         0.5f * std::abs(Noise(at * 31.0f) - 0.5f);
    return Varied(0xEFEFEF, 0.25f * crease - 0.06f);
}

// Four petals round each crossing, on brown.
uint32_t Kawung(float2 at) {
    constexpr float Cells = 5;
    const float2 cell = float2(Share(at.x * Cells), Share(at.y * Cells)) - 0.5f;
    const float2 place = glm::abs(cell);
    const float2 along = float2(place.x + place.y, place.x - place.y) * 0.70711f;
    const float2 petal = (along - float2(0.35f, 0)) / float2(0.27f, 0.145f);
    const float leaf = glm::length(petal) - 1, dot = glm::length(along - float2(0.35f, 0)) - 0.045f;
    uint32_t colour = Mixed(0x4A2B1A, 0xEBD9B4, Inside(leaf, 0.06f));
    colour = Mixed(colour, 0x8A4F25, Inside(dot, 0.02f));
    return Mixed(colour, 0xC98F4A, Inside(glm::length(cell) - 0.06f, 0.02f));
}

// Blades that lean between slanting lines.
uint32_t Parang(float2 at) {
    const float across = (at.x + at.y) * 4, along = (at.x - at.y) * 10;
    const float band = Share(across), middle = band - 0.5f;
    const float blade = std::cos((along + 0.55f * std::sin(band * Turn)) * Turn / 2 * 2);
    uint32_t colour = Mixed(
        0x1E3156, 0xE9E3D2, SmoothStep(-0.15f, 0.15f, blade - 2.2f * middle * middle));
    const float line = std::min(band, 1 - band);
    colour = Mixed(colour, 0x1E3156, Inside(line - 0.11f, 0.015f));
    return Mixed(colour, 0xD9A441, Inside(line - 0.045f, 0.015f));
}

// Clouds in a rainy sky, each tone a rim round the next.
uint32_t Clouds(float2 at) {
    constexpr float4 Lobes[] = {{0.20f, 0.30f, 0.085f, 0}, {0.31f, 0.34f, 0.10f, 0},
        {0.42f, 0.29f, 0.075f, 0}, {0.29f, 0.24f, 0.07f, 0}, {0.68f, 0.74f, 0.08f, 0},
        {0.79f, 0.79f, 0.11f, 0}, {0.91f, 0.73f, 0.085f, 0}, {0.80f, 0.68f, 0.07f, 0},
        {0.72f, 0.18f, 0.05f, 0}, {0.79f, 0.20f, 0.06f, 0}, {0.24f, 0.80f, 0.055f, 0},
        {0.31f, 0.78f, 0.045f, 0}};
    float nearest = 1;
    for (const float4& lobe : Lobes) {
        float2 away = glm::abs(at - float2(lobe));
        away = glm::min(away, 1.0f - away);
        nearest = std::min(nearest, glm::length(away) - lobe.z);
    }
    constexpr uint32_t Tones[] = {0xF2EFE6, 0x9CC3DA, 0x4F8DBB, 0x2A5D92, 0x1D3E6E};
    const float tone = std::clamp((nearest + 0.02f) / 0.028f, 0.0f, 3.999f);
    const int step = int(tone);
    return Mixed(Tones[step], Tones[step + 1], SmoothStep(0.72f, 1, tone - float(step)));
}

// Woven from threads in two directions: bands as (place, half width, colour).
struct Band {
    float place, half;
    uint32_t colour;
};
uint32_t Woven(float2 at, uint32_t ground, std::span<const Band> bands) {
    const auto thread = [&](float place) {
        uint32_t colour = ground;
        for (const Band& band : bands) {
            float away = std::abs(Share(place) - band.place);
            away = std::min(away, 1 - away);
            colour = Mixed(colour, band.colour, Inside(away - band.half, 0.006f));
        }
        return colour;
    };
    const float twill = 0.5f + 0.28f * std::sin((at.x + at.y) * 64 * Turn);
    return Mixed(thread(at.x * 2), thread(at.y * 2), twill);
}

uint32_t Flannel(float2 at) {
    constexpr Band Bands[] = {
        {0.25f, 0.16f, 0x1C1E26}, {0.25f, 0.02f, 0xE8C46A}, {0.7f, 0.05f, 0x1C1E26}};
    return Woven(at, 0xB3322E, Bands);
}

uint32_t Sarong(float2 at) {
    constexpr Band Bands[] = {{0.2f, 0.12f, 0x17433C}, {0.2f, 0.015f, 0xE9E2D4},
        {0.58f, 0.03f, 0xE0A83A}, {0.72f, 0.03f, 0xE9E2D4}, {0.86f, 0.03f, 0x17433C}};
    return Woven(at, 0x2F7D6E, Bands);
}

uint32_t Stripes(float2 at) {
    constexpr uint32_t White = 0xF3EEE2, Navy = 0x27406B;
    return Mixed(White, Navy, Inside(std::abs(Share(at.y * 7) - 0.5f) - 0.2f, 0.03f));
}

// Small blossoms and leaves in a lattice.
uint32_t Blossoms(float2 at) {
    const float row = std::floor(at.y * 6);
    const float2 cell = float2(Share(at.x * 6 + (int(row) % 2 ? 0.5f : 0.0f)), Share(at.y * 6)) -
                        0.5f;
    const float angle = std::atan2(cell.y, cell.x), far = glm::length(cell);
    uint32_t colour = 0xF3E7DA;
    const float leaf = far - 0.36f * std::pow(std::abs(std::cos(angle * 2 + 0.6f)), 6.0f);
    colour = Mixed(colour, 0x6E9A6A, Inside(leaf, 0.02f));
    const float petals = far - 0.19f * (0.72f + 0.28f * std::cos(angle * 5));
    colour = Mixed(colour, 0xC8506A, Inside(petals, 0.02f));
    return Mixed(colour, 0xF0C45A, Inside(far - 0.05f, 0.02f));
}

uint32_t Straw(float2 at) {
    const float2 thread = at * 22.0f;
    const bool over = (int(std::floor(thread.x)) + int(std::floor(thread.y))) % 2 == 0;
    const float round = std::sin(Share(over ? thread.y : thread.x) * Turn / 2);
    return Varied(0xD9B877, 0.30f * round - 0.2f);
}

struct Known {
    const char* name;
    Pattern pattern;
};
constexpr Known Fabrics[] = {{"Plain", Plain}, {"Strands", Strands}, {"Denim", Denim},
    {"Leather", Leather}, {"Kawung", Kawung}, {"Parang", Parang}, {"Clouds", Clouds},
    {"Flannel", Flannel}, {"Sarong", Sarong}, {"Stripes", Stripes}, {"Blossoms", Blossoms},
    {"Straw", Straw}};
static_assert(std::size(Fabrics) == size_t(Fabric::Count));

PictureData Draw(Pattern pattern) {
    PictureData picture = PictureData::Filled(Size, Size);
    for (int y = 0; y < Size; ++y)
        for (int x = 0; x < Size; ++x)
            picture.At(x, y) = ColourBytes(pattern((float2(x, y) + 0.5f) / float(Size)));
    return picture;
}

}  // namespace

std::string FabricName(Fabric fabric) {
    return std::string("Fabrics/") + Fabrics[size_t(fabric)].name;
}

std::vector<Asset> FabricAssets() {
    std::vector<Asset> assets;
    for (size_t i = 0; i < std::size(Fabrics); ++i) {
        const std::string name = FabricName(Fabric(i));
        assets.push_back(TextureAsset(name, [i] { return Draw(Fabrics[i].pattern); },
            {.name = name, .wrapX = Wrap::Repeat, .wrapY = Wrap::Repeat, .mipmaps = true}));
    }
    return assets;
}

uint32_t AverageColour(Fabric fabric) {
    constexpr int Looks = 16;
    float3 sum{0};
    for (int i = 0; i < Looks * Looks; ++i) {
        const uint32_t colour = Fabrics[size_t(fabric)].pattern(
            (float2(i % Looks, i / Looks) + 0.37f) / float(Looks));
        sum += float3(colour >> 16 & 0xFF, colour >> 8 & 0xFF, colour & 0xFF);
    }
    const auto part = [&](float value) { return uint32_t(value / (Looks * Looks)); };
    return part(sum.x) << 16 | part(sum.y) << 8 | part(sum.z);
}
