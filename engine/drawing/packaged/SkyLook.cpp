#include "engine/drawing/packaged/SkyLook.h"

#include "engine/drawing/Sun.h"

#include <stb/stb_perlin.h>

#include <cmath>

namespace {

const SkyLook Skies[] = {
    {
        .name = "day",
        .zenith = {0.06f, 0.18f, 0.56f},
        .horizon = {0.40f, 0.60f, 0.90f},
        .horizonOpposite = {0.34f, 0.55f, 0.92f},
        .ground = {0.40f, 0.35f, 0.28f},
        .glow = {0.40f, 0.36f, 0.28f},
        .clouds = 0.20f,
        .cloudLight = {1.35f, 1.32f, 1.25f},
        .cloudShade = {0.60f, 0.70f, 0.84f},
    },
    {
        .name = "morning",
        .zenith = {0.12f, 0.24f, 0.58f},
        .horizon = {1.30f, 0.84f, 0.52f},
        .horizonOpposite = {0.66f, 0.56f, 0.62f},
        .ground = {0.25f, 0.21f, 0.18f},
        .glow = {1.90f, 1.15f, 0.50f},
        .clouds = 0.16f,
        .cloudLight = {1.35f, 0.86f, 0.62f},
        .cloudShade = {0.46f, 0.42f, 0.56f},
    },
    {
        .name = "evening",
        .zenith = {0.10f, 0.20f, 0.56f},
        .horizon = {1.40f, 0.72f, 0.30f},
        .horizonOpposite = {0.92f, 0.50f, 0.28f},
        .ground = {0.25f, 0.20f, 0.17f},
        .glow = {2.20f, 1.10f, 0.36f},
        .clouds = 0.12f,
        .cloudLight = {1.35f, 0.66f, 0.36f},
        .cloudShade = {0.42f, 0.34f, 0.48f},
    },
    {
        .name = "night",
        .zenith = {0.010f, 0.018f, 0.050f},
        .horizon = {0.060f, 0.080f, 0.150f},
        .horizonOpposite = {0.060f, 0.080f, 0.150f},
        .ground = {0.020f, 0.020f, 0.024f},
        .glow = {0.020f, 0.030f, 0.050f},
        .clouds = 0.05f,
        .cloudLight = {0.070f, 0.080f, 0.120f},
        .cloudShade = {0.018f, 0.024f, 0.045f},
        .stars = 0.5f,
    },
    {
        .name = "rain",
        .zenith = {0.26f, 0.31f, 0.38f},
        .horizon = {0.50f, 0.56f, 0.62f},
        .horizonOpposite = {0.48f, 0.54f, 0.61f},
        .ground = {0.12f, 0.12f, 0.12f},
        .glow = {0.05f, 0.05f, 0.05f},
        .clouds = 0.35f,
        .cloudLight = {0.62f, 0.67f, 0.72f},
        .cloudShade = {0.26f, 0.30f, 0.36f},
    },
    {
        .name = "hall",
        .zenith = {0.12f, 0.24f, 0.58f},
        .horizon = {1.30f, 0.80f, 0.44f},
        .horizonOpposite = {1.05f, 0.66f, 0.42f},
        .ground = {0.30f, 0.25f, 0.20f},
        .glow = {0.8f, 0.5f, 0.2f},
        .clouds = 0.12f,
        .cloudLight = {1.35f, 0.86f, 0.56f},
        .cloudShade = {0.50f, 0.40f, 0.50f},
        .hall = true,
    },
};

// From the middle of a hall with an open gate to the east, as a bus sees it.
float3 HallColour(float3 direction) {
    constexpr float Half = 21, Ceiling = 8.4f, Floor = -1.6f;
    const float3 away = direction + 1e-5f;
    const float side = Half / std::max(std::abs(away.x), std::abs(away.z));
    const float flat = (away.y > 0 ? Ceiling : Floor) / away.y;
    if (flat < side) {
        const float3 place = away * flat;
        if (away.y < 0) return {0.16f, 0.15f, 0.14f};
        // Rows of tubes along the bus, and a warm wooden ceiling between them.
        const float row = std::abs(std::fmod(std::abs(place.x) + 3.0f, 6.0f) - 3.0f);
        const float tube = SmoothStep(1.5f, 0.1f, row) * SmoothStep(17, 14, std::abs(place.z));
        return Blend(float3(0.20f, 0.15f, 0.11f), float3(3.4f, 3.1f, 2.7f), tube);
    }
    const float3 place = away * side;
    const float height = place.y + 1.6f;
    if (place.x > Half - 0.1f && std::abs(place.z + 4.5f) < 6.5f && height < 6.2f)
        return Blend(float3(1.2f, 0.75f, 0.40f), float3(2.4f, 1.7f, 1.0f), height / 6);
    if (place.x < 0.1f - Half && height > 6.4f && height < 8.4f) return {1.1f, 1.35f, 1.7f};
    // The row of lamps on the walls draws one long line of light along the windows of a bus.
    const float lamps = SmoothStep(0.8f, 0.1f, std::abs(height - 4.6f));
    const float3 wall = Blend(
        float3(0.10f, 0.12f, 0.14f), float3(0.30f, 0.26f, 0.21f), SmoothStep(3.2f, 5, height));
    return wall + float3(1.9f, 1.6f, 1.2f) * lamps;
}

float CloudNoise(float2 place) {
    return stb_perlin_fbm_noise3(place.x, 1.7f, place.y, 2.05f, 0.52f, 6);
}

float3 TowardsSun(std::string_view sky) {
    return Unit(std::ranges::find(Suns, sky, &Sun::sky)->towards);
}

float3 WithClouds(const SkyLook& look, float3 clear, float3 direction, float3 sun) {
    if (direction.y <= 0.015f) return clear;

    // They lie on a flat layer, which runs away towards the horizon.
    const float2 place = float2(direction.x, direction.z) * (1.15f / (direction.y + 0.16f)) +
                         float2(3, 5);
    const float thick = CloudNoise(place);
    const float cover = SmoothStep(0.30f - look.clouds, 0.62f - look.clouds, thick) *
                        SmoothStep(0.015f, 0.09f, direction.y);

    // Where less cloud lies towards the sun, its light comes in.
    const float thickAhead = CloudNoise(place + float2(sun.x, sun.z) * 0.22f);
    const float lit = 0.62f + 1.5f * (thick - thickAhead) - 0.25f * SmoothStep(0.3f, 0.9f, thick);
    return Blend(clear, Blend(look.cloudShade, look.cloudLight, lit), cover * 0.92f);
}

// A star or none, always the same one for a direction.
float StarAt(float3 direction) {
    const glm::uvec3 cell((direction + 2.0f) * 420.0f);
    uint32_t hash = cell.x * 73856093u ^ cell.y * 19349663u ^ cell.z * 83492791u;
    hash = (hash ^ hash >> 13) * 0x5bd1e995u;
    hash ^= hash >> 15;
    return hash % 1400 == 0 ? float(hash >> 20 & 0xFF) / 255 * SmoothStep(0.05f, 0.3f, direction.y)
                            : 0;
}

}  // namespace

const SkyLook* FindSky(std::string_view name) {
    const auto* found = std::ranges::find(Skies, name, &SkyLook::name);
    return found == std::end(Skies) ? nullptr : found;
}

float3 SkyColour(const SkyLook& look, float3 direction) {
    const float3 sun = TowardsSun(look.name);
    const float up = direction.y;

    const float3 flat = Unit({direction.x, 0, direction.z}), flatSun = Unit({sun.x, 0, sun.z});
    const float away = 0.5f - 0.5f * glm::dot(flat, flatSun);
    const float3 horizon = Blend(
        look.horizon, look.horizonOpposite, SmoothStep(0.05f, 0.75f, away));
    float3 colour = up >= 0 ? Blend(horizon, look.zenith, std::pow(up, 0.42f))
                            : Blend(horizon, look.ground, SmoothStep(0, 0.10f, -up));

    const float nearSun = std::max(glm::dot(direction, sun), 0.0f);
    const float halo = 0.35f * std::pow(nearSun, 6.0f) + 0.9f * std::pow(nearSun, 48.0f);
    colour += look.glow * (halo * SmoothStep(-0.05f, 0.05f, up));

    colour = WithClouds(look, colour, direction, sun);
    return colour + float3(0.8f, 0.9f, 1.0f) * (look.stars * StarAt(direction));
}

float3 MirroredColour(const SkyLook& look, float3 direction) {
    if (look.hall) return HallColour(direction);
    const float3 flat = Unit({direction.x, 0, direction.z}) * 3.0f;
    const float treetops = 0.085f + 0.05f * stb_perlin_fbm_noise3(flat.x, 0.5f, flat.z, 2, 0.5f, 4);
    const float up = direction.y;
    const float hides = SmoothStep(treetops + 0.03f, treetops - 0.02f, up) *
                        SmoothStep(-0.10f, 0, up);
    return Blend(
        SkyColour(look, direction), look.ground * float3(0.42f, 0.50f, 0.40f), hides * 0.9f);
}
