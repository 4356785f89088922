#pragma once

#include "car_wash/dirt/CarWashQuality.h"
#include "engine/base/Event.h"
#include "engine/objects/Object.h"

// How many customers come, and for how many there is room.
struct CustomerFlow {
    float spawnInterval = 24;  // seconds
    int capacity = 3, lotCapacity = 4;
    float vipChance = 0.1f;
};

// Reckons what draws customers and what keeps them away. Whoever changes one of the factors calls
// ApplyUpgrades, which begins anew with all of them.
class CarWashGameManager : public Component {
public:
    float baseSpawnInterval = 24;
    int baseQueueCapacity = 3;
    float busyMultiplier = 1;         // below 1 while a rush hour lasts
    int extraCapacity = 0;            // places before the lounge
    float billPenaltyMultiplier = 1;  // above 1 while bills are overdue
    float strategyMultiplier = 1;     // below 1 with marketing
    float strategyVipBonus = 0;

    Ref<CarWashQuality> quality;  // may be missing

    CustomerFlow flow;
    Event<const CustomerFlow&> OnTuned;

    void ApplyUpgrades();
    void SetQuality(int level);
    void SetSound(bool on);

    void Buy(int upgrade);
    void WatchUpgradeAd(int upgrade);
    float UpgradeAdWait(int upgrade) const;  // seconds until the next one

    void OnStart() override;

private:
    void Celebrate(std::string_view id, int level);

    Subscription bought;
};
