/*
 * Turns mouse and keys into work on the dirt of a car. In each frame the keys come first, then the
 * jet, the machine, the view and the report, so a tool works in the frame that chose it. They
 * share a reference to the last car, which is empty until the jet hits one or the machine's key
 * finds one. The component needs a camera on its own object, since it aims through that and moves
 * that object.
 */
#include "content/trials/car_show/HandJet.h"

#include "engine/base/Random.h"
#include "engine/canvas/Kit.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "places/weather/DropPictures.h"

namespace {

// Indexed by the value of Brush, which the number keys also set, so the order has to be the same
// as there.
constexpr const char* Tools[] = {"Lance", "Foam", "Sponge", "Rinse", "Dry", "Polish"};
constexpr float JetSpeed = 16, BrushSpeed = 0.8f;  // metres a second

}  // namespace

void HandJet::OnCreate() {
    drops = GetScene().Add("Jet").Add<Particles>(SprayDrop(), 500);
    drops->pull = Particles::Gravity * 0.5f;
    drops->facing = Particles::Facing::Speed;
    drops->streak = 0.02f;
    mist = GetScene().Add("Mist").Add<Particles>(SprayMist(), 200);
    mist->drag = 2;
    mist->moments = {{{0, 0.4f, {1, 1, 1, 0.5f}}, {0.2f, 0.8f, {1, 1, 1, 0.4f}},
        {1, 2, {1, 1, 1, 0}}, {1, 2, {1, 1, 1, 0}}}};
    label = AddText(*Canvas::Make("Panel").Get<Box>(), "",
        {.pos = {24, -20}, .size = {900, 30}, .font = 20, .bold = true});
}

void HandJet::OnFrame(float dt) {
    Choose();
    if (Input::ButtonHeld(0)) Wash(dt);
    if (machine && car) MoveMachine(dt);
    if (Input::ButtonHeld(1) || Input::Wheel() != 0) Look();
    Report();
}

void HandJet::Choose() {
    for (int i = 0; i < int(std::size(Tools)); ++i) {
        if (Input::Down(Key(int(Key::Digit1) + i))) brush = VehicleDirtController::Brush(i);
    }
    if (Input::Down(Key::G) && car) car->PlayShine();
    if (!Input::Down(Key::M)) return;
    if (!car) car = FindOne<VehicleDirtController>();
    machine = car != nullptr;
    // Pressing M during a run starts it again from the nose.
    if (car) machineAt = car->profileZMax;
}

void HandJet::Wash(float dt) {
    const Camera::Ray ray = Get<Camera>()->Through(Input::Mouse());
    const auto hit = Physics::Ray(ray.from, ray.along, 40);
    if (!hit) return;
    // A hit on something else keeps the last car, so a jet on the ground beside it still reaches
    // its edge.
    if (auto* found = hit->object->Above<VehicleDirtController>()) car = found;
    if (car) car->Apply(brush, hit->point, radius, strength * dt);
    // The comparison relies on PreWash and Foam being the first brushes.
    const bool wet = brush <= VehicleDirtController::Brush::Foam ||
                     brush == VehicleDirtController::Brush::Rinse;
    const float3 nozzle = hit->point + Unit(Owner().Position() - hit->point) * 2.2f;
    if (wet) Spray(nozzle - float3(0, 0.5f, 0), hit->point, hit->normal);
}

void HandJet::MoveMachine(float dt) {
    car->ApplyBand(brush, machineAt, 0.4f, 2.5f * dt);
    machineAt -= BrushSpeed * dt;
    machine = machineAt > car->profileZMin;
}

void HandJet::Spray(float3 from, float3 to, float3 normal) {
    const auto any = [](float reach) {
        return float3(Random::Float(-reach, reach), Random::Float(-reach, reach),
            Random::Float(-reach, reach));
    };
    // A drop lives just as long as its way takes: 2.2 m at 16 m a second is about 0.14 s.
    const float life = glm::distance(from, to) / JetSpeed;
    for (int i = 0; i < 5; ++i) {
        drops->Emit({.place = from + any(0.02f),
            .velocity = Unit(to + any(0.25f) - from) * JetSpeed,
            .life = life,
            .size = 0.02f});
        drops->Emit({.place = to + any(0.2f),
            .velocity = (normal + any(0.8f)) * 2.2f,
            .life = 0.4f,
            .size = 0.014f});
    }
    mist->Emit({.place = to + normal * 0.1f,
        .velocity = normal * 0.8f + any(0.4f),
        .life = 0.9f,
        .size = 0.5f,
        .colour = {1, 1, 1, 0.5f}});
}

void HandJet::Look() {
    if (Input::ButtonHeld(1)) {
        heading += Input::MouseMoved().x * 0.3f;
        pitch = std::clamp(pitch - Input::MouseMoved().y * 0.3f, 2.0f, 80.0f);
    }
    // One step of the wheel takes a tenth off the distance, 18 to 16.2, and the limits hold it
    // between 3 and 30.
    distance = std::clamp(distance * std::pow(0.9f, Input::Wheel()), 3.0f, 30.0f);
    const quat turn = Euler(pitch, heading);
    Owner().SetPose(middle - turn * float3(0, 0, distance), turn);
}

void HandJet::Report() const {
    if (!car) return;
    std::string text = Tools[int(brush)];
    const auto add = [&](const char* what, float share) {
        text += "   " + std::string(what) + " " + std::to_string(int(share * 100 + 0.5f)) + " %";
    };
    add("done", car->StageProgress(brush));
    add("clean", car->Cleanliness());
    add("foam", car->FoamCoverage());
    add("wet", car->WetAmount());
    add("polished", car->PolishAmount());
    label->Set(text);
}
