#pragma once

#include "bus_company/sim/records/Rupiah.h"
#include "engine/base/Json.h"

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct BusModelDef {
    std::string id;
    std::string name;
    std::string prefab;
    int cls = 0;  // 0 to 5, see CorvaKaroseri::ClassNames
    int seats = 0;
    Rupiah priceNew = 0;
    float kmPerL = 1;
    Rupiah serviceBase = 0;
    float comfort = 0;
    float classRep = 0;
    bool assumption = false;
};
JSON_RECORD(BusModelDef, id, name, prefab, cls, seats, priceNew, kmPerL, serviceBase, comfort,
    classRep, assumption)

struct RouteDef {
    std::string id;
    std::string from;  // towns, as the map writes them
    std::string to;
    float km = 0;
    float hours = 0;  // one way
    Rupiah toll = 0;
    Rupiah ticketEco = 0;
    int dailyDemand = 0;
    bool assumption = false;
    float elasticity = 0;  // 0 takes the economy's
    std::vector<std::string> via;
    bool notReal = false;  // nobody runs it outside this game
};
JSON_RECORD(RouteDef, id, from, to, km, hours, toll, ticketEco, dailyDemand, assumption, elasticity,
    via, notReal)

// A city where a company or a branch can be founded.
struct HomeBaseDef {
    std::string id;
    std::string city;
    std::string region;
    std::vector<std::string> plates;
    std::vector<RouteDef> routes;
    bool trimmed = false;  // its routes are dropped for now
    int routeCount = -1;   // how many there were

    int RouteCount() const;
};
JSON_RECORD(HomeBaseDef, id, city, region, plates, routes, trimmed, routeCount)

struct CompetitorDef {
    std::string name;
    std::vector<std::string> routes;
    int fleet = 0;
    float priceMul = 0;
    float reputation = 0;
    float quality = 0;
};
JSON_RECORD(CompetitorDef, name, routes, fleet, priceMul, reputation, quality)

struct StaffDef {
    std::vector<Rupiah> driverSalary;  // a month, by skill from 1
    Rupiah mechanicSalary = 0;
    Rupiah adminSalary = 0;
    Rupiah driverTripAllowance = 0;
    Rupiah crewPerLeg = 0;
    float driverPerKm = 0;
    Rupiah conductorSalary = 3'500'000;
};
JSON_RECORD(StaffDef, driverSalary, mechanicSalary, adminSalary, driverTripAllowance, crewPerLeg,
    driverPerKm, conductorSalary)

struct CharterSpot {
    std::string city;
    std::string name;
};
JSON_RECORD(CharterSpot, city, name)

struct CharterDef {
    std::string note;
    std::vector<Rupiah> dayRate;  // by class
    float kmPerDayIncluded = 350;
    Rupiah extraKmRate = 9'000;
    float localKmPerDay = 40;
    Rupiah crewPerDay = 350'000;
    int offersPerDay = 2;
    int maxOffers = 4;
    int offerValidDays = 2;
    float wearPerKm = 0.0042f;
    std::vector<std::string> kinds;
    std::vector<CharterSpot> spots;
};
JSON_RECORD(CharterDef, note, dayRate, kmPerDayIncluded, extraKmRate, localKmPerDay, crewPerDay,
    offersPerDay, maxOffers, offerValidDays, wearPerKm, kinds, spots)

struct ModPartDef {
    std::string key;
    std::string name;
    Rupiah price = 0;
    std::string source;
};
JSON_RECORD(ModPartDef, key, name, price, source)

// What the garage asks for parts that only look good, and what passengers think of them.
struct GarageModsDef {
    std::string note;
    Rupiah rimsPaintPrice = 1'500'000;
    std::string rimsPaintSource;
    float bonusPerPart = 0.01f;
    float bonusMax = 0.05f;
    std::vector<ModPartDef> parts;

    const ModPartDef* Part(const std::string& key) const;
};
JSON_RECORD(GarageModsDef, note, rimsPaintPrice, rimsPaintSource, bonusPerPart, bonusMax, parts)

// Branch depots, by their level. Land is dear in the big cities of tier1 and cheapest outside both
// lists.
struct BranchDef {
    std::string note;
    std::vector<int> capacity{10, 20, 40};
    std::vector<int> areaM2{1500, 3000, 6000};
    std::vector<Rupiah> buildCost{800'000'000, 1'200'000'000, 2'500'000'000};
    std::vector<Rupiah> officePerDay{700'000, 1'400'000, 2'800'000};
    std::vector<Rupiah> landPerM2{3'500'000, 2'200'000, 1'300'000};
    std::vector<std::string> tier1{"jkt", "bdg", "sby", "smg", "ygy", "dps", "bgr", "srg"};
    std::vector<std::string> tier2{"mlg", "slo", "crb", "kds", "tgl", "pwt", "mad", "kdr", "tsk"};
    float moveCostPerKm = 2500;
};
JSON_RECORD(BranchDef, note, capacity, areaM2, buildCost, officePerDay, landPerM2, tier1, tier2,
    moveCostPerKm)

// The dials of the market. Lists of six go by bus class.
struct EconomyDef {
    float priceElasticity = 2.2f;
    std::vector<float> classElasticityMul{1.15f, 1.05f, 1, 0.8f, 0.65f, 0.85f};
    std::vector<float> hourDemandMul{0.55f, 0.5f, 0.5f, 0.55f, 0.75f, 0.95f, 1.1f, 1.12f, 1.1f, 1,
        0.95f, 0.92f, 0.92f, 0.92f, 0.95f, 1, 1.05f, 1.1f, 1.12f, 1.1f, 1.05f, 0.95f, 0.8f, 0.65f};
    float returnLegMul = 0.9f;
    std::vector<float> classDemandShare{1, 1, 1, 0.45f, 0.22f, 0.5f};
    float demandNoise = 0.16f;
    float globalDemandMul = 1;
    std::vector<float> classLongRouteMul{0.9f, 0.95f, 1, 1.3f, 1.5f, 1.25f};
    std::vector<float> classShortRouteMul{1.05f, 1, 1, 0.8f, 0.55f, 0.8f};
    float longRouteKm = 300;
    float shortRouteKm = 150;

    int competitorMaxPerRoute = 3;
    int competitorMaxFleet = 10;
    int competitorMaxRoutes = 6;
    float competitorRefRoutes = 3;

    float wearPerKm = 0.003f;
    float mechanicWearCut = 0.1f;
    float mechanicWearCutMax = 0.4f;
    float mechanicLightServicePerHour = 0.35f;
    float lightServiceCap = 85;

    float twoDriverHours = 6;
    float twoDriverFatigueMul = 0.5f;
    float singleDriverLongRepPenalty = 0.12f;
    float twoDriverRepBonus = 0.08f;
    float conductorRepBonus = 0.12f;
    float conductorShareBonus = 0.04f;
    float conductorFatiguePerHour = 3;

    float demandWindowHours = 4;
    float marketPOPerDemand = 150;
    int marketPOMax = 6;
    float otherPOBase = 1.2f;
    float ownUnitsShareExp = 0.5f;

    float breakdownDowntimeHours = 8;
    float breakdownBelowCondition = 55;
    float breakdownPerLegAtZero = 0.385f;
    float breakdownBase = 0.01f;
    Rupiah emergencyRepairMin = 3'000'000;
    Rupiah emergencyRepairMax = 15'000'000;
    int cashWarnDays = 3;

    float adServiceSubsidyRate = 0.3f;
    Rupiah adServiceSubsidyCap = 10'000'000;
    int adServiceSubsidyPerDay = 1;
    int adSponsorPerDay = 1;
    float adSponsorFixedMul = 1;
    Rupiah adSponsorMin = 2'000'000;
    Rupiah adSponsorMax = 25'000'000;
    float adCashbackRate = 0.05f;
    Rupiah adCashbackCap = 50'000'000;
    int adInvestorCooldownDays = 7;
    float adInvestorFixedMul = 3;
    Rupiah adInvestorMin = 10'000'000;
    Rupiah adInvestorMax = 50'000'000;
    int adInvestorMaxUses = 3;
    float adEventSubsidyFixedMul = 1;
    Rupiah adEventSubsidyMin = 3'000'000;
    int adServiceNowPerDay = 2;
    float adSponsorRevShare = 0.2f;
    float adEventRevShare = 0.4f;
    float adInvestorRevShare = 1.5f;
    float interstitialMinGapSec = 240;
    int interstitialEveryReports = 4;
    float interstitialAfterRewardedSec = 90;
};
JSON_RECORD(EconomyDef, priceElasticity, classElasticityMul, hourDemandMul, returnLegMul,
    classDemandShare, demandNoise, globalDemandMul, classLongRouteMul, classShortRouteMul,
    longRouteKm, shortRouteKm, competitorMaxPerRoute, competitorMaxFleet, competitorMaxRoutes,
    competitorRefRoutes, wearPerKm, mechanicWearCut, mechanicWearCutMax,
    mechanicLightServicePerHour, lightServiceCap, twoDriverHours, twoDriverFatigueMul,
    singleDriverLongRepPenalty, twoDriverRepBonus, conductorRepBonus, conductorShareBonus,
    conductorFatiguePerHour, demandWindowHours, marketPOPerDemand, marketPOMax, otherPOBase,
    ownUnitsShareExp, breakdownDowntimeHours, breakdownBelowCondition, breakdownPerLegAtZero,
    breakdownBase, emergencyRepairMin, emergencyRepairMax, cashWarnDays, adServiceSubsidyRate,
    adServiceSubsidyCap, adServiceSubsidyPerDay, adSponsorPerDay, adSponsorFixedMul, adSponsorMin,
    adSponsorMax, adCashbackRate, adCashbackCap, adInvestorCooldownDays, adInvestorFixedMul,
    adInvestorMin, adInvestorMax, adInvestorMaxUses, adEventSubsidyFixedMul, adEventSubsidyMin,
    adServiceNowPerDay, adSponsorRevShare, adEventRevShare, adInvestorRevShare,
    interstitialMinGapSec, interstitialEveryReports, interstitialAfterRewardedSec)

// The catalogue: models, routes, cities, prices and rules. It is read once and not changed by play.
// A company works with the view of its home city, in which the routes start there.
struct CorvaData {
    std::string note;
    Rupiah startCash = 0;
    float solarPrice = 0;  // a litre of diesel
    float minutesPerRealSecond = 0;
    float depreciationPerYear = 0;
    float taxRateOnRevenue = 0;
    float loanAnnualRate = 0;
    std::vector<Rupiah> officeCostPerDay;   // by garage level, as the next two
    std::vector<Rupiah> garageUpgradeCost;  // what it costs to reach the level
    std::vector<int> garageCapacity;
    std::vector<BusModelDef> busModels;
    std::vector<float> classTicketMul;
    std::vector<RouteDef> routes;
    std::vector<CompetitorDef> competitors;
    StaffDef staff;
    EconomyDef economy;
    std::shared_ptr<std::vector<HomeBaseDef>> homeBases;  // never none; all views share them
    CharterDef charter;
    GarageModsDef garageMods;
    BranchDef branch;

    CorvaData();

    // The packaged catalogue, whole.
    static std::shared_ptr<const CorvaData> Load();
    static void Forget();  // for tests: reads it anew when it is next asked for

    // The catalogue as a company of that city sees it.
    std::shared_ptr<const CorvaData> ForHome(const std::string& homeId) const;

    // A route lives as long as the view that it came from, so keep its id.
    const RouteDef* Route(const std::string& id) const;
    int RouteIndex(const std::string& id) const;  // -1: no such route
    const std::vector<RouteDef>& RoutesOf(const std::string& homeId) const;
    const BusModelDef& Model(const std::string& id) const;  // of an unknown one: the first
    const HomeBaseDef* Home(const std::string& id) const;

    // What passengers are used to pay.
    static constexpr Rupiah FareStep = 5'000;  // every fare is a multiple of it
    Rupiah BaseTicket(const RouteDef& route, int cls) const;

    // Most companies need the routes of one city or two. The others are dropped, and read again
    // when a branch opens there.
    void TrimUnusedHomes(const std::vector<std::string>& keep) const;

private:
    HomeBaseDef* HomeWithRoutes(const std::string& id) const;

    // Points into `routes`, so a copy makes its own.
    struct ById : std::unordered_map<std::string_view, const RouteDef*> {
        ById() = default;
        ById(const ById&) : ById() {}
        ById& operator=(const ById&) { return clear(), *this; }
    };
    mutable ById routeById;
};
JSON_RECORD(CorvaData, note, startCash, solarPrice, minutesPerRealSecond, depreciationPerYear,
    taxRateOnRevenue, loanAnnualRate, officeCostPerDay, garageUpgradeCost, garageCapacity,
    busModels, classTicketMul, routes, competitors, staff, economy, homeBases, charter, garageMods,
    branch)
