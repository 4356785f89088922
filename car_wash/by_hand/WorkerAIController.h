#pragma once

#include "car_wash/by_hand/AroundCar.h"
#include "car_wash/by_hand/WashStageController.h"
#include "car_wash/by_hand/WorkerAnimationController.h"

#include <set>

// What the worker of the bay does by himself. Given a stage of the wash, he fetches its tool and
// goes round the car; wherever he comes he works on the dirtiest patch that he reaches, until the
// car is done or his time is up.
class WorkerAIController : public Component {
public:
    using Stage = WashStageController::Stage;
    using Brush = DirtGrid::Brush;
    using Done = std::function<void()>;

    Ref<WorkerAnimationController> animCtl;
    Ref<WashToolController> tools;
    float walkSpeed = 1.35f;                      // metres a second
    float turnSpeed = 540;                        // degrees a second
    float sprayRing = 1.25f, contactRing = 0.3f;  // how far from the car he stands
    float stageTimeout = 75, currentTimeout = 75;

    std::string Status;  // what he would answer if one asked him
    bool Busy = false;

    // Whatever he did before, he leaves it.
    void BeginStage(
        Stage stage, Brush brush, VehicleDirtController& target, float doneAt, Done onDone);
    void BeginStage(Stage stage, Brush brush, VehicleDirtController& target, float doneAt,
        Done onDone, float timeout);
    void BeginStage(Stage stage, VehicleDirtController& target, float doneAt, Done onDone);
    void GoIdleAt(float3 place, Done onArrive = {});
    Routine ReturnTool();

private:
    struct Patch {
        int cell;
        float3 place;  // in the world
    };
    struct Way {
        float from = 0, to = 0;  // metres
        float Within(float place) const { return std::clamp(place, from, to); }
    };
    // Where the hand goes to and fro.
    struct Contact {
        float3 place, normal, along, up;
        Way aside, upwards;
        float edge = 0;      // how far he stands from the car
        bool onTop = false;  // of the bonnet or the roof
    };

    Routine RunStage(Stage stage, Brush brush, float doneAt, Done onDone);
    void TakeToWork(Brush brush);
    void PutHandsDown();
    Routine GoToSocket(WashToolController::Tool tool);
    Routine FetchTool(WashToolController::Tool tool);
    Routine WorkOn(Patch patch, Brush brush);
    Routine SprayArea(Patch patch, Brush brush);
    Routine ContactArea(Patch patch, Brush brush);
    Routine Idle(float3 place, Done onArrive);

    Routine WalkAround(float3 target, float stopDistance = 0.08f);
    Routine WalkTo(float3 target, float stopDistance);
    Routine SideStep(float3 target, float stopDistance);
    Routine FaceTo(float3 place);
    void Turn(float3 towards, float degrees);
    void Follow(float3 target, float step);

    std::optional<Patch> FindNearPoint(Brush brush, float3 stand, float radius) const;
    std::optional<Patch> FindNear(Brush brush) const;
    std::optional<Patch> Best(Brush brush, float3 from, float radius, float perMetre) const;
    Contact FindContact(const Patch& patch) const;
    Way Room(const Contact& contact, float3 along, float farthest, float margin) const;

    float3 StandSpot(const Patch& patch) const;
    float3 BesideCar(float3 place) const;
    float Ring() const;
    float2 InCar(float3 place) const;
    float3 OnGround(float2 inCar) const;  // at his own height
    WaterSprayController* Spray() const;

    Ref<VehicleDirtController> car;
    std::set<int> skipped;  // cells that he could not clean in this stage
};
