#include "tools/world_map/RoadShapes.h"

#include "bus_company/sim/tables/Geography.h"
#include "tools/roads/Roads.h"

#include <map>
#include <queue>

namespace {

using Line = std::vector<float2>;  // in squares

float2 OnMap(const Geography::City& city, const Field& map) {
    return city.place * float2(map.width, map.height);
}

class Surveyor {
public:
    Surveyor(const Coast& coast, const Field& heights)
        : coast(coast), heights(heights), built({heights.width, heights.height}) {}

    Line Survey(float2 from, float2 to, bool ferry) {
        Line way = Cheapest(Ashore(from), Ashore(to), ferry);
        if (!ferry) {
            for (const float2 point : way)
                built.At(int(point.x), int(point.y)) = 1;
        }
        if (way.size() < 2) return {from, to};
        way.front() = from;
        way.back() = to;
        Straighten(way);
        return Thin(way);
    }

private:
    // Some towns lie a little off the coarse coast.
    int2 Ashore(float2 town) const {
        const int2 at{town};
        int2 best = at;
        float nearest = 1e9f;
        for (int y = -9; y <= 9; y++) {
            for (int x = -9; x <= 9; x++) {
                if (coast.inland.Near(at.x + x, at.y + y) < 0.7f) continue;
                const float away = glm::length(float2(x, y));
                if (away >= nearest) continue;
                nearest = away;
                best = at + int2(x, y);
            }
        }
        return best;
    }

    // What a square of the way costs, beside its length.
    float Cost(int2 from, int2 to, bool ferry) const {
        constexpr float Bridge = 14, Harbour = 4, Waterside = 1.3f, Slope = 9, Highland = 1800,
                        Joined = 0.62f;
        constexpr float SquareMetres = 850;

        const float inland = coast.inland.At(to.x, to.y);
        if (ferry) return inland > 0 ? Harbour : inland > -2 ? 1.5f : 1;
        if (inland <= 0) return Bridge;
        const float there = heights.At(to.x, to.y),
                    climb = std::abs(there - heights.At(from.x, from.y));
        float cost = 1 + Slope * climb / SquareMetres + there / Highland;
        if (inland < 1.5f) cost *= Waterside;
        // New roads turn into old ones, and so a network grows.
        return built.At(to.x, to.y) != 0 ? cost * Joined : cost;
    }

    Line Cheapest(int2 from, int2 to, bool ferry) const {
        const int room = 24 + int(0.5f * glm::distance(float2(from), float2(to)));
        const int2 low = glm::max(glm::min(from, to) - room, int2(0));
        const int2 high = glm::min(
            glm::max(from, to) + room, int2(heights.width, heights.height) - 1);
        const int2 size = high - low + 1;
        auto index = [&](int2 at) { return (at.y - low.y) * size.x + at.x - low.x; };

        std::vector<float> paid(size_t(size.x) * size.y, 1e9f);
        std::vector<int8_t> came(paid.size(), -1);
        static constexpr int2 Steps[] = {
            {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}};
        struct Open {
            float guess;
            int2 at;
            bool operator<(const Open& other) const { return guess > other.guess; }
        };
        std::priority_queue<Open> open;
        paid[index(from)] = 0;
        open.push({0, from});
        while (!open.empty()) {
            const int2 at = open.top().at;
            open.pop();
            if (at == to) break;
            const float here = paid[index(at)];
            for (int8_t step = 0; step < 8; step++) {
                const int2 next = at + Steps[step];
                if (glm::any(glm::lessThan(next, low)) || glm::any(glm::greaterThan(next, high)))
                    continue;
                const float there = here + Cost(at, next, ferry) * (step % 2 ? 1.4142f : 1);
                if (there >= paid[index(next)]) continue;
                paid[index(next)] = there;
                came[index(next)] = step;
                open.push({there + 0.62f * glm::distance(float2(next), float2(to)), next});
            }
        }
        Line way;
        for (int2 at = to; at != from; at -= Steps[came[index(at)]]) {
            way.push_back(float2(at) + 0.5f);
            if (came[index(at)] < 0) return {};
        }
        way.push_back(float2(from) + 0.5f);
        std::ranges::reverse(way);
        return way;
    }

    // Takes the squares' corners out of it, but not a road into the sea.
    void Straighten(Line& way) const {
        for (int round = 0; round < 10; round++) {
            for (size_t i = 1; i + 1 < way.size(); i++) {
                const float2 better = (way[i - 1] + way[i] * 2.0f + way[i + 1]) / 4.0f;
                const float was = coast.inland.Near(int(way[i].x), int(way[i].y));
                const float is = coast.inland.Near(int(better.x), int(better.y));
                if (is > 0.9f || is >= was || was <= 0) way[i] = better;
            }
        }
    }

    // Keeps the points that bend it by more than a fifth of a square.
    static Line Thin(const Line& way) {
        constexpr float Bend = 0.2f;
        std::vector<bool> kept(way.size());
        kept.front() = kept.back() = true;
        std::vector<std::pair<size_t, size_t>> open{{0, way.size() - 1}};
        while (!open.empty()) {
            const auto [first, last] = open.back();
            open.pop_back();
            const float2 along = way[last] - way[first];
            size_t farthest = 0;
            float most = Bend;
            for (size_t i = first + 1; i < last; i++) {
                const float2 from = way[i] - way[first];
                const float share = std::clamp(
                    glm::dot(from, along) / std::max(glm::dot(along, along), 1e-6f), 0.0f, 1.0f);
                const float away = glm::length(from - along * share);
                if (away <= most) continue;
                most = away;
                farthest = i;
            }
            if (!farthest) continue;
            kept[farthest] = true;
            open.push_back({first, farthest});
            open.push_back({farthest, last});
        }
        Line thin;
        for (size_t i = 0; i < way.size(); i++) {
            if (kept[i]) thin.push_back(way[i]);
        }
        return thin;
    }

    const Coast& coast;
    const Field& heights;
    Field built;
};

}  // namespace

std::string MakeRoadShapes(const Coast& coast, const Field& heights) {
    using namespace Geography;
    Surveyor surveyor(coast, heights);
    std::map<std::string, Line> shapes;
    for (const Stretch& stretch : AllStretches()) {
        // A shape runs from the town that comes first in the alphabet.
        const auto [first, last] = std::minmax(stretch.from, stretch.to);
        Line& line = shapes[first + "|" + last];
        if (line.empty())
            line = surveyor.Survey(
                OnMap(*CityNamed(first), heights), OnMap(*CityNamed(last), heights), stretch.ferry);
    }

    std::string text = "{";
    for (const auto& [name, line] : shapes) {
        text += (text.size() > 1 ? ",\n\"" : "\"") + name + "\":[";
        for (const float2 point : line) {
            const float2 lonLat = float2(MapLon0, MapLat0) +
                                  point / float2(heights.width, heights.height) *
                                      float2(MapLon1 - MapLon0, MapLat1 - MapLat0);
            char written[32];
            std::snprintf(written, sizeof written, "%s[%.3f,%.3f]", text.back() == '[' ? "" : ",",
                lonLat.x, lonLat.y);
            text += written;
        }
        text += "]";
    }
    return text + "}\n";
}
