#include "tools/world_map/Field.h"

#include <span>
#include <thread>

namespace {

// Puts into each place how low the parabolas are there that stand on all places of the row.
void LowerBorder(std::span<float> row) {
    const std::vector<float> foot(row.begin(), row.end());
    std::vector<int> standing(row.size());
    std::vector<float> from(row.size());  // where each begins to be the lowest
    int last = -1;
    for (int q = 0; q < int(row.size()); q++) {
        float start = -1e9f;
        for (; last >= 0; last--) {
            const int p = standing[last];
            start = (foot[q] - foot[p] + float(q - p) * float(q + p)) / (2.0f * float(q - p));
            if (start > from[last]) break;
        }
        standing[++last] = q;
        from[last] = last > 0 ? start : -1e9f;
    }
    for (int q = int(row.size()) - 1; q >= 0; q--) {
        while (from[last] > float(q))
            last--;
        const float away = float(q - standing[last]);
        row[q] = away * away + foot[standing[last]];
    }
}

float RandomAt(int x, int y) {
    uint32_t mixed = uint32_t(x) * 0x9E3779B1u ^ uint32_t(y) * 0x85EBCA77u;
    mixed = (mixed ^ mixed >> 15) * 0x2C1B3C6Du;
    mixed = (mixed ^ mixed >> 12) * 0x297A2D39u;
    return float(mixed >> 8) / float(1 << 23) - 1;
}

float Bumps(float2 place) {
    const float2 cell = glm::floor(place), in = place - cell, soft = in * in * (3.0f - 2.0f * in);
    const int x = int(cell.x), y = int(cell.y);
    return glm::mix(glm::mix(RandomAt(x, y), RandomAt(x + 1, y), soft.x),
        glm::mix(RandomAt(x, y + 1), RandomAt(x + 1, y + 1), soft.x), soft.y);
}

}  // namespace

void Share(int count, const std::function<void(int)>& work) {
    const int workers = std::max(1, int(std::thread::hardware_concurrency()));
    std::vector<std::jthread> threads;
    for (int worker = 0; worker < workers; worker++) {
        threads.emplace_back([&, worker] {
            for (int i = worker; i < count; i += workers)
                work(i);
        });
    }
}

void ForAll(const Field& field, const std::function<void(int x, int y)>& visit) {
    Share(field.height, [&](int y) {
        for (int x = 0; x < field.width; x++)
            visit(x, y);
    });
}

Field Spread(Field away) {
    // Up and down first, row after row; then along each row.
    for (int y = 1; y < away.height; y++) {
        for (int x = 0; x < away.width; x++)
            away.At(x, y) = std::min(away.At(x, y), away.At(x, y - 1) + 1);
    }
    for (int y = away.height - 2; y >= 0; y--) {
        for (int x = 0; x < away.width; x++)
            away.At(x, y) = std::min(away.At(x, y), away.At(x, y + 1) + 1);
    }
    Share(away.height, [&](int y) {
        const std::span row(&away.At(0, y), size_t(away.width));
        for (float& value : row)
            value *= value;
        LowerBorder(row);
        for (float& value : row)
            value = std::sqrt(value);
    });
    return away;
}

float Hills(float2 place, float size, int octaves) {
    float sum = 0, weight = 1, all = 0;
    for (place /= size; octaves > 0; octaves--) {
        sum += weight * Bumps(place);
        all += weight;
        weight /= 2;
        place = float2(place.x * 1.6f - place.y * 1.2f, place.x * 1.2f + place.y * 1.6f) + 17.3f;
    }
    return sum / all;
}
