#include "engine/drawing/DetailLevels.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Quality.h"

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

size_t TrianglesOf(const DetailLevels::Level& level) {
    size_t count = 0;
    for (Ref<MeshRenderer> each : level.renderers) {
        if (each && each->Owner().ActiveInScene() && each->GetMesh())
            count += each->GetMesh()->Data().Triangles();
    }
    return count;
}

}  // namespace

struct DetailLevels::View {
    DetailLevels* levels;
    float fills;  // this much of the picture's height
    bool seen;
};

void DetailLevels::ChooseAll(const Camera& camera) {
    // From the middle of a wide picture to its corner, in halves of its height.
    constexpr float Corner = 2.1f;
    const float3 eye = camera.Owner().Position(), forward = camera.Owner().Forward();
    const float slope = std::tan(glm::radians(camera.fieldOfView) / 2);

    // A finer shape may come later, or a part be switched on: some are counted anew each time.
    constexpr size_t Turns = 8;
    static size_t turn = 0;
    turn = (turn + 1) % Turns;

    static std::vector<View> views;
    views.clear();
    size_t number = 0;
    for (DetailLevels* each : All()) {
        const bool itsTurn = ++number % Turns == turn;
        if (each->levels.empty()) continue;
        if (each->size == 0) each->Measure();
        if (itsTurn || each->triangles.empty()) each->Count();
        const float3 to = each->Owner().Position() - eye;
        const float height = 2 * glm::length(to) * slope;
        const float ahead = glm::dot(to, forward), aside = glm::length(to - ahead * forward);
        views.push_back({each, Bias * each->size / std::max(height, camera.nearest),
            ahead > -each->size && aside < std::max(ahead, 0.0f) * slope * Corner + each->size});
    }

    constexpr float Step = 0.85f, Least = 0.1f;
    const auto fits = [&](float share) {
        size_t sum = 0;
        for (const View& view : views) {
            const size_t level = view.levels->LevelFor(view.fills, share);
            if (view.seen && level < view.levels->triangles.size())
                sum += view.levels->triangles[level];
        }
        return sum <= MostTriangles;
    };
    float share = 1;
    while (share > Least && !fits(share))
        share *= Step;
    for (const View& view : views)
        view.levels->Show(view.levels->LevelFor(view.fills, share));
}

void DetailLevels::Measure() {
    size = SizeOf(levels.front());
    ChooseCasters();
}

void DetailLevels::Count() {
    triangles.clear();
    for (const Level& each : levels)
        triangles.push_back(TrianglesOf(each));
}

size_t DetailLevels::LevelFor(float fills, float share) const {
    if (fills < levels.back().leastHeight) return levels.size();
    const bool plain = Quality::Now().plain;
    const auto levelAt = [&](float height) {
        const auto least = [plain](const Level& each) {
            return plain && each.plainHeight > 0 ? each.plainHeight : each.leastHeight;
        };
        size_t level = 0;
        while (level + 1 < levels.size() && height < least(levels[level]))
            ++level;
        return level;
    };
    // However crowded it is, what stands before the eye is never shown as if it were far away.
    return std::min(levelAt(fills * share), levelAt(fills) + 1);
}

void DetailLevels::Show(size_t level) {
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
    const auto coarsest = finestCasts ? std::prev(levels.rend())
                                      : std::find_if(levels.rbegin(), levels.rend(), casts);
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
