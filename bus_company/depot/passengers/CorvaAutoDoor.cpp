/*
 * Slides two door leaves apart while somebody is near and back together afterwards. A look around
 * every 0.2 seconds refills the hold time, which runs down in between, and the share by which the
 * door is open follows it. The hold must outlast the time between two looks, or the door would
 * start to close on people standing there.
 */
#include "bus_company/depot/passengers/CorvaAutoDoor.h"

#include "bus_company/depot/passengers/Pedestrian.h"
#include "engine/drawing/Camera.h"

void CorvaAutoDoor::OnStart() {
    if (leafA) closedA = leafA->LocalPosition();
    if (leafB) closedB = leafB->LocalPosition();
}

void CorvaAutoDoor::OnFrame(float dt) {
    constexpr float LookEvery = 0.2f;
    hold -= dt;
    if ((toNextLook -= dt) <= 0) {
        toNextLook = LookEvery;
        if (SomeoneNear()) hold = holdOpen;
    }
    const float before = open;
    open = MoveTowards(open, hold > 0 ? 1 : 0, openSpeed * dt);
    // A door at rest leaves its leaves alone.
    if (open == before) return;
    if (leafA) leafA->SetLocalPosition(closedA + slideA * SmoothStep(open));
    if (leafB) leafB->SetLocalPosition(closedB + slideB * SmoothStep(open));
}

bool CorvaAutoDoor::SomeoneNear() const {
    constexpr float EyeHeight = 2.2f;  // the camera over the yard is higher
    const float3 door = Owner().Position();
    const auto near = [&](float3 place) {
        return std::hypot(place.x - door.x, place.z - door.z) < radius;
    };
    const Camera* camera = Camera::Main();
    if (camera && camera->Owner().Position().y < door.y + EyeHeight &&
        near(camera->Owner().Position())) {
        return true;
    }
    return std::ranges::any_of(
        Pedestrian::All(), [&](const Pedestrian* each) { return near(each->Owner().Position()); });
}
