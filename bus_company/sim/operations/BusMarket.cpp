/*
 * Offers used buses that change daily and sells them to the company. Market and Buy both go
 * through RefreshMarket, which builds S.market anew once per day from UsedBus. Buy moves the
 * chosen offer into the fleet, books the price, finds a crew and saves.
 */
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int Offers = 8;
constexpr int CheapOffers = 4;  // the first ones are old, so that a beginner can afford a bus
constexpr Rupiah PriceStep = 5'000'000;
constexpr float ValueKeptPerYear = 0.86f;
constexpr float KmPerYear = 95'000;

constexpr const char* NoUsedModels[] = {"dd", "sleeper", "zt5dd"};  // so new that nobody sells one

bool SoldUsed(const BusModelDef& model) {
    return std::ranges::count(NoUsedModels, model.id) == 0;
}

// Each year takes 14% off, and condition scales the rest from 0.85 to 1.05. New for 500,000,000,
// two years old at condition 75: 369,800,000 times 1.0, rounded to steps of 5,000,000, is
// 370,000,000.
Rupiah UsedPrice(Rupiah priceNew, int age, float condition) {
    const float price = float(priceNew) * float(std::pow(ValueKeptPerYear, age)) *
                        (0.85f + 0.2f * condition / 100);
    return HalfEven(double(Cut(price)) / PriceStep) * PriceStep;
}

}  // namespace

const std::vector<BusState>& CorvaSim::Market() {
    RefreshMarket(false);
    return S.market;
}

void CorvaSim::RefreshMarket(bool force) {
    // Within a day the list stays, so a sold offer leaves a gap that is filled the next day.
    if (!force && S.marketDay == S.Day()) return;
    S.marketDay = S.Day();
    S.market.clear();
    for (int i = 0; i < Offers && !D->busModels.empty(); i++)
        S.market.push_back(UsedBus(i));
}

// The same bus again for the same day, so that nobody reloads until a better one comes.
BusState CorvaSim::UsedBus(int offer) const {
    auto draw = [&](int salt, float size) { return Noise(S.Day(), offer, salt) * size; };

    // The first two models are always there, for they are the cheapest.
    const int models = int(D->busModels.size());
    // The lower bound of two matters with a catalogue of one model, where offer 1 would point past
    // the end.
    int model = std::min(offer < 2 ? offer : int(draw(3, float(models))), models - 1);
    // Goes on to the next model that is sold used, round the end of the catalogue. Counting the
    // steps ends the search even if there is none.
    for (int step = 0; step < models && !SoldUsed(D->busModels[model]); step++)
        model = (model + 1) % models;

    // The cheap offers are at least 8 years old, the others at least 3.
    const int age = offer < CheapOffers ? 8 + int(draw(4, 7)) : 3 + int(draw(4, 10));
    BusState bus;
    bus.uid = -(offer + 1);
    bus.model = D->busModels[model].id;
    bus.year = Now().Year() - age;
    bus.condition = 45 + draw(5, 40);
    bus.km = draw(6, 30'000) + float(age) * KmPerYear;
    bus.bookValue = bus.purchasePrice = UsedPrice(D->busModels[model].priceNew, age, bus.condition);
    return bus;
}

bool CorvaSim::Buy(int marketIndex) {
    RefreshMarket(false);
    if (marketIndex < 0 || marketIndex >= int(S.market.size())) return false;

    const std::string pool = TargetPool();
    const Rupiah price = S.market[marketIndex].purchasePrice;
    // A full pool is reported before a lack of cash.
    if (BusesIn(pool) >= CapacityOf(pool)) return Refuse(PoolIsFull(pool));
    if (S.cash < price) return Refuse(TX::T("Not enough cash. Consider a bank loan"));

    // The offer is moved from here, so its price was read before, and the emptied entry is erased
    // next. Later offers then move down by one index.
    BusState& bus = AddBus(std::move(S.market[marketIndex]), pool, price);
    S.market.erase(S.market.begin() + marketIndex);
    Post("capex", price, -price, "buy:" + std::to_string(bus.uid));
    Log(TX::F("Bought {0} ({1}) for Rp {2}", BusName(bus), bus.year, Rp(price)));
    Toast(TX::F("{0} joined your fleet!", BusName(bus)));
    // Comes before Save, so that the crew is saved with its bus.
    CrewNewBus(bus);
    OnBusAdded(bus);
    if (S.tutorialStep == 1) S.tutorialStep = 2;
    Save();
    return true;
}
