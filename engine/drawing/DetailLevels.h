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
        float plainHeight = 0;  // the same on the lowest tier, where it differs
    };
    std::vector<Level> levels;  // the finest first; below the last one nothing is shown
    bool finestCasts = false;   // shadows, for who sits inside: the sun comes through the windows
    static inline float Bias = 1;  // larger keeps the finer levels longer

    // What they may show together. A crowded view makes all of them coarser; none vanishes for it.
    static inline size_t MostTriangles = SIZE_MAX;

    // For the picture of that camera.
    static void ChooseAll(const class Camera& camera);

private:
    struct View;
    void Measure();
    void Count();
    size_t LevelFor(float fills, float share) const;
    void Show(size_t level);
    static void Use(const Level& level, bool on);
    void ChooseCasters();  // of the kept shadows

    size_t shown = SIZE_MAX;
    float size = 0;                 // of the finest level, in metres
    std::vector<size_t> triangles;  // of each level
};
