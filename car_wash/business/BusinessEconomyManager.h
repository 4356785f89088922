#pragma once

#include "car_wash/business/Customer.h"
#include "engine/base/Event.h"
#include "engine/objects/Object.h"

// How a wash went for its customer.
struct WashResult {
    float waitSeconds = 0, cleanliness = 1, washSeconds = 0;
    int spots = 0, spotsCleaned = 0, cleanedByPlayer = 0;
    bool nobodyChose = false;  // so the car got the usual package
};

// The car wash's money, and what its customers think of it. All amounts are whole rupiah.
class BusinessEconomyManager : public Component {
public:
    int startCash = 150'000, baseServicePrice = 25'000;
    float idealWaitSeconds = 25, maxWaitSeconds = 90, idealWashSeconds = 30;
    float satisfactionBonus = 0;  // what all others add to it; each changes only its own part
    float priceMultiplier = 1, memberPriceFactor = 0.85f;

    Event<int, float> OnPaid;  // amount and satisfaction

    int64_t Cash() const { return cash; }
    int64_t TotalRevenue() const { return revenue; }
    int CarsWashed() const { return washed; }
    float AvgSatisfaction() const { return average; }

    void Init(int64_t newCash, int64_t newRevenue, int newWashed, float newAverage);
    void ResetNew() { Init(startCash, 0, 0, 0); }

    // Of one wash, from 0 to 1.
    float SatisfactionBase(float waitSeconds, float cleanliness, float washSeconds) const;
    float Satisfaction(float waitSeconds, float cleanliness, float washSeconds) const;

    // With his package, and the spots that were left.
    float Satisfaction(const Customer& customer, const WashResult& wash) const;

    int Price(const Customer& customer, float foamMult, float satisfaction) const;
    static int Tip(const Customer& customer, const WashResult& wash);
    // Before the wash, for a package that the customer may choose.
    int EstimatePrice(const Customer& customer, int package, float foamMult) const;

    void Pay(int amount, float satisfaction);
    void AddBonus(int64_t amount);
    bool Spend(int64_t amount);  // false if the cash does not cover it

private:
    static constexpr float StartAverage = 0.8f;

    float BasePrice(const Customer& customer, float foamMult) const;
    int FinalPrice(float price, const Customer& customer) const;

    int64_t cash = 0, revenue = 0;
    int washed = 0;
    float average = StartAverage;
};
