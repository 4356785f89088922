#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

struct EventParameter {
    std::string key;
    std::variant<std::string, int64_t> value;
};

// "route_reward_claim type=double amount=500"
std::string EventText(const std::string& event, const std::vector<EventParameter>& parameters);

// The outside service that counts events. Both calls answer what went wrong, if anything did.
class AnalyticsService {
public:
    virtual ~AnalyticsService() = default;
    virtual std::string Report(
        const std::string& event, const std::vector<EventParameter>& parameters) = 0;
    virtual std::string SetUserProperty(const std::string& name, const std::string& value) = 0;
};

// What the player does, as events for the service. Every mode reports here, and nowhere else. Coins
// that change hands with a purchase or a reward are reported by the same call.
class GameAnalytics {
public:
    using Parameters = std::vector<EventParameter>;
    static EventParameter P(std::string key, std::string_view text);  // its first 100 characters
    static EventParameter P(std::string key, int64_t number) { return {std::move(key), number}; }

    // Events wait until there is a service; whoever has started it lets them go with Flush.
    static void SetService(AnalyticsService* service);
    static bool Ready();
    static void Log(std::string name, Parameters parameters = {});
    static void Flush();
    static void Send(const std::string& name, const Parameters& parameters = {});  // past the queue
    static void SetUserProperty(const std::string& name, const std::string& value);

    // The money that the player sees. The wallet answers while there is one.
    static inline std::function<int64_t()> DisplayBalance = [] { return 0; };
    static int CurrentVehicleId();

    // ---- Adverts ----
    static void SetAdPlacement(std::string_view placement);  // of the next rewarded one
    static const std::string& CurrentAdPlacement();
    static void AdAppOpenShow(bool ready);
    static void AdInterstitialShow(std::string_view placement, bool ready);
    static void AdRewardRequest(std::string_view placement);
    static void AdRewardNotReady(std::string_view placement);
    static void AdRewardComplete(std::string_view placement);
    static void AdRewardSkip(std::string_view placement);
    static void FeaturedGameView(std::string_view campaign);
    static void FeaturedGameClick(std::string_view campaign);

    // ---- Menu and shops ----
    static void ScreenOpen(std::string_view screen);
    static void VehicleSelect(int vehicleId);
    static void VehicleBuy(int vehicleId, int64_t price);
    static void ItemUnlock(
        std::string_view category, std::string_view item, std::string_view method, int64_t price);
    static void NotEnoughCoin(std::string_view category, int64_t price);
    static void EarnCoin(std::string_view source, int64_t value);
    static void DailyRewardClaim(int day, int64_t amount, bool doubled);
    static void SpinWheel(bool withAd, int64_t prize, int adSpinsUsed);

    // ---- Driving ----
    static void PlayStart(std::string_view mode);
    static void RouteStart(
        std::string_view fromCity, std::string_view toCity, int cityCount, int64_t potentialIncome);
    static void RouteBegin();  // time and cranes count from here; sends nothing
    static int64_t RouteSeconds();
    static void RouteFinish(std::string_view fromCity, std::string_view toCity, int64_t reward);
    static void RouteRewardClaim(bool doubled, int64_t amount);
    static void RouteQuit();
    static void CraneUse(bool test);

private:
    static void SpendCoin(const std::string& itemName, int64_t value);
};
