/*
 * Works out a car's speed from the free room ahead, and what a held gate means for it. The road
 * measures the room, `Drive` turns it into metres and rolls the wheels, and the road then moves
 * the model.
 */
#include "places/traffic/PassingCar.h"

#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/physics/BoxCollider.h"

namespace {

constexpr float UsualHalfLength = 2.35f, WheelRadius = 0.33f;
constexpr float SpeedingUp = 3, Braking = 9;           // m/s²
constexpr float StopsWithin = 4.5f, SlowsWithin = 14;  // metres beyond its gap
constexpr float StopsBeforeGate = 11, MayStillStop = 5;
constexpr double HoldSeconds = 0.6;

}  // namespace

PassingCar::PassingCar(Object& model, int lane, float cruise)
    : model(model), lane(lane), cruise(cruise), speed(cruise) {
    const auto* box = model.Below<BoxCollider>(Find::All);
    halfLength = box ? box->size.z * box->Owner().Scale().z / 2 : UsualHalfLength;
    for (Object* part : model.Children()) {
        if (Lower(part->name).find("wheel") != std::string::npos) wheels.push_back(part);
    }
}

float PassingCar::Drive(float room, float gap, float seconds) {
    const float stop = gap + StopsWithin;
    // With a gap of 7 the car stands at 11.5 m of room, does half its cruise at 16.25 m and all of
    // it from 21 m.
    const float wanted = cruise * Clamp01((room - stop) / (SlowsWithin - StopsWithin));
    speed = MoveTowards(speed, wanted, seconds * (wanted < speed ? Braking : SpeedingUp));
    const float metres = speed * seconds;
    const quat roll = Euler(glm::degrees(metres / WheelRadius), 0);
    for (const Ref<Object>& wheel : wheels) {
        if (wheel) wheel->SetLocalRotation(wheel->LocalRotation() * roll);
    }
    return metres;
}

float PassingCar::RoomBeforeGate(float toGate, float gap) const {
    // At 11 m/s braking takes 121 / 18 = 6.7 m, so a gate within 11.7 m is ignored.
    if (toGate - speed * speed / (2 * Braking) <= MayStillStop) return FreeRoad;
    // `Drive` stops at gap + StopsWithin, so adding both here brings the bumper to rest 11 m
    // before the gate.
    return std::max(0.0f, toGate - StopsBeforeGate + gap + StopsWithin);
}

void GateHold::Renew() {
    until = Clock::Time() + HoldSeconds;
}

bool GateHold::Held() const {
    return Clock::Time() < until;
}

bool BlocksGate(float toGate, float halfLength) {
    // From 4 m before the gate until the rear is 6 m past it.
    return toGate < 4 && toGate + 2 * halfLength > -6;
}
