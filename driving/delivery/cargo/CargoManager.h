#pragma once

#include "driving/delivery/cargo/CargoLoad.h"
#include "engine/canvas/Text.h"

class GPSManager;
class JobManager;

// The cargo of a delivery: fetched at the pickup, carried in one piece and in time, and unloaded
// where it belongs. The pay follows from how well that went.
class CargoManager : public Component {
public:
    static constexpr int Order = -5;  // others ask it when they begin
    static inline Ref<CargoManager> Instance;

    float minImpact = 3;          // m/s; softer hits do no harm
    float damagePerSpeed = 1.5f;  // % of the condition for each m/s above that
    float fragileDamageMultiplier = 2.5f, overloadDamageMultiplier = 1.4f;
    float minCondition = 0.5f;

    float loadRadius = 9;  // metres round the pickup
    float loadSeconds = 3, settleSeconds = 0.8f;
    float maxLoadSpeed = 1.5f;  // m/s at which a vehicle still counts as standing

    float onTimeBonus = 0.2f, latePenaltyPer10s = 0.02f, maxLatePenalty = 0.4f;

    Ref<Text> potentialIncomeText;  // the fee
    Ref<Text> changeText;           // what is added to it or taken from it if he arrives now
    Ref<Text> cargoInfoText;

    float Condition = 1;
    int CargoIndex = 0;
    bool IsLoaded = false, Fragile = false, Urgent = false, Overload = false;
    float LateGrace = 0;  // seconds that the client forgives
    bool IsBusy() const { return loading || unloading; }
    float TimeLeft() const { return timeLeft; }  // below 0 it is late
    float TimeLimit() const { return timeLimit; }
    bool TimerRunning() const { return timerRunning; }
    std::string CargoName() const { return CargoKinds[CargoIndex].name; }
    float CargoWeight() const;

    bool TryUnload();  // asked in each frame at the destination, until it is true
    void OnImpact(float speed);
    int CurrentReward() const;       // if it were finished now
    bool CutToTheLimit() const;      // however late he is, it costs no more
    int FinishDelivery(int reward);  // answers the pay, and shows how it came about

    void OnCreate() override { Instance = this; }
    void OnStart() override;
    void OnFrame(float dt) override;

private:
    Routine Begin();
    void ReadJob();
    void ListenToImpacts(Object& body);
    void BeginPickupPhase(Object& pickup);
    void WatchPickup(float dt);
    Routine Load();
    void AfterLoaded();
    Routine Unload();
    float PlayerSpeed() const;
    float TimeFactor() const;
    void UpdateUI();
    std::string StatusLine() const;
    bool NearMark() const;

    Ref<Object> player;
    Ref<CargoLoad> load;
    Ref<GPSManager> gps;
    Ref<JobManager> job;
    int pickupIndex = -1, deliveryIndex = -1;
    std::string pickupName, deliveryName;
    Ref<Object> pickupMarker;

    int baseReward = 0;
    float timeLimit = 0, timeLeft = 0;
    bool timerRunning = false;
    double lastHitTime = -1;
    float loadProgress = 0;  // seconds that it has stood
    bool loading = false, unloading = false, unloadDone = false, finished = false;
    float odometer = 0, jobTime = 0;
    float3 lastPos{0};
};
