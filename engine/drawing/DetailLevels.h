#pragma once

#include "engine/drawing/Listed.h"
#include "engine/drawing/MeshRenderer.h"

// Chooses among lists of renderers by how much of the screen's height the object fills. The
// renderers' own switches count as well.
class DetailLevels : public Listed<DetailLevels> {
public:
    struct Level {
        float leastHeight;  // 0.22: shown while it fills at least 22 % of the height
        std::vector<Ref<MeshRenderer>> renderers;
    };
    std::vector<Level> levels;     // the finest first; below the last one nothing is shown
    static inline float Bias = 1;  // larger keeps the finer levels longer

    // For the picture of that camera.
    void Choose(const class Camera& camera);

private:
    static void Use(const Level& level, bool on);
    void ChooseCasters();  // of the shadows that the lowest tier keeps

    size_t shown = SIZE_MAX;
    float size = 0;  // of the finest level, in metres
};
