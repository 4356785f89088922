#include "content/town/NearCells.h"

#include "content/town/houses/Signs.h"
#include "engine/base/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/OwnMesh.h"
#include "engine/drawing/Quality.h"
#include "engine/sequences/Background.h"
#include "engine/sequences/Waits.h"

void NearCells::OnFrame(float dt) {
    constexpr float Interval = 0.2f;
    constexpr float Needed = 95, Soon = 210, Behind = 290;  // metres
    constexpr int MostJobs = 3;
    const Camera* camera = Camera::Main();
    sinceLook += dt;
    if (!camera || sinceLook < Interval) return;
    sinceLook = 0;
    const float3 eye = camera->Owner().Position();
    for (Entry& each : cells) {
        const float away = glm::distance(eye, each.cell.Middle());
        const bool fits = each.there && each.details == Quality::Details();
        if (each.there ? fits && away < Behind : away > Soon) continue;
        if (each.there && away > Behind)
            Forget(each);
        else if (!each.there && away < Needed)
            Show(each, MakeNear(each.cell));  // after a leap nobody has made it beforehand
        else if (!each.making && jobs < MostJobs)
            Start(Make(each));
    }
}

Routine NearCells::Make(Entry& entry) {
    entry.making = true;
    ++jobs;
    const int details = Quality::Details();
    std::vector<MeshData> made = co_await Background<std::vector<MeshData>>(
        [cell = entry.cell] { return MakeNear(cell); });
    // What comes new to the graphics card takes time: one cell a frame.
    while (shownIn == Clock::FrameNumber())
        co_await NextFrame();
    shownIn = Clock::FrameNumber();
    entry.making = false;
    --jobs;
    if (entry.there && entry.details == Quality::Details()) co_return;  // made after a leap
    if (entry.there) Forget(entry);
    Show(entry, std::move(made));
    entry.details = details;
}

void NearCells::Show(Entry& entry, std::vector<MeshData> made) {
    // Of the picture's height, for a full cell.
    constexpr float Here = 1.2f, PlainHere = 0.7f, NearTo = 0.62f;
    entry.there = true;
    entry.details = Quality::Details();
    const std::vector<Ref<Material>> materials[] = {
        {Material::Shared("solid", "Solid"), Material::Shared("leaf", "Leaves"),
            Material::Shared("sign", SignsMaterial)},
        {Material::Shared("ground", "Floors", 2500)}};
    auto* levels = entry.root->Get<DetailLevels>();
    const DetailLevels::Level far = levels->levels.back();
    DetailLevels::Level near{NearTo, {}};
    for (size_t part = 0; part < made.size(); ++part) {
        if (made[part].indices.empty()) continue;
        Object& object = entry.root->Add("Near");
        auto& renderer = object.Add<MeshRenderer>(
            MakeOwnMesh(object, std::move(made[part])), materials[part]);
        renderer.SetShadows(part == Cell::Built, true);
        near.renderers.emplace_back(renderer);
        entry.near.emplace_back(object);
    }
    if (near.renderers.empty()) return;
    // Where only a few trees stand they are no smaller for that.
    Bounds all = near.renderers.front()->WorldBox();
    for (const Ref<MeshRenderer>& each : near.renderers)
        all.Include(each->WorldBox());
    const float full = std::min(std::max(all.Size().x, all.Size().z) / CellSize, 1.0f);
    near.leastHeight *= full;
    // A new one, as it measures them only once. In a crowd of cars everything is shown one level
    // coarser, but never houses within some twenty metres, where the cell's middle may be seventy
    // away.
    entry.root->Remove(*levels);
    entry.root->Add<DetailLevels>().levels = {
        {Here * full, near.renderers, PlainHere * full}, near, far};
}

void NearCells::Forget(Entry& entry) {
    entry.there = false;
    if (entry.near.empty()) return;
    auto* levels = entry.root->Get<DetailLevels>();
    const DetailLevels::Level far = levels->levels.back();
    entry.root->Remove(*levels);
    entry.root->Add<DetailLevels>().levels = {far};
    for (const Ref<Object>& each : entry.near)
        each->DestroyNow();
    entry.near.clear();
}
