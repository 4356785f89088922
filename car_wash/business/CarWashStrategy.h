#pragma once

#include "engine/objects/Object.h"

#include <array>
#include <string>

struct CarWashSaveData;
struct Customer;

// Marketing: one promotion at a time, a lasting discount, and cards for regular customers. Each
// brings more of them, at a price.
class CarWashStrategy : public Component {
public:
    struct Promo {
        const char *title, *desc, *icon;
        int cost;
        float days, boost, vip;  // days of business
    };
    // TX
    static constexpr std::array<Promo, 3> promos{{
        {"Flyers", "Hand out flyers nearby.\n+20% customers for 1 day", "ic_album", 30'000, 1, 0.2f,
            0},
        {"Banner & Billboard", "Big banner on the main road.\n+35% customers for 2 days", "ic_star",
            110'000, 2, 0.35f, 0.03f},
        {"Social Media Ads", "Paid ads online.\n+50% customers, more VIP, 1 day", "ic_crown",
            160'000, 1, 0.5f, 0.08f},
    }};
    static constexpr std::array Discounts{0, 10, 20};
    static constexpr float dayLength = 300;
    static constexpr int membershipSetupCost = 150'000, cardPrice = 50'000;

    int Running() const;  // the promotion, or -1
    float PromoLeft() const;
    int Discount() const;  // its place in the table
    bool MembershipRuns() const;
    bool MembershipSetUp() const;  // is paid for once
    int Members() const;
    float MemberShare() const;  // of the customers who come
    bool FreePromoReady() const;
    std::string Summary() const;

    void BuyPromo(int i);
    void WatchFreePromo();
    void SetDiscount(int k);
    void ToggleMembership();
    void OnSpawned(Customer& customer);

    void OnStart() override { Apply(); }
    void OnFrame(float dt) override;

private:
    CarWashSaveData& Data() const;
    void Apply();
    void Begin(int i, bool byAdvert);

    float appliedSat = 0;
};
