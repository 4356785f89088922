#pragma once

#include "car_wash/business/Customer.h"
#include "car_wash/dirt/VehicleDirtController.h"
#include "car_wash/forecourt/CarPath.h"

// A customer's car. The queue takes it from the pool, gives it a customer and sends it along a
// path; it drives by itself, up to where it shall stop, and keeps its distance from whoever is
// ahead.
class CustomerVehicleController : public Component, public Customer {
public:
    enum class QueueState { Pooled, Arriving, Waiting, EnteringBay, Washing, Exiting };

    static inline std::vector<Ref<CustomerVehicleController>> Active;  // all that are switched on

    // Somebody else on the road.
    struct Passing {
        float3 place, forward;
        float halfLength;
    };
    static inline std::vector<Passing> OnRoad;   // in this frame
    static inline std::optional<float3> OnFoot;  // the player, while he walks about

    std::string displayName = "Mobil";
    Ref<VehicleDirtController> dirt;
    float accel = 2.4f;  // m/s²; it brakes twice as hard
    float lotSpeed = 4.2f, roadSpeed = 9;
    float roadZ = -59;  // beyond that it is on the road
    float gap = 1.6f;   // to the car ahead

    QueueState state = QueueState::Pooled;
    int bayIndex = -1;
    int tip = 0, payment = 0;
    float satisfaction = 0, washProgress = 0;
    double waitStartTime = 0, washStartTime = 0;

    void Init();  // once, before its first visit
    void Spawn(float3 position, DirtLevel level, int seed);
    void SetupCustomer(int seed, float vipChance, int spots);
    void Despawn();

    void SetPath(const CarPath& newPath, float startS, float stop);
    void SetStop(float stop) { stopS = std::clamp(stop, 0.0f, path.Length()); }
    void SnapTo(float newS);
    void SnapToStop() { SnapTo(stopS); }
    float StuckTime() const { return stuckTimer; }
    float PathS() const { return s; }
    float StopS() const { return stopS; }
    float PathLength() const { return path.Length(); }
    bool AtStop() const { return std::abs(stopS - s) < 0.05f && speed < 0.05f; }
    float Speed() const { return speed; }
    bool HeldUp() const { return heldUp; }  // somebody stands in its way

    // Of its bumpers, from its middle.
    float FrontOffset() const { return dirt->bMin.z + dirt->bSize.z - BoxMargin; }
    float RearOffset() const { return dirt->bMin.z + BoxMargin; }
    float Length() const { return dirt->bSize.z - 2 * BoxMargin; }

    void OnEnable() override { Active.push_back(this); }
    void OnDisable() override { std::erase(Active, this); }
    void OnFrame(float dt) override;

private:
    static constexpr float BoxMargin = 0.12f;  // that the dirt's box has around the body

    struct Room {
        float metres = INFINITY;
        const CustomerVehicleController* behind = nullptr;  // if it is a customer
    };
    Room RoomAhead() const;
    bool Beside(float3 walker) const;
    bool OnOpenRoad() const;
    void Drive(float dt);
    void PlaceOnPath();
    bool WaitsForItself() const;
    void NoticeStuck(float dt);

    CarPath path;
    float s = 0, stopS = 0, speed = 0;
    std::vector<Ref<Object>> wheels;
    bool heldUp = false;
    Ref<const CustomerVehicleController> behind;  // the customer who holds it up
    float stuckTimer = 0;
    double ghostUntil = 0;
};
