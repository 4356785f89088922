#include "driving/offers/RouteManager.h"

#include "app/analytics/GameAnalytics.h"
#include "app/loading/SceneLoading.h"
#include "app/sound/SoundManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/base/Round.h"

namespace {

constexpr const char* Refreshes = "Job_Refresh";  // boards that were made so far

// The same board for everybody, until somebody has seen it. Counted without sign, since the file of
// the preferences may hold any number.
int SeedOf(Date today, int refreshes) {
    const int day = today.DayNumber() - Date(today.Year(), 1, 1).DayNumber() + 1;
    return int(uint32_t(day) * 997 + (uint32_t(refreshes) + 1) * 31);
}

int ToStep(float income) {
    constexpr int Step = 500;
    return HalfEven<int>(income / Step) * Step;
}

}  // namespace

void RouteManager::OnCreate() {
    const auto list = Resources::Text(cityList);
    if (!list) return Log::Error(cityList + " is missing: there is nowhere to go");
    board.cities = ReadCities(*list);
    Log::Info("City loaded = " + Digits(board.cities.size()));
}

const std::vector<JobOffer>& RouteManager::Offers() {
    if (offers.empty()) {
        const int refreshes = Preferences::GetInt(Refreshes);
        Preferences::SetInt(Refreshes, int(uint32_t(refreshes) + 1));
        offers = board.CreateOffers(SeedOf(Clock::Local(), refreshes));
    }
    return offers;
}

void RouteManager::PayTimes(float pays) {
    if (std::exchange(board.pays, pays) == pays) return;
    for (JobOffer& offer : offers)
        offer.reward = board.RewardFor(offer);
}

void RouteManager::SelectOffer(int number) {
    SoundManager::playClick();
    if (number >= 0 && number < std::ssize(offers)) active = number;
}

void RouteManager::SelectStart(int city) {
    SoundManager::playClick();
    if (city >= 0 && city < std::ssize(board.cities)) Choose(city, -1);
}

void RouteManager::SelectFinish(int city) {
    SoundManager::playClick();
    const bool there = city >= 0 && city < std::ssize(board.cities);
    if (there && startIndex >= 0 && city != startIndex) Choose(startIndex, city);
}

void RouteManager::Choose(int start, int finish) {
    startIndex = start;
    finishIndex = finish;
}

int RouteManager::RouteSteps() const {
    if (finishIndex < 0) return 0;
    const int steps = finishIndex - startIndex;
    return goesRound && steps < 0 ? steps + int(board.cities.size()) : std::abs(steps);
}

std::string RouteManager::Route(std::string_view between) const {
    if (finishIndex < 0) return {};
    std::string route = NameOf(startIndex);
    const int step = goesRound || startIndex < finishIndex ? 1 : -1,
              cities = int(board.cities.size());
    for (int i = 1; i <= RouteSteps(); ++i)
        route += std::string(between) + NameOf((startIndex + i * step) % cities);
    return route;
}

// A part of the line has its share by length: near stations are no quicker money than far ones.
int RouteManager::PotentialIncome() const {
    if (const JobOffer* job = ActiveOffer()) return job->reward;
    const int steps = RouteSteps(), whole = int(board.cities.size()) - 1;
    const float line = Metres(0, whole);
    if (line <= 0) return ToStep(IncomeFor(steps));
    const int from = goesRound ? startIndex : std::min(startIndex, finishIndex);
    return ToStep(IncomeFor(whole) * Metres(from, steps) / line);
}

int RouteManager::WholeLineIncome() const {
    return ToStep(IncomeFor(int(board.cities.size()) - 1));
}

float RouteManager::IncomeFor(int steps) const {
    return (longRouteBonus * float(steps - 1) + 1) * float(steps * incomePerCity) * board.pays;
}

float RouteManager::Metres(int from, int steps) const {
    float metres = 0;
    for (int i = 0; i < steps; ++i)
        metres += board.cities[size_t(from + i) % board.cities.size()].toNext;
    return metres;
}

void RouteManager::Play() {
    SoundManager::playClick();
    if (!CanPlay()) return;
    const JobOffer* job = ActiveOffer();
    Preferences::SetText("GameType", "Offline");
    // An hour that was chosen for an earlier drive is over.
    Preferences::Delete("StartTimeSetting");
    Preferences::Delete("TimeCycleSetting");
    HandOver(job);
    GameAnalytics::RouteStart(NameOf(job ? job->a : startIndex), NameOf(job ? job->b : finishIndex),
        job ? 2 : RouteSteps() + 1, PotentialIncome());
    SceneLoading::Load("Play");
}

void RouteManager::HandOver(const JobOffer* taken) const {
    const JobOffer job = taken ? *taken : JobOffer{.a = -1, .b = finishIndex};
    const int start = !taken ? startIndex : job.spawn < 0 ? board.Depot() : job.spawn;
    Preferences::SetText("Route_StartCity", NameOf(start));  // where the vehicle stands
    Preferences::SetText("Route_FinishCity", NameOf(job.b));
    Preferences::SetText("Route_Path", taken ? NameOf(job.a) + "|" + NameOf(job.b) : Route("|"));
    Preferences::SetInt("Route_StartIndex", start);
    Preferences::SetInt("Route_FinishIndex", job.b);
    Preferences::SetInt("Route_PotentialIncome", taken ? taken->reward : PotentialIncome());
    Preferences::SetInt("Job_CargoIndex", job.cargo);
    Preferences::SetInt("Job_PickupIndex", job.a);
    if (taken) Preferences::SetText("Job_PickupName", NameOf(job.a));
    Preferences::SetFloat("Job_TimeLimit", job.limit);
    Preferences::SetInt("Job_Fragile", job.fragile);
    Preferences::SetInt("Job_Urgent", job.urgent);
    Preferences::SetInt("Job_Overload", job.overload);
    Preferences::Save();
}

void RouteManager::Forget() {
    for (const char* key : {"Route_StartCity", "Route_FinishCity", "Route_Path", "Route_StartIndex",
             "Route_PotentialIncome", "Job_PickupIndex", "Job_PickupName", "Job_TimeLimit"})
        Preferences::Delete(key);
    Preferences::SetInt("Route_FinishIndex", -1);  // none would be the first city
}
