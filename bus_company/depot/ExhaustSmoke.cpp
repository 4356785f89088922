#include "bus_company/depot/ExhaustSmoke.h"

#include "app/graphics/CorvaGraphics.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/drawing/Camera.h"
#include "engine/particles/Particles.h"
#include "engine/physics/BoxCollider.h"
#include "places/weather/DropPictures.h"

namespace {

// For each graphics tier.
constexpr size_t Most[] = {260, 520, 900};
constexpr float Share[] = {0.5f, 0.75f, 1};

constexpr float BurstPerSecond = 48, RollingPerSecond = 4, IdlePerSecond = 1.6f;
constexpr float Range = 110;          // metres from the viewer
constexpr float EngineOffAfter = 12;  // seconds at rest
constexpr float Rolls = 0.15f;        // m/s
constexpr Colour Thick{0.09f, 0.085f, 0.08f, 0.78f}, Thin{0.3f, 0.3f, 0.3f, 0.35f};

}  // namespace

void ExhaustSmoke::OnStart() {
    smoke = Owner().Add("EcoSmokeFX").Add<Particles>(Soot(), Most[CorvaGraphics::Row()]);
    smoke->pull = Particles::Gravity * -0.07f;
    smoke->drag = 0.9f;
    smoke->spin = 30;
    smoke->sway = 0.5f;
    smoke->moments = {{{0, 0.35f, {1, 1, 1, 0}}, {0.06f, 0.4f, {1, 1, 1, 1}},
        {0.45f, 0.7f, {1.1f, 1.1f, 1.1f, 0.55f}}, {1, 1, {1.25f, 1.25f, 1.25f, 0}}}};
}

bool ExhaustSmoke::Smokes(const CorvaSim& sim, const BusState& bus) {
    const BusModelDef& model = sim.Spec(bus);
    const std::string words = Lower(model.name + " " + model.id);
    const auto says = [&](const char* word) { return words.find(word) != std::string::npos; };
    return model.cls == 0 || says("economy") || says("ekonomi");
}

size_t ExhaustSmoke::Puffs() const {
    return smoke->Count();
}

void ExhaustSmoke::Engine::MeetsBus(Object& object) {
    const auto* box = object.Get<BoxCollider>();
    *this = {.bus = object,
        .last = object.Position(),
        .still = EngineOffAfter,
        .tail = std::clamp(box ? box->size.z / 2 - box->centre.z : 6, 4.5f, 7.5f)};
}

float3 ExhaustSmoke::Engine::Moves(float dt) {
    constexpr float Jump = 40;                           // m/s: it was put elsewhere
    constexpr float TopOfBursts = 7, PullsAway = 0.25f;  // m/s, m/s²
    const float3 moved = bus->Position() - std::exchange(last, bus->Position());
    const float before = speed, now = glm::length(moved) / dt;
    if (now <= Jump) speed = Blend(speed, now, 0.3f);
    pull = Blend(pull, (speed - before) / dt, 0.2f);
    still = speed > Rolls ? 0 : still + dt;
    if (speed < TopOfBursts && pull > PullsAway)
        burst = std::max(burst, speed < 1.2f ? 2.6f : 1.1f);
    burst = std::max(burst - dt, 0.0f);
    return now <= Jump ? moved / dt : float3(0);
}

void ExhaustSmoke::OnLate(float dt) {
    const CorvaSim* sim = CorvaSim::I;
    const Camera* eye = Camera::Main();
    if (!sim || !eye || dt <= 0) return;
    smoke->SetMost(Most[CorvaGraphics::Row()]);
    for (const BusState& bus : sim->S.buses) {
        Object* object = CorvaGarage3D::BusTransform(bus.uid);
        if (!object) {
            engines.erase(bus.uid);
            continue;
        }
        Engine& engine = engines[bus.uid];
        if (engine.bus != object) {
            engine.MeetsBus(*object);
            engine.smokes = Smokes(*sim, bus);
        }
        if (!engine.smokes) continue;
        const float3 velocity = engine.Moves(dt);
        if (engine.still > EngineOffAfter) continue;
        if (glm::distance(engine.last, eye->Owner().Position()) > Range) continue;

        const float perSecond = engine.burst > 0
                                    ? BurstPerSecond * Clamp01(engine.burst / 0.6f + 0.3f)
                                : engine.speed > Rolls ? RollingPerSecond
                                                       : IdlePerSecond;
        for (float due = perSecond * Share[CorvaGraphics::Row()] * dt; due > 0; --due) {
            if (Random::Float() < due) Puff(engine, velocity, Random::Float(0, dt));
        }
    }
}

// Out of the pipe at the rear corner, low on the right. A frame's puffs lie along the way that the
// bus went in it, or a slow picture shows a string of beads.
void ExhaustSmoke::Puff(const Engine& engine, float3 velocity, float ago) {
    const auto any = [](float from, float to) { return Random::Float(from, to); };
    const Object& bus = *engine.bus;
    const bool thick = engine.burst > 0;
    const float3 out = thick ? float3(any(-0.3f, 0.3f), any(0.35f, 0.9f), -any(1.8f, 3.4f))
                             : float3(any(-0.3f, 0.3f), any(0.15f, 0.4f), -any(0.6f, 1.2f));
    const float shade = any(0.85f, 1.15f);
    const Colour colour = thick ? Thick : Thin;
    smoke->Emit({
        .place = bus.ToWorld({0.75f + any(-0.08f, 0.08f), 0.42f + any(-0.08f, 0.08f),
                     0.15f - engine.tail}) -
                 velocity * ago,
        .velocity = velocity * 0.35f + bus.Rotation() * out,
        .life = thick ? any(2.8f, 4.6f) : any(1.6f, 2.8f),
        .size = thick ? any(2, 3.2f) : any(1, 1.6f),
        .turn = any(0, 360),
        .colour = {colour.r * shade, colour.g * shade, colour.b * shade, colour.a},
    });
}
