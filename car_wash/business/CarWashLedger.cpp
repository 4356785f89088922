#include "car_wash/business/CarWashLedger.h"

#include "app/analytics/GameAnalytics.h"
#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/CarWashCashOffer.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"

namespace {

constexpr const char* KeyPattern = "yyyy-MM-dd";
constexpr size_t KeepDays = 400;

// TX
constexpr const char* Hari[] = {
    "Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
constexpr const char* HariPendek[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
constexpr const char* Bulan[] = {"January", "February", "March", "April", "May", "June", "July",
    "August", "September", "October", "November", "December"};
constexpr const char* BulanPendek[] = {
    "Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};

Date Midnight(Date date) {
    return {date.Year(), date.Month(), date.Day()};
}

// The date comes first, and what was spent on marketing last: older records lack it.
std::string LineOf(const CarWashLedger::Day& day) {
    std::string line = DateText(day.date, KeyPattern);
    for (int kind = CarWashLedger::Wash; kind <= CarWashLedger::Invest; ++kind)
        line += "|" + std::to_string(day.booked[size_t(kind)]);
    return line + "|" + std::to_string(day.cars) + "|" + std::to_string(day.vip) + "|" +
           NumberText(day.ratingSum, "0.###", Culture::Fixed) + "|" +
           std::to_string(day.booked[CarWashLedger::Marketing]);
}

std::optional<CarWashLedger::Day> ReadLine(const std::string& line) {
    constexpr size_t Fields = 9;
    const std::vector<std::string> fields = Split(line, '|');
    if (fields.size() < Fields) return {};
    const auto date = ReadDate(fields[0], KeyPattern);
    if (!date) return {};
    const auto whole = [&](size_t i) { return ReadNumber<int64_t>(fields[i]).value_or(0); };
    CarWashLedger::Day day{.date = *date};
    for (int kind = CarWashLedger::Wash; kind <= CarWashLedger::Invest; ++kind)
        day.booked[size_t(kind)] = whole(size_t(kind) + 1);
    day.cars = int(whole(6));
    day.vip = int(whole(7));
    day.ratingSum = ReadNumber<float>(fields[8]).value_or(0);
    if (fields.size() > Fields) day.booked[CarWashLedger::Marketing] = whole(Fields);
    return day;
}

}  // namespace

void CarWashLedger::OnStart() {
    Load();
    payments = Get<BusinessEconomyManager>()->OnPaid.Listen([this](int amount, float satisfaction) {
        Day& day = Today();
        day.booked[Wash] += amount;
        ++day.cars;
        day.ratingSum += satisfaction;
    });
    // The cash of a record and its books must tell of the same moment.
    saves = Get<CarWashSaveManager>()->OnSaving.Listen([this] { Store(); });
}

void CarWashLedger::Load() {
    for (const std::string& line : Get<CarWashSaveManager>()->Data->ledger) {
        if (const auto day = ReadLine(line))
            days.insert_or_assign(DateText(day->date, KeyPattern), *day);
    }
}

void CarWashLedger::Store() const {
    std::vector<std::string>& lines = Get<CarWashSaveManager>()->Data->ledger;
    lines.clear();
    for (auto day = days.rbegin(); day != days.rend() && lines.size() < KeepDays; ++day)
        lines.push_back(LineOf(day->second));
}

void CarWashLedger::OnFrame(float) {
    constexpr float Patience = 5;
    sinceSave += Clock::RealFrameTime();
    if (!dirty || sinceSave <= Patience) return;
    sinceSave = 0;
    dirty = false;
    Get<CarWashSaveManager>()->Save();
}

CarWashLedger::Day& CarWashLedger::Today() {
    dirty = true;
    const Date today = Midnight(Clock::Local());
    Day& day = days[DateText(today, KeyPattern)];
    day.date = today;
    return day;
}

void CarWashLedger::Earn(int64_t amount, Kind kind) {
    if (amount <= 0) return;
    Get<BusinessEconomyManager>()->AddBonus(amount);
    Today().booked[kind] += amount;
}

bool CarWashLedger::Spend(int64_t amount, Kind kind) {
    if (!Get<BusinessEconomyManager>()->Spend(amount)) return false;
    Today().booked[kind] += amount;
    return true;
}

bool CarWashLedger::Pay(int64_t amount, Kind kind, const char* what, const std::string& refusal) {
    if (Spend(amount, kind)) return true;
    GameAnalytics::NotEnoughCoin(what, amount);
    Get<CarWashCashOffer>()->Refuse(refusal);
    return false;
}

void CarWashLedger::AddVip() {
    ++Today().vip;
}

CarWashLedger::Day CarWashLedger::TodaySummary() const {
    return Sum(Range(ADay, 0));
}

CarWashLedger::Span CarWashLedger::Range(Period period, int back) {
    const Date today = Midnight(Clock::Local());
    if (period == ADay) return {today.AddDays(-back), today.AddDays(-back)};
    if (period == AWeek) {
        const int sinceMonday = (today.Weekday() + 6) % 7;
        const Date monday = today.AddDays(-sinceMonday - 7 * back);
        return {monday, monday.AddDays(6)};
    }
    const auto firstOf = [&](int monthsBack) {
        const int month = today.Year() * 12 + today.Month() - 1 - monthsBack;
        return Date(month / 12, month % 12 + 1, 1);
    };
    return {firstOf(back), firstOf(back - 1).AddDays(-1)};
}

CarWashLedger::Day CarWashLedger::Sum(const Span& span) const {
    Day sum{.date = span.from};
    for (const auto& [key, day] : days) {
        if (day.date < span.from || day.date > span.to) continue;
        for (size_t kind = 0; kind < Kinds; ++kind)
            sum.booked[kind] += day.booked[kind];
        sum.cars += day.cars;
        sum.vip += day.vip;
        sum.ratingSum += day.ratingSum;
    }
    return sum;
}

CarWashLedger::Day CarWashLedger::Total() const {
    return Sum({Date(), Date(9999, 12, 31)});
}

std::string CarWashLedger::Month(Date date) {
    return TX::T(Bulan[date.Month() - 1]);
}
std::string CarWashLedger::ShortMonth(Date date) {
    return TX::T(BulanPendek[date.Month() - 1]);
}
std::string CarWashLedger::ShortDay(Date date) {
    return TX::T(HariPendek[date.Weekday()]);
}

std::string CarWashLedger::DateLong(Date date) {
    return TX::T(Hari[date.Weekday()]) + ", " + DayText(date) + " " + ShortMonth(date) + " " +
           std::to_string(date.Year());
}

std::string CarWashLedger::Short(int64_t amount) {
    constexpr int64_t Thousand = 1000, Million = 1'000'000;
    const std::string sign = amount < 0 ? "-" : "";
    const int64_t size = std::abs(amount);
    if (size < Thousand) return sign + std::to_string(size);
    if (size < Million) return sign + std::to_string(size / Thousand) + " " + TX::T("K");
    return sign + NumberText(double(size) / double(Million), "0.#") + " " + TX::T("M");
}
