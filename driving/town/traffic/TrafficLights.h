#pragma once

#include "engine/objects/World.h"
#include "engine/physics/Collider.h"

// The lamps for one way into a crossing, and what cars see there while they may not drive.
struct TrafficLightGroup {
    Ref<Object> red, yellow, green;
    Ref<Collider> trafficBlocker;
    bool withLast = false;  // drives together with the group before it
    bool wanted = true;     // else its turn is left out
};

// Signals of a crossing, where one group after the other may drive.
class TrafficLightController : public Component {
public:
    std::vector<TrafficLightGroup> lights;
    float greenDuration = 10, yellowDuration = 3, allRedDelay = 1;  // seconds

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    enum class LightPhase { Green, Yellow, AllRed };
    void Enter(LightPhase next);
    size_t EndOf(size_t turn) const;  // behind the last of the groups that drive together
    size_t NextTurn() const;          // where the groups begin that drive after the present ones

    size_t currentIndex = 0;
    LightPhase phase = LightPhase::AllRed;
    float timer = 0;
};

// A town has signals for either side of the road. Which set stands there tells where one drives.
class TrafficLightManager : public Component {
public:
    enum class DriveSide { RHD, LHD };  // where the wheel is: with RHD one keeps left

    Ref<Object> rhdSet, lhdSet;
    DriveSide CurrentDriveSide() const {
        return lhdSet && lhdSet->Active() ? DriveSide::LHD : DriveSide::RHD;
    }
};
