/*
 * Lets the worker carry out a stage: he changes tools if needed, goes round the car from station
 * to station, and then looks for patches he missed. Each patch is walked to, faced, and either
 * sprayed or rubbed, and the dirt left on it decides whether he comes back to it. A new order
 * stops the running routine first, so one at most moves him. Whether the current tool has a spray
 * decides his distance, his reach and the way he works.
 */
#include "car_wash/by_hand/WorkerAIController.h"

#include "car_wash/by_hand/AroundCar.h"
#include "car_wash/by_hand/HandContact.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"

namespace {

using Action = WorkerAnimationController::Action;
using Tool = WashToolController::Tool;
using Brush = DirtGrid::Brush;

constexpr float3 Up{0, 1, 0}, Flat{1, 0, 1};
constexpr float LeastWork = 0.12f;  // what is left of a patch that he still bothers with
constexpr float StaysNear = 0.3f;   // a share of how far he swings, for what is hard to reach
constexpr float NoProgress = 0.7f;  // more than this share is left after he worked on it
constexpr float LowBand = 0.55f, HighBand = 1.25f;  // metres above the car's lowest point

// What he answers, in English. Who shows it translates it.
// TX
constexpr const char *StageDone = "done with this step", *Fetches = "fetching a tool",
                     *Returns = "putting the tool back", *ToSpray = "on his way to spray",
                     *ToPatch = "on his way to the next spot";

struct Work {
    // Work a second by hand. It is 0 for the lances, as their WaterSprayController has a strength
    // of its own.
    float strength;
    const char* status;
};
Work WorkWith(Brush brush) {
    // TX
    switch (brush) {
    case Brush::Foam: return {0, "spraying foam"};
    case Brush::Rinse: return {0, "rinsing the car"};
    case Brush::PreWash: return {0, "spraying water"};
    case Brush::Scrub: return {1.6f, "scrubbing the car"};
    case Brush::Dry: return {2.4f, "drying the car"};
    case Brush::Polish: return {3.2f, "polishing the car"};
    }
    return {};
}

}  // namespace

// ---- What he is told ----

void WorkerAIController::BeginStage(Stage stage, Brush brush, VehicleDirtController& target,
    float doneAt, Done onDone, float timeout) {
    // RunStage ends at this or at stageTimeout, whichever is less.
    currentTimeout = timeout;
    BeginStage(stage, brush, target, doneAt, std::move(onDone));
}

void WorkerAIController::BeginStage(
    Stage stage, VehicleDirtController& target, float doneAt, Done onDone) {
    BeginStage(stage, WashStageController::BrushFor(stage), target, doneAt, std::move(onDone));
}

void WorkerAIController::BeginStage(
    Stage stage, Brush brush, VehicleDirtController& target, float doneAt, Done onDone) {
    StopAll();
    // A stopped routine doesn't reach its own last lines, so water, sound and looks are ended
    // here. Its onDone isn't called either.
    PutHandsDown();
    car = target;
    Start(RunStage(stage, brush, doneAt, std::move(onDone)));
}

void WorkerAIController::GoIdleAt(float3 place, Done onArrive) {
    StopAll();
    // The tool stays in his hand; only what he does with it ends.
    PutHandsDown();
    Start(Idle(place, std::move(onArrive)));
}

void WorkerAIController::PutHandsDown() {
    if (WaterSprayController* spray = Spray()) spray->SetSpraying(false);
    SetRubbing(false);
    animCtl->ClearSurfaceTarget();
    animCtl->ClearLook();
}

Routine WorkerAIController::Idle(float3 place, Done onArrive) {
    Busy = true;
    co_await WalkAround(place, 0.15f);
    animCtl->Play(Action::None, 0.25f);
    // Cleared before the callback, which may give the next order at once. Afterwards it would wipe
    // out the Busy of that order.
    Busy = false;
    if (onArrive) onArrive();
}

Routine WorkerAIController::RunStage(Stage stage, Brush brush, float doneAt, Done onDone) {
    constexpr float SprayReach = 2, HandReach = 1.25f;
    Busy = true;
    const Tool tool = WashStageController::ToolFor(stage);
    // The right tool stays in hand, so polishing after drying needs no walk to the wall.
    if (tools->Current != Tool::None && tools->Current != tool) co_await ReturnTool();
    if (tools->Current != tool) co_await FetchTool(tool);
    // Only now, as it reads the spray of the tool that he has just taken.
    TakeToWork(brush);

    // The time runs from here, so the walk for the tool doesn't count.
    const double end = Clock::Time() + std::min(stageTimeout, currentTimeout);
    // Asked between patches and not during one, so the last patch may end after the time limit.
    // The car is checked too, as it may be gone by then.
    const auto goesOn = [this, brush, doneAt, end] {
        return car && car->StageProgress(brush) < doneAt && Clock::Time() < end;
    };
    const auto stations = AroundCar(*car).Stations(Ring());
    const size_t first = size_t(std::ranges::min_element(stations, {}, [this](float2 station) {
        return glm::distance(OnGround(station), Owner().Position());
    }) - stations.begin());
    const int areas = Spray() ? 1 : 2;
    for (size_t i = 0; i < stations.size(); ++i) {
        // He begins at the nearest station and goes once round: with 8 stations and first = 6 it
        // is 6, 7, 0 and so on up to 5.
        const float3 station = OnGround(stations[(first + i) % stations.size()]);
        for (int area = 0; area < areas && goesOn(); ++area) {
            const auto patch = FindNearPoint(brush, station, Spray() ? SprayReach : HandReach);
            // Nothing worth doing within reach, so on to the next station.
            if (!patch) break;
            co_await WorkOn(*patch, brush);
        }
    }
    // What he missed on his way round.
    while (goesOn()) {
        // This comes to an end even if some dirt won't go, since WorkOn puts such patches into
        // skipped.
        const auto patch = FindNear(brush);
        if (!patch) break;
        co_await WorkOn(*patch, brush);
    }

    PutHandsDown();
    animCtl->SetLeftGrip({});
    Status = StageDone;
    Busy = false;
    if (onDone) onDone();
}

void WorkerAIController::TakeToWork(Brush brush) {
    // What one brush couldn't reach, another may, so each stage tries all patches again.
    skipped.clear();
    WaterSprayController* spray = Spray();
    animCtl->carryingLance = spray != nullptr;
    if (!spray) return;
    spray->Target = car;
    // The same lance serves PreWash and Rinse, so its brush has to be set for each stage.
    spray->brush = brush;
    animCtl->SetLeftGrip(tools->CurrentEntry()->leftHandGrip);
}

// ---- Tools hang at the wall ----

Routine WorkerAIController::GoToSocket(Tool tool) {
    const float3 socket = tools->SocketPosition(tool);
    // He stops at arm's length on the side he comes from. Flat takes out the height, or a high
    // socket would shorten the distance on the floor.
    co_await WalkAround(socket + Unit((Owner().Position() - socket) * Flat) * ArmsLength, 0.1f);
    co_await FaceTo(socket);
    animCtl->SetLook(socket);
}

Routine WorkerAIController::FetchTool(Tool tool) {
    Status = Fetches;
    co_await GoToSocket(tool);
    animCtl->Play(Action::PickUp, 0.2f);
    co_await Seconds(0.55f);
    // The tool changes hands in the middle of the gesture, when 0.55 of its second has passed.
    tools->Equip(tool);
    co_await Seconds(0.45f);
    animCtl->ClearLook();
}

Routine WorkerAIController::ReturnTool() {
    if (tools->Current == Tool::None) co_return;
    Status = Returns;
    // The left hand lets go before he walks, as the grip is part of the tool that he is about to
    // hang up.
    animCtl->SetLeftGrip({});
    co_await GoToSocket(tools->Current);
    animCtl->carryingLance = false;
    animCtl->Play(Action::PickUp, 0.2f);
    co_await Seconds(0.5f);
    tools->Unequip();
    co_await Seconds(0.4f);
    animCtl->ClearLook();
    animCtl->Play(Action::None, 0.25f);
    Status.clear();
}

// ---- Work on one patch ----

Routine WorkerAIController::WorkOn(Patch patch, Brush brush) {
    Status = Spray() ? ToSpray : ToPatch;
    co_await WalkAround(StandSpot(patch));
    co_await FaceTo(patch.place);
    // Measured after the walk, right before the work, so that the comparison shows what this visit
    // did.
    const float before = car->Remaining(brush, patch.cell);
    if (Spray())
        co_await SprayArea(patch, brush);
    else
        co_await ContactArea(patch, brush);
    // From 0.5 before, more than 0.35 left means that he hardly reaches it. It is then left out
    // until the next stage.
    if (car->Remaining(brush, patch.cell) > NoProgress * before) skipped.insert(patch.cell);
}

Routine WorkerAIController::SprayArea(Patch patch, Brush brush) {
    constexpr float HighShare = 0.72f, WristTurns = 65;
    WaterSprayController& spray = *Spray();
    Status = WorkWith(brush).status;
    animCtl->Play(Action::Spray, 0.3f);
    animCtl->SetLook(patch.place);
    // Time to raise the lance before the water comes.
    co_await Seconds(0.35f);

    spray.SetSpraying(true);
    // Level and square to his view, so the jet sweeps along the car's side.
    const float3 side = glm::cross(Up, Unit((patch.place - Owner().Position()) * Flat));
    // On a car 1.5 metres high, places above 1.08 metres count as high.
    const bool high = car->Owner().ToLocal(patch.place).y - car->bMin.y > HighShare * car->bSize.y;
    const double start = Clock::Time();
    const float duration = Random::Float(4.2f, 5);
    for (float t = 0; t < duration; t = float(Clock::Time() - start)) {
        // The jet swings 1.25 metres to each side, and from 0.5 below the patch to 0.4 above it.
        // The two speeds differ, so it doesn't run along one line.
        const float3 aim = patch.place + side * (std::sin(1.5f * t) * 1.25f) +
                           Up * (std::sin(2.3f * t) * 0.45f - 0.05f);
        spray.AimAt(aim, WristTurns);
        animCtl->SetLook(aim);
        // Roofs are out of the jet's sight, but its water rains on them.
        if (high || brush == Brush::Rinse) {
            // Added to what the jet itself washes: a strength of 1.6 gives 0.96 a second more,
            // whether or not the ray hits.
            car->Apply(brush, aim, spray.radius * 0.8f, spray.strength * 0.6f * Clock::FrameTime());
        }
        co_await NextFrame();
    }
    spray.SetSpraying(false);
    animCtl->ClearLook();
}

// He moves to where the hand can reach, and then rubs to and fro for three to four seconds. The
// contact that is found may lie beside the patch, so the patch gets a share of the work as well.
Routine WorkerAIController::ContactArea(Patch patch, Brush brush) {
    constexpr float Reach = 0.45f, LowReach = 0.3f, Slack = 0.05f;
    constexpr float WithHand = 0.75f, StepsPerSecond = 0.7f;
    const bool wipe = brush != Brush::Scrub;
    const float height = car->Owner().ToLocal(patch.place).y - car->bMin.y;
    const bool low = height < LowBand;
    const bool high = height > HighBand;
    const auto [strength, status] = WorkWith(brush);
    Status = status;

    float3 wanted = OnGround(
        AroundCar(*car).OffCorner(InCar(patch.place), InCar(Owner().Position())));
    // The contact is looked for at the height of the patch, not on the ground.
    wanted.y = patch.place.y;
    const auto contact = HandContact::Find(Owner().Position(), wanted);
    if (Distance(Owner().Position(), contact.stand) > 0.05f)
        co_await SideStep(BesideCar(contact.stand), 0.04f);
    // Never nearer to what sticks out before him, such as a bumper.
    const float reach = low ? LowReach : Reach,
                away = std::min(Distance(Owner().Position(), contact.place), contact.edge);
    if (away > reach + Slack) {
        const float3 ahead = Unit((contact.place - Owner().Position()) * Flat);
        co_await SideStep(BesideCar(Owner().Position() + ahead * (away - reach)), 0.04f);
        co_await FaceTo(contact.place);
    }

    animCtl->Play(low    ? (wipe ? Action::WipeLow : Action::ScrubLow)
                  : high ? (wipe ? Action::WipeHigh : Action::ScrubHigh)
                         : (wipe ? Action::WipeMid : Action::ScrubMid),
        0.3f);
    SetRubbing(true);
    // Kept from before the swing. Taking his position anew in each frame would let him drift away.
    const float3 stand = Owner().Position();
    const double start = Clock::Time();
    const float duration = Random::Float(3.2f, 4);
    for (float t = 0; t < duration; t = float(Clock::Time() - start)) {
        const float aside = contact.aside.Within(std::sin(0.9f * t) * 0.75f),
                    up = contact.upwards.Within(std::sin(0.6f * t) * 0.15f);
        const float3 offset = contact.along * aside + contact.up * up,
                     place = contact.place + offset;
        animCtl->SetSurfaceTarget(place, contact.normal, wipe);
        animCtl->SetLook(place);
        const float seconds = Clock::FrameTime();
        // His body goes along with three quarters of the swing: of 0.4 metres aside it makes 0.3,
        // and the arm the rest.
        Follow(
            BesideCar(stand + contact.along * Flat * (aside * WithHand)), StepsPerSecond * seconds);
        // The wide stroke follows the hand.
        car->Apply(brush, place, 0.85f, strength * seconds);
        // The narrow one stays near the patch, at half the strength and 0.3 of the swing, so that
        // it gets done even where the hand can't quite get to it.
        car->Apply(brush, patch.place + offset * StaysNear, 0.45f, strength * 0.5f * seconds);
        co_await NextFrame();
    }
    SetRubbing(false);
    animCtl->ClearSurfaceTarget();
    animCtl->ClearLook();
    co_await Seconds(0.15f);
}

void WorkerAIController::SetRubbing(bool on) const {
    const WashToolController::ToolEntry* entry = tools->CurrentEntry();
    // Lances and empty hands may have no such sound, so there is nothing to switch.
    if (!entry || !entry->rubs) return;
    on ? entry->rubs->Play() : entry->rubs->Stop();
}

// ---- Which patch comes next ----

std::optional<WorkerAIController::Patch> WorkerAIController::FindNearPoint(
    Brush brush, float3 stand, float radius) const {
    // Each metre costs more here than in FindNear, which keeps him at his station.
    return Best(brush, stand, radius, 0.25f);
}

std::optional<WorkerAIController::Patch> WorkerAIController::FindNear(Brush brush) const {
    // Without a limit on the distance, so it finds patches on the far side as well.
    return Best(brush, Owner().Position(), INFINITY, 0.18f);
}

// Weighs the work left against the way to it. At 0.18 a metre, a patch with 0.7 left half a metre
// away scores 0.61 and beats one with 0.9 left two metres away, which scores 0.54. It is empty if
// no patch is worth the work.
std::optional<WorkerAIController::Patch> WorkerAIController::Best(
    Brush brush, float3 from, float radius, float perMetre) const {
    std::optional<Patch> best;
    float highest = -INFINITY;
    for (int cell = 0; cell < int(car->dirt.size()); ++cell) {
        if (!car->IsSurface(cell) || skipped.contains(cell)) continue;
        const float left = car->Remaining(brush, cell);
        if (left < LeastWork) continue;
        const float3 place = car->CellCenterWorld(cell);
        const float away = Distance(place, from), score = left - perMetre * away;
        // Of equal scores the first cell stays, so the choice doesn't flicker between them.
        if (away > radius || score <= highest) continue;
        highest = score;
        best = {cell, place};
    }
    return best;
}

float3 WorkerAIController::StandSpot(const Patch& patch) const {
    return OnGround(AroundCar(*car).StandSpot(InCar(patch.place), Ring()));
}

float WorkerAIController::Ring() const {
    // Follows the tool in his hand, so it's right only after the change of tools.
    return Spray() ? sprayRing : contactRing;
}

WaterSprayController* WorkerAIController::Spray() const {
    const WashToolController::ToolEntry* entry = tools->CurrentEntry();
    // Null means that he works by hand or holds nothing.
    return entry ? entry->spray.Get() : nullptr;
}
