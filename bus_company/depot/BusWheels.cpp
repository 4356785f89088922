#include "bus_company/depot/BusWheels.h"

#include "engine/base/Text.h"
#include "engine/drawing/MeshRenderer.h"

#include <set>

namespace {

constexpr float Radius = 0.5f;  // metres

bool IsWheel(const Object& part) {
    const std::string name = Lower(part.name);
    return name.find("wheel") != name.npos && part.Get<MeshRenderer>();
}

}  // namespace

void BusWheels::OnCreate() {
    std::set<const Object*> turning;
    for (MeshRenderer* renderer : Owner().AllBelow<MeshRenderer>(Find::All)) {
        Object& part = renderer->Owner();
        // What sits on a wheel turns with it.
        bool onWheel = false;
        for (const Object* above = part.Parent(); above; above = above->Parent())
            onWheel = onWheel || turning.contains(above);
        if (onWheel || !IsWheel(part)) continue;
        turning.insert(&part);
        wheels.push_back({part, part.LocalRotation(), Owner().ToLocal(part.Position()).z > 0});
    }
}

void BusWheels::Roll(float metres, float steering) {
    if (metres == 0) return;
    rolled = std::fmod(rolled + glm::degrees(metres / Radius), 360.0f);
    for (const Wheel& wheel : wheels) {
        const quat turn = Euler(0, wheel.front ? steering : 0) * Euler(rolled, 0);
        if (wheel.object) wheel.object->SetLocalRotation(turn * wheel.rest);
    }
}
