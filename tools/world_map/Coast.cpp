#include "tools/world_map/Coast.h"

#include "bus_company/sim/tables/Geography.h"

#include <rapidjson/document.h>

#include <numbers>

namespace {

using Ring = std::vector<float2>;  // closed: the last point joins the first

constexpr const char* Indonesia = "360";
constexpr float Shore = 9;  // so many squares from it, distances are exact

// The outlines know no lakes. These are the ones that people look for.
const Ring TobaAndItsIsland[] = {
    {{98.52f, 2.9f}, {98.62f, 2.88f}, {98.75f, 2.78f}, {98.89f, 2.71f}, {98.95f, 2.62f},
        {99.04f, 2.52f}, {99.13f, 2.39f}, {99.08f, 2.34f}, {98.98f, 2.37f}, {98.9f, 2.4f},
        {98.8f, 2.41f}, {98.72f, 2.49f}, {98.62f, 2.6f}, {98.55f, 2.72f}, {98.48f, 2.82f}},
    {{98.64f, 2.75f}, {98.74f, 2.73f}, {98.84f, 2.67f}, {98.93f, 2.54f}, {98.91f, 2.46f},
        {98.83f, 2.48f}, {98.75f, 2.55f}, {98.68f, 2.62f}},
};
const struct {
    float2 centre, radius;
    float turn;  // in degrees
} Lakes[] = {
    {{100.54f, -0.61f}, {0.1f, 0.03f}, -55},    // Singkarak
    {{100.19f, -0.32f}, {0.075f, 0.035f}, 90},  // Maninjau
    {{103.93f, -4.86f}, {0.08f, 0.05f}, -40},   // Ranau
    {{120.61f, -1.92f}, {0.16f, 0.06f}, 90},    // Poso
    {{121.5f, -2.76f}, {0.16f, 0.09f}, -20},    // Towuti
    {{121.33f, -2.48f}, {0.14f, 0.035f}, -15},  // Matano
    {{124.89f, 1.24f}, {0.055f, 0.03f}, 80},    // Tondano
    {{119.95f, -4.1f}, {0.09f, 0.05f}, 20},     // Tempe
    {{116.2f, -0.45f}, {0.09f, 0.05f}, 10},     // Jempang
};

// Rounds the corners that the outlines' wide steps leave: a curve through all points.
Ring Smooth(const Ring& ring) {
    Ring smooth;
    const size_t count = ring.size();
    for (size_t i = 0; i < count; i++) {
        const float2 before = ring[(i + count - 1) % count], from = ring[i],
                     to = ring[(i + 1) % count], after = ring[(i + 2) % count];
        const float length = glm::distance(from, to);
        const int steps = std::clamp(int(length / 0.7f), 1, 12);
        // Short neighbours pull less, or the curve would swing out at them.
        auto pull = [length](float2 a, float2 b, float2 at, float2 other) {
            const float whole = glm::distance(at, other) + length;
            return whole > 0 ? (b - a) * (length / whole) : float2(0);
        };
        const float2 out = pull(before, to, from, before), in = pull(from, after, to, after);
        for (int step = 0; step < steps; step++) {
            const float t = float(step) / float(steps), t2 = t * t, t3 = t2 * t;
            smooth.push_back((2 * t3 - 3 * t2 + 1) * from + (t3 - 2 * t2 + t) * out +
                             (3 * t2 - 2 * t3) * to + (t3 - t2) * in);
        }
    }
    return smooth;
}

struct Atlas {
    rapidjson::Document file;
    int2 size;

    Ring Join(const rapidjson::Value& arcs) const {
        const auto& scale = file["transform"]["scale"];
        const auto& corner = file["transform"]["translate"];
        Ring ring;
        for (const auto& number : arcs.GetArray()) {
            const int arc = number.GetInt();
            Ring part;
            int2 at{0};
            for (const auto& step : file["arcs"][arc < 0 ? ~arc : arc].GetArray()) {
                at += int2(step[0].GetInt(), step[1].GetInt());
                part.push_back(ToSquares(float2(at.x * scale[0].GetDouble() + corner[0].GetDouble(),
                    at.y * scale[1].GetDouble() + corner[1].GetDouble())));
            }
            if (arc < 0) std::ranges::reverse(part);
            ring.insert(ring.end(), part.begin(), part.end() - 1);  // the next one begins there
        }
        return ring;
    }

    float2 ToSquares(float2 lonLat) const {
        using namespace Geography;
        return (lonLat - float2(MapLon0, MapLat0)) / float2(MapLon1 - MapLon0, MapLat1 - MapLat0) *
               float2(size);
    }

    bool OnMap(const Ring& ring) const {
        float2 low{1e9f}, high{-1e9f};
        for (const float2 point : ring) {
            low = glm::min(low, point);
            high = glm::max(high, point);
        }
        return low.x < float(size.x) + Shore && low.y < float(size.y) + Shore && high.x > -Shore &&
               high.y > -Shore;
    }

    // Islands, and what lies in them: whatever is enclosed an odd number of times is land.
    std::vector<Ring> Rings(const char* object, const char* id) const {
        std::vector<Ring> rings;
        auto addAll = [&](const rapidjson::Value& polygon) {
            for (const auto& arcs : polygon.GetArray()) {
                const Ring ring = Join(arcs);
                if (OnMap(ring)) rings.push_back(Smooth(ring));
            }
        };
        for (const auto& shape : file["objects"][object]["geometries"].GetArray()) {
            if (id && (!shape.HasMember("id") || shape["id"] != id)) continue;
            if (shape["type"] == "Polygon") {
                addAll(shape["arcs"]);
            } else {
                for (const auto& polygon : shape["arcs"].GetArray())
                    addAll(polygon);
            }
        }
        return rings;
    }

    void AddLakes(std::vector<Ring>& rings) const {
        for (Ring lake : TobaAndItsIsland) {
            for (float2& point : lake)
                point = ToSquares(point);
            rings.push_back(Smooth(lake));
        }
        for (const auto& lake : Lakes) {
            Ring& ring = rings.emplace_back();
            const float turn = glm::radians(lake.turn);
            for (int i = 0; i < 24; i++) {
                const float angle = float(i) / 12 * std::numbers::pi_v<float>;
                const float bay = 1 + 0.16f * std::sin(3 * angle + lake.centre.x * 9) +
                                  0.1f * std::sin(5 * angle + lake.centre.y * 7);
                const float2 point = lake.radius * bay * float2(std::cos(angle), std::sin(angle));
                ring.push_back(ToSquares(
                    lake.centre + float2(point.x * std::cos(turn) - point.y * std::sin(turn),
                                      point.x * std::sin(turn) + point.y * std::cos(turn))));
            }
        }
    }
};

Field Inside(const std::vector<Ring>& rings, int2 size) {
    std::vector<std::vector<float>> crossings(size.y);
    for (const Ring& ring : rings) {
        for (size_t i = 0; i < ring.size(); i++) {
            float2 low = ring[i], high = ring[(i + 1) % ring.size()];
            if (low.y > high.y) std::swap(low, high);
            const int first = std::max(0, int(std::ceil(low.y - 0.5f)));
            for (int y = first; y < size.y && float(y) + 0.5f < high.y; y++) {
                const float share = (float(y) + 0.5f - low.y) / (high.y - low.y);
                crossings[y].push_back(glm::mix(low.x, high.x, share));
            }
        }
    }
    Field inside(size);
    for (int y = 0; y < size.y; y++) {
        std::vector<float>& row = crossings[y];
        std::ranges::sort(row);
        for (size_t i = 0; i + 1 < row.size(); i += 2) {
            const int from = std::max(0, int(std::ceil(row[i] - 0.5f)));
            for (int x = from; x < size.x && float(x) + 0.5f < row[i + 1]; x++)
                inside.At(x, y) = 1;
        }
    }
    return inside;
}

// Exact up to Shore squares from the lines, and no less beyond.
Field NearLines(const std::vector<Ring>& rings, int2 size) {
    Field near(size, Shore);
    for (const Ring& ring : rings) {
        for (size_t i = 0; i < ring.size(); i++) {
            const float2 a = ring[i] - 0.5f, b = ring[(i + 1) % ring.size()] - 0.5f, way = b - a;
            const float2 low = glm::min(a, b) - Shore, high = glm::max(a, b) + Shore;
            for (int y = std::max(0, int(low.y)); y < std::min(float(size.y), high.y); y++) {
                for (int x = std::max(0, int(low.x)); x < std::min(float(size.x), high.x); x++) {
                    const float2 from = float2(x, y) - a;
                    const float share = std::clamp(
                        glm::dot(from, way) / std::max(glm::dot(way, way), 1e-6f), 0.0f, 1.0f);
                    float& known = near.At(x, y);
                    known = std::min(known, glm::length(from - way * share));
                }
            }
        }
    }
    return near;
}

}  // namespace

Coast Coast::Read(const std::string& atlasText, int2 size) {
    Atlas atlas{{}, size};
    atlas.file.Parse(atlasText.data(), atlasText.size());

    std::vector<Ring> shores = atlas.Rings("land", nullptr);
    atlas.AddLakes(shores);
    const Field land = Inside(shores, size), near = NearLines(shores, size);
    Field far(size, Unknown);
    for (size_t i = 0; i < near.values.size(); i++) {
        if (near.values[i] < 1) far.values[i] = near.values[i];
    }
    far = Spread(std::move(far));

    Coast coast{Field(size), Field(size)};
    for (size_t i = 0; i < land.values.size(); i++) {
        const float away = near.values[i] < Shore ? near.values[i] : std::max(far.values[i], Shore);
        coast.inland.values[i] = land.values[i] != 0 ? away : -away;
    }

    const Field indonesia = Inside(atlas.Rings("countries", Indonesia), size);
    Field toHome(size, Unknown), toOthers(size, Unknown);
    for (size_t i = 0; i < land.values.size(); i++) {
        if (indonesia.values[i] != 0)
            toHome.values[i] = 0;
        else if (coast.inland.values[i] > 1)
            toOthers.values[i] = 0;
    }
    toHome = Spread(std::move(toHome));
    toOthers = Spread(std::move(toOthers));
    for (size_t i = 0; i < land.values.size(); i++)
        coast.atHome.values[i] = toOthers.values[i] - toHome.values[i];
    return coast;
}

float2 LonLat(const Field& map, int x, int y) {
    using namespace Geography;
    return float2(MapLon0, MapLat0) + (float2(x, y) + 0.5f) / float2(map.width, map.height) *
                                          float2(MapLon1 - MapLon0, MapLat1 - MapLat0);
}
