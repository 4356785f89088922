#include "tools/place/Surfaces.h"

#include "content/shapes/Palette.h"
#include "engine/drawing/Material.h"

namespace {

// Noise that begins again where the picture does. So many hills lie side by side.
float Tiled(float2 share, float hills, float seed) {
    const float2 place = share * hills + seed;
    const float a = Noise(place), b = Noise(place - float2(hills, 0)),
                c = Noise(place - float2(0, hills)), d = Noise(place - float2(hills));
    const float2 s = glm::smoothstep(float2(0.7f), float2(1), share);
    return glm::mix(glm::mix(a, b, s.x), glm::mix(c, d, s.x), s.y);
}

using Paint = uint32_t (*)(float2 share);

PictureData Painted(int width, int height, Paint paint) {
    PictureData picture = PictureData::Filled(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x)
            picture.At(x, y) = paint(
                {(float(x) + 0.5f) / float(width), (float(y) + 0.5f) / float(height)});
    }
    return picture;
}

// The alpha says how smooth a place is.
uint32_t Surface(uint32_t colour, float smooth) {
    return (ColourBytes(colour) & 0xFFFFFF) | uint32_t(255 * smooth) << 24;
}

float Grain(float2 share) {
    return 0.6f * (Tiled(share, 310, 3) - 0.5f) + 0.4f * (Tiled(share, 120, 17) - 0.5f);
}

uint32_t Asphalt(float2 share) {
    constexpr float Width = 7, Length = 8, Dash = 3, Line = 0.12f, FromEdge = 0.28f;
    const float across = (share.x - 0.5f) * Width, along = share.y * Length;
    const float worn = 0.5f + 0.5f * Tiled(share, 9, 40);
    const bool edge = std::abs(std::abs(across) - (Width / 2 - FromEdge)) < Line / 2,
               middle = std::abs(across) < Line / 2 && along < Dash;
    if ((edge || middle) && Tiled(share, 60, 7) < 0.86f)
        return Surface(Varied(palette::RoadWhite, -0.12f * worn), 0.3f);
    // Wheels have polished it on both sides of each lane's middle.
    const float fromTrack = std::abs(std::abs(std::abs(across) - Width / 4) - 0.85f);
    const float polished = SmoothStep(0.5f, 0, fromTrack);
    return Surface(
        Varied(palette::Asphalt, 0.42f * Grain(share) + 0.14f * worn - 0.1f * polished - 0.14f),
        0.12f + 0.1f * polished);
}

uint32_t Gravel(float2 share) {
    const uint32_t earth = Mixed(0xA6936F, 0x8C7A5C, Tiled(share, 7, 11));
    return Surface(Varied(earth, 0.7f * Grain(share) + 0.3f * (Tiled(share, 41, 5) - 0.5f)), 0.05f);
}

uint32_t Meadow(float2 share) {
    const float dry = SmoothStep(0.4f, 0.9f, Tiled(share, 6, 21)),
                lush = SmoothStep(0.4f, 0.9f, Tiled(share, 9, 60));
    const uint32_t grass = Mixed(Mixed(0x71874C, 0x8F9156, 0.6f * dry), 0x56733F, 0.6f * lush);
    return Surface(
        Varied(grass, 0.8f * Grain(share) + 0.25f * (Tiled(share, 47, 9) - 0.5f) - 0.06f), 0.04f);
}

uint32_t Paving(float2 share) {
    const float2 stone = glm::abs(glm::fract(share * 25.0f) - 0.5f);
    const bool joint = std::max(stone.x, stone.y) > 0.48f;
    return Surface(
        Varied(palette::Paving,
            (joint ? -0.2f : 0) + 0.3f * (Tiled(share, 6, 2) - 0.5f) + 0.2f * Grain(share)),
        0.15f);
}

uint32_t Water(float2 share) {
    return Surface(Varied(0x6A7458, 0.3f * (Tiled(share, 12, 8) - 0.5f)), 0.62f);
}

// Crowns, one beside the other. Its alpha is all that counts.
uint32_t Forest(float2 share) {
    const float tops = 0.62f + 0.3f * (Tiled({share.x, 0}, 11, 4) - 0.5f) +
                       0.2f * (Tiled({share.x, 0}, 37, 9) - 0.5f) +
                       0.1f * (Tiled(share, 60, 2) - 0.5f);
    return uint32_t(255 * SmoothStep(tops + 0.012f, tops - 0.012f, share.y)) << 24 | 0xFFFFFF;
}

struct Kind {
    const char* name;
    int width, height;
    Paint paint;
};
constexpr Kind Kinds[] = {
    {"Asphalt", 1024, 1024, Asphalt},
    {"Gravel", 512, 512, Gravel},
    {"Meadow", 1024, 1024, Meadow},
    {"Paving", 1024, 1024, Paving},
    {"Water", 256, 256, Water},
    {"Forest", 1024, 128, Forest},
};

}  // namespace

std::vector<Asset> SurfaceAssets() {
    std::vector<Asset> assets;
    for (const Kind& kind : Kinds) {
        assets.push_back(TextureAsset(std::string("Place ") + kind.name,
            [&kind] { return Painted(kind.width, kind.height, kind.paint); },
            {.wrapX = Wrap::Repeat,
                .wrapY = kind.paint == Forest ? Wrap::Clamp : Wrap::Repeat,
                .mipmaps = true}));
    }
    return assets;
}

void MakeSurfaces() {
    constexpr uint32_t FarTrees = 0x4D6B45;
    for (const Kind& kind : Kinds) {
        const bool forest = kind.paint == Forest;
        const Ref<Material> material = Material::Shared(forest ? "letters" : "textured", kind.name);
        material->Set("_BaseMap", Texture::Named(std::string("Place ") + kind.name));
        if (forest) material->Set("_BaseColor", Hex(FarTrees));
    }
}
