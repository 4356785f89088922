#include "people/OnSeat.h"

void OnSeat::Take(Object& vehicle, float3 hips) {
    Object& figure = Owner();
    figure.SetParent(&vehicle, Pose::KeepLocal);
    figure.SetScale(float3(1));  // whatever the vehicle's is
    figure.SetLocalRotation(quat(1, 0, 0, 0));
    figure.SetLocalPosition(hips);
    seat = hips;
    settling = PosesToSettle;
}

void OnSeat::OnPose() {
    const Object* vehicle = Owner().Parent();
    if (settling == 0 || !vehicle) return;
    settling--;
    const float3 hips(Get<Animator>()->Place(Bone::Hips)[3]);
    Owner().SetPosition(Owner().Position() + vehicle->ToWorld(seat) - hips);
}
