#include "engine/drawing/DetailLevels.h"

#include "engine/drawing/Camera.h"

#include <algorithm>
#include <cmath>

namespace {

float SizeOf(const DetailLevels::Level& level) {
    std::optional<Bounds> all;
    for (Ref<MeshRenderer> each : level.renderers) {
        if (!each) continue;
        const Bounds box = each->WorldBox();
        if (all)
            all->Include(box);
        else
            all = box;
    }
    return all ? std::max({all->Size().x, all->Size().y, all->Size().z}) : 0;
}

}  // namespace

void DetailLevels::Choose(const Camera& camera) {
    if (levels.empty()) return;
    if (size == 0) {
        size = SizeOf(levels.front());
        ChooseCasters();
    }

    const float distance = glm::distance(camera.Owner().Position(), Owner().Position());
    const float pictureHeight = 2 * distance * std::tan(glm::radians(camera.fieldOfView) / 2);
    const float fills = Bias * size / std::max(pictureHeight, camera.nearest);

    size_t level = 0;
    while (level < levels.size() && fills < levels[level].leastHeight)
        ++level;
    if (level == shown) return;
    shown = level;

    // A renderer may belong to several levels.
    for (const Level& each : levels)
        Use(each, false);
    if (level < levels.size()) Use(levels[level], true);
}

void DetailLevels::ChooseCasters() {
    const auto casts = [](const Level& level) {
        return std::ranges::any_of(
            level.renderers, [](Ref<MeshRenderer> each) { return each && each->CastsShadow(); });
    };
    const auto coarsest = std::find_if(levels.rbegin(), levels.rend(), casts);
    for (const Level& level : levels) {
        for (Ref<MeshRenderer> each : level.renderers) {
            if (each) each->caster = MeshRenderer::Caster::Never;
        }
    }
    if (coarsest == levels.rend()) return;
    for (Ref<MeshRenderer> each : coarsest->renderers) {
        if (!each) continue;
        each->caster = MeshRenderer::Caster::Always;
        each->Changed();
    }
}

void DetailLevels::Use(const Level& level, bool on) {
    for (Ref<MeshRenderer> each : level.renderers) {
        if (each) each->SetInUse(on);
    }
}
