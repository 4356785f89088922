#include "vehicles/driving/VehicleExhaust.h"

#include "engine/physics/BoxCollider.h"
#include "engine/physics/Vehicle.h"
#include "places/weather/DropPictures.h"

void VehicleExhaust::OnCreate() {
    constexpr float3 FromTail{0.75f, 0.42f, 0.1f};  // the pipe ends low on the right
    const auto* hull = Get<BoxCollider>();
    const float tail = hull ? hull->centre.z - hull->size.z / 2 : -6;
    Object& pipe = Owner().Add("Exhaust");
    pipe.SetLocalPosition(FromTail + float3(0, 0, tail));
    smoke = pipe.Add<Particles>(Smoke(), 90);
    smoke->turned = true;
    smoke->velocity = {{-0.2f, 0.1f, -1.8f}, {0.3f, 0.5f, -0.9f}};
    smoke->life = {1.2f, 2.4f};
    smoke->size = {1.5f, 2.4f};
    smoke->turn = {0, 360};
    smoke->colour = {0.24f, 0.235f, 0.23f, 0.26f};
    smoke->pull = Particles::Gravity * -0.05f;
    smoke->drag = 0.8f;
    smoke->spin = 30;
    smoke->sway = 0.4f;
    smoke->moments = {{{0, 0.35f, {1, 1, 1, 0}}, {0.12f, 0.5f, {1, 1, 1, 1}},
        {0.5f, 0.8f, {1.1f, 1.1f, 1.1f, 0.5f}}, {1, 1.2f, {1.2f, 1.2f, 1.2f, 0}}}};
    smoke->onBirth = [this](Particle& puff) {
        constexpr float TakesAlong = 0.4f;
        puff.velocity += Get<Vehicle>()->Body().Velocity() * TakesAlong;
    };
}

void VehicleExhaust::OnFrame(float dt) {
    constexpr float Pressed = 0.05f;
    const Vehicle& vehicle = *Get<Vehicle>();
    shiftLeft = std::max(shiftLeft - dt, 0.0f);
    if (lastGear >= 1 && vehicle.Gear() > lastGear) shiftLeft = shiftDelay;
    lastGear = vehicle.Gear();
    const bool works = shiftLeft <= 0 && std::abs(vehicle.throttle) > Pressed;
    smoke->perSecond = !works ? 0 : vehicle.Rpm() >= rpmThreshold ? thickEmission : thinEmission;
}
