#include "engine/drawing/Quality.h"

#include "engine/device/Device.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/scenes/Scenes.h"

namespace {

struct Level {
    Quality quality;
    float detailBias;
    size_t mostTriangles;  // of buses, cars, people and trees together
};
// Smoother edges cost the most, soft shade comes next; shadows carry the look and go last.
const Level Levels[] = {
    {{.smoothEdges = false, .shadows = false, .bloom = false, .plain = true}, 0.8f, 150'000},
    {{}, 1.2f, 300'000},
    {{.antiAliasing = 4, .softShade = true, .mirrors = true}, 1.5f, 600'000},
};
int level = 1;
int details = 0;

}  // namespace

Quality& Quality::Now() {
    static Quality quality;
    return quality;
}

int Quality::Level() {
    return level;
}

int Quality::Details() {
    return details;
}

void Quality::SetLevel(int newLevel) {
    const bool wasPlain = Now().plain;
    level = newLevel;
    Now() = Levels[level].quality;
    // Four samples a pixel would take the processor half a second a frame.
    if (!Device::Now().graphicsCard) {
        Now().antiAliasing = 1;
        Now().softShade = false;
        Now().lean = !Now().plain;
    }
    DetailLevels::Bias = Levels[level].detailBias;
    DetailLevels::MostTriangles = Levels[level].mostTriangles;
    if (Now().plain == wasPlain) return;
    ++details;
    Scenes::Refresh();
}
