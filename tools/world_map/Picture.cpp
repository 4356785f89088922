#include "tools/world_map/Picture.h"

#include "engine/base/Colour.h"

#include <glm/gtc/packing.hpp>

namespace {

// Squares from the shore that alpha 0 and 1 stand for; map.mat has them too.
constexpr float Offshore = 40, Inland = 8;
// So far out the distance is true. Beyond, it bends towards the sea's depth.
constexpr float Sharp = 3;

constexpr Colour Shadow = Hex(0x101F38), Light = Hex(0xF3E6C4), Abroad = Hex(0x2B3E55);

// Quiet enough for golden roads and white names on all of it.
constexpr struct {
    float metres;
    Colour colour;
} Heights[] = {
    {0, Hex(0x3F5F5B)},
    {200, Hex(0x4C6656)},
    {700, Hex(0x676C51)},
    {1500, Hex(0x857A57)},
    {2500, Hex(0xA8946B)},
    {3700, Hex(0xDDCDA6)},
};

// Between Sumatra, Java and Borneo the sea is nowhere deep. The line may run over land.
constexpr float2 Shelf[] = {{98.3f, 6.8f}, {97.4f, 5.3f}, {100, 1.5f}, {103, -3}, {105.6f, -5.9f},
    {108, -7}, {114.5f, -7.7f}, {115.9f, -7.5f}, {116.9f, -6.6f}, {117.6f, -5.4f}, {117.1f, -4.2f},
    {116.7f, -3}, {117.3f, -1.6f}, {118.1f, 0.3f}, {118.3f, 2.6f}, {118.9f, 4.6f}, {117, 5.2f},
    {115.4f, 5.7f}, {113, 4.9f}, {111.2f, 5.4f}, {109.6f, 6.8f}};

// In squares, as if it were the distance to a shore.
float DeepestAt(float2 lonLat) {
    constexpr float OnShelf = 13, Edge = 0.35f;  // degrees
    bool inside = false;
    float away = 1e9f;
    for (size_t i = 0, j = std::size(Shelf) - 1; i < std::size(Shelf); j = i++) {
        const float2 a = Shelf[j], b = Shelf[i], way = b - a;
        if ((a.y > lonLat.y) != (b.y > lonLat.y) &&
            lonLat.x < a.x + way.x * (lonLat.y - a.y) / way.y)
            inside = !inside;
        const float share = std::clamp(glm::dot(lonLat - a, way) / glm::dot(way, way), 0.0f, 1.0f);
        away = std::min(away, glm::distance(lonLat, a + way * share));
    }
    return glm::mix(Offshore, OnShelf, glm::smoothstep(-Edge, Edge, inside ? away : -away));
}

float3 Rgb(const Colour& colour) {
    return {colour.r, colour.g, colour.b};
}

float3 ColourAt(float metres) {
    const auto* above = std::ranges::find_if(
        Heights, [=](const auto& step) { return step.metres > metres; });
    if (above == std::begin(Heights)) return Rgb(above->colour);
    if (above == std::end(Heights)) return Rgb(above[-1].colour);
    const float share = (metres - above[-1].metres) / (above->metres - above[-1].metres);
    return glm::mix(Rgb(above[-1].colour), Rgb(above->colour), share);
}

// From 0 on slopes that the sun does not reach to 1 on those that face it; 0.5 is flat.
float LightOn(const Field& heights, int x, int y) {
    constexpr float SquareMetres = 850, Steeper = 3.2f;
    float2 slope = float2(heights.Near(x + 1, y) - heights.Near(x - 1, y),
                       heights.Near(x, y + 1) - heights.Near(x, y - 1)) /
                   (2 * SquareMetres);
    slope *= Steeper * glm::smoothstep(0.0f, 0.045f, glm::length(slope));  // plains stay calm
    const float3 normal = glm::normalize(float3(-slope, 1)),
                 sun = glm::normalize(float3(-1, 1.1f, 1.5f));
    const float flat = sun.z, lit = std::max(glm::dot(normal, sun), 0.0f);
    return lit < flat ? 0.5f * lit / flat : 0.5f + 0.5f * (lit - flat) / (1 - flat);
}

}  // namespace

PictureData PaintLand(const Coast& coast, const Field& heights) {
    PictureData picture = PictureData::Filled(heights.width, heights.height);
    ForAll(heights, [&](int x, int y) {
        const float metres = std::max(heights.At(x, y), 0.0f), light = LightOn(heights, x, y);
        float3 colour = ColourAt(metres);
        colour = light < 0.5f ? glm::mix(colour, Rgb(Shadow), (0.5f - light) * 1.3f)
                              : glm::mix(colour, Rgb(Light), (light - 0.5f) * 0.8f);
        // The neighbours stay in the dusk.
        const float home = glm::smoothstep(-1.0f, 1.0f, coast.atHome.At(x, y));
        colour = glm::mix(glm::mix(colour, Rgb(Abroad), 0.66f), colour, home);
        float inland = coast.inland.At(x, y);
        if (inland < -Sharp) {
            const float2 wander = 0.3f * float2(Hills({x, y}, 160, 4), Hills({x + 999, y}, 160, 4));
            const float room = DeepestAt(LonLat(heights, x, y) + wander) - Sharp;
            inland = -Sharp - room * (1 - std::exp((inland + Sharp) / room));
        }
        const float alpha = (inland + Offshore) / (Offshore + Inland);
        picture.At(x, y) = glm::packUnorm4x8(float4(colour, alpha));
    });
    return picture;
}

PictureData PaintWorld(const PictureData& land) {
    // As map.mat paints them.
    constexpr Colour Deep = Hex(0x0C1E3A), Shallow = Hex(0x296B8A);
    PictureData world = land;
    for (uint32_t& pixel : world.pixels) {
        const float4 colour = glm::unpackUnorm4x8(pixel);
        const float inland = colour.a * (Offshore + Inland) - Offshore,
                    out = std::min(inland, 0.0f);
        const float3 sea = glm::mix(
            Rgb(Deep), Rgb(Shallow), 0.35f * std::exp(out / 3.5f) + 0.4f * std::exp(out / 12));
        pixel = glm::packUnorm4x8(
            float4(glm::mix(sea, float3(colour), glm::clamp(inland + 0.5f, 0.0f, 1.0f)), 1));
    }
    return Halved(world);
}
