#pragma once

#include "engine/base/Event.h"
#include "engine/physics/Chassis.h"

// Engine, automatic gearbox, brakes and steering of whatever is driven on the road.
class Vehicle : public Chassis {
public:
    static constexpr int Order = 90;  // after who drives, before the wheels

    using Chassis::Chassis;

    // Written each physics step by who drives.
    float steer = 0;     // -1 to 1, to the right
    float throttle = 0;  // -1 to 1; backwards it brakes first, then reverses
    float brake = 0;     // 0 to 1
    float handbrake = 0;
    bool neutral = false;

    float towedCargo = 0;  // kilograms, as its trailer tells it

    float TopSpeed() const { return figures.topSpeed; }
    static float Shown(float speed) { return speed * 3.6f; }  // in km/h
    float ShownSpeed() const { return Shown(Speed()); }
    float SteerAngle() const { return steerAngle; }
    float MostSteerAngle() const { return figures.lock; }
    float MostSteerNow() const;                      // less, the faster it drives
    int Gear() const { return neutral ? 0 : gear; }  // -1 back, 0 neutral
    float Rpm() const;
    float MostRpm() const { return figures.mostRpm; }
    float EngineLoad() const { return engineLoad; }   // 0 to 1
    float BrakePressure() const { return pressure; }  // 0 to 1; trailers brake along

    // Sets it elsewhere, where it stands with its trailer straight behind it.
    void PutAt(float3 place, quat turn);
    Event<> OnPut;  // whoever follows it begins anew

    void OnPhysics(float dt) override;

private:
    float FixedAxle() const;
    void Steer(float dt);
    void ChooseGear(float dt);
    float RunEngine(float dt);
    void PressBrakes(float dt);
    float Ratio(int ofGear) const;

    float steerAngle = 0;
    int gear = 1;
    float shiftLeft = 0;  // seconds without drive
    float sinceShift = 0;
    float rpm = 0;
    float engineLoad = 0;
    float valve = 0, pressure = 0;  // of the air: what the pedal asks for, and what has arrived
};
