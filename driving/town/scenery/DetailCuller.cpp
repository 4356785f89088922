/*
 * Hides small pieces of scenery beyond a distance that depends on their kind. The list is built
 * once, in the first frame that has a camera, and then compared with the eye twice a second.
 * Centres are not measured again, so what is listed has to stand still.
 */
#include "driving/town/scenery/DetailCuller.h"

#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"

void DetailCuller::Build() {
    constexpr float LeastRadius = 0.5f;
    built = true;
    if (!contentRoot) contentRoot = FindObject("Content");
    if (!contentRoot) return;
    for (const Rule& rule : rules) {
        for (const Object* group : contentRoot->Children()) {
            for (const Object* chunk : group->Children()) {
                for (const Object* piece : chunk->Children()) {
                    if (!piece->name.starts_with(rule.prefix)) continue;
                    for (MeshRenderer* each : piece->AllBelow<MeshRenderer>(Find::All)) {
                        // What is hidden already stays out of the list, as Apply would show it.
                        if (!each->Visible()) continue;
                        const Bounds box = each->WorldBox();
                        // The rule counts to the edge but Apply measures to the centre, so half
                        // the diagonal is added: a tree of 10 m from corner to corner is seen up
                        // to 225 m.
                        const float radius = std::max(glm::length(box.Size()) / 2, LeastRadius);
                        details.push_back({*each, box.Centre(), rule.distance + radius});
                    }
                }
            }
        }
    }
    Apply();
}

void DetailCuller::Apply() {
    sinceApplied = 0;
    const Camera* eye = Camera::Main();
    for (const Detail& each : details) {
        if (!each.renderer) continue;
        each.renderer->SetVisible(
            !eye || glm::distance(eye->Owner().Position(), each.centre) <= each.reach);
    }
}

void DetailCuller::OnEnable() {
    // Switching off has shown everything, so what is far is hidden again at once.
    if (built) Apply();
}

// Often enough that nobody sees it: at 90 km/h one comes 12 m nearer.
void DetailCuller::OnFrame(float dt) {
    constexpr float Interval = 0.5f;
    if (!built) {
        if (Camera::Main()) Build();
        return;
    }
    sinceApplied += dt;
    if (sinceApplied >= Interval) Apply();
}

// While it is off all is drawn.
void DetailCuller::OnDisable() {
    for (const Detail& each : details) {
        if (each.renderer) each.renderer->SetVisible(true);
    }
}
