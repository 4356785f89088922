/*
 * Holds the stage of the wash and works out how far it has got. Set changes the stage and tells
 * the listeners, while UpdateProgress measures the car against the stage's threshold. Nothing here
 * moves on to the next stage; that is up to the caller, who finds the tool, brush, threshold and
 * time limit in the lookups.
 */
#include "car_wash/by_hand/WashStageController.h"

#include "engine/base/TX.h"

void WashStageController::Set(Stage stage) {
    // Stage and progress change before the event, so listeners already see the new stage at zero.
    Current = stage;
    StageProgress = 0;
    OnStageChanged(stage);
}

void WashStageController::UpdateProgress(const VehicleDirtController* car) {
    if (!car || !car->Ready()) return;
    // Progress is a share of the threshold, not of the whole work: foam at 0.425 of a needed 0.85
    // gives 0.5.
    const auto done = [car](Brush brush, float threshold) {
        return Norm(car->StageProgress(brush), threshold);
    };
    switch (Current) {
    case Stage::PreWash:
    case Stage::Foam:
    case Stage::Scrub:
    case Stage::Rinse: StageProgress = done(BrushFor(Current), DoneThreshold(Current)); break;
    case Stage::DryPolish:
        // Each half is clamped by itself, so drying alone gets no further than 0.5. Dry at 0.85
        // and polish at 0.4 make 0.75.
        StageProgress = 0.5f * done(Brush::Dry, dryDone) + 0.5f * done(Brush::Polish, polishDone);
        break;
    default: break;
    }
}

WashStageController::Tool WashStageController::ToolFor(Stage stage) {
    switch (stage) {
    case Stage::PreWash:
    case Stage::Rinse: return Tool::PressureLance;
    case Stage::Foam: return Tool::FoamLance;
    case Stage::Scrub: return Tool::Sponge;
    default: return Tool::Microfiber;
    }
}

// DryPolish has two brushes, and this gives the first. For the second, the caller has to name
// Brush::Polish itself.
WashStageController::Brush WashStageController::BrushFor(Stage stage) {
    switch (stage) {
    case Stage::PreWash: return Brush::PreWash;
    case Stage::Foam: return Brush::Foam;
    case Stage::Scrub: return Brush::Scrub;
    case Stage::Rinse: return Brush::Rinse;
    default: return Brush::Dry;
    }
}

float WashStageController::DoneThreshold(Stage stage) const {
    switch (stage) {
    case Stage::PreWash: return preWashDone;
    case Stage::Foam: return foamDone;
    case Stage::Scrub: return scrubDone;
    case Stage::Rinse: return rinseDone;
    default: return dryDone;
    }
}

float WashStageController::TimeLimit(Stage stage) const {
    switch (stage) {
    case Stage::PreWash: return preWashTime;
    case Stage::Foam: return foamTime;
    case Stage::Scrub: return scrubTime;
    case Stage::Rinse: return rinseTime;
    default: return dryTime;
    }
}

std::string WashStageController::Label(Stage stage) {
    // TX
    constexpr const char* Labels[] = {"Waiting for a customer", "A car drives in",
        "1/5  First spray", "2/5  Foam", "3/5  Scrub", "4/5  Rinse", "5/5  Dry & polish", "The customer pays",
        "The car drives out"};

    // The labels stand in the order of Stage, so a new stage needs its label at the same place. An
    // index outside gives an empty text.
    const int index = int(stage);
    return index >= 0 && index < std::ssize(Labels) ? TX::T(Labels[index]) : "";
}
