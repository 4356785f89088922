#pragma once

#include "engine/base/Event.h"
#include "engine/objects/Object.h"

#include <array>
#include <string>

struct CarWashSaveData;

struct CarWashBill {
    const char *id, *title, *icon;
    int baseAmount;
    int perBay, perAsset;  // for each one beyond the first, and for each that is built
    float days;            // from one to the next
    const char* effect;
};

// Seven bills that come again and again. Each is issued a day of business before it falls due; who
// does not pay loses customers, and their good opinion, and then money, too. They go on in every
// scene that has them.
class CarWashBills : public Component {
public:
    // TX
    static constexpr std::array<CarWashBill, 7> bills{{
        {"listrik", "Electricity", "ic_bolt", 15'000, 12'000, 3'000, 1,
            "Late: machines stall, fewer customers"},
        {"air", "Water", "ic_drop", 8'000, 7'000, 1'000, 1, "Late: poor rinse, lower satisfaction"},
        {"gaji", "Staff Salaries", "ic_queue", 25'000, 15'000, 0, 1,
            "Late: staff slack off, slower service"},
        {"sabun", "Soap & Chemicals", "ic_foam", 6'000, 6'000, 0, 1,
            "Late: thin foam, lower satisfaction"},
        {"sewa", "Land Rent", "ic_car", 60'000, 25'000, 10'000, 3,
            "Late: landlord warning, fewer customers"},
        {"keamanan", "Security & Cleaning Fee", "ic_check", 10'000, 5'000, 1'500, 1,
            "Late: risk of theft at night"},
        {"pajak", "Business Tax", "ic_chart", 5'000, 0, 0, 3,
            "Late: tax office fine, fewer customers"},
    }};
    static constexpr float dayLength = 300;  // seconds of play

    bool wait = false;  // none is issued or falls due meanwhile

    int Amount(int i);  // if it were issued now
    bool Billed(int i) const { return Owed(i) > 0; }
    bool Overdue(int i) const { return Billed(i) && Due(i) <= 0; }
    int Owed(int i) const;
    float Due(int i) const;  // seconds
    bool DiscountUsed(int i) const;
    int BilledCount() const;
    int OverdueCount() const;
    int64_t TotalOwed() const;
    int First() const;  // the billed one that falls due before all others; -1 without any

    void Pay(int i);
    void PayAll();
    void WatchDiscount(int i);

    std::string SummaryText() const;
    std::string DueText(int i) const;
    static std::string Clock(float seconds);

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    CarWashSaveData& Data() const;
    int TaxAmount();
    void Issue(int i);
    void Raise(int i, float factor);
    void Notice(const std::string& text, int icon) const;
    void CountDown(int i, float dt);
    void Steal();
    void Settle(int i);
    void ApplyEffects();

    float appliedPenalty = 1, appliedSat = 0;
    float sinceEffects = 0, sinceSave = 0;
};
