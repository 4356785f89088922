#pragma once

#include "car_wash/by_hand/WashToolController.h"
#include "engine/base/Event.h"

// Which step of a wash the bay is in, how far it has got, and when it counts as done.
class WashStageController : public Component {
public:
    enum class Stage {
        Waiting,
        Arriving,
        PreWash,
        Foam,
        Scrub,
        Rinse,
        DryPolish,
        Payment,
        Leaving
    };
    using Brush = DirtGrid::Brush;
    using Tool = WashToolController::Tool;

    Stage Current = Stage::Waiting;
    float StageProgress = 0;
    Event<Stage> OnStageChanged;

    // Shares of the work, and the seconds after which a stage ends anyway.
    float preWashDone = 0.8f, foamDone = 0.85f, scrubDone = 0.88f, rinseDone = 0.9f,
          dryDone = 0.85f, polishDone = 0.8f;
    float preWashTime = 65, foamTime = 60, scrubTime = 110, rinseTime = 65, dryTime = 80,
          polishTime = 70;

    void Set(Stage stage);
    void UpdateProgress(const VehicleDirtController* car);

    static float Norm(float value, float done) { return Clamp01(value / std::max(done, 0.01f)); }
    static Tool ToolFor(Stage stage);
    static Brush BrushFor(Stage stage);
    float DoneThreshold(Stage stage) const;
    float TimeLimit(Stage stage) const;
    static std::string Label(Stage stage);
};
