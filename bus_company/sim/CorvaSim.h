#pragma once

#include "bus_company/sim/CorvaData.h"
#include "bus_company/sim/CorvaPorts.h"
#include "bus_company/sim/records/CorvaSave.h"
#include "engine/base/Date.h"
#include "engine/base/Event.h"

#include <array>
#include <deque>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

// The bus company: all that the player can do, and what comes of it, minute by minute.
//
// Everybody reads the company's state in S and the catalogue in D, and changes them only through
// the commands here. A command takes the uid or id of what it is about, since by the time of a tap
// it may be gone. It answers whether it was done; a refusal has told the player why (OnToast) and
// changed nothing. What was done is logged and saved. Nothing throws.
//
// The rules lie in files of their own, which are named at the head of each group.
class CorvaSim {
public:
    CorvaSim();
    ~CorvaSim();
    CorvaSim(const CorvaSim&) = delete;
    CorvaSim& operator=(const CorvaSim&) = delete;

    static inline CorvaSim* I = nullptr;  // none outside the company scene
    static inline CorvaPorts Ports;
    static inline bool Offline = false;  // the time away is being made up for: no toasts, no saves
    static inline std::string PendingNotice;        // for the player, as soon as there is a screen
    static inline const Date Epoch{2027, 1, 1, 6};  // game minute 0

    static inline std::string
        Unread;  // why the disk does not give the saved company; "" if it does

    CorvaSave S;  // without a company, S.started is false
    std::shared_ptr<const CorvaData> D;

    float PendingAwaySec = 0;  // how long the game was closed, for RunAway

    Event<const BusState&> OnBusAdded;    // to its pool: bought, built or moved in
    Event<const BusState&> OnBusBuilt;    // by a coachbuilder, and it has just been added
    Event<const BusState&> OnBusRemoved;  // from its pool: sold or moved out
    Event<const BusState&> OnBusDeparted;
    Event<const BusState&> OnBusArrived;
    Event<const BusState&> OnBusService;
    Event<const BusState&> OnBusChanged;
    Event<const BusState&> OnBusMoved;
    Event<> OnGarageChanged;
    Event<> OnBankrupt;
    Event<> OnChanged;  // after most commands, and a few times a second
    Event<> OnSuccess;
    Event<const std::string&> OnToast;
    Event<const EventState&> OnEventStarted;
    Event<int> OnDayClosed;
    Event<int> OnTier;
    Event<int> OnTour;

    // ---- CorvaSim.cpp: frame, clock and what happens to each bus ----
    // Founds the company that the title menu asked for, or loads the saved one. There is none if
    // the disk does not give it: then nothing is founded in its place.
    void Start();
    void Frame(double realSeconds);
    void Pause();
    void Resume();
    void Quit();
    void SetSpeed(int speed);  // 0 stands still, then 1, 2 and 4
    void Tick(double minutes);
    float ClockRate() const;
    bool Arriving(const BusState& bus) const;  // the bus in the depot is still driving in
    // It is on its way through the yard, and its trip waits for that. Once the books have begun the
    // trip it is on the road, wherever the yard still shows it.
    bool LeavingPool(const BusState& bus) const;
    Date Now() const { return Epoch.AddMinutes(S.minute); }
    const EconomyDef& E() const { return D->economy; }
    static int Hash(int a, int b, int c, int seed);
    float Noise(int a, int b, int c) const;          // 0 to 1, the same again for the same keys
    int Pick(int count, int a, int b, int c) const;  // the same, from 0 to count - 1

    // ---- DayClose.cpp ----
    static constexpr int DaysPerMonth = 30;  // for salaries, instalments and tax
    void CloseDay(int day);
    Rupiah DailyFixedCost() const;
    Rupiah BranchOfficePerDay() const;
    int ActiveBuses() const;
    Rupiah AssetValue() const;
    Rupiah Debt() const;

    // ---- Journal.cpp: every change of cash, the day books, and money as text ----
    bool Post(const std::string& cat, Rupiah amount, Rupiah cash, const std::string& src,
        const std::string& key = {});  // false: the key has been used before
    void PostOn(
        int day, const std::string& cat, Rupiah amount, Rupiah cash, const std::string& src);
    bool UseKey(const std::string& key);  // true once for each key
    DayBook& Book();
    DayBook& BookFor(int day);
    struct Sums {
        int trips = 0;
        int64_t pax = 0;
        Rupiah revenue = 0;
        Rupiah opResult = 0;
    };
    Sums BookSums(int fromDay) const;
    Rupiah LedgerCash() const;
    Rupiah CashFloor() const;
    bool CashCheck(const std::string& when);
    static Rupiah Money(double value);  // halves go away from zero
    static std::string Rp(Rupiah amount);
    static std::string RpShort(Rupiah amount);
    static std::string SignFirst(const std::string& text);  // "Profit -Rp 9", not "Profit Rp -9"
    void Log(const std::string& text);
    void Toast(const std::string& text);
    bool Runs() const { return runs; }  // what is told meanwhile answers nothing the player did
    // It waits in S.concerns until the player has read it, and is put into words only then: "" if
    // it is over by that time.
    bool Remind(Concern what);  // false: it waits already
    std::string Words(Concern what) const;

    // ---- SaveFile.cpp ----
    static constexpr const char* SaveFile = "corva_save.json";
    static std::string SavePath();
    static std::string TmpPath();
    static std::string BakPath();
    using Answer = std::function<void(bool written)>;
    void Save(Answer tell = {});             // the answer comes when the disk has given it
    static std::optional<CorvaSave> Peek();  // the saved company, without starting it
    static std::optional<CorvaSave> ResolveSave();
    static bool AnySaveFileExists();
    static void DeleteSave();  // one copy stays as the backup
    static void Quarantine(const std::string& reason);
    // Companies that have made room for another one wait in a row, and none is ever lost. Both
    // answer why it could not be done, or "".
    static std::optional<CorvaSave> NextWaiting();
    static std::string LetWait();        // the saved company, behind the others
    static std::string TakeUpWaiting();  // the next one; the saved one waits in its place
    static int FreeModTag();  // that no waiting company has, or their buses would share their parts
    static void BackupOnVersionChange();
    static void Report(const std::string& event, const std::string& detail);

    // A frame asks for many saves, and so does a command that is made of others. While this lives
    // they wait, and then one is enough for all.
    class OneSave {
    public:
        explicit OneSave(CorvaSim& sim) : sim(sim) { sim.savesHeld++; }
        ~OneSave() {
            if (--sim.savesHeld == 0 && sim.saveWanted) sim.WriteSave();
        }
        OneSave(const OneSave&) = delete;
        OneSave& operator=(const OneSave&) = delete;

    private:
        CorvaSim& sim;
    };

    // ---- Founding.cpp ----
    void NewGame(const std::string& name, bool silent, int seed, const std::string& home);
    bool Load();
    static void Migrate(CorvaSave& save);
    void MarkAway();

    // ---- operations/Schedules.cpp: when a bus leaves, and why it does not ----
    static constexpr int EveryDay = 127, Weekdays = 62, Weekends = 65;
    static constexpr int RestDayEndHour = 3;  // before a day off the bus must be home by then
    int CycleHours(const std::string& routeId) const;
    int CycleDays(const std::string& routeId) const;  // from one first departure to the next
    std::vector<int> DepartureHours(const std::string& routeId, int firstHour) const;
    static int DowOf(int day);  // Sunday is 0
    static bool MaskHas(int mask, int weekday);
    static int DaysOf(int mask);  // a mask without a day off, or without any day, is every day
    bool RunsOn(const BusState& bus, int day) const;
    bool HasRestDay(const BusState& bus) const;
    int NextRunInDays(const BusState& bus, int from) const;
    float TripHours(const BusState& bus) const;
    bool FitsBeforeRest(const BusState& bus, float hour) const;
    bool NeverDeparts(const BusState& bus, int mask) const;
    int DueSlot(const BusState& bus, int day, float hour) const;  // -1: none
    struct Slot {
        int hour = 0;
        bool today = false;
    };
    Slot NextSlot(const BusState& bus) const;
    float EventDelay() const;
    bool OnRoad(const BusState& bus) const;
    int BestHour(const BusState& bus, const std::string& routeId) const;
    std::string CanDepart(const BusState& bus) const;  // "" or the reason
    // Both answer whether they have taken the schedule over.
    bool SetSchedule(int busUid, const Schedule& schedule);
    bool SavePendingSchedule(int busUid, const Schedule& schedule);
    bool TryDepart(int busUid, bool manual);
    void ApplyPendingSchedule(BusState& bus);
    int SpreadSameHourSchedules();

    // ---- operations/Trips.cpp: the two legs, their passengers and their money ----
    void StartLeg(BusState& bus);
    void ReturnLeg(BusState& bus);
    void Arrive(BusState& bus);
    int Passengers(const BusState& bus, const RouteDef& route, const BusModelDef& spec, int leg);
    void LegFinance(BusState& bus, const RouteDef& route, int passengers, int leg);
    RouteStat& RouteStatFor(const std::string& routeId);
    void AddReputation(float stars);  // never leaves the range that passengers know
    double TurnaroundMinutes(const std::string& routeId) const;
    float FuelMul() const;

    // ---- operations/Workshop.cpp: breakdowns, service and condition ----
    static constexpr int AutoServiceBelow = 35;  // percent, until the player chooses another
    static constexpr int AutoServiceMin = 20, AutoServiceMax = 60;
    float BreakdownChance(const BusState& bus) const;
    float EventBreakdown() const;
    void BreakdownCheck(BusState& bus);
    Rupiah ServiceCost(const BusState& bus) const;
    float ServiceHours(const BusState& bus) const;
    bool Service(int busUid, const std::string& claim = {});
    void FinishService(BusState& bus);
    float AutoServiceAt() const;
    void StepAutoService(int direction);
    int MechanicCount(int cap = std::numeric_limits<int>::max()) const;
    float MechanicWearCut() const;
    int Age(const BusState& bus) const;
    float AgeWear(const BusState& bus) const;  // how much faster it wears than a new one

    // ---- operations/Demand.cpp: who wants to travel, and with whom ----
    static constexpr std::array<float, 7> WeekdayDemand{
        1.2f, 0.95f, 0.85f, 0.85f, 0.95f, 1.25f, 1.1f};
    float WantedPassengers(const BusState& bus, const RouteDef& route, const BusModelDef& spec,
        int leg, int hour, double windowMinutes) const;
    float WantedNoNoise(const RouteDef& route, const BusModelDef& spec, float share, int hour,
        double windowMinutes) const;
    float MarketShare(const BusState& bus, const RouteDef& route, const BusModelDef& spec) const;
    float ShareWithUnits(
        const BusState& bus, const RouteDef& route, const BusModelDef& spec, int units) const;
    int OwnUnitsNear(const BusState& bus, const std::string& routeId, int hour) const;
    static float Attract(float reputation, float comfort, float priceFactor, float condition);
    float OthersOn(const RouteDef& route) const;
    float CompetitorRouteStrength(const CompetitorState& rival) const;
    int MarketPOs(const RouteDef& route) const;
    int CompetitorsOnRoute(const std::string& routeId) const;
    int RivalsOn(const RouteDef& route) const;
    float AdminBonus() const;
    float PriceFactor(const RouteDef& route, int cls, Rupiah price) const;
    float Elasticity(const RouteDef& route, int cls) const;
    float ClassDemand(int cls, const RouteDef& route) const;
    float SegmentShare(int cls) const;
    float RouteClassMul(int cls, float km) const;
    float SeasonMul(const std::string& routeId) const;
    float HourMul(int hour) const;
    float HourWeightSum() const;
    static float WeekdayMul(int day);
    static float MaskDemandMul(int mask);

    // ---- operations/Fares.cpp: the fare band and the forecasts ----
    int ForecastMask = -1;  // from 0 on, forecasts are for these days instead of the bus's own
    class DaysForecast {    // for as long as it lives
    public:
        DaysForecast(CorvaSim& sim, int days) : sim(sim) { sim.ForecastMask = days; }
        ~DaysForecast() { sim.ForecastMask = -1; }
        DaysForecast(const DaysForecast&) = delete;
        DaysForecast& operator=(const DaysForecast&) = delete;

    private:
        CorvaSim& sim;
    };
    Rupiah MinTicket(const BusState& bus, const std::string& routeId) const;
    Rupiah MaxTicket(const BusState& bus, const std::string& routeId) const;
    Rupiah ClampTicket(const BusState& bus, const std::string& routeId, Rupiah price) const;
    float SameRouteGapHours(const BusState& bus, const std::string& routeId, int hour) const;
    int ForecastPassengers(const BusState& bus, const std::string& routeId, Rupiah price) const;
    struct Share {
        int units = 1;
        float now = 0;
        float plus = 0;  // with one more bus
        int extraPax = 0;
    };
    Share ShareForecast(const BusState& bus, const std::string& routeId, Rupiah price) const;
    Rupiah ForecastTripCost(const BusState& bus, const std::string& routeId) const;
    bool RouteOffered(const RouteDef& route, const std::string& keepId = {}) const;

    // ---- operations/Fleet.cpp: buses, their pools, names and numbers ----
    std::string BuyPool;  // where the next bought or built bus goes
    BusState* Bus(int uid);
    const BusState* Bus(int uid) const;
    const BranchState* Branch(const std::string& id) const;
    std::string PoolOf(const BusState& bus) const;  // bus.pool may name a branch that is not there
    std::string TargetPool() const;
    int Capacity() const;
    int CapacityOf(const std::string& pool) const;
    int BusesIn(const std::string& pool) const;
    int FreeSlot(const std::string& pool = {}) const;
    std::string HomeCity() const;
    std::string PoolCity(const std::string& pool) const;
    std::string CityOf(const BusState& bus) const;
    std::string PlateFor(int uid) const { return PlateFrom(D->Home(S.homeBase), uid); }
    static std::string PlateFrom(const HomeBaseDef* home, int uid);  // none: from East Java
    std::string BusName(const BusState& bus) const;
    int BusVid(int uid) const;  // the bus's number in the keys of its preferences
    int BusVid(const BusState& bus) const { return BusVid(bus.uid); }
    Rupiah ResaleValue(const BusState& bus) const;
    bool Sell(int busUid);

    // ---- operations/BusMarket.cpp: used buses ----
    const std::vector<BusState>& Market();
    void RefreshMarket(bool force);
    bool Buy(int marketIndex);

    // ---- operations/BusSpec.cpp: what a bus really is, with its chassis, seats and interior ----
    const BusModelDef& Spec(const BusState& bus) const;
    std::string SpecName(const BusState& bus) const;
    static std::string OrderedName(const std::string& model, int cls);  // "Bus 8 Executive"
    std::string BuiltName(const BusState& bus) const;                   // the same, and its plate
    float ClassRepFor(int cls, float fallback) const;
    int ModelIndex(const std::string& modelId) const;

    // ---- operations/BusMods.cpp: parts fitted in the garage ----
    static std::vector<std::string> BusModKeys(const std::string& modelId);
    int ModPartsBus(const BusState& bus) const;
    float ModBonusBus(const BusState& bus) const;
    static void ClearModBonusCache();
    void DeleteBusMods(const BusState& bus);
    void MigrateModsPerBus();
    bool SpendGarage(Rupiah amount, const std::string& what);

    // ---- operations/Karoseri.cpp: chassis in stock and bodies on order ----
    bool BuyChassis(const std::string& id);
    bool SellChassis(int uid);
    int OrdersFor(const std::string& pool) const;
    bool PoolHasRoomForOrder(const std::string& pool) const;
    std::string PoolIsFull(const std::string& pool) const;  // the text that says so, and why
    bool OrderBody(int chassisUid, const std::string& model, const std::string& layoutId, int seats,
        bool toilet, bool smoking, const std::string& pool,
        const std::optional<InteriorSpec>& interior = {});
    void KaroseriTick(int day);

    // ---- operations/Crew.cpp: who sits where ----
    enum class Place { None = -1, Driver = 0, SecondDriver = 1, Conductor = 2 };
    static constexpr float TooTired = 85;  // above this fatigue nobody drives
    int LastAutoCrew = -1;  // places that AutoAssignAllCrew has filled; -1: the player knows
    StaffState* Staff(int uid);
    const StaffState* Staff(int uid) const;
    bool DriverBusy(const StaffState& staff) const;
    struct Seat {
        const BusState* bus = nullptr;
        Place place = Place::None;
    };
    Seat CrewBus(const StaffState& staff) const;
    bool CrewFree(const StaffState& staff, const BusState& forBus) const;
    bool NeedsTwoDrivers(const RouteDef& route) const;
    bool NeedsTwoDrivers(const BusState& bus) const;
    std::vector<StaffState*> ReserveCrew(StaffRole role);  // nobody who has a place on a bus
    StaffState* AnyReserve(StaffRole role);                // the most rested one who can work
    StaffState* FreshReserve(StaffRole role);              // the same, if really rested
    std::vector<StaffState*> CrewOptions(Place place);  // also those who sit on other parked buses
    std::string CrewStatus(const StaffState& staff) const;
    bool SetCrew(int busUid, Place place, int staffUid);  // -1 empties the place
    int AutoAssignAllCrew();
    void AssignDriver(BusState& bus, StaffState& staff, bool silent = false);
    void ReleaseCrew(StaffState& staff);  // from every place
    bool AutoRelief(BusState& bus);
    void AutoCrew(BusState& bus);
    void CrewNewBus(BusState& bus);
    void RepairDriverLinks();

    // ---- operations/Hiring.cpp ----
    const std::vector<StaffState>& Candidates();
    void RefreshCandidates(bool force);
    static std::string RoleName(StaffRole role);
    bool Hire(int index);
    bool Fire(int staffUid);

    // ---- operations/Charters.cpp ----
    const Records<CharterOffer>& Charters();
    void RefreshCharters(bool force);
    std::string CharterTitle(const CharterOffer& offer) const;
    static bool SameLandmass(const std::string& cityA, const std::string& cityB);
    float CityKm(const std::string& from, const std::string& to) const;
    Rupiah CharterPrice(const CharterOffer& offer, const BusState& bus) const;
    Rupiah CharterCost(const CharterOffer& offer, const BusState& bus) const;
    // Why the bus cannot go, or "".
    std::string CharterBlock(const CharterOffer& offer, const BusState& bus) const;
    bool AcceptCharter(int offerId, int busUid);
    void FinishCharter(BusState& bus);
    void SetRole(int busUid, BusRole role);

    // ---- company/Branches.cpp: garage levels, branches and moving between them ----
    Rupiah UpgradeCost() const;
    bool UpgradeGarage();
    const BranchDef& BD() const { return D->branch; }
    int Tier(const std::string& homeId) const;  // of the city: 0 big, 1 middling, 2 small
    Rupiah LandPerM2(const std::string& homeId) const;
    Rupiah BranchCost(const std::string& homeId, int level) const;
    bool OpenBranch(const std::string& homeId);
    bool UpgradeBranch(const std::string& homeId);
    int TotalCapacity() const;
    std::vector<std::string> Pools() const;
    Rupiah MoveCost(const BusState& bus, const std::string& pool) const;
    bool MoveBus(int busUid, const std::string& pool);
    void RebuildRoutes();
    void TrimHomes();

    // ---- company/Loans.cpp ----
    static constexpr int MaxBankLoans = 3;
    static constexpr std::array<Rupiah, 3> LoanOptions{500'000'000, 1'000'000'000, 2'500'000'000};
    static constexpr std::array<int, 3> LoanTenors{24, 36, 60};  // months
    static Rupiah Installment(Rupiah principal, int months, float annualRate);
    Rupiah CreditLimit() const;
    bool MaxLoanReached(Rupiah more) const;
    bool TakeLoan(Rupiah amount, int months, bool emergency = false);
    bool RepayEarly(int loanUid);
    const LoanState* NextLoanDue() const;

    // ---- company/MarketEvents.cpp: holidays, fuel prices, bad weather ----
    void RollEvents(int day);
    std::vector<const EventState*> ActiveEvents() const;
    static bool IsBadEvent(const EventState& event);

    // ---- company/Competitors.cpp ----
    void CompetitorsAct(int day);

    // ---- company/Health.cpp: how the company stands, and what can still save it ----
    enum Health { Healthy, Declining, Losses, CashCrisis, Failing, Restructuring, Bankrupt };
    void EvaluateHealth(const DayBook& today);
    int HealthNow() const;  // as judged at the day's close, or better if money has come since
    void GoBankrupt();
    static std::string HealthName(int health);
    Rupiah Revenue7() const;
    Rupiah Profit7() const;
    Rupiah TaxEstimate(int lastDay = std::numeric_limits<int>::max()) const;  // since the last one
    Rupiah ObligationsWithin(int days) const;
    static std::string LossCause(const DayBook& book);  // advice in English, or ""
    struct Cause {
        std::string line;  // in English, or ""
        Rupiah change = 0;
    };
    static Cause MainCause(const DayBook& now, const DayBook& before);
    struct BreakEvenPoint {
        int paxTrip = 0;   // a leg, to pay for the trip
        int paxFixed = 0;  // a leg, to pay for the bus's part of salaries and offices as well
        Rupiah legCost = 0;
        Rupiah fixedPerLeg = 0;
    };
    BreakEvenPoint BreakEven(const BusState& bus, const std::string& routeId, Rupiah price) const;
    int PauseLossSchedules();
    bool EmergencyLoan();
    void CutStaff();
    int SoldByDowngrade() const;  // so many buses lose their places, and are sold
    void Downgrade();

    // ---- company/Goals.cpp: company and tour targets ----
    // TX
    static constexpr std::array<const char*, 4> TierNames{
        "Successful PO", "Inter-Island PO", "Great Nusantara PO", "Legendary PO"};
    static constexpr std::array<int, 4> TierBuses{20, 40, 60, 80};
    static constexpr std::array<Rupiah, 4> TierBonus{
        500'000'000, 1'500'000'000, 3'000'000'000, 5'000'000'000};
    static constexpr std::array<const char*, 4> TourNames{
        "Tour Agency", "Tour Bus Company", "Nusantara Tours", "King of Tourism"};
    static constexpr std::array<int, 4> TourCharters{10, 50, 150, 300};
    static constexpr std::array<Rupiah, 4> TourBonus{
        100'000'000, 300'000'000, 750'000'000, 1'500'000'000};
    struct Condition {
        std::string text;
        bool met = false;
    };
    void CheckSuccess(int day);
    void CheckTour(int day);
    std::vector<Condition> TierConditions(int reached) const;
    std::vector<Condition> TourConditions(int reached) const;
    bool TierReady(int reached) const;
    bool TourReady(int reached) const;
    void MigrateTiers();
    bool ClaimTierBonus(int tier, bool doubled, const std::string& claim);
    bool ClaimTourBonus(int tier, bool doubled, const std::string& claim);
    int PoTier() const;
    int TourTier() const;
    std::string TierTitle() const;
    float RepShown() const;
    Rupiah CompanyValue() const;

    // ---- company/CompanyName.cpp ----
    static std::string TradeName(const std::string& companyName);  // without the "PO" before it
    static std::string NormalizeCompanyName(const std::string& name);
    bool RenameCompany(const std::string& name);

    // ---- company/Away.cpp: what happened while the game was closed ----
    static constexpr std::array<float, 6> OfflineCapHours{8, 10, 12, 16, 18, 20};
    static constexpr float OfflineMinSeconds = 120;
    static constexpr int OvertimeHours = 4;
    struct AwayResult {
        float awaySec = 0;
        float usedSec = 0;
        float gameMin = 0;
        bool capped = false;
        int days = 0;
        int trips = 0;
        int pax = 0;
        Rupiah cashDelta = 0;
        Rupiah revenue = 0;
        Rupiah opResult = 0;
    };
    float OfflineCapHoursNow() const;
    AwayResult RunAway(float awaySec);
    Rupiah AwayBonus() const { return S.offlineBonus; }
    bool ClaimAwayBonus(const std::string& claim);
    bool CanOvertime() const { return S.offlineExtraHours <= 0; }
    bool ClaimOvertime(const std::string& claim);

    // ---- company/Claims.cpp: what adverts pay, once for each claim ----
    bool UseClaim(const std::string& claim);
    bool AdIncome(Rupiah value, const std::string& logText, const std::string& claim);
    Rupiah AvgDailyTicket(int days) const;
    bool CanSponsor() const;
    Rupiah SponsorValue() const;
    bool ClaimSponsor(const std::string& claim);
    bool CanInvestor() const;
    Rupiah InvestorValue() const;
    bool ClaimInvestor(const std::string& claim);
    Rupiah CashbackValue(Rupiah price) const;
    bool ClaimCashback(int busUid, const std::string& claim);
    bool CanEventSubsidy(const EventState& event) const;
    Rupiah EventSubsidyValue() const;
    bool ClaimEventSubsidy(const EventState& event, const std::string& claim);
    bool CanServiceSubsidy() const;
    Rupiah ServiceSubsidy(const BusState& bus) const;
    bool CanServiceNow() const;
    bool FinishServiceNow(int busUid);
    bool CanFixNow() const;
    const BusState* BrokenBus() const;
    bool ClaimFixNow(int busUid, const std::string& claim);
    static constexpr int PromoPercent = 50;  // so many more passengers
    static constexpr float PromoMul = 1 + PromoPercent / 100.0f;
    bool CanPromo() const;
    bool PromoActive(const std::string& routeId) const;
    std::string PromoRouteNow() const;  // "" without one
    std::string BusiestRoute() const;
    bool ClaimPromo(const std::string& routeId, const std::string& claim);
    bool CanShortfall() const;
    Rupiah ShortfallFor(Rupiah price) const;
    bool ClaimShortfall(Rupiah price, const std::string& claim);
    bool CanCharterVip() const;
    const CharterOffer* ClaimCharterVip(const std::string& claim);

private:
    // The clock as it stood when the tick began, and what holds for all buses in it.
    struct Moment {
        double minute = 0;
        int day = 0;
        float hour = 0;
        double passed = 0;  // minutes
        Rupiah fixedCost = 0;
        int mechanics = 0;
    };
    void TickBus(BusState& bus, const Moment& now);
    void TickParked(BusState& bus, const Moment& now);
    void RestCrew(double minutes);
    void MoveClockTo(double minute);
    double WaitForYard(const BusState& bus, double minutes);

    // Tells the player why not.
    bool Refuse(const std::string& reason) { return Toast(reason), false; }
    BusState& AddBus(BusState bus, const std::string& pool, Rupiah price);
    BusState UsedBus(int offer) const;
    void Deliver(const KaroseriOrder& order, const std::string& pool);
    std::string TellOfNewBuses() const;
    BusModelDef BuiltSpec(
        const BusState& bus, const BusModelDef& model, const LayoutDef& layout) const;

    static bool IsRainy(const Date& date);
    void PayLeg(BusState& bus, const RouteDef& route, int passengers, int leg);
    void WearLeg(BusState& bus, const RouteDef& route);
    void RateLeg(const BusState& bus, const RouteDef& route, int passengers);
    Rupiah CountTrip(BusState& bus);
    int DriverSkill(const BusState& bus) const;
    Rupiah FuelCost(float litres) const;
    Rupiah HelperPay(const BusModelDef& spec) const;
    int StaffCount(StaffRole role, int cap) const;
    std::vector<int> HoursAfterOthers(
        const BusState& bus, const std::string& routeId, int hour) const;
    float ForecastDaysMul(const BusState& bus) const;

    int FreeCharterSpot(int number) const;
    bool CharterReaches(const std::string& city, float nearestKm, float farthestKm) const;
    CharterOffer CharterTo(int spot, int key, int fewestPax);

    void FinishRepair(BusState& bus);

    bool Build(const std::string& what, Rupiah price);
    void ShowGrowth(float reputation);
    AwayResult SimulateAway(float minutes);
    int VipSpot() const;

    // The four targets of the company, or those of its tours.
    struct Ladder {
        std::string key;
        int reached;
        std::array<bool, 4>& claimed;
        const std::array<const char*, 4>& names;
        const std::array<Rupiah, 4>& bonuses;
    };
    bool PayBonus(const Ladder& ladder, int tier, bool doubled, const std::string& claim);

    void PaySalariesAndOffices(int day);
    void WriteOffBuses(int day);
    void ChargeLoans(int day);
    void ChargeTax(int day);
    void WarnOfBills(int day);

    void PostAt(int day, double minute, const std::string& cat, Rupiah amount, Rupiah cash,
        const std::string& src);
    void WriteSave();
    void TellOfDisk(bool written);
    void Adopt(CorvaSave company);
    void MeetNewRivals();

    struct BuiltBus {
        BusState bus;  // as it was when its spec was worked out
        BusModelDef spec;
    };
    mutable std::unordered_map<int, BuiltBus> specCache;  // by uid

    std::vector<std::shared_ptr<BusState>> tickBuf;
    std::set<StaffRole> nobodyFresh;  // in this tick
    struct YardWait {
        double minutes = 0;
        bool over = false;
    };
    std::map<int, YardWait> waitedForYard;     // before this trip, by the bus's uid
    std::unordered_set<std::string> usedKeys;  // S.txKeys, to look in
    double sinceSave = 0;
    double sinceChange = 0;
    bool runs = false;
    int savesHeld = 0;
    bool saveWanted = false;
    bool diskFails = false;  // the player knows
    std::vector<Answer> tellSaved;
};
