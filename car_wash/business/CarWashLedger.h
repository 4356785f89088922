#pragma once

#include "engine/base/Date.h"
#include "engine/base/Event.h"
#include "engine/objects/Object.h"

#include <map>
#include <string>

// The books: what each day of the calendar brought and cost. All money moves through them, so that
// they agree with the cash; what a wash brings they hear from the economy.
//
//   if (Get<CarWashLedger>()->Pay(promo.cost, CarWashLedger::Marketing, "promo")) Begin(promo);
class CarWashLedger : public Component {
public:
    enum Kind { Wash, Extra, Ads, Bills, Invest, Marketing, Kinds };
    enum Period { ADay, AWeek, AMonth };

    struct Day {
        Date date;
        std::array<int64_t, Kinds> booked{};
        int cars = 0, vip = 0;
        float ratingSum = 0;  // of the satisfaction of all cars, 0 to 1 each

        int64_t Income() const { return booked[Wash] + booked[Extra] + booked[Ads]; }
        int64_t Expense() const { return booked[Bills] + booked[Marketing]; }
        int64_t Profit() const { return Income() - Expense(); }  // what was invested is still there
    };

    void Earn(int64_t amount, Kind kind);
    bool Spend(int64_t amount, Kind kind);  // false if the cash does not cover it
    // Who cannot pay is told so, and offered an advert.
    bool Pay(int64_t amount, Kind kind, const char* what, const std::string& refusal = {});
    void AddVip();

    Day TodaySummary() const;
    struct Span {
        Date from, to;
    };
    static Span Range(Period period, int back);  // 0 is the one that runs
    Day Sum(const Span& span) const;
    Day Total() const;

    static std::string DateLong(Date date);
    static std::string ShortMonth(Date date);
    static std::string ShortDay(Date date);
    static std::string Month(Date date);
    static std::string Short(int64_t amount);  // 1.2M, 999K

    void OnStart() override;
    void OnFrame(float) override;

private:
    Day& Today();
    void Load();
    void Store() const;

    std::map<std::string, Day> days;  // by "yyyy-MM-dd"
    Subscription payments, saves;
    bool dirty = false;
    float sinceSave = 0;
};
