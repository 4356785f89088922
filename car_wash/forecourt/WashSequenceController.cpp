/*
 * Runs one bay as an endless routine: let a car in, wait for a choice, five passes of the machine,
 * inspection and payment, then the way out. OnFrame watches it from outside: a busy state that
 * lasts longer than watchdogSeconds makes Recover stop the routine and start it again. Waits that
 * may rightly last longer set stateStart anew. Current is the car in the bay from TakeForBay to
 * SendOff; then exiting keeps it until it is clear, and no other car is let in before that.
 */
#include "car_wash/forecourt/WashSequenceController.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/sequences/Waits.h"

namespace {

constexpr Colour Red{1, 0.15f, 0.1f}, Amber{1, 0.7f, 0.15f}, Green{0.15f, 1, 0.35f};

// Recover reads a name by the number of the state, so the order must be that of MachineState.
constexpr const char* StateNames[] = {"Idle", "WaitingForVehicle", "VehicleEntering",
    "VehiclePositioning", "PreRinse", "Foam", "Brushing", "Rinsing", "Drying", "Complete",
    "VehicleExiting", "Resetting"};

// Goes on without it after so many seconds.
Until UntilLatest(float seconds, std::function<bool()> test) {
    return Until([test = std::move(test), end = Clock::Time() + seconds] {
        return test() || Clock::Time() >= end;
    });
}

void Vary(const Ref<SoundSource>& sound, float by) {
    if (sound) sound->pitch = Random::Float(1 - by, 1 + by);
}

}  // namespace

// The machine begins behind the car and turns round after each pass.
struct WashSequenceController::Pass {
    MachineState state;
    Machine::Tool tool;
    DirtGrid::Brush brush;
    float seconds, strength;
};
const WashSequenceController::Pass WashSequenceController::Passes[] = {
    {MachineState::PreRinse, Machine::Tool::PreRinse, DirtGrid::Brush::PreWash, 3.5f, 1.1f},
    {MachineState::Foam, Machine::Tool::Foam, DirtGrid::Brush::Foam, 3.8f, 1.6f},
    {MachineState::Brushing, Machine::Tool::Brush, DirtGrid::Brush::Scrub, 6.5f, 1.9f},
    {MachineState::Rinsing, Machine::Tool::Rinse, DirtGrid::Brush::Rinse, 3.5f, 1.8f},
    {MachineState::Drying, Machine::Tool::Dry, DirtGrid::Brush::Dry, 5, 1.7f},
};

void WashSequenceController::OnStart() {
    Enter(MachineState::Idle);
    washing = Start(WashAll());
}

Routine WashSequenceController::WashAll() {
    co_await NextFrame();
    while (true) {
        co_await LetIn();
        co_await AwaitChoice();
        co_await Wash();
        co_await Inspect();
        co_await SeeOut();
    }
}

Routine WashSequenceController::LetIn() {
    constexpr float Near = 1.2f, SettleSeconds = 10;
    Enter(MachineState::WaitingForVehicle);
    machine->SetTool(Machine::Tool::None);
    machine->SetSignal(true);
    StepProgress = 0;
    WashStepIndex = -1;
    // Waits without limit, which the watchdog allows in this state. The last car has to be clear
    // first, or the two would meet in the bay.
    co_await Until([this] { return !Paused && !exiting && queue->HoldReady(bayIndex); });
    Current = queue->TakeForBay(bayIndex);
    paid = false;
    waitedSeconds = float(Clock::Time() - Current->waitStartTime);

    Enter(MachineState::VehicleEntering);
    co_await AwaitCar(stateTimeout,
        [this] { return std::abs(Current->Owner().Position().z - queue->bayCenterZ) < Near; });
    Enter(MachineState::VehiclePositioning);
    machine->SetSignal(false);
    co_await AwaitCar(SettleSeconds, [this] { return Current->AtStop(); });
    // Wash works out the machine's travel from where the car stands, so it has to be in its place
    // by now.
    if (!Current->AtStop()) {
        Log::Warning("[CarWash] recovery: posisi mobil dikoreksi");
        Current->SnapToStop();
    }
}

// Goes on without it after so many seconds, not counting those in which somebody stands before it.
Routine WashSequenceController::AwaitCar(float seconds, std::function<bool()> there) {
    while (!there() && seconds > 0) {
        co_await NextFrame();
        // The time spent waiting for a person must not bring on the watchdog either.
        if (Current->HeldUp())
            stateStart = Clock::Time();
        else
            seconds -= Clock::FrameTime();
    }
}

Routine WashSequenceController::AwaitChoice() {
    constexpr float OperatorSeconds = 1.2f;
    Current->state = Car::QueueState::Washing;
    AwaitingChoice = true;
    const double start = Clock::Time();
    const float patience = Current->vip ? vipChoiceTimeout : choiceTimeout;
    while (Current->chosen < 0 && Clock::Time() < start + patience) {
        co_await NextFrame();
        stateStart = Clock::Time();
        // From level 1 the operator picks what was asked for after 1.2 seconds; a vip gets no such
        // help.
        const bool advised = upgrades.operatorLevel >= 1 && !Current->vip;
        if (advised && Current->chosen < 0 && Clock::Time() > start + OperatorSeconds)
            Current->chosen = Current->request;
    }
    // Noted before the default is filled in, as afterwards nobody could tell it from a choice.
    defaulted = Current->chosen < 0;
    if (defaulted) Current->chosen = Customer::Busa;
    AwaitingChoice = false;
    Current->washStartTime = Clock::Time();
    PlayerSpotsCleaned = 0;
    Fault = false;
    co_await Seconds(0.4f);
}

Routine WashSequenceController::Wash() {
    constexpr float Beyond = 0.55f;  // the car's bumpers
    const float z = Current->Owner().Position().z;
    const float rear = ToRail(z + Current->RearOffset() - Beyond),
                front = ToRail(z + Current->FrontOffset() + Beyond);
    co_await RollTo(rear, RollSpeed(), 15);

    const float hurry = Current->chosen == Customer::Cepat ? 0.75f : 1;
    // With foamPrice at 2 and Busa chosen, 1.35 * 1.1 = 1.485, so the foam pass works at 1.6 *
    // 1.485 = 2.376.
    const float foam = (Current->chosen == Customer::Busa ? 1.35f : 1) *
                       (0.9f + 0.1f * upgrades.foamPrice);
    const float dry = (Current->chosen == Customer::Wax ? 1.25f : 1) * upgrades.dryerSeconds;
    // Only foam, brushes and rinse can jam; -1 matches no pass.
    faultStep = Random::Float() < faultChance ? Random::Int(1, 3) : -1;
    for (int i = 0; i < std::ssize(Passes); ++i) {
        const bool foams = Passes[i].state == MachineState::Foam,
                   dries = Passes[i].state == MachineState::Drying;
        // The speed upgrade counts for each pass but drying, which has its own factor. Brushing
        // with Cepat and a speed of 1.5 takes 6.5 * 0.75 / 1.5 = 3.25 seconds.
        const float seconds = Passes[i].seconds * hurry * (dries ? dry : 1 / upgrades.speed);
        // Each pass begins where the last one ended, and the fifth ends at the front.
        const bool ahead = i % 2 == 0;
        co_await RunPass(i, ahead ? rear : front, ahead ? front : rear, seconds,
            Passes[i].strength * (foams ? foam : 1));
    }
}

Routine WashSequenceController::RunPass(
    int index, float from, float to, float seconds, float strength) {
    constexpr float JammedSpeed = 0.3f;
    const Pass& pass = Passes[index];
    Enter(pass.state);
    StepProgress = 0;
    WashStepIndex = index;
    if (std::abs(machine->CarriageZ() - from) > 0.05f)
        co_await RollTo(from, machine->maxSpeed * 1.5f, 10);

    const float way = std::abs(to - from), speed = way / std::max(seconds, 1.0f);
    const float jamsAt = index == faultStep ? Random::Float(0.2f, 0.55f) : INFINITY;
    const double latest = Clock::Time() + stateTimeout + faultAutoFix;
    Vary(machine->waterAudio, 0.08f);
    Vary(machine->brushAudio, 0.06f);
    machine->SetTool(pass.tool);
    machine->MoveTo(to, speed);
    bool jammed = false;
    while (!machine->Arrived() && Clock::Time() < latest) {
        co_await NextFrame();
        if (Paused) continue;
        if (index == faultStep && StepProgress >= jamsAt) {
            // Cleared at once, so a wash jams no more than once.
            faultStep = -1;
            faultTime = 0;
            Fault = true;
            OnFault();
        }
        if (Fault) MendInTime();
        // Compared with jammed, so the machine gets a new order only when a jam begins or ends,
        // and not in each frame.
        if (Fault != jammed) {
            jammed = Fault;
            machine->MoveTo(to, jammed ? speed * JammedSpeed : speed);
            jammed ? machine->SetLed(Red, true) : machine->SetTool(pass.tool);
        }
        StepProgress = Clamp01(std::abs(machine->CarriageZ() - from) / std::max(way, 0.01f));
        WorkOn(pass, strength);
        // Halfway through the third pass this gives (0.5 + 2) / 5 = 0.5.
        Current->washProgress = (StepProgress + float(index)) / std::size(Passes);
    }
    if (pass.tool == Machine::Tool::Brush) machine->ParkBrushes();
    StepProgress = 1;
    machine->SetTool(Machine::Tool::None);
    co_await Seconds(0.25f);
}

// A stripe of the car, as fast as the machine rolls over it.
void WashSequenceController::WorkOn(const Pass& pass, float strength) {
    constexpr float LeastSpeed = 0.2f, WaxedPolish = 1.8f;
    const float3 carriage = machine->carriage->Position();
    const float z = Current->Owner().ToLocal({0, 0, carriage.z}).z;
    // A point stays in the band for 2 * bandHalf / speed seconds, so its amounts add up to about 2
    // * strength whatever the speed or frame rate. Below 0.2 the machine counts as moving at 0.2,
    // so a standing one still works on the car.
    const float amount = strength * std::max(std::abs(machine->Velocity()), LeastSpeed) / bandHalf *
                         Clock::FrameTime();
    VehicleDirtController& dirt = *Current->dirt;
    dirt.ApplyBand(pass.brush, z, bandHalf, amount);
    if (pass.tool == Machine::Tool::Dry) {
        const float polish = 0.9f * (Current->chosen == Customer::Wax ? WaxedPolish : 1);
        dirt.ApplyBand(DirtGrid::Brush::Polish, z, bandHalf, amount * polish);
    }
    if (pass.tool == Machine::Tool::Brush) FollowBody(z);
}

void WashSequenceController::FollowBody(float localZ) {
    constexpr float Margin = 0.1f;
    const VehicleDirtController& dirt = *Current->dirt;
    if (localZ < dirt.profileZMin - Margin || localZ > dirt.profileZMax + Margin)
        return machine->ParkBrushes();
    const float up = Current->Owner().Position().y - machine->Owner().Position().y;
    // A brush's middle stays its radius away from the body, less what it is pressed in: half width
    // 0.9, radius 0.5 and press 0.1 give 1.3. The top one also adds the car's height above the
    // machine's origin.
    machine->SetBrushTargets(
        dirt.ProfileHalfWidthAt(localZ) + machine->sideBrushRadius - machine->brushPress,
        dirt.ProfileTopAt(localZ) + up + machine->topBrushRadius - machine->brushPress);
}

void WashSequenceController::FixFault() {
    // Without a fault nothing is announced, so OnFaultFixed comes once for each fault.
    if (!Fault) return;
    Fault = false;
    OnFaultFixed();
}

void WashSequenceController::MendInTime() {
    constexpr float SkilledSeconds = 2;
    // A jam has its own time limit, so the watchdog has to wait.
    stateStart = Clock::Time();
    faultTime += Clock::FrameTime();
    if (faultTime >= (upgrades.operatorLevel >= 2 ? SkilledSeconds : faultAutoFix)) FixFault();
}

Routine WashSequenceController::Inspect() {
    machine->SetTool(Machine::Tool::None);
    machine->ParkBrushes();
    machine->SetLed(Green, false);
    Enter(MachineState::Complete);
    LastWashSeconds = float(Clock::Time() - Current->washStartTime);

    VehicleDirtController& dirt = *Current->dirt;
    const auto spotless = [&dirt] { return dirt.SpotsCleaned() == int(dirt.spots.size()); };
    if (upgrades.operatorLevel >= 3 && !spotless()) {
        // The operator cleans one spot only, hitting it until it answers true; further ones are
        // left for the inspection.
        const auto spot = std::ranges::find_if_not(dirt.spots, &DirtGrid::Spot::Cleaned);
        while (!dirt.HitSpot(int(spot - dirt.spots.begin()))) {
        }
    }
    Inspecting = !spotless();
    if (Inspecting) machine->SetLed(Amber, true);
    co_await UntilLatest(inspectSeconds, spotless);
    Inspecting = false;
    machine->SetLed(Green, false);
    dirt.PlayShine();
    // After the inspection, so that spots cleaned during it are in the result.
    TakePayment();
    co_await Seconds(1.2f);
}

void WashSequenceController::TakePayment() {
    if (paid) return;
    paid = true;
    Car& car = *Current;
    const WashResult wash{.waitSeconds = waitedSeconds,
        .cleanliness = car.dirt->Cleanliness(),
        .washSeconds = LastWashSeconds,
        .spots = int(car.dirt->spots.size()),
        .spotsCleaned = car.dirt->SpotsCleaned(),
        .cleanedByPlayer = PlayerSpotsCleaned,
        .nobodyChose = defaulted};
    // Satisfaction comes first, as the price is worked out from it.
    car.satisfaction = economy->Satisfaction(car, wash);
    car.tip = economy->Tip(car, wash);
    car.payment = economy->Price(car, upgrades.foamPrice, car.satisfaction);
    economy->Pay(car.payment + car.tip, car.satisfaction);
    OnCarPaid(car, car.payment, car.satisfaction);
}

Routine WashSequenceController::SeeOut() {
    constexpr float OutOfMachine = 4.5f;
    // A car sent off before the brushes are parked drives straight through them.
    co_await UntilLatest(5, [this] { return machine->BrushesParked(); });
    Enter(MachineState::VehicleExiting);
    machine->SetSignal(true);
    SendOff();
    // OnFrame may clear exiting during this wait, so that is tested before its place is read. The
    // machine starts home when the car's rear is 4.5 past the centre; the next car comes in only
    // at 6.5.
    co_await UntilLatest(stateTimeout, [this] {
        return !exiting || exiting->Owner().Position().z + exiting->RearOffset() >
                               queue->bayCenterZ + OutOfMachine;
    });
    Enter(MachineState::Resetting);
    co_await RollTo(machine->homeZ, RollSpeed(), 15);
}

void WashSequenceController::SendOff() {
    // The queue needs the car, so Current is cleared last; from then on PickBay can take the
    // machine for idle.
    queue->SendToExitFromBay(*Current, bayIndex);
    exiting = Current;
    Current = nullptr;
}

Routine WashSequenceController::RollTo(float z, float speed, float mostSeconds) {
    machine->MoveTo(z, speed);
    co_await UntilLatest(mostSeconds, [this] { return machine->Arrived(); });
}

void WashSequenceController::Enter(MachineState state) {
    State = state;
    // Every new state gives the watchdog a full span again.
    stateStart = Clock::Time();
    OnStateChanged(state);
}

void WashSequenceController::OnFrame(float) {
    // Once it is clear of the bay it stays so: later it comes back past all bays to the road.
    constexpr float Clear = 6.5f;
    // A car that is no longer in the scene would never get clear, and the bay would stay shut.
    if (exiting &&
        (!exiting->Owner().ActiveInScene() ||
            exiting->Owner().Position().z + exiting->RearOffset() >= queue->bayCenterZ + Clear))
        exiting = nullptr;

    // Idle and waiting for a car may last as long as they like; the comparison relies on the order
    // of the states.
    const bool busy = State >= MachineState::VehicleEntering;
    if (!Paused && busy && Clock::Time() >= stateStart + watchdogSeconds) Recover();
}

// The car leaves unpaid, and the machine begins anew.
void WashSequenceController::Recover() {
    Log::Warning(
        std::string("[CarWash] watchdog: state ") + StateNames[int(State)] + " macet, pemulihan");
    // The routine is stopped first, as it would still use Current, which SendOff clears.
    Stop(washing);
    Fault = Inspecting = AwaitingChoice = false;
    machine->SetTool(Machine::Tool::None);
    machine->ParkBrushes();
    if (Current) SendOff();
    machine->MoveTo(machine->homeZ, machine->maxSpeed * 1.4f);
    // The new routine lets nobody in until OnFrame has cleared exiting, so the car just sent off
    // gets out first.
    washing = Start(WashAll());
}
