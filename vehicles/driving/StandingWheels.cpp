#include "vehicles/driving/StandingWheels.h"

#include "engine/objects/Object.h"

void StandingWheels::OnCreate() {
    place = Owner().Position();
    turn = Owner().Rotation();
    for (Object* child : Owner().Children()) {
        if (child->name.starts_with("Hub"))
            hubs.push_back({child, child->LocalPosition(), child->name.starts_with("HubF")});
        if (child->name == "BlobShadow" || child->name == "TC_FakeLamps")
            onGround.push_back({child, child->Position(), child->Rotation()});
    }
}

void StandingWheels::SetStance(const Chassis::Stance& front, const Chassis::Stance& rear) {
    float2 frontAxle{0}, rearAxle{0};  // where along the vehicle, and how many wheels
    for (const Hub& hub : hubs) {
        const Chassis::Stance& stance = hub.front ? front : rear;
        const float side = hub.place.x > 0 ? 1 : -1;
        hub.object->SetLocalPosition(hub.place + float3(side * stance.out, stance.up, 0));
        hub.object->SetLocalRotation(Euler(0, 0, side * stance.camber));
        (hub.front ? frontAxle : rearAxle) += float2(hub.place.z, 1);
    }
    if (frontAxle.y == 0 || rearAxle.y == 0) return;
    const float ahead = frontAxle.x / frontAxle.y, behind = rearAxle.x / rearAxle.y;
    const float slope = (rear.up - front.up) / (ahead - behind);
    Owner().SetPose(
        place + turn * float3(0, -front.up - slope * ahead, 0), turn * LookAlong({0, slope, 1}));
    for (const Shade& shade : onGround)
        shade.object->SetPose(shade.place, shade.turn);
}
