#include "vehicles/driving/VehicleView.h"

#include "engine/animation/OwnEyes.h"
#include "engine/physics/Vehicle.h"
#include "vehicles/driving/DriveCamera.h"

void VehicleView::OnStart() {
    if (!steeringWheel) steeringWheel = Owner().Below("Steer");
    if (!steeringWheel) return;
    built = EulerOf(steeringWheel->LocalRotation());
    turned = AngleBetween(0, built.z);
}

void VehicleView::OnFrame(float dt) {
    const auto* vehicle = Get<Vehicle>();
    if (!steeringWheel || !vehicle) return;
    const float most = vehicle->MostSteerAngle();
    const float target = most > 0 ? degreesOfRotation * -0.5f * vehicle->SteerAngle() / most : 0;
    turned = Blend(turned, target, steeringSmooth * dt);
    steeringWheel->SetLocalRotation(Euler(built.x, built.y, turned));
}

// Whoever has got out meanwhile is seen whole again.
void VehicleView::OnLate(float) {
    const bool inside = eye && eye->Working() && eye->mode == DriveCamera::Mode::Driver;
    OwnEyes* sight = inside && Driver ? &Driver->GetOrAdd<OwnEyes>() : nullptr;
    if (looksThrough && looksThrough.Get() != sight) looksThrough->Close();
    if (sight) sight->Open();
    looksThrough = sight;
}
