#include "engine/physics/Vehicle.h"

#include "engine/objects/World.h"
#include "engine/physics/Trailer.h"

namespace {

constexpr float Standing = 0.3f;  // m/s; what is slower counts as standing
constexpr float RpmOf = 60 / (2 * std::numbers::pi_v<float>);  // one radian a second

constexpr float SteerSeconds = 0.8f;  // from straight on to the most
constexpr float MostSideways = 4;     // m/s² that the steering asks for, however far it is turned

constexpr float ShiftSeconds = 0.45f;
constexpr float GearSeconds = 1.2f;  // at least so long in each gear, or it would hunt on hills

constexpr float PullForCargo = 3;  // newtons for each kilogram, so that it still gets uphill

// Of an engine that reaches so many revolutions. Smaller ones rev higher, and so do all of these.
constexpr float HeavyRpm = 2200;
constexpr float LaunchRpm = 1150;  // at full throttle, while the clutch slips
constexpr float RevsPerSecond = 2500;

constexpr float AirSeconds = 0.15f;  // taken twice: through the valve, and down the pipes
constexpr float AirDrag = 0.41f;     // newtons at 1 m/s for each square metre of its front

}  // namespace

void Vehicle::PutAt(float3 place, quat turn) {
    const auto stand = [](Chassis& chassis) {
        chassis.Body().SetVelocity(float3(0));
        chassis.Body().SetTurnVelocity(float3(0));
    };
    std::vector<Trailer*> trailers = FindAll<Trailer>();
    std::erase_if(trailers, [this](const Trailer* each) { return each->Truck() != this; });
    for (Trailer* trailer : trailers)
        trailer->Owner().SetActive(false);
    Owner().SetPose(place, turn);
    Physics::Sync();
    stand(*this);
    for (Trailer* trailer : trailers) {
        trailer->Owner().SetActive(true);
        trailer->Couple();  // also while time stands still
        stand(*trailer);
    }
    OnPut();
}

void Vehicle::OnPhysics(float dt) {
    ShareLoad();
    Steer(dt);
    ChooseGear(dt);
    const float drive = RunEngine(dt);
    int driven = 0;
    for (const auto& axle : figures.axles)
        driven += 2 * axle.driven;
    for (size_t i = 0; i < wheels.size(); i++)
        wheels[i]->motorTorque = figures.axles[i / 2].driven ? drive / driven : 0;
    PressBrakes(dt);

    const float3 speed = body->Velocity();
    const float drag = AirDrag * figures.size.x * figures.size.y;
    body->AddForce(-drag * glm::length(speed) * speed, body->ToWorld(body->centreOfMass));
}

// Where the axles that don't steer are, on average.
float Vehicle::FixedAxle() const {
    float fixed = 0, count = 0;
    for (const auto& axle : figures.axles) {
        if (!axle.steered) fixed += axle.place, count++;
    }
    return fixed / count;
}

float Vehicle::MostSteerNow() const {
    const float base = figures.axles.front().place - FixedAxle(), speed = Speed();
    return std::min(
        figures.lock, glm::degrees(std::atan(base * MostSideways / std::max(speed * speed, 1.0f))));
}

// All wheels turn about one point, so the inner ones turn farther.
void Vehicle::Steer(float dt) {
    const float fixed = FixedAxle(), base = figures.axles.front().place - fixed;
    const float most = MostSteerNow();
    steerAngle = MoveTowards(
        steerAngle, std::clamp(steer, -1.0f, 1.0f) * most, most / SteerSeconds * dt);

    const float bend = std::tan(glm::radians(steerAngle)) / base;
    for (size_t i = 0; i < wheels.size(); i++) {
        if (!figures.axles[i / 2].steered) continue;
        const float3 place = wheels[i]->Owner().LocalPosition();
        wheels[i]->steerAngle = glm::degrees(
            std::atan((place.z - fixed) * bend / (1 - place.x * bend)));
    }
}

// Wheels that spin before a wall would turn any engine to pieces. A steep hill only pushes it a
// little beyond its most.
float Vehicle::Rpm() const {
    constexpr float MostOver = 1.15f;
    return std::min(rpm, MostOver * figures.mostRpm);
}

float Vehicle::Ratio(int ofGear) const {
    if (ofGear < 0) return -figures.firstGear;
    const float share = float(ofGear - 1) / float(figures.gears - 1);
    return figures.firstGear * std::pow(figures.topGear / figures.firstGear, share);
}

void Vehicle::ChooseGear(float dt) {
    shiftLeft = std::max(shiftLeft - dt, 0.0f);
    sinceShift += dt;
    const int before = gear;
    if (std::abs(Speed()) < Standing) {
        if (throttle > 0) gear = 1;
        if (throttle < 0) gear = -1;
    } else if (gear > 0 && sinceShift > GearSeconds) {
        // With more throttle it revs higher. Without any it keeps its gear, to slow down by it.
        const float push = std::max(throttle, 0.0f);
        const float wheelRpm = Speed() / figures.wheelRadius * RpmOf * HeavyRpm / figures.mostRpm;
        const float up = push > 0 ? Blend(1350.0f, 1850.0f, push) : 0.95f * HeavyRpm;
        if (gear < figures.gears && wheelRpm * Ratio(gear) > up) gear++;
        while (gear > 1 && wheelRpm * Ratio(gear) < Blend(950.0f, 1050.0f, push))
            gear--;
    }
    if (gear != before) {
        shiftLeft = ShiftSeconds;
        sinceShift = 0;
    }
}

// Answers the torque at the driven wheels.
float Vehicle::RunEngine(float dt) {
    float spin = 0, driven = 0;
    for (size_t i = 0; i < wheels.size(); i++) {
        if (figures.axles[i / 2].driven) spin += wheels[i]->Spin(), driven++;
    }
    const float ratio = Ratio(gear);
    const float coupled = spin / driven * RpmOf * ratio;
    const bool against = throttle * float(gear) < 0;  // then the pedal brakes
    const float push = against ? 0 : std::min(std::abs(throttle), 1.0f);
    const float revs = figures.mostRpm / HeavyRpm;

    if (neutral || shiftLeft > 0) {
        const float target = neutral ? Blend(figures.idle, figures.mostRpm, push)
                                     : std::max(coupled, figures.idle);
        rpm = MoveTowards(rpm, target, RevsPerSecond * revs * dt);
        engineLoad = neutral ? push * 0.3f : 0;
        return 0;
    }

    const float launch = Blend(figures.idle, LaunchRpm * revs, push);
    rpm = MoveTowards(rpm, std::max(coupled, launch), RevsPerSecond * revs * dt);
    const float left = 1 - std::abs(Speed()) / (gear > 0 ? figures.topSpeed : 4);
    const float most = figures.torque.At(rpm);
    const float pull = figures.mostPull + PullForCargo * (Cargo() + towedCargo);
    const float gentle = pull * figures.wheelRadius / std::abs(ratio);
    engineLoad = std::min(push * Clamp01(left * 30), gentle / std::max(most, 1.0f));

    const float drag = coupled > figures.idle ? figures.engineBrake * rpm / figures.mostRpm : 0;
    return ratio * (most * engineLoad - drag * (1 - std::min(push * 5, 1.0f)));
}

void Vehicle::PressBrakes(float dt) {
    const float speed = Speed();
    float pedal = std::max(brake, throttle * float(gear) < 0 ? std::abs(throttle) : 0.0f);
    // At a stop it stands by itself until it is to go on.
    if (!neutral && throttle == 0 && std::abs(speed) < Standing) pedal = std::max(pedal, 0.5f);

    const float share = std::min(dt / AirSeconds, 1.0f);
    valve += (Clamp01(pedal) - valve) * share;
    pressure += (valve - pressure) * share;

    Brake(pressure * MostBraking, handbrake * HandBraking);
}
