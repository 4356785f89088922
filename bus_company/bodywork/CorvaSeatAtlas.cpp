#include "bus_company/bodywork/CorvaSeatKit.h"
#include "engine/base/Random.h"

namespace {

constexpr int Side = 512;

// One pixel of cloth: how bright it is. `j` counts along the seat, `f` upwards.
struct Cloth {
    bool leather, perforated, velvet;
    std::string motif;

    float smoothness() const {
        return perforated ? 0.48f : leather ? 0.55f : velvet ? 0.22f : 0.12f;
    }
    float Bright(int j, int f, float noise) const;
    float Pattern(int j, int f) const;
};

float Cloth::Bright(int j, int f, float noise) const {
    float bright = 0.86f;
    if (leather || perforated) {
        bright += 0.04f * noise;
        if (perforated && j % 6 == 3 && f % 6 == 3) bright -= 0.45f;
        if (j % 64 == 0 || f % 96 == 0) bright -= 0.18f;  // seams
    } else {
        bright += (f + j) % 2 ? -0.03f : 0.03f;
        if (velvet) bright += 0.04f * std::sin(0.4f * j);
        bright += 0.08f * noise;
    }
    return bright + Pattern(j, f);
}

float Cloth::Pattern(int j, int f) const {
    const auto centred = [](int value, int cell) { return value % cell - cell / 2; };
    if (motif == "stripe") return j % 48 < 9 ? -0.28f : 0;
    if (motif == "check") return j % 48 < 6 || f % 48 < 6 ? -0.3f : 0;
    if (motif == "logo") {
        const float away = std::hypot(float(centred(f, 96)), float(centred(j, 96)));
        return away > 14 && away < 20 ? 0.35f : 0;
    }
    if (motif == "wave") {
        const float wave = 9 * std::sin(0.09f * j) + f;
        return wave - 40 * std::floor(wave / 40) < 7 ? -0.26f : 0;
    }
    if (motif == "diamond") {
        const int away = std::abs(centred(f, 48)) + std::abs(centred(j, 48));
        return away >= 20 && away < 25 ? -0.3f : 0;
    }
    if (motif == "dots") {
        const int x = centred(j, 24), y = centred(f, 24);
        return x * x + y * y < 16 ? 0.28f : 0;
    }
    if (motif == "chevron") return (std::abs(centred(j, 32)) + f) % 32 < 6 ? -0.28f : 0;
    if (motif == "pinstripe") return j % 24 < 2 ? 0.22f : 0;
    if (motif == "twotone") return f / 64 % 2 == 0 ? -0.24f : 0;
    if (motif == "batik") {
        const int d = (f + j) % 40;
        if (d < 6) return -0.32f;
        if (j % 8 < 4 && d >= 18 && d <= 22) return -0.2f;
        return d >= 31 && d <= 32 ? 0.18f : 0;
    }
    if (motif == "quilted")
        return (f + j) % 42 < 2 || (1264 - (f + 256) + j) % 42 <= 1 ? -0.22f : 0;
    return 0;
}

float Plank(int i, int j, float noise) {
    const int plank = j / 25;
    const float seam = std::fmod(i / 256.0f + plank % 3 * 0.37f, 0.5f);
    const float bright = 37 * plank % 7 * 0.018f + 0.52f +
                         0.05f * std::sin(0.9f * i + 7 * plank + 3 * std::sin(0.05f * i + plank)) +
                         0.05f * noise;
    return bright - (seam < 0.004f || j % 25 == 0 ? 0.2f : 0);
}

float Chequer(int i, int column, float noise) {
    const bool raised = (i % 16 + column % 16) % 16 <= 2 && column / 16 % 2 == i / 16 % 2;
    return 0.04f * noise + (raised ? 0.8f : 0.66f);
}

bool Inside(float4 cell, float u, float v) {
    return cell.x <= u && u < cell.x + cell.z && cell.y <= v && v < cell.y + cell.w;
}

uint32_t Pixel(float4 colour) {
    uint32_t pixel = 0;
    for (int i = 0; i < 4; i++)
        pixel |= uint32_t(Clamp01(colour[i]) * 255) << (8 * i);
    return pixel;
}

}  // namespace

PictureData CorvaSeatKit::Atlas(
    const std::string& material, const std::string& motif, Colour colour) {
    const Cloth cloth{material == "leather", material == "perforated", material == "velvet", motif};
    const float3 dye{colour.r, colour.g, colour.b};
    SeededRandom random(1234);
    PictureData picture = PictureData::Filled(Side, Side);
    for (int i = 0; i < Side; i++) {
        for (int j = 0; j < Side; j++) {
            const float noise = random.Float(0, 1) - 0.5f, u = (j + 0.5f) / Side,
                        v = (i + 0.5f) / Side;
            const auto grey = [&](float bright, float grain, float3 tint, float smooth) {
                return float4((bright + grain * noise) * tint, smooth);
            };
            float4 pixel{0.4f, 0.4f, 0.4f, 0.2f};
            if (Inside(CFabric, u, v))
                pixel = {dye * Clamp01(cloth.Bright(j, i - 256, noise)), cloth.smoothness()};
            else if (Inside(CFloor, u, v))
                pixel = {Plank(i, j, noise) * float3(0.92f, 0.74f, 0.52f), 0.42f};
            else if (Inside(CAisle, u, v))
                pixel = grey(0.22f + (i % 10 < 3 ? 0.06f : 0) - (j < 262 || j > 378 ? 0.06f : 0),
                    0.05f, {1, 1.02f, 1.08f}, 0.12f);
            else if (Inside(CStep, u, v))
                pixel = {Chequer(i, j - 384, noise) * float3(1, 1, 1.02f), 0.6f};
            else if (Inside(CFrame, u, v))
                pixel = grey(0.46f, 0.05f, {1, 1.01f, 1.03f}, 0.3f);
            else if (Inside(CRubber, u, v))
                pixel = grey(0.08f, 0.02f, {1, 1, 1}, 0.18f);
            else if (Inside(CAlu, u, v))
                pixel = grey(0.74f, 0.04f, {1, 1, 1.02f}, 0.72f);
            else if (Inside(CWall, u, v))
                pixel = grey(0.8f, 0.04f, {1, 0.97f, 0.9f}, 0.25f);
            else if (Inside(CLed, u, v))
                pixel = {1, 0.93f, 0.78f, 0.5f};
            picture.At(j, i) = Pixel(pixel);
        }
    }
    return picture;
}
