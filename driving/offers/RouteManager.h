#pragma once

#include "driving/offers/JobBoard.h"
#include "engine/objects/Object.h"

// Where the player takes one of the day's jobs, or chooses from where to where he drives. The
// driving scene hears of it through the preferences and through nothing else.
class RouteManager : public Component {
public:
    std::string cityList = "CityList";  // a packaged text
    bool cityDelivery = true;           // there are jobs; off: only a way from city to city
    bool goesRound = false;             // the way leads on from the last city to the first
    JobBoard board;                     // with the cities of that list
    int incomePerCity = 25'000;
    float longRouteBonus = 0.15f;

    // Made when first asked for, and another set on each visit.
    const std::vector<JobOffer>& Offers();
    void PayTimes(float pays);  // as the chosen vehicle does; those that were made follow
    void SelectOffer(int number);
    const JobOffer* ActiveOffer() const { return active < 0 ? nullptr : &offers[active]; }
    const std::string& NameOf(int city) const { return board.cities[city].name; }

    // Without jobs: the way leads along the list.
    void SelectStart(int city);
    void SelectFinish(int city);
    void Choose(int start, int finish);  // both, without a click
    int StartIndex() const { return startIndex; }
    int FinishIndex() const { return finishIndex; }
    int RouteSteps() const;
    std::string Route(std::string_view between) const;  // the names from start to finish
    int PotentialIncome() const;
    int WholeLineIncome() const;  // from the first city to the last

    bool CanPlay() const { return ActiveOffer() || finishIndex >= 0; }
    void Play();                               // with the chosen job or way
    void HandOver(const JobOffer* job) const;  // to the driving scene; without a job the chosen way
    static void Forget();                      // the driving scene has nowhere to go then
    static inline bool wantsNextJob = false;   // who comes back from one wants to see the board

    void OnCreate() override;

private:
    float IncomeFor(int steps) const;
    float Metres(int from, int steps) const;  // 0 where that isn't known

    std::vector<JobOffer> offers;
    int active = -1;
    int startIndex = -1, finishIndex = -1;
};
