#include "engine/drawing/Quality.h"

#include "engine/drawing/DetailLevels.h"

#include <algorithm>
#include <filesystem>

namespace {

struct Level {
    Quality quality;
    float detailBias;
};
// Smoother edges cost the most, soft shade comes next; shadows carry the look and go last.
const Level Levels[] = {
    {{.smoothEdges = false, .shadows = false, .bloom = false, .plain = true}, 0.8f},
    {{}, 1.2f},
    {{.antiAliasing = 4, .softShade = true}, 1.5f},
};
int level = 1;

// Without one the processor draws, and four samples a pixel would take it half a second a frame.
bool HasGraphicsCard() {
    constexpr const char* Devices[] = {"/dev/dri/renderD128", "/dev/nvidia0"};
    static const bool has = std::ranges::any_of(
        Devices, [](const char* device) { return std::filesystem::exists(device); });
    return has;
}

}  // namespace

Quality& Quality::Now() {
    static Quality quality;
    return quality;
}

int Quality::Level() {
    return level;
}

void Quality::SetLevel(int newLevel) {
    level = newLevel;
    Now() = Levels[level].quality;
    if (!HasGraphicsCard()) {
        Now().antiAliasing = 1;
        Now().softShade = false;
    }
    DetailLevels::Bias = Levels[level].detailBias;
}
