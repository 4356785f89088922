#pragma once

#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/forecourt/RolloverWashController.h"
#include "car_wash/forecourt/VehicleQueueManager.h"

// Washes one car after the other in its bay: lets it in, rolls the machine over it five times, has
// it paid for, and sends it on its way.
class WashSequenceController : public Component {
public:
    using Car = CustomerVehicleController;
    using Machine = RolloverWashController;

    enum class MachineState {
        Idle,
        WaitingForVehicle,
        VehicleEntering,
        VehiclePositioning,
        PreRinse,
        Foam,
        Brushing,
        Rinsing,
        Drying,
        Complete,
        VehicleExiting,
        Resetting
    };

    Ref<Machine> machine;
    int bayIndex = 0;
    Ref<VehicleQueueManager> queue;
    Ref<BusinessEconomyManager> economy;

    // What upgrades make of the machine and of its operator.
    struct Upgrades {
        float speed = 1, foamPrice = 1, dryerSeconds = 1;
        int operatorLevel = 0;
    } upgrades;

    float bandHalf = 0.45f;  // of the stripe that a pass works on
    float stateTimeout = 40, choiceTimeout = 5, vipChoiceTimeout = 5, inspectSeconds = 4;
    float watchdogSeconds = 55;
    float faultChance = 0.35f, faultAutoFix = 8;

    MachineState State = MachineState::Idle;
    Ref<Car> Current;
    float StepProgress = 0;
    int WashStepIndex = -1;  // of the five passes; -1 outside them
    float LastWashSeconds = 0;
    bool Paused = false, Fault = false, Inspecting = false, AwaitingChoice = false;
    int PlayerSpotsCleaned = 0;

    Event<MachineState> OnStateChanged;
    Event<Car&, int, float> OnCarPaid;  // price and satisfaction
    Event<> OnFault, OnFaultFixed;

    void FixFault();
    float3 FaultWorld() const { return machine->carriage->ToWorld({0.95f, 2.72f, -0.05f}); }

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    struct Pass;
    static const Pass Passes[];

    Routine WashAll();
    Routine LetIn();
    Routine AwaitCar(float seconds, std::function<bool()> there);
    Routine AwaitChoice();
    Routine Wash();
    Routine RunPass(int index, float from, float to, float seconds, float strength);
    Routine Inspect();
    Routine SeeOut();
    Routine RollTo(float z, float speed, float mostSeconds);

    void Enter(MachineState state);
    void WorkOn(const Pass& pass, float strength);
    void FollowBody(float localZ);
    void MendInTime();
    void TakePayment();
    void SendOff();
    void Recover();
    float RollSpeed() const { return machine->maxSpeed * 1.4f * upgrades.speed; }
    float ToRail(float worldZ) const { return worldZ - machine->Owner().Position().z; }

    Sequence washing;
    double stateStart = 0;
    float waitedSeconds = 0;
    bool defaulted = false;  // nobody chose a package
    bool paid = false;
    int faultStep = -1;  // the pass in which the machine will jam; -1 once it has, or never
    float faultTime = 0;
    Ref<Car> exiting;  // the last one, until it is out of the way
};
