#pragma once

#include "bus_company/sim/records/BusState.h"
#include "bus_company/sim/records/Coachbuilder.h"
#include "bus_company/sim/records/DayBook.h"
#include "bus_company/sim/records/StaffState.h"
#include "engine/base/Records.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <deque>
#include <string>
#include <vector>

// A depot in another city. Its id is that of the city's home base, and names its pool.
struct BranchState {
    std::string id;
    int level = 0;
    int openDay = 0;
};
JSON_RECORD(BranchState, id, level, openDay)

struct LoanState {
    int uid = 0;
    Rupiah principal = 0;
    Rupiah remaining = 0;
    Rupiah monthly = 0;
    float rate = 0;  // a year
    int monthsLeft = 0;
    int nextDueDay = 0;
    int overdue = 0;  // instalments missed in a row
};
JSON_RECORD(LoanState, uid, principal, remaining, monthly, rate, monthsLeft, nextDueDay, overdue)

struct CompetitorState {
    std::string name;
    std::vector<std::string> routes;
    int fleet = 0;
    float priceMul = 0;  // against the usual fare
    float reputation = 0;
    float quality = 0;
    int lastActionDay = 0;

    bool Serves(const std::string& routeId) const {
        return std::ranges::count(routes, routeId) > 0;
    }
};
JSON_RECORD(CompetitorState, name, routes, fleet, priceMul, reputation, quality, lastActionDay)

// Something that happens to the whole market, or to one route, for some days.
struct EventState {
    std::string id;
    std::string title;
    std::string desc;
    int startDay = 0;
    int endDay = 0;
    float demandMul = 1;
    float fuelMul = 1;
    float breakdownMul = 1;
    std::string routeId;  // "" is every route
};
JSON_RECORD(
    EventState, id, title, desc, startDay, endDay, demandMul, fuelMul, breakdownMul, routeId)

struct RouteStat {
    std::string id;
    int trips = 0;
    int64_t pax = 0;
    int64_t seats = 0;
    int64_t wanted = 0;  // who would have come along
    double lastOut = -99999;
    double lastBack = -99999;
    Rupiah revenue = 0;
    Rupiah profit = 0;
    int arrivals = 0;
};
JSON_RECORD(RouteStat, id, trips, pax, seats, wanted, lastOut, lastBack, revenue, profit, arrivals)

// A group that would like to hire a bus.
struct CharterOffer {
    int id = 0;
    int kind = 0;  // index into the catalogue's kinds
    int spot = 0;  // index into the catalogue's spots
    int days = 0;
    int pax = 0;
    int expiresDay = 0;
    std::string city;
    float km = 0;  // one way
    bool vip = false;
};
JSON_RECORD(CharterOffer, id, kind, spot, days, pax, expiresDay, city, km, vip)

// What has become of the player's property, and he has yet to read it.
enum class Concern { Loan = 0, Bills = 1, Health = 2, FullPool = 3, NewBuses = 4 };

// Everything about one company, as it lies in the save file. Days count from 0 on 1 January 2027,
// minutes from 06:00 of that day.
struct CorvaSave {
    static constexpr int Format = 4;

    int version = Format;
    std::string companyName = "PO Talvik TRANS";
    std::string homeBase = "sby";
    Rupiah cash = 0;
    double minute = 0;
    float reputation = 3;  // 0.5 to 5
    int garageLevel = 0;
    int nextUid = 1;  // buses, chassis, orders and staff count together

    Records<BusState> buses;
    Records<ChassisUnit> chassisStock;
    Records<KaroseriOrder> karoseri;
    Records<StaffState> staff;
    Records<LoanState> loans;
    std::vector<CompetitorState> competitors;
    std::vector<EventState> events;
    std::deque<DayBook> books;    // oldest first; a book stays where it is while others come and go
    std::deque<std::string> log;  // oldest first
    std::vector<BusState> market;  // today's used buses
    std::vector<StaffState> candidates;
    int marketDay = -1;
    int candidateDay = -1;

    int lastClosedDay = -1;
    int lastMonthTaxDay = 0;
    int lossStreak = 0;
    int negativeCashDays = 0;
    int overduePayments = 0;
    bool notice45 = false;  // the player has yet to hear of the rule of 45 days
    std::string nameFont;
    int health = 0;  // 0 healthy to 6 bankrupt
    bool emergencyLoanUsed = false;
    bool bankrupt = false;
    bool tutorialDone = false;
    bool tutorialReplayed = false;  // by a player who has finished it before

    bool success = false;
    int successDay = -1;
    int successTier = 0;
    std::array<int, 4> tierDay{-1, -1, -1, -1};
    std::array<bool, 4> tierClaimed{};
    int chartersDone = 0;
    int tourTier = 0;
    std::array<int, 4> tourDay{-1, -1, -1, -1};
    std::array<bool, 4> tourClaimed{};
    int charterVipDone = 0;
    Rupiah charterRevenueEver = 0;
    std::vector<std::string> charterIslands;
    bool charterBackfilled = false;
    int tutorialStep = 0;
    int64_t totalPaxEver = 0;
    Rupiah totalRevenueEver = 0;
    Rupiah lifeNetTrimmed = 0;     // the profit of day books that are gone
    bool lifeNetComplete = false;  // books and lifeNetTrimmed cover the company's whole life

    int speed = 1;  // 0, 1, 2 or 4
    bool autoService = true;
    bool realisticRoutes = false;
    int autoServiceAt = 35;
    bool autoCrew = true;
    int64_t lastSeenUtc = 0;  // 100 ns since year 1
    Rupiah offlineBonus = 0;
    float offlineExtraHours = 0;
    int bankruptGraceDay = 0;

    // Offers paid by adverts: the day of the last use, and the uses on that day.
    std::string promoRoute;
    double promoUntil = 0;
    int adPromoDay = -999;
    int adPromoCount = 0;
    int adFixDay = -999;
    int adFixCount = 0;
    int adShortDay = -999;
    int adVipDay = -999;

    bool started = false;  // false: there is no company
    int seed = 0;

    Rupiah openingCash = 0;
    int nextTxn = 1;
    std::deque<Txn> ledger;
    std::deque<std::string> txKeys;
    int cashCorrections = 0;
    Rupiah ledgerTrimmedCash = 0;  // the cash of journal entries that are gone
    std::deque<RouteStat> routeStats;

    int adSubsidyDay = -1;
    int adSubsidyCount = 0;
    int adSponsorDay = -1;
    int adSponsorCount = 0;
    int adInvestorDay = -999;
    int adNowDay = -1;
    int adNowCount = 0;
    std::vector<std::string> adEvents;
    int adInvestorUses = 0;

    Records<CharterOffer> charterOffers;
    int charterNextId = 1;
    int charterDay = -1;
    bool fleetCustomGlassOff = false;
    int fleetLivery = -1;
    int modTag = 0;  // 1 to 999, keeps the keys of two companies' buses apart
    bool modsPerBus = false;
    int cashWarnDay = -1;
    std::vector<BranchState> branches;

    // What the player has yet to hear or to answer, also after the game was closed.
    std::deque<Concern> concerns;
    std::vector<int> newBuses;             // of which Concern::NewBuses tells
    int cashbackOffer = -1;                // the bus for which the dealer offers it
    std::deque<EventState> subsidyOffers;  // against each. The one on the screen comes first

    // Brings an edited save into ranges and order that the company can live with. An own one stays
    // as it is.
    void PutRight();

    int Day() const { return int(std::floor(SinceMidnight() / DayMinutes)); }
    double MinuteOfDay() const { return SinceMidnight() - Day() * DayMinutes; }
    static double LastMinuteOf(int day) { return (day + 1) * DayMinutes - MorningMinutes - 1; }

    static constexpr double DayMinutes = 1440;

private:
    // Days begin at midnight, but minute 0 is 06:00 of day 0.
    static constexpr double MorningMinutes = 360;
    double SinceMidnight() const { return minute + MorningMinutes; }
};
JSON_RECORD(CorvaSave, version, companyName, homeBase, cash, minute, reputation, garageLevel,
    nextUid, buses, chassisStock, karoseri, staff, loans, competitors, events, books, log, market,
    candidates, marketDay, candidateDay, lastClosedDay, lastMonthTaxDay, lossStreak,
    negativeCashDays, overduePayments, notice45, nameFont, health, emergencyLoanUsed, bankrupt,
    tutorialDone, success, successDay, successTier, tierDay, tierClaimed, chartersDone, tourTier,
    tourDay, tourClaimed, charterVipDone, charterRevenueEver, charterIslands, charterBackfilled,
    tutorialStep, totalPaxEver, totalRevenueEver, lifeNetTrimmed, lifeNetComplete, speed,
    autoService, realisticRoutes, autoServiceAt, autoCrew, lastSeenUtc, offlineBonus,
    offlineExtraHours, bankruptGraceDay, promoRoute, promoUntil, adPromoDay, adPromoCount, adFixDay,
    adFixCount, adShortDay, adVipDay, started, seed, openingCash, nextTxn, ledger, txKeys,
    cashCorrections, ledgerTrimmedCash, routeStats, adSubsidyDay, adSubsidyCount, adSponsorDay,
    adSponsorCount, adInvestorDay, adNowDay, adNowCount, adEvents, adInvestorUses, charterOffers,
    charterNextId, charterDay, fleetCustomGlassOff, fleetLivery, modTag, modsPerBus, cashWarnDay,
    branches, tutorialReplayed, concerns, newBuses, cashbackOffer, subsidyOffers)
