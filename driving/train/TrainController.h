#pragma once

#include "driving/train/RailLine.h"
#include "driving/train/RailPath.h"
#include "driving/train/TrainCoupler.h"
#include "engine/base/Event.h"

// Runs a locomotive along the rails to the station that was chosen in the menu. There it brakes by
// itself, as the last safeguard, and stays.
class TrainController : public Component {
public:
    float speed = 30;                // metres a second, with full power
    float reverseSpeedRatio = 0.3f;  // of that, backwards
    float brakeDistance = 35;        // so far before the destination it begins to brake by itself
    float brakePower = 6;            // metres a second, each second, on top of `deceleration`
    float acceleration = 2, deceleration = 4;
    float stopDistance = 3.5f, stopSpeedThreshold = 0.2f;  // nearer and slower, it has arrived
    float posSmooth = 12, rotSmooth = 10;  // how soon the body follows, in each second
    float bogieInset = 1.5f;               // from the couplers to where it stands on the rails
    Ref<RailPath> railPath;                // where it starts; none is the nearest one
    bool goesRound = false;                // for ever, on rails that lead back to where they begin

    // What the driver asks for.
    float throttle = 0, brake = 0;
    bool reverse = false;
    void SetInput(float power, float braking, bool backwards);

    float currentSpeed = 0;  // never below 0
    Ref<Object> targetStation, targetPoint;
    Event<> OnArrivedDestination;

    float CurrentDistance() const { return globalS; }
    float DistanceOf(float3 place) const { return line.Nearest(place).distance; }
    float WayTo(float distance) const;  // along the rails; below 0 it lies behind
    float3 SamplePoint(float distance) const;
    float3 GetPointAtDistance(float distance) const { return SamplePoint(distance); }
    quat GetRotationAtDistance(float distance) const;
    float GetLocoHalfLength() const { return locoMeasure.front; }
    float GetLocoRearLength() const { return locoMeasure.rear; }
    bool HasArrivedAtDestination() const { return arrived; }
    bool IsHeldBack() const { return heldBack; }  // by the last safeguard, while he asks for more

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    struct CarMeasure {
        float front = 2, rear = 2;  // from the middle to the ends
    };
    CarMeasure Measure() const;
    void FindDestination();
    RailPath* NearestPath() const;
    void ChainRoute();
    void Move(float dt);
    void Arrive();
    void PlaceBody(float follow, float turn);  // how much of the way, 1 is at once

    CarMeasure locoMeasure;
    RailLine line;
    float globalS = 0, destinationS = -1;  // metres; -1 without one
    bool arrived = false, heldBack = false;
};
