#include "content/bodies/StrobePictures.h"

#include "engine/drawing/Texture.h"

#include <numbers>

namespace {

constexpr int Moments = 8;  // one after the other, and again from the first one

uint32_t Lit(uint32_t colour, float light) {
    uint32_t lit = 0xFF000000;
    for (int byte = 0; byte < 24; byte += 8)
        lit |= uint32_t(float(colour >> byte & 0xFF) * Clamp01(light)) << byte;
    return lit;
}
constexpr uint32_t Amber = 0x1F9AFF, White = 0xFFFFFF;  // red in the lowest byte

// The light of a lamp that turns within its glass.
PictureData Beacon(int moment) {
    constexpr int Width = 16;
    PictureData picture = PictureData::Filled(Width, 1);
    for (int x = 0; x < Width; ++x) {
        const float turn = 2 * std::numbers::pi_v<float> *
                           (float(x) / Width - float(moment) / Moments);
        picture.At(x, 0) = Lit(
            Amber, 0.25f + 0.75f * std::pow(std::max(std::cos(turn), 0.0f), 3.0f));
    }
    return picture;
}

// Four arrow heads light up, one after the other.
PictureData Arrows(int moment) {
    constexpr int Heads = 4, Side = 12, Bar = 4;
    PictureData picture = PictureData::Filled(Heads * Side, Side);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Heads * Side; ++x) {
            const int within = x % Side - (y < Side / 2 ? y : Side - 1 - y);
            const bool on = x / Side <= moment * Heads / (Moments - 2) && moment < Moments - 2;
            picture.At(x, y) = Lit(Amber, within < 0 || within >= Bar ? 0.02f : on ? 1 : 0.12f);
        }
    }
    return picture;
}

// From both ends to the middle, and then all at once.
PictureData Bar(int moment) {
    constexpr int Lamps = 8;
    PictureData picture = PictureData::Filled(Lamps, 1);
    for (int lamp = 0; lamp < Lamps; ++lamp) {
        const int fromEnd = std::min(lamp, Lamps - 1 - lamp);
        const bool on = moment < 4 ? fromEnd == moment : moment % 2 == 1;
        picture.At(lamp, 0) = Lit(White, on ? 1 : 0.1f);
    }
    return picture;
}

// Twice on the left, twice on the right.
PictureData Flashes(int moment) {
    PictureData picture = PictureData::Filled(4, 1);
    for (int lamp = 0; lamp < 4; ++lamp) {
        const bool turn = lamp / 2 == moment / 4;
        picture.At(lamp, 0) = Lit(White, turn && moment % 2 == 0 ? 1 : 0.08f);
    }
    return picture;
}

// A light with its tail, for each metre of a row of lamps.
PictureData Running() {
    constexpr int Lamps = 8, Each = 4;
    PictureData picture = PictureData::Filled(Lamps * Each, 1);
    for (int x = 0; x < Lamps * Each; ++x) {
        const float light = std::pow(float(x / Each + 1) / Lamps, 3.0f);
        picture.At(x, 0) = Lit(White, x % Each == 0 ? 0.02f : 0.12f + 0.88f * light);
    }
    return picture;
}

}  // namespace

std::vector<Asset> StrobePictures() {
    struct Folder {
        const char* name;
        PictureData (*draw)(int moment);
    };
    constexpr Folder Folders[] = {{"Strobo/StroboBelakang", Beacon}, {"Strobo/StroboAtas", Bar},
        {"Strobo/StroboDepan", Flashes}, {"Kanan", Arrows}};
    std::vector<Asset> assets;
    for (const auto& [name, draw] : Folders) {
        for (int i = 0; i < Moments; ++i)
            assets.push_back(
                TextureAsset(name + ("/" + std::to_string(i + 1)), [draw, i] { return draw(i); }));
    }
    assets.push_back(
        TextureAsset("Strobo/Running", Running, {.wrapX = Wrap::Repeat, .smooth = false}));
    return assets;
}
