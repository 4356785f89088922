#include "car_wash/business/CarWashBills.h"

#include "app/adverts/CarWashAds.h"
#include "car_wash/business/ACWToast.h"
#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashBusiness.h"
#include "car_wash/business/CarWashCashOffer.h"
#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/Money.h"
#include "engine/base/Random.h"
#include "engine/base/TX.h"

namespace {

constexpr float FirstGrace = 1.5f;  // days
constexpr int BillCount = int(CarWashBills::bills.size());

// The numbers that the feed's pictures have.
enum Icon { Paid = 1, Alarm = 2, Letter = 3 };

std::string TitleOf(int i) {
    return TX::T(CarWashBills::bills[size_t(i)].title);
}
bool Is(int i, std::string_view id) {
    return CarWashBills::bills[size_t(i)].id == id;
}

// What a bill does while it is overdue: to the customers' mood, and to the time between two of
// them.
struct Effect {
    std::string_view id;
    float satisfaction, penalty;
};
constexpr Effect Effects[] = {{"listrik", -0.05f, 0.45f}, {"air", -0.12f, 0},
    {"gaji", -0.08f, 0.25f}, {"sabun", -0.08f, 0}, {"keamanan", -0.03f, 0}, {"sewa", 0, 0.35f},
    {"pajak", 0, 0.35f}};

}  // namespace

CarWashSaveData& CarWashBills::Data() const {
    return *Get<CarWashSaveManager>()->Data;
}
int CarWashBills::Owed(int i) const {
    return Data().billOwed[size_t(i)];
}
float CarWashBills::Due(int i) const {
    return Data().billDue[size_t(i)];
}
bool CarWashBills::DiscountUsed(int i) const {
    return Data().billAdUsed[size_t(i)] != 0;
}

void CarWashBills::OnStart() {
    CarWashSaveData& data = Data();
    for (int i = int(data.billDue.size()); i < BillCount; ++i)
        data.billDue.push_back(
            float(i) * 20 + dayLength * (FirstGrace + bills[size_t(i)].days - 1));
    data.billDue.resize(BillCount);
    data.billOwed.resize(BillCount);
    data.billAdUsed.resize(BillCount);
    ApplyEffects();
}

// In the written order, in single precision, and rounded twice.
int CarWashBills::Amount(int i) {
    constexpr float Staff = 12'000;
    if (Is(i, "pajak")) return TaxAmount();
    const CarWashBill& bill = bills[size_t(i)];
    const std::vector<int>& assets = Data().assets;
    const auto built = std::ranges::count_if(assets, [](int each) { return each > 0; });
    // The assets begin with the second and the third bay.
    const auto moreBays = std::count_if(assets.begin(),
        assets.begin() + std::min<long>(2, std::ssize(assets)), [](int each) { return each > 0; });

    // From the record, so that it is the same bill in the office and at the bays.
    float staff = 0;
    if (Is(i, "gaji")) {
        for (const char* id : {"cafe", "barber", "workshop", "lounge"})
            staff += CarWashBusiness::Owned(Data(), id) ? Staff : 0;
    }
    const float factor = 1 + 0.08f * float(Get<BusinessUpgradeManager>()->Level("facility"));
    const float raw = factor * (float(bill.baseAmount) + staff + float(bill.perBay * moreBays) +
                                   float(built * bill.perAsset));
    return ToPriceStep(std::nearbyint(raw));
}

int CarWashBills::TaxAmount() {
    constexpr float TaxRate = 0.05f;
    constexpr int Least = 5'000;
    const int64_t revenue = Get<BusinessEconomyManager>()->TotalRevenue();
    if (Data().taxBase < 0) Data().taxBase = revenue;
    const int64_t earned = std::max<int64_t>(0, revenue - Data().taxBase);
    return std::max(Least, ToPriceStep(TaxRate * float(earned)));
}

void CarWashBills::Issue(int i) {
    Data().billOwed[size_t(i)] = Amount(i);
    Data().billAdUsed[size_t(i)] = 0;
    if (Is(i, "pajak")) Data().taxBase = Get<BusinessEconomyManager>()->TotalRevenue();
    Notice(TX::F("New bill: {0} Rp {1}", TitleOf(i), Dotted(Owed(i))), Letter);
}

void CarWashBills::Raise(int i, float factor) {
    Data().billOwed[size_t(i)] = ToPriceStep(float(Owed(i)) * factor);
}

void CarWashBills::Notice(const std::string& text, int icon) const {
    ACWToast::Show(text);
    Get<CarWashSaveManager>()->Activity(icon, text);
}

void CarWashBills::OnFrame(float dt) {
    constexpr float EffectsEvery = 0.5f, SaveEvery = 20;
    // Who still looks around in his new office owes nothing yet.
    const auto& economy = *Get<BusinessEconomyManager>();
    if (!Get<CarWashGameManager>() && economy.TotalRevenue() == 0) return;

    for (int i = 0; i < BillCount && !wait; ++i)
        CountDown(i, dt);
    sinceEffects += dt;
    if (sinceEffects >= EffectsEvery) {
        sinceEffects = 0;
        ApplyEffects();
    }
    sinceSave += dt;
    if (sinceSave >= SaveEvery) {
        sinceSave = 0;
        Get<CarWashSaveManager>()->Save();
    }
}

void CarWashBills::CountDown(int i, float dt) {
    constexpr float LastMinute = 60, TheftChance = 0.6f;
    const float before = Due(i), now = before - dt;
    Data().billDue[size_t(i)] = now;
    if (!Billed(i) && now <= dayLength && before > dayLength) Issue(i);
    const bool fallsDue = before > 0 && now <= 0;
    if (fallsDue) {
        if (!Billed(i)) Issue(i);
        Raise(i, 1.15f);
        Notice(TX::F("{0} OVERDUE! 15% late fee", TitleOf(i)), Alarm);
    }
    // The first day of lateness begins at once, so whoever is late pays both fees.
    const bool anotherDay = now <= 0 &&
                            std::floor(-before / dayLength) != std::floor(-now / dayLength);
    if (anotherDay && Billed(i)) {
        Raise(i, 1.1f);
        const std::string text = TX::F("{0} still unpaid, late fee increased", TitleOf(i));
        // He has only just been told that it is overdue, and would not get to read it.
        fallsDue ? Get<CarWashSaveManager>()->Activity(Alarm, text) : Notice(text, Alarm);
        if (Is(i, "keamanan") && Random::Float() < TheftChance) Steal();
    }
    if (now <= LastMinute && before > LastMinute && Billed(i))
        Notice(TX::F("{0}: due in 1 minute", TitleOf(i)), Letter);
}

void CarWashBills::Steal() {
    constexpr float Share = 0.04f, Most = 200'000;
    const auto cash = float(Get<BusinessEconomyManager>()->Cash());
    const int amount = ToPriceStep(std::trunc(std::min(cash * Share, Most)));
    if (!Get<CarWashLedger>()->Spend(amount, CarWashLedger::Bills)) return;
    Notice(TX::F("Theft! Rp {0} lost because security was not paid", Dotted(amount)), Alarm);
}

void CarWashBills::ApplyEffects() {
    constexpr float SameAs = 1e-5f;
    float penalty = 1, satisfaction = 0;
    for (int i = 0; i < BillCount; ++i) {
        if (!Overdue(i)) continue;
        const Effect& effect = *std::ranges::find(Effects, bills[size_t(i)].id, &Effect::id);
        penalty += effect.penalty;
        satisfaction += effect.satisfaction;
    }
    auto* game = Get<CarWashGameManager>();
    if (game && std::abs(penalty - appliedPenalty) > SameAs) {
        game->billPenaltyMultiplier = appliedPenalty = penalty;
        game->ApplyUpgrades();
    }
    Get<BusinessEconomyManager>()->satisfactionBonus += satisfaction - appliedSat;
    appliedSat = satisfaction;
}

void CarWashBills::Settle(int i) {
    const int amount = Owed(i);
    CarWashSaveData& data = Data();
    data.billOwed[size_t(i)] = data.billAdUsed[size_t(i)] = 0;
    data.billDue[size_t(i)] = std::max(
        Due(i) + dayLength * bills[size_t(i)].days, FirstGrace * dayLength);
    data.billsPaidTotal += amount;
    Get<CarWashSaveManager>()->Activity(Paid, TX::F("{0} paid Rp {1}", TitleOf(i), Dotted(amount)));
}

void CarWashBills::Pay(int i) {
    if (!Billed(i)) return ACWToast::Show(TX::F("{0} has not been billed yet", TitleOf(i)));
    if (!Get<CarWashLedger>()->Pay(
            Owed(i), CarWashLedger::Bills, "bill", TX::F("Not enough money for {0}", TitleOf(i))))
        return;
    Settle(i);
    ACWToast::Show(TX::F("{0} paid", TitleOf(i)), ACWToast::Tone::Good);
    ApplyEffects();
    Get<CarWashSaveManager>()->Save();
}

void CarWashBills::PayAll() {
    if (BilledCount() == 0) return ACWToast::Show(TX::T("No bills to pay"));
    int paid = 0;
    for (const bool overdue : {true, false}) {
        for (int i = 0; i < BillCount; ++i) {
            if (!Billed(i) || Overdue(i) != overdue) continue;
            if (!Get<CarWashLedger>()->Spend(Owed(i), CarWashLedger::Bills)) continue;
            Settle(i);
            ++paid;
        }
    }
    if (paid == 0) return Get<CarWashCashOffer>()->Refuse();
    ACWToast::Show(TX::F("{0} bills paid", paid), ACWToast::Tone::Good);
    ApplyEffects();
    Get<CarWashSaveManager>()->Save();
}

void CarWashBills::WatchDiscount(int i) {
    if (!Billed(i) || DiscountUsed(i)) return;
    CarWashAds::Rewarded("bill_discount", [self = Ref(this), i] {
        if (!self || !self->Billed(i) || self->DiscountUsed(i)) return;
        self->Data().billAdUsed[size_t(i)] = 1;
        self->Raise(i, 0.5f);
        ACWToast::Show(TX::F("{0} 50% discount", TitleOf(i)), ACWToast::Tone::Good);
        self->Get<CarWashSaveManager>()->Save();
    });
}

int CarWashBills::BilledCount() const {
    return int(std::ranges::count_if(Data().billOwed, [](int owed) { return owed > 0; }));
}

int CarWashBills::OverdueCount() const {
    int count = 0;
    for (int i = 0; i < BillCount; ++i)
        count += Overdue(i);
    return count;
}

int64_t CarWashBills::TotalOwed() const {
    int64_t sum = 0;
    for (const int owed : Data().billOwed)
        sum += owed;
    return sum;
}

int CarWashBills::First() const {
    int first = -1;
    for (int i = 0; i < BillCount; ++i) {
        if (Billed(i) && (first < 0 || Due(i) < Due(first))) first = i;
    }
    return first;
}

std::string CarWashBills::SummaryText() const {
    const int billed = BilledCount(), late = OverdueCount();
    if (billed == 0) return TX::T("All bills paid");
    if (late > 0) {
        int64_t sum = 0;
        for (int i = 0; i < BillCount; ++i)
            sum += Overdue(i) ? Owed(i) : 0;
        return TX::F("{0} bills OVERDUE - Rp {1}", late, Dotted(sum));
    }
    return TX::F("{0} bills due - Rp {1}", billed, Dotted(TotalOwed()));
}

std::string CarWashBills::DueText(int i) const {
    const int daysLate = std::max(1, int(std::ceil(-Due(i) / dayLength)));
    if (Overdue(i)) return TX::F("OVERDUE {0} days", daysLate);
    if (!Billed(i)) return TX::F("Paid - next bill in {0}", Clock(Due(i) - dayLength));
    return TX::F("Due in {0}", Clock(Due(i)));
}

std::string CarWashBills::Clock(float seconds) {
    const int whole = int(std::max(seconds, 0.0f)), minutes = whole / 60;
    if (minutes >= 60)
        return std::to_string(minutes / 60) + "j " + NumberText(minutes % 60, "00") + "m";
    return NumberText(minutes, "00") + ":" + NumberText(whole % 60, "00");
}
