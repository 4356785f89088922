/*
 * Builds a closed lap from a few corner points and derives the road's and the land's meshes from
 * it. The corners become a smooth line, computed once and shared by whatever asks for a lane, the
 * nearest point or a height. The road is laid as sheets along that line, and the land takes its
 * height from the same line near the road and from noise further off. A moved corner therefore
 * moves road and land together, but not the bays, whose bounds are constants.
 */
#include "content/test_track/Track.h"

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

namespace {

// Driven in this order and closed from the last to the first; y is the height. From z -60 to 60
// the four points that shape the curve have x = -100, so the road is straight there and its left
// edge, at -104, meets the bays.
constexpr float3 Corners[] = {{-100, 0, -180}, {-100, 0, -60}, {-100, 0, 60}, {-100, 1, 180},
    {-70, 5, 250}, {0, 12, 275}, {75, 19, 262}, {110, 22, 215}, {80, 21, 178}, {20, 17, 180},
    {-25, 13, 150}, {-20, 9, 95}, {40, 6, 70}, {110, 3, 50}, {135, 1, -20}, {105, 0, -100},
    {75, 0, -180}, {20, 0, -245}, {-60, 0, -245}};

constexpr float HalfWidth = 4;
constexpr float Reach = 430, Cell = 6;

// A Catmull-Rom curve, which passes through the corners themselves. Each piece runs from b to c,
// while a and d only bend it.
std::vector<float3> MakeLine() {
    constexpr int Count = std::size(Corners), Fine = 200;
    std::vector<float3> line;
    for (int i = 0; i < Count; i++) {
        // One is taken off so that a is the corner before: for the first piece that is the last
        // corner of the list. Adding Count first keeps the index from going below 0.
        const auto corner = [&](int by) { return Corners[(i + by + Count - 1) % Count]; };
        const float3 a = corner(0), b = corner(1), c = corner(2), d = corner(3);
        for (int part = 0; part < Fine; part++) {
            const float t = float(part) / Fine;
            const float3 place = 0.5f * (2.0f * b + (c - a) * t +
                                            (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                                            (3.0f * b - a - 3.0f * c + d) * t * t * t);
            // Points closer than 1 m to the last one kept are dropped. On a piece of 120 m the
            // samples lie 0.6 apart, so every second one stays, 1.2 from its neighbour.
            if (line.empty() || glm::distance(line.back(), place) >= 1) line.push_back(place);
        }
    }
    return line;
}

// Near the road the land goes along with it.
float LandHeight(float2 place) {
    float sum = 0, weights = 0, nearest = 1e9f;
    const auto& line = Track::Line();
    for (size_t i = 0; i < line.size(); i += 3) {
        const float2 away(line[i].x - place.x, line[i].z - place.y);
        // The weight falls with the fourth power of the distance, so the closest stretch of road
        // rules. The 9 avoids a division by zero on the line itself.
        const float square = glm::dot(away, away), weight = 1 / ((square + 9) * (square + 9));
        sum += line[i].y * weight, weights += weight;
        nearest = std::min(nearest, square);
    }
    // On the bays this counts as at most 5 m from the road, so the land is lowered beneath them as
    // well and no hill rises through them.
    nearest = std::min(std::sqrt(nearest), 5 + Track::FromBays(place));
    const float hills = 26 * Noise(place / 90.0f) + 7 * Noise(place / 25.0f) - 8;
    // Half a metre below the road up to 5 m from it, fading out at 12, so that the land does not
    // poke through the asphalt. From there to 110 m the hills grow to their full height.
    const float height = sum / weights - 0.5f * SmoothStep(12, 5, nearest) +
                         hills * SmoothStep(12, 110, nearest);
    // Its edge dips below the country all round.
    return Blend(height, -20.0f, SmoothStep(Reach - 130, Reach - 20, glm::length(place)));
}

}  // namespace

const std::vector<float3>& Track::Line() {
    static const std::vector<float3> line = MakeLine();
    return line;
}

float3 Track::Lane(size_t at) {
    const auto& line = Line();
    const float3 here = line[at % line.size()], next = line[(at + 1) % line.size()];
    // Up crossed with ahead points right, so subtracting goes left: 2 m, half of the half width.
    return here - Unit(glm::cross(float3(0, 1, 0), next - here)) * 2.0f;
}

// Searches the whole line and compares distances in space, so height counts too where stretches
// lie close together.
size_t Track::Nearest(float3 place) {
    return std::ranges::min_element(Line(), {}, [&](float3 each) {
        return glm::distance(each, place);
    }) - Line().begin();
}

float Track::FromBays(float2 place) {
    // How far the place lies outside on each axis, negative within. For (-100, 45) that is 4 and
    // 3, so 5 m in all.
    const float2 out = glm::max(float2(BaysWest - place.x, std::abs(place.y) - BaysHalfLength),
        float2(place.x - BaysEast, 0));
    return glm::length(glm::max(out, float2(0)));
}

MeshData Track::MakeRoad() {
    const auto& line = Line();
    Shape road("Road");
    // Sheets along the road: from and to, sideways, and how far the outer edges lie below.
    const auto add = [&](float from, float to, float fromDown, float toDown, Look look,
                         int dash = 0) {
        road.look = look;
        const size_t length = dash ? dash : line.size();
        // Without dashes this runs once over the whole line, and its last row wraps to the first
        // point, closing the lap. With 4 it paints points 0 to 4, 12 to 16 and so on, leaving out
        // a dash that no longer fits.
        for (size_t first = 0; first + length <= line.size(); first += dash ? 3 * dash : length) {
            road.Patch(Steps(int(length)), {0, 1}, [&](float u, float v) {
                const size_t i = (first + size_t(std::round(u * float(length)))) % line.size();
                const float3 ahead = Unit(line[(i + 1) % line.size()] - line[i]);
                const float3 right = Unit(glm::cross(float3(0, 1, 0), ahead));
                const float3 place = line[i] + right * Blend(from, to, v) -
                                     float3(0, Blend(fromDown, toDown, v), 0);
                return Spot{place, glm::cross(ahead, right), {place.x, place.z}};
            });
        }
    };
    const Look white{palette::RoadWhite, 0.7f}, gravel{0xA2957C, 0.95f, 1};
    add(-HalfWidth, HalfWidth, 0, 0, {palette::Asphalt, 0.82f});
    // The gravel falls by 0.9 at its outer edge, deeper than the land's half metre, so it dips
    // into the land and leaves no gap.
    add(-HalfWidth - 2.5f, -HalfWidth, 0.9f, 0, gravel);
    add(HalfWidth, HalfWidth + 2.5f, 0, 0.9f, gravel);
    // A negative depth lifts the paint 15 mm above the asphalt, or the two would flicker in the
    // same plane.
    add(-HalfWidth + 0.2f, -HalfWidth + 0.32f, -0.015f, -0.015f, white);
    add(HalfWidth - 0.32f, HalfWidth - 0.2f, -0.015f, -0.015f, white);
    add(-0.07f, 0.07f, -0.015f, -0.015f, white, 4);

    // Beside the long straight one can learn to reverse: three places for a bus, all different.
    const auto sheet = [&](float2 from, float2 to, float height, const Look& look) {
        road.look = look;
        road.Patch(Steps(4), Steps(12), [&](float u, float v) {
            const float2 place = glm::mix(from, to, float2(u, v));
            return Spot{{place.x, height, place.y}, {0, 1, 0}, place};
        });
    };
    sheet({BaysWest, -BaysHalfLength}, {BaysEast, BaysHalfLength}, -0.01f, {palette::Asphalt, 0.82f});
    // Pairs of marks, 4.6, 4.2 and 4 m apart, so the places get narrower one after the other.
    for (const float z : {-26.0f, -21.4f, -4.0f, 0.2f, 18.0f, 22.0f})
        sheet({BaysWest + 0.6f, z - 0.06f}, {BaysWest + 14, z + 0.06f}, 0.006f, white);
    return std::move(road.mesh);
}

MeshData Track::MakeLand() {
    Shape land("Land");
    const int cells = int(2 * Reach / Cell);
    // Heights are kept because each normal needs those of four neighbours, and each height walks
    // along the lap.
    std::vector<float> heights;
    for (int z = 0; z <= cells; z++) {
        for (int x = 0; x <= cells; x++)
            heights.push_back(LandHeight({x * Cell - Reach, z * Cell - Reach}));
    }
    const auto height = [&](int x, int z) {
        return heights[std::clamp(z, 0, cells) * (cells + 1) + std::clamp(x, 0, cells)];
    };
    land.Patch(Steps(cells), Steps(cells), [&](float u, float v) {
        const int x = int(std::round(u * cells)), z = int(std::round(v * cells));
        const float2 place(x * Cell - Reach, z * Cell - Reach);
        land.look = {Varied(palette::Lawn, 0.25f * (Noise(place / 17.0f) - 0.5f)), 0.95f, 1};
        // The slope from the neighbours on both sides, two cells apart. Land that rises 1 m per
        // cell towards +x gives (-2, 12, 0), leaning back towards -x.
        const float3 normal(
            height(x - 1, z) - height(x + 1, z), 2 * Cell, height(x, z - 1) - height(x, z + 1));
        return Spot{{place.x, height(x, z), place.y}, Unit(normal), place};
    });
    return std::move(land.mesh);
}
