#pragma once

#include "engine/base/Event.h"
#include "engine/objects/Object.h"

#include <array>
#include <string>

struct CarWashSaveData;
struct Customer;

struct CarWashAsset {
    const char *id, *title, *desc, *icon;
    int cost, adsNeeded;
    float satisfaction = 0;
    int bay = -1;  // that it opens
};

// What the owner builds around his machines, for cash or for adverts, and what it brings him. The
// place itself listens and shows it.
class CarWashBusiness : public Component {
public:
    // The two bays come first: bills count them by their places. Records do, too, so the order
    // stays.
    // TX
    static constexpr std::array<CarWashAsset, 10> assets{{
        {"bay2", "Second Machine", "Washes two cars at a time, and a hand comes with it", "ic_car",
            200'000, 6, 0, 1},
        {"bay3", "Third Machine", "Three bays, hardly a queue, and one more hand", "ic_car",
            1'100'000, 14, 0, 2},
        {"lounge", "Guest Lounge", "Happier guests, 3 more places to wait", "ic_sofa", 170'000, 5,
            0.06f},
        {"cafe", "Cafe Corner", "Every guest buys a coffee", "ic_cup", 90'000, 4, 0.03f},
        {"garden", "Garden & Fountain", "More VIP customers", "ic_leaf", 130'000, 4, 0.03f},
        {"padel", "Padel Court", "Pays rent every 30 seconds", "ic_ball", 11'000'000, 20, 0.03f},
        {"detailing", "Detailing Studio", "Some cars stay for the full treatment", "ic_star",
            4'000'000, 8, 0.02f},
        {"barber", "Barbershop", "A haircut while the car is washed", "ic_scissors", 1'500'000, 6},
        {"workshop", "Workshop", "Oil, tyres and small repairs", "ic_wrench", 9'000'000, 10},
        {"vacuum", "Vacuum Corner", "Guests clean the inside themselves", "ic_vacuum", 45'000, 2},
    }};
    static constexpr float bonusCooldown = 150, rushSeconds = 120, rushCooldown = 240;

    Event<> OnChanged;       // something was built
    Event<int> OnBayOpened;  // 1 or 2

    static int Index(std::string_view id);
    static bool Owned(const CarWashSaveData& data, std::string_view id);
    bool Built(int i) const;
    bool Owned(std::string_view id) const;
    bool BayOwned(int bay) const;
    static int Bays(const CarWashSaveData& data);
    int Bays() const { return Bays(Data()); }
    int AdsWatched(int i) const;

    void BuyCash(int i);
    void BuyAd(int i);
    void CarPaid(const Customer& customer, int price, int tip);

    // ---- Offers that an advert pays for ----
    int BonusReward() const;
    float BonusWait() const;  // seconds until the next one
    float RushLeft() const;   // of the one that runs
    float RushWait() const;
    int DoubleAmount() const;  // 0 without an offer
    float DoubleLeft() const;
    void WatchBonus();
    void WatchRush();
    void WatchDouble();

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    CarWashSaveData& Data() const;
    void ApplyAll();
    void Build(int i, bool byAdverts);
    void Earn(int amount) const;

    float appliedAssetSat = 0;
    double rushUntil = 0, rushReadyAt = 0, doubleUntil = 0;
    int doubleAmount = 0;
    float sinceRent = 0;
};
