#include "car_wash/business/BusinessEconomyManager.h"

#include "engine/base/Round.h"

namespace {

constexpr float PackagePrice[] = {0.85f, 1.15f, 1.4f};
constexpr float DirtPrice[] = {0.9f, 1.0f, 1.2f};
constexpr float VipPrice = 1.8f;
constexpr int PriceStep = 500;

// A share of the way from the worst value to the ideal one.
float Reached(float value, float worst, float ideal) {
    return Clamp01((value - worst) / (ideal - worst));
}

}  // namespace

void BusinessEconomyManager::Init(
    int64_t newCash, int64_t newRevenue, int newWashed, float newAverage) {
    cash = newCash;
    revenue = newRevenue;
    washed = newWashed;
    average = newAverage > 0 ? newAverage : StartAverage;
}

float BusinessEconomyManager::SatisfactionBase(
    float waitSeconds, float cleanliness, float washSeconds) const {
    constexpr float Dull = 0.7f, Spotless = 0.98f;
    return Clamp01(0.3f * Reached(waitSeconds, maxWaitSeconds, idealWaitSeconds) +
                   0.45f * Reached(cleanliness, Dull, Spotless) +
                   0.25f * Clamp01(idealWashSeconds / std::max(1.0f, washSeconds)));
}

float BusinessEconomyManager::Satisfaction(
    float waitSeconds, float cleanliness, float washSeconds) const {
    return Clamp01(SatisfactionBase(waitSeconds, cleanliness, washSeconds) + satisfactionBonus);
}

float BusinessEconomyManager::Satisfaction(const Customer& customer, const WashResult& wash) const {
    float satisfaction = Satisfaction(wash.waitSeconds, wash.cleanliness, wash.washSeconds);
    satisfaction += wash.nobodyChose     ? -0.08f
                    : customer.Matched() ? 0.12f
                    : customer.vip       ? -0.45f
                                         : -0.28f;
    return Clamp01(satisfaction - 0.07f * float(wash.spots - wash.spotsCleaned));
}

// Prices are reckoned in this order, and in single precision: one factor earlier or later, and some
// end on the other side of a step.
float BusinessEconomyManager::BasePrice(const Customer& customer, float foamMult) const {
    return customer.sizeFactor * float(baseServicePrice) * DirtPrice[int(customer.dirtLevel)] *
           foamMult;
}

int BusinessEconomyManager::FinalPrice(float price, const Customer& customer) const {
    if (customer.vip) price *= VipPrice;
    price *= priceMultiplier * (customer.member ? memberPriceFactor : 1);
    return HalfEven<int>(price / PriceStep) * PriceStep;
}

int BusinessEconomyManager::Price(
    const Customer& customer, float foamMult, float satisfaction) const {
    float price = BasePrice(customer, foamMult) * (0.8f + 0.4f * Clamp01(satisfaction));
    if (customer.chosen >= 0 && customer.chosen < std::ssize(PackagePrice))
        price *= PackagePrice[customer.chosen];
    return FinalPrice(price, customer);
}

int BusinessEconomyManager::EstimatePrice(
    const Customer& customer, int package, float foamMult) const {
    const float factor = PackagePrice[std::clamp(package, 0, int(std::size(PackagePrice)) - 1)];
    return FinalPrice(BasePrice(customer, foamMult) * factor, customer);
}

int BusinessEconomyManager::Tip(const Customer& customer, const WashResult& wash) {
    int tip = 2'000 * wash.cleanedByPlayer;
    if (customer.Matched() && !wash.nobodyChose) tip += 3'000;
    if (wash.spots > 0 && wash.spotsCleaned == wash.spots) tip += 2'000;
    return customer.vip ? 2 * tip : tip;
}

void BusinessEconomyManager::Pay(int amount, float satisfaction) {
    ++washed;
    cash += amount;
    revenue += amount;
    average += (satisfaction - average) * 0.25f;
    OnPaid(amount, satisfaction);
}

void BusinessEconomyManager::AddBonus(int64_t amount) {
    if (amount <= 0) return;
    cash += amount;
    revenue += amount;
}

bool BusinessEconomyManager::Spend(int64_t amount) {
    if (amount <= 0 || cash < amount) return false;
    cash -= amount;
    return true;
}
