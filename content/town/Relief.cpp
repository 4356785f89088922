#include "content/town/Relief.h"

#include "content/nature/Land.h"
#include "content/town/Ground.h"
#include "content/town/Plan.h"
#include "driving/town/streets/Flat.h"

#include <algorithm>

namespace {

constexpr float Cell = 2.5f;  // metres
constexpr int2 Size{int(2 * 1375 / Cell) + 1, int(2 * 1125 / Cell) + 1};
constexpr float Shelf = 11, PlaceReach = 46;  // from the middle of a street, or of a place
constexpr float Steepest = 0.8f;              // of what is cut or filled
constexpr float Free = 1e6f;

struct Spot {
    float2 place;
    float height;
};

// Along all streets, every few metres. Crests and hollows are round.
std::vector<Spot> AlongStreets() {
    constexpr float Step = 4;
    constexpr int Round = 5;  // steps to each side
    std::vector<Spot> spots;
    for (const TownPlan::Street& street : PlanOfMountains().streets) {
        std::vector<Spot> line;
        for (size_t i = 0; i + 1 < street.way.size(); ++i) {
            const float from = street.heights.empty() ? 0 : street.heights[i],
                        to = street.heights.empty() ? 0 : street.heights[i + 1];
            // As SmoothWay divides it.
            const int parts = std::max(
                1, int(std::ceil(glm::distance(street.way[i], street.way[i + 1]) / Step)));
            for (int part = 0; part < parts; ++part)
                line.push_back({{}, Blend(from, to, float(part) / float(parts))});
        }
        line.push_back({{}, street.heights.empty() ? 0 : street.heights.back()});
        const std::vector<float2> way = SmoothWay(street.way, Step);
        const int last = int(line.size()) - 1;
        for (int i = 0; i <= last; ++i) {
            const int reach = std::min({Round, i, last - i});
            float sum = 0;
            for (int k = i - reach; k <= i + reach; ++k)
                sum += line[size_t(k)].height;
            spots.push_back({way[size_t(i)], sum / float(2 * reach + 1)});
        }
    }
    return spots;
}

class Relief {
public:
    Relief() : heights(size_t(Size.x) * Size.y) {
        const std::vector<Spot> streets = AlongStreets();
        std::vector<Spot> level;  // what has a height of its own, and how far that reaches
        std::vector<float> fixed(heights.size(), Free), away(heights.size(), Free);
        // Between two spots the height changes evenly.
        const auto stamp = [&](const Spot& spot, const Spot& next, float reach, float nearer) {
            const float2 along = next.place - spot.place;
            const float square = std::max(glm::dot(along, along), 0.01f);
            const int2 low = CellOf(glm::min(spot.place, next.place) - reach),
                       high = CellOf(glm::max(spot.place, next.place) + reach);
            for (int y = low.y; y <= high.y; ++y) {
                for (int x = low.x; x <= high.x; ++x) {
                    const float2 place = PlaceOf({x, y});
                    const float share = Clamp01(glm::dot(place - spot.place, along) / square);
                    const float off = glm::distance(place, spot.place + along * share);
                    const size_t at = Index({x, y});
                    if (off > reach || off - nearer >= away[at]) continue;
                    away[at] = off - nearer;
                    fixed[at] = Blend(spot.height, next.height, share);
                }
            }
        };
        for (const TownPlan::Place& place : PlanOfMountains().places) {
            const Spot& street = *std::ranges::min_element(
                streets, {}, [&](const Spot& spot) { return glm::distance(spot.place, place.at); });
            const Spot middle{place.at, street.height};
            stamp(middle, middle, PlaceReach, 0);
        }
        for (size_t i = 0; i + 1 < streets.size(); ++i) {
            constexpr float SameStreet = 8;
            if (glm::distance(streets[i].place, streets[i + 1].place) < SameStreet)
                stamp(streets[i], streets[i + 1], Shelf, 1000);  // they count more than places
        }

        Rise(streets);
        Cut(fixed, 1);
        Cut(fixed, -1);
        Smooth();
    }

    float At(float2 place) const {
        const float2 at = glm::clamp((place + TownReach) / Cell, float2(0), float2(Size) - 1.001f);
        const int2 cell(at);
        const float2 in = at - float2(cell);
        const auto of = [&](int x, int y) { return heights[Index(cell + int2(x, y))]; };
        return Blend(Blend(of(0, 0), of(1, 0), in.x), Blend(of(0, 1), of(1, 1), in.x), in.y);
    }

private:
    static size_t Index(int2 cell) { return size_t(cell.y) * Size.x + size_t(cell.x); }
    static int2 CellOf(float2 place) {
        return glm::clamp(int2((place + TownReach) / Cell), int2(0), Size - 1);
    }
    static float2 PlaceOf(int2 cell) { return float2(cell) * Cell - TownReach; }

    // The mountain itself: through the heights of all streets around, and wild where none is near.
    void Rise(const std::vector<Spot>& streets) {
        constexpr int Coarse = 8, Few = 6;
        constexpr float Even = 45;  // metres
        constexpr float WildFrom = 8, WildTo = 130, Hill = 190;
        const int2 size = (Size - 1) / Coarse + 2;
        std::vector<float> coarse(size_t(size.x) * size.y);
        for (int y = 0; y < size.y; ++y) {
            for (int x = 0; x < size.x; ++x) {
                const float2 place = PlaceOf(int2(x, y) * Coarse);
                float sum = 0, weights = 0, nearest = Free;
                for (size_t i = 0; i < streets.size(); i += Few) {
                    // A slope goes on across a street, which is cut into it later.
                    const float off = glm::distance(place, streets[i].place),
                                soft = std::hypot(off, Even);
                    const float weight = 1 / (soft * soft * soft);
                    nearest = std::min(nearest, off);
                    sum += weight * streets[i].height;
                    weights += weight;
                }
                const float wild = SmoothStep(WildFrom, WildTo, nearest) *
                                   SmoothStep(50, 300, FromRiver(place));
                coarse[size_t(y) * size.x + x] = sum / weights *
                                                     SmoothStep(20, 90, FromRiver(place)) +
                                                 wild * (14 + 125 * Hills(place / Hill));
            }
        }
        for (int y = 0; y < Size.y; ++y) {
            for (int x = 0; x < Size.x; ++x) {
                const int2 cell = int2(x, y) / Coarse;
                const float2 in = float2(int2(x, y) % Coarse) / float(Coarse);
                const auto of = [&](int right, int up) {
                    return coarse[size_t(cell.y + up) * size.x + size_t(cell.x + right)];
                };
                heights[Index({x, y})] = std::max(0.0f,
                    Blend(Blend(of(0, 0), of(1, 0), in.x), Blend(of(0, 1), of(1, 1), in.x), in.y));
            }
        }
    }

    // No higher over what is fixed than a slope allows (1), or no lower (-1). That spreads from
    // cell to cell, once forth and once back.
    void Cut(const std::vector<float>& fixed, float way) {
        std::vector<float> most(fixed);
        for (float& each : most)
            each = each == Free ? Free : each * way;
        const auto spread = [&](int2 cell, int2 step) {
            const int2 other = cell + step;
            if (glm::any(glm::lessThan(other, int2(0))) ||
                glm::any(glm::greaterThanEqual(other, Size)))
                return;
            const float rise = Steepest * Cell * glm::length(float2(step));
            most[Index(cell)] = std::min(most[Index(cell)], most[Index(other)] + rise);
        };
        for (int y = 0; y < Size.y; ++y) {
            for (int x = 0; x < Size.x; ++x) {
                for (const int2 step : {int2(-1, 0), int2(-1, -1), int2(0, -1), int2(1, -1)})
                    spread({x, y}, step);
            }
            for (int x = Size.x; x-- > 0;)
                spread({x, y}, {1, 0});
        }
        for (int y = Size.y; y-- > 0;) {
            for (int x = Size.x; x-- > 0;) {
                for (const int2 step : {int2(1, 0), int2(1, 1), int2(0, 1), int2(-1, 1)})
                    spread({x, y}, step);
            }
            for (int x = 0; x < Size.x; ++x)
                spread({x, y}, {-1, 0});
        }
        for (size_t i = 0; i < heights.size(); ++i)
            heights[i] = way * std::min(way * heights[i], most[i]);
    }

    void Smooth() {
        const std::vector<float> before = heights;
        for (int y = 1; y + 1 < Size.y; ++y) {
            for (int x = 1; x + 1 < Size.x; ++x) {
                const auto of = [&](int right, int up) {
                    return before[Index({x + right, y + up})];
                };
                heights[Index({x, y})] = of(0, 0) / 4 +
                                         (of(1, 0) + of(-1, 0) + of(0, 1) + of(0, -1)) / 8 +
                                         (of(1, 1) + of(-1, 1) + of(1, -1) + of(-1, -1)) / 16;
            }
        }
    }

    std::vector<float> heights;
};

}  // namespace

float MountainHeight(float2 place) {
    static const Relief relief;
    const float2 inside = glm::clamp(place, -TownReach, TownReach);
    const float away = glm::distance(place, inside);
    if (away == 0) return relief.At(place);
    // Beyond, still higher ones. The river comes and goes between them.
    const float far = SmoothStep(0, 1500, away) * (300 + 420 * Hills(place / 700.0f)) *
                      SmoothStep(60, 520, FromRiver(place));
    return Blend(relief.At(inside), 0.0f, SmoothStep(0, 900, away)) + std::max(far, 0.0f);
}
