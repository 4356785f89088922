#include "vehicles/driving/VehicleMud.h"

#include "engine/physics/Vehicle.h"
#include "places/weather/DropPictures.h"

void VehicleMud::OnStart() {
    for (const Ref<Wheel>& wheel : Get<Vehicle>()->Wheels()) {
        Object& place = Owner().Add("Mud");
        place.SetLocalPosition(wheel->Owner().LocalPosition() + float3(0, -0.3f, -0.35f));
        auto& lumps = place.Add<Particles>(Smoke(), 60);
        lumps.turned = true;
        lumps.velocity = {{-0.7f, 1.2f, -3.5f}, {0.7f, 3.4f, -1}};
        lumps.life = {0.5f, 0.9f};
        lumps.size = {0.12f, 0.4f};
        lumps.turn = {0, 360};
        lumps.colour = {0.2f, 0.14f, 0.08f, 0.95f};
        lumps.pull = Particles::Gravity;
        mud.push_back(lumps);
    }
}

void VehicleMud::OnFrame(float) {
    constexpr float PerSecond = 55, SpeedUnit = 3.2f;  // of the threshold, for 1 m/s
    const Vehicle& vehicle = *Get<Vehicle>();
    const bool fast = std::abs(vehicle.Speed()) * SpeedUnit > SpeedThreshold;
    for (size_t i = 0; i < mud.size(); ++i) {
        const Object* ground = vehicle.Wheels()[i]->Ground();
        mud[i]->perSecond = fast && ground && ground->tag == "Mud" ? PerSecond : 0;
    }
}
