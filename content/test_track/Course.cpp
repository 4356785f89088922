#include "content/test_track/Course.h"

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

namespace {

constexpr float3 Corners[] = {{-230, 0, -400}, {-230, 0, -270}, {-230, 0, -130}, {-230, 0, 0},
    {-230, 0, 130}, {-230, 0, 270}, {-220, 2, 365}, {-178, 7, 435}, {-110, 13, 468}, {-30, 19, 458},
    {45, 25, 430}, {110, 30.5f, 410}, {148, 33, 388}, {146, 34.3f, 356}, {108, 33.5f, 341},
    {40, 30, 350}, {-40, 25, 345}, {-105, 20, 305}, {-125, 15, 235}, {-95, 10.5f, 170},
    {-35, 7.5f, 140}, {40, 6, 135}, {115, 5, 128}, {185, 3.5f, 95}, {212, 2, 20}, {190, 1, -60},
    {205, 0.5f, -140}, {190, 0, -220}, {135, 0, -285}, {60, 0, -325}, {0, 0, -385}, {-60, 0, -455},
    {-130, 0, -490}, {-200, 0, -472}};

constexpr float Cell = 8;
constexpr float GravelWidth = 2.5f;

std::vector<float3> MakeLine() {
    constexpr int Count = std::size(Corners), Fine = 200;
    std::vector<float3> line;
    for (int i = 0; i < Count; i++) {
        const auto corner = [&](int by) { return Corners[(i + by + Count - 1) % Count]; };
        const float3 a = corner(0), b = corner(1), c = corner(2), d = corner(3);
        for (int part = 0; part < Fine; part++) {
            const float t = float(part) / Fine;
            const float3 place = 0.5f * (2.0f * b + (c - a) * t +
                                            (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                                            (3.0f * b - a - 3.0f * c + d) * t * t * t);
            if (line.empty() || glm::distance(line.back(), place) >= 1) line.push_back(place);
        }
    }
    return line;
}

}  // namespace

const std::vector<float3>& Course::Line() {
    static const std::vector<float3> line = MakeLine();
    return line;
}

float3 Course::Ahead(size_t at) {
    const auto& line = Line();
    return Unit(line[(at + 1) % line.size()] - line[at % line.size()]);
}

float3 Course::Right(size_t at) {
    return Unit(glm::cross(float3(0, 1, 0), Ahead(at)));
}

float Course::HalfWidth(size_t at) {
    constexpr float Usual = 4, Narrow = 3;
    const float into = std::min(float(at) - VillageFrom, VillageTo - float(at));
    return Blend(Usual, Narrow, SmoothStep(-25, 0, into));
}

float3 Course::Lane(size_t at) {
    return Line()[at % Line().size()] - Right(at) * (HalfWidth(at) / 2);
}

size_t Course::Nearest(float3 place) {
    return std::ranges::min_element(Line(), {}, [&](float3 each) {
        return glm::distance(each, place);
    }) - Line().begin();
}

float Course::Field::Away(float2 place) const {
    return glm::length(glm::max(glm::max(from - place, place - to), float2(0)));
}

// Near the road the land goes along with it, and rice needs level ground.
float Course::LandHeight(float2 place) {
    float sum = 0, weights = 0, nearest = 1e9f;
    const auto& line = Line();
    for (size_t i = 0; i < line.size(); i += 3) {
        const float2 away(line[i].x - place.x, line[i].z - place.y);
        const float square = glm::dot(away, away), weight = 1 / ((square + 9) * (square + 9));
        sum += line[i].y * weight, weights += weight;
        nearest = std::min(nearest, square);
    }
    nearest = std::min(std::sqrt(nearest), 5 + Bays.Away(place));
    const float fromRice = Rice.Away(place);
    const float hills = (30 * Noise(place / 95.0f) + 7 * Noise(place / 25.0f) - 8) *
                        SmoothStep(14, 110, nearest) * SmoothStep(0, 60, fromRice);
    const float along = sum / weights - 0.5f * SmoothStep(14, 6, nearest);
    const float height = Blend(along + hills, -0.7f, SmoothStep(22, 2, fromRice));
    // Its edge dips below the country all round.
    return Blend(height, -20.0f, SmoothStep(Reach - 120, Reach - 20, glm::distance(place, Middle)));
}

MeshData Course::MakeRoad() {
    const auto& line = Line();
    Shape road("Road");
    // Sheets along the road: from and to, sideways from its edge on that side, and how high.
    struct Edge {
        float side, out, up;
    };
    const auto add = [&](Edge from, Edge to, Look look, size_t dash = 0) {
        road.look = look;
        const size_t length = dash ? dash : line.size();
        for (size_t first = 0; first + length <= line.size(); first += dash ? 3 * dash : length) {
            road.Patch(Steps(int(length / 2)), {0, 1}, [&](float u, float v) {
                const size_t i = (first + size_t(std::round(u * float(length)))) % line.size();
                const auto at = [&](const Edge& edge) {
                    return line[i] + Right(i) * (edge.side * HalfWidth(i) + edge.out) +
                           float3(0, edge.up, 0);
                };
                const float3 place = Blend(at(from), at(to), v);
                return Spot{place, glm::cross(Ahead(i), Right(i)), {place.x, place.z}};
            });
        }
    };
    constexpr float Paint = 0.015f;
    const Look white{palette::RoadWhite, 0.7f}, gravel{0xA2957C, 0.95f, 1};
    add({-1, 0, 0}, {1, 0, 0}, {palette::Asphalt, 0.82f});
    add({-1, -GravelWidth, -0.9f}, {-1, 0, 0}, gravel);
    add({1, 0, 0}, {1, GravelWidth, -0.9f}, gravel);
    add({-1, 0.2f, Paint}, {-1, 0.32f, Paint}, white);
    add({1, -0.32f, Paint}, {1, -0.2f, Paint}, white);
    add({0, -0.07f, Paint}, {0, 0.07f, Paint}, white, 4);

    // Beside the long straight one can learn to reverse: three places for a bus, all different.
    const auto sheet = [&](float2 from, float2 to, float height, const Look& look) {
        road.look = look;
        road.Patch(Steps(4), Steps(12), [&](float u, float v) {
            const float2 place = glm::mix(from, to, float2(u, v));
            return Spot{{place.x, height, place.y}, {0, 1, 0}, place};
        });
    };
    sheet(Bays.from, Bays.to, -0.01f, {palette::Asphalt, 0.82f});
    road.look = gravel;
    const float2 corners[] = {{Bays.to.x, Bays.from.y}, Bays.from, {Bays.from.x, Bays.to.y}, Bays.to};
    const float2 out[] = {{0, -1}, {-1, -1}, {-1, 1}, {0, 1}};  // the road is on the fourth side
    for (int side = 0; side < 3; ++side) {
        road.Patch(Steps(1), Steps(12), [&](float u, float v) {
            const float2 place = glm::mix(corners[side], corners[side + 1], v) +
                                 glm::mix(out[side], out[side + 1], v) * (u * GravelWidth);
            return Spot{{place.x, -0.01f - 0.9f * u, place.y}, {0, 1, 0}, place};
        });
    }
    const float middle = (Bays.from.y + Bays.to.y) / 2;
    for (const float along : {-26.0f, -21.4f, -4.0f, 0.2f, 18.0f, 22.0f}) {
        const float z = middle + along;
        sheet({Bays.from.x + 0.6f, z - 0.06f}, {Bays.from.x + 14, z + 0.06f}, 0.006f, white);
    }
    return std::move(road.mesh);
}

// Fields between low banks, some under water.
MeshData Course::MakeRice() {
    constexpr uint32_t Young = 0x7FA83C, Ripe = 0xC9B04A, Water = 0x6F8791, Bank = 0x8C8A4E;
    constexpr float Level = -0.45f;
    Shape rice("Rice");
    const int columns = 7, rows = 13;
    const float2 size = (Rice.to - Rice.from) / float2(columns, rows);
    for (int column = 0; column < columns; ++column) {
        for (int row = 0; row < rows; ++row) {
            const float2 from = Rice.from + size * float2(column, row), to = from + size;
            const float kind = Noise(float2(column * 1.7f, row * 2.3f));
            rice.look = kind < 0.36f
                            ? Look{Water, 0.12f, 1}
                            : Look{Varied(Mixed(Young, Ripe, SmoothStep(0.5f, 0.75f, kind)),
                                       0.2f * (kind - 0.5f)),
                                  0.95f, 1};
            const float up = kind < 0.36f ? 0 : 0.22f;
            rice.Patch(Steps(2), Steps(2), [&](float u, float v) {
                const float2 place = glm::mix(from, to, float2(u, v));
                return Spot{{place.x, Level + up, place.y}, {0, 1, 0}, place};
            });
            rice.look = {Bank, 0.95f, 1};
            const float2 middle = (from + to) / 2.0f;
            rice.Box({from.x, Level + 0.05f, middle.y}, {0.7f, 0.5f, size.y}, 0.12f);
            rice.Box({middle.x, Level + 0.05f, from.y}, {size.x, 0.5f, 0.7f}, 0.12f);
        }
    }
    return std::move(rice.mesh);
}

// A quiet water between the land and the hills beyond.
MeshData Course::MakeLake() {
    constexpr float Height = -14, From = Reach - 60, To = Reach + 900;
    Shape lake("Lake");
    lake.look = {0x7C96A0, 0.16f, 1};
    lake.Patch(Steps(48), Steps(3), [&](float u, float v) {
        const float turn = 2 * Pi * u, away = Blend(From, To, v * v);
        const float2 place = Middle + away * float2(std::sin(turn), std::cos(turn));
        return Spot{{place.x, Height, place.y}, {0, 1, 0}, place};
    });
    return std::move(lake.mesh);
}

MeshData Course::MakeLand(int part) {
    constexpr int Cells = int(2 * Reach / Cell) / LandRows, Rim = 1;
    const int fromX = part % LandRows * Cells, fromZ = part / LandRows * Cells;
    const auto placeOf = [&](int x, int z) {
        return Middle + float2(fromX + x, fromZ + z) * Cell - Reach;
    };
    std::vector<float> heights;
    for (int z = -Rim; z <= Cells + Rim; z++) {
        for (int x = -Rim; x <= Cells + Rim; x++)
            heights.push_back(LandHeight(placeOf(x, z)));
    }
    const auto height = [&](int x, int z) {
        return heights[(z + Rim) * (Cells + 2 * Rim + 1) + x + Rim];
    };
    Shape land("Land");
    land.Patch(Steps(Cells), Steps(Cells), [&](float u, float v) {
        const int x = int(std::round(u * Cells)), z = int(std::round(v * Cells));
        const float2 place = placeOf(x, z);
        const float3 normal = Unit(float3(
            height(x - 1, z) - height(x + 1, z), 2 * Cell, height(x, z - 1) - height(x, z + 1)));
        // Dry grass here and there, bushes on the slopes.
        const float dry = SmoothStep(0.55f, 0.8f, Noise(place / 60.0f + 9.0f)),
                    bushy = Clamp01((1 - normal.y) * 9 + Noise(place / 34.0f) - 0.45f);
        const uint32_t grass = Mixed(Mixed(palette::Lawn, 0xA9A35C, 0.6f * dry), 0x47703A, bushy);
        land.look = {Varied(grass, 0.25f * (Noise(place / 17.0f) - 0.5f)), 0.95f, 1};
        return Spot{{place.x, height(x, z), place.y}, normal, place};
    });
    return std::move(land.mesh);
}
