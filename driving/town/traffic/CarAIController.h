#pragma once

#include "driving/town/traffic/CarController.h"
#include "driving/town/traffic/HornSensor.h"
#include "driving/town/traffic/TrafficManager.h"
#include "driving/town/traffic/TrafficPath.h"
#include "engine/physics/Contact.h"

#include <optional>

// Who drives a car in the traffic. He follows his lane and those that continue it, slows down
// before bends, keeps his distance, stops at red lights and behind the player, and gives way where
// lanes meet. Who is far from the player, stuck or overturned goes back to the pool.
class CarAIController : public Component {
public:
    static constexpr int Order = 50;  // after his car

    static inline std::vector<Ref<CarAIController>> activeCars;

    float sensorRadius = 0.6f;
    float allowedAngle = 60;                 // who drives in another direction does not stop us
    float baseSensorLength = 10;             // metres ahead, while we stand
    float brakingDistanceMultiplier = 1.2f;  // and so much more at 1 m/s
    float steeringSmoothness = 8;
    bool isBigVehicle = false;  // keeps out of narrow lanes
    float boardingSeconds = 0;  // at bus stops; the others pass them
    Ref<hornSensor> horn;       // for a player who stands in his way

    // Before a lane into which ours merges.
    float mergeCheckDistance = 40, mergeStopDistance = 15;
    float mergeMaxWait = 6;  // seconds

    void InitTrafficPath(TrafficPath& path, int startWaypoint);
    void DespawnTraffic();

    TrafficPath* Path() const { return trafficPath.Get(); }
    TrafficPath* Next() const { return nextPath.Get(); }
    int Target() const { return targetPoint; }
    int Signal() const { return signal; }  // -1 while he is about to turn left, 1 right
    bool AtRed() const { return trip.atRed; }
    CarController& Car() const { return *car; }
    bool GoesRound() const { return trip.detour.has_value(); }  // a player who stands in his lane
    const char* WaitsFor() const { return trip.waitsFor; }

    // Metres. A lane lasts until the next one begins.
    float LaneLength() const;
    float OnLane() const;
    float ToNextLane() const { return LaneLength() - OnLane(); }

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnPhysics(float dt) override;
    void OnTrigger(const Contact& contact) override;
    void OnFrame(float dt) override;
    void OnDisable() override;

private:
    // A stretch beside his lane.
    struct Detour {
        float3 from, ahead, right;  // where he leaves it, and the directions there
        float out, back;            // metres from there: where he is out, and turns back
        float aside;                // metres to the right
        float Along(float3 place) const { return glm::dot(place - from, ahead); }
        float3 Beside(float3 place) const;  // his lane
        float Length() const;
    };

    // What counts only until it rests.
    struct Trip {
        bool stop = false, atRed = false, slow = false, onCrosswalk = false,
             blockedByPlayer = false;
        bool exitBlocked = false;  // there is no room for him behind the crossing
        bool givesWay = false, mergeSlow = false, impatient = false;
        bool letsPass = false;  // somebody in a narrow bend
        float stopLimit = 0;  // m/s, to come to rest in time
        const char* waitsFor = "nothing";
        float patience = 0;  // seconds behind a player who stands
        float awake = 0, sinceSlow = 0, blocked = 0, stuck = 0, waiting = 0, still = 0;
        float mergeWait = 0;
        double cameToCrossing = INFINITY;  // when, on this lane
        float lifted = 0, airborne = 0, tilted = 0;
        int stopServed = -1;   // the last bus stop on this lane
        float boarding = 0;    // seconds
        float toNextLook = 0;  // seconds until he looks again whether he may vanish
        std::optional<Detour> detour;
        float toNextTry = 0;  // seconds until he looks again for a way round
    };
    class WayAhead Way() const;
    float3 PlaceInLane() const;
    float3 PointAhead(float metres) const;

    void CheckSensors(float dt);
    float Wheelbase() const {
        return car->wheels[CarController::FrontLeft].hub.z -
               car->wheels[CarController::RearLeft].hub.z;
    }
    float RoomOnLane() const { return ToNextLane() - car->Size().high.z; }  // before its bumper
    float SecondsOnLane() const { return ToNextLane() / std::max(car->Speed(), 1.0f); }
    bool CanStopWithin(float metres, float braking = 6) const;  // m/s²
    static constexpr float KeepsAway = 2;  // metres from whatever he stops for
    // Something so far ahead, and as fast.
    void StopBefore(float room, float speed, const char* what);
    void FollowLeader(float reach);
    void StopForPlayer(float reach);
    bool OnHisWay(const struct Hit& hit, float3 eye) const;
    bool StopFor(const struct Hit& hit, float3 eye, float3 along);
    void UpdateMergeYield(float dt);
    void LookIntoCrossing();
    struct IntoBend {
        float metres;  // until he is there; 0 in it
        float sense;   // above 0 clockwise
    };
    std::optional<IntoBend> WayInto(const TrafficManager::NarrowBend& bend) const;
    void WaitBeforeBend();
    bool WaitsForSame(const CarAIController& other, const Ref<TrafficPath>& exit) const;
    bool RoomBehindCrossing() const;
    bool PlayerCrosses() const;
    bool Conflicts(const CarAIController& other, bool impatient) const;
    float SpeedInto(const TrafficPath& lane) const;
    float LimitAhead();  // for bends; also sets the signal
    void GoRoundPlayer(float dt);
    std::optional<Detour> WayRound() const;
    bool SwingsOut() const;
    float SpeedBeside() const;
    bool IsFree(const Detour& detour) const;
    float MetresTo(const TrafficPath& lane, float at) const;
    void HandleStuck(float dt);
    void StopForPassengers(float dt);
    void Honk();
    void GiveUp(float dt);

    static bool IsFull(const TrafficPath& way);
    Ref<TrafficPath> Choose(const std::vector<Ref<TrafficPath>>& ways) const;
    void EnterLane(TrafficPath& lane, int point);
    void FollowPoints();
    void SteerWheels(float dt);
    bool CheckOverturn(float dt);
    void HoldLevel();

    CarController* car = nullptr;
    Ref<Object> player;
    Ref<TrafficPath> trafficPath, nextPath;
    int targetPoint = 0;
    int turn = 0, nextTurn = 0, signal = 0;
    float startSpeed = 0;
    Trip trip;
};
