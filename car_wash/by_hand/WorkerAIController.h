#pragma once

#include "car_wash/by_hand/WashStageController.h"
#include "car_wash/by_hand/WorkerOnFoot.h"

#include <optional>
#include <set>

// What the worker of the bay does by himself. Given a stage of the wash, he fetches its tool and
// goes round the car; wherever he comes he works on the dirtiest patch that he reaches, until the
// car is done or his time is up.
class WorkerAIController : public WorkerOnFoot {
public:
    using Stage = WashStageController::Stage;
    using Brush = DirtGrid::Brush;
    using Done = std::function<void()>;

    Ref<WashToolController> tools;
    float sprayRing = 1.25f, contactRing = 0.3f;  // how far from the car he stands
    float stageTimeout = 75, currentTimeout = 75;

    std::string Status;  // what he would answer if one asked him, in English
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

    Routine RunStage(Stage stage, Brush brush, float doneAt, Done onDone);
    void TakeToWork(Brush brush);
    void PutHandsDown();
    Routine GoToSocket(WashToolController::Tool tool);
    Routine FetchTool(WashToolController::Tool tool);
    Routine WorkOn(Patch patch, Brush brush);
    Routine SprayArea(Patch patch, Brush brush);
    Routine ContactArea(Patch patch, Brush brush);
    Routine Idle(float3 place, Done onArrive);
    void SetRubbing(bool on) const;

    std::optional<Patch> FindNearPoint(Brush brush, float3 stand, float radius) const;
    std::optional<Patch> FindNear(Brush brush) const;
    std::optional<Patch> Best(Brush brush, float3 from, float radius, float perMetre) const;
    float3 StandSpot(const Patch& patch) const;
    float Ring() const;
    WaterSprayController* Spray() const;

    std::set<int> skipped;  // cells that he could not clean in this stage
};
