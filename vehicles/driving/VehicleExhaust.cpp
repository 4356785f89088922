#include "vehicles/driving/VehicleExhaust.h"

#include "engine/base/Preferences.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Vehicle.h"
#include "places/weather/DropPictures.h"
#include "vehicles/driving/VehicleSound.h"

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

    flame = pipe.Add("Flame").Add<Particles>(Smoke(), 60);
    flame->turned = true;
    flame->velocity = {{-0.3f, -0.1f, -7}, {0.4f, 0.5f, -1}};
    flame->life = {0.35f, 0.9f};
    flame->size = {0.3f, 0.6f};
    flame->turn = {0, 360};
    flame->drag = 3;
    flame->moments = {{{0, 0.3f, {3, 2.2f, 1.2f, 0.6f}}, {0.12f, 0.7f, {3, 1.1f, 0.25f, 0.4f}},
        {0.22f, 1.2f, {0.3f, 0.29f, 0.28f, 0.1f}}, {1, 4, {0.35f, 0.34f, 0.33f, 0}}}};
    flame->onBirth = [this](Particle& puff) {
        puff.velocity += Get<Vehicle>()->Body().Velocity();  // or a fast truck would leave it behind
    };
    bang = pipe.Add<SoundSource>();
    bang->group = "Effects";
    VehicleSound::PlaceOutside(*bang);
}

void VehicleExhaust::OnFrame(float dt) {
    constexpr float Pressed = 0.05f;
    const Vehicle& vehicle = *Get<Vehicle>();
    shiftLeft = std::max(shiftLeft - dt, 0.0f);
    flameLeft = std::max(flameLeft - dt, 0.0f);
    if (shiftLeft <= 0 && lastGear >= 1 && vehicle.Gear() > lastGear) {
        shiftLeft = shiftDelay;
        if (Preferences::GetInt(Backfire) == 1) {
            flameLeft = backfireDuration;
            bang->PlayOnce(Sound::Packaged(Bang));
        }
    }
    flame->perSecond = flameLeft > 0 ? 180 : 0;
    lastGear = vehicle.Gear();
    const bool works = shiftLeft <= 0 && std::abs(vehicle.throttle) > Pressed;
    smoke->perSecond = !works ? 0 : vehicle.Rpm() >= rpmThreshold ? thickEmission : thinEmission;
}
