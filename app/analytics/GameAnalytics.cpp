/*
 * Turns what happens in the game into named events with ordered parameters and passes them to one
 * AnalyticsService. The reporting methods end in Log, which sends at once when there is a service
 * and queues the event otherwise. Where coins change hands, a second event follows the first. The
 * service, the queue, the advert placement and the route's counters share one state.
 */
#include "app/analytics/GameAnalytics.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "engine/objects/World.h"

namespace {

constexpr int LongestText = 100;
// When the queue is full, new events are dropped and the oldest stay.
constexpr size_t MaxPending = 100;

struct Pending {
    std::string name;
    GameAnalytics::Parameters ps;
};

struct State {
    AnalyticsService* service = nullptr;
    std::vector<Pending> pending;
    std::string adPlacement = "unknown";
    double routeStartTime = -1;  // in real time; negative before the first route
    int craneCount = 0;
    bool routeFinished = false;
};
State now;

// This forgets the service too, so after a clear events wait again until SetService is called.
const Subscription clears = World::OnClear().Listen([] { now = {}; });

EventParameter Vehicle() {
    return GameAnalytics::P("vehicle_id", GameAnalytics::CurrentVehicleId());
}

EventParameter Type(bool doubled) {
    return GameAnalytics::P("type", doubled ? "double" : "normal");
}

// Comes from the preferences, not from what RouteStart was given, so it is empty while no city is
// stored there.
EventParameter StartCity() {
    return GameAnalytics::P("from_city", Preferences::GetText("Route_StartCity"));
}

EventParameter FinishCity() {
    return GameAnalytics::P("to_city", Preferences::GetText("Route_FinishCity"));
}

}  // namespace

std::string EventText(const std::string& event, const std::vector<EventParameter>& parameters) {
    std::string text = event;
    for (const auto& [key, value] : parameters) {
        // The variant holds a number or a text, so where get_if finds no number, std::get finds
        // the string.
        const auto* number = std::get_if<int64_t>(&value);
        text += " " + key + "=" + (number ? Digits(*number) : std::get<std::string>(value));
    }
    return text;
}

EventParameter GameAnalytics::P(std::string key, std::string_view text) {
    return {std::move(key), FirstChars(text, LongestText)};
}

void GameAnalytics::SetService(AnalyticsService* service) {
    now.service = service;
}

bool GameAnalytics::Ready() {
    return now.service;
}

void GameAnalytics::Log(std::string name, Parameters parameters) {
    if (Ready()) {
        // Goes first, so that events from before the service came stay ahead of this one.
        Flush();
        Send(name, parameters);
    } else if (now.pending.size() < MaxPending) {
        now.pending.push_back({std::move(name), std::move(parameters)});
    }
}

void GameAnalytics::Flush() {
    if (!Ready()) return;
    // The exchange empties the queue before the first Send, so an event logged while sending
    // cannot change the list being walked, and none is sent twice.
    for (const Pending& each : std::exchange(now.pending, {}))
        Send(each.name, each.ps);
}

// Does not queue: without a service the event is gone, and one that the service refuses leaves a
// warning and is not tried again.
void GameAnalytics::Send(const std::string& name, const Parameters& parameters) {
    if (!Ready()) return;
    const std::string error = now.service->Report(name, parameters);
    if (!error.empty()) ::Log::Warning("[Analytics] gagal kirim " + name + ": " + error);
}

// Properties do not wait as events do; without a service the value is not kept.
void GameAnalytics::SetUserProperty(const std::string& name, const std::string& value) {
    if (Ready()) now.service->SetUserProperty(name, value);
}

int GameAnalytics::CurrentVehicleId() {
    return Preferences::GetInt("VehicleID");
}

void GameAnalytics::SetAdPlacement(std::string_view placement) {
    now.adPlacement = placement.empty() ? "unknown" : placement;
}

const std::string& GameAnalytics::CurrentAdPlacement() {
    return now.adPlacement;
}

// The bool becomes an int64_t, so the service gets 1 or 0.
void GameAnalytics::AdAppOpenShow(bool ready) {
    Log("ad_app_open_show", {P("ready", ready)});
}

void GameAnalytics::AdInterstitialShow(std::string_view placement, bool ready) {
    Log("ad_interstitial_show", {P("placement", placement), P("ready", ready)});
}

void GameAnalytics::AdRewardRequest(std::string_view placement) {
    Log("ad_reward_request", {P("placement", placement)});
}

void GameAnalytics::AdRewardNotReady(std::string_view placement) {
    Log("ad_reward_not_ready", {P("placement", placement)});
}

void GameAnalytics::AdRewardComplete(std::string_view placement) {
    Log("ad_reward_complete", {P("placement", placement)});
}

void GameAnalytics::AdRewardSkip(std::string_view placement) {
    Log("ad_reward_skip", {P("placement", placement)});
}

void GameAnalytics::FeaturedGameView(std::string_view campaign) {
    Log("featured_game_view", {P("campaign", campaign)});
}

void GameAnalytics::FeaturedGameClick(std::string_view campaign) {
    Log("featured_game_click", {P("campaign", campaign)});
}

void GameAnalytics::ScreenOpen(std::string_view screen) {
    Log("screen_open", {P("screen", screen)});
}

void GameAnalytics::VehicleSelect(int vehicleId) {
    Log("vehicle_select", {P("vehicle_id", vehicleId)});
    SetUserProperty("vehicle_id", Digits(vehicleId));
}

// Reports the purchase and then its coins: vehicle 3 for 900 also sends spend_virtual_currency
// with item_name "vehicle_3" and value 900.
void GameAnalytics::VehicleBuy(int vehicleId, int64_t price) {
    Log("vehicle_buy", {P("vehicle_id", vehicleId), P("price", price)});
    SpendCoin("vehicle_" + Digits(vehicleId), price);
}

void GameAnalytics::SpendCoin(const std::string& itemName, int64_t value) {
    Log("spend_virtual_currency",
        {P("item_name", itemName), P("virtual_currency_name", "coin"), P("value", value)});
}

void GameAnalytics::EarnCoin(std::string_view source, int64_t value) {
    Log("earn_virtual_currency",
        {P("virtual_currency_name", "coin"), P("value", value), P("source", source)});
}

void GameAnalytics::ItemUnlock(
    std::string_view category, std::string_view item, std::string_view method, int64_t price) {
    // Only the method "coin" costs anything. An item priced 40 but unlocked with "ad" is reported
    // with price 0, and no spending follows.
    const bool forCoins = method == "coin";
    Log("item_unlock", {P("category", category), P("item", item), Vehicle(), P("method", method),
                           P("price", forCoins ? price : 0)});
    if (forCoins) SpendCoin(std::string(category) + "_" + std::string(item), price);
}

// The balance is asked for at the moment of the report, through a function that can be replaced.
void GameAnalytics::NotEnoughCoin(std::string_view category, int64_t price) {
    Log("not_enough_coin",
        {P("category", category), P("price", price), P("balance", DisplayBalance())});
}

// The flag only picks the type and the source. The amount is reported as it comes; nothing is
// multiplied here.
void GameAnalytics::DailyRewardClaim(int day, int64_t amount, bool doubled) {
    Log("daily_reward_claim", {P("day", day), P("amount", amount), Type(doubled)});
    EarnCoin(doubled ? "daily_reward_double" : "daily_reward", amount);
}

void GameAnalytics::SpinWheel(bool withAd, int64_t prize, int adSpinsUsed) {
    Log("spin_wheel",
        {P("type", withAd ? "ad" : "free"), P("prize", prize), P("ad_spins_used", adSpinsUsed)});
    EarnCoin(withAd ? "spin_ad" : "spin_free", prize);
}

void GameAnalytics::PlayStart(std::string_view mode) {
    Log("play_start", {P("mode", mode), Vehicle()});
}

void GameAnalytics::RouteStart(
    std::string_view fromCity, std::string_view toCity, int cityCount, int64_t potentialIncome) {
    Log("route_start", {P("from_city", fromCity), P("to_city", toCity), P("city_count", cityCount),
                           P("potential_income", potentialIncome), Vehicle()});
}

// Has to be called for each new route, or its time, cranes and finished flag would carry on from
// the last one.
void GameAnalytics::RouteBegin() {
    now.routeStartTime = Clock::RealTime();
    now.craneCount = 0;
    now.routeFinished = false;
}

int64_t GameAnalytics::RouteSeconds() {
    // The cast cuts the fraction off, so 95.7 seconds count as 95.
    return now.routeStartTime < 0 ? 0 : int64_t(Clock::RealTime() - now.routeStartTime);
}

void GameAnalytics::RouteFinish(
    std::string_view fromCity, std::string_view toCity, int64_t reward) {
    // Kept for RouteQuit, which tells a quit after the finish from one on the way. The clock is
    // not stopped, so RouteQuit still counts from RouteBegin.
    now.routeFinished = true;
    Log("route_finish", {P("from_city", fromCity), P("to_city", toCity), P("reward", reward),
                            P("duration_sec", RouteSeconds()), P("crane_count", now.craneCount)});
}

void GameAnalytics::RouteRewardClaim(bool doubled, int64_t amount) {
    Log("route_reward_claim", {Type(doubled), P("amount", amount)});
    EarnCoin(doubled ? "route_double" : "route", amount);
}

void GameAnalytics::RouteQuit() {
    Log("route_quit", {StartCity(), FinishCity(), P("duration_sec", RouteSeconds()),
                          P("finished", now.routeFinished)});
}

void GameAnalytics::CraneUse(bool test) {
    // Test cranes count as well as those for an advert; RouteFinish reports the sum.
    ++now.craneCount;
    Log("crane_use", {P("method", test ? "test" : "ad"), StartCity(), FinishCity()});
}
