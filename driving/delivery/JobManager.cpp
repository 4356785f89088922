#include "driving/delivery/JobManager.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/analytics/GameAnalytics.h"
#include "app/localisation/Localization.h"
#include "app/localisation/Retold.h"
#include "app/sound/SoundManager.h"
#include "app/wallet/CurrencyManager.h"
#include "driving/delivery/cargo/CargoManager.h"
#include "driving/delivery/way/GPSRoute.h"
#include "driving/delivery/way/JourneyRouteUI.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"
#include "vehicles/driving/DashTexts.h"

namespace {

void Write(const Ref<Text>& text, const std::string& words) {
    if (text) text->Set(words);
}

void Switch(const Ref<Object>& object, bool on) {
    if (object) object->SetActive(on);
}

}  // namespace

// ---- The trip begins ----

void JobManager::OnStart() {
    Switch(FinishPanel, false);
    Switch(BackPanel, false);
    Switch(ControllPanel, true);
    LoadRouteFromMenu();
    StartSelectedRoute();
    UpdateCurrentMoneyUI();
    languages = Localization::Changed.Listen([this] {
        for (const Ref<Text>& text : {nextCityText, destinationText})
            if (text) text->Set(Retold(text->Get()));
    });
}

void JobManager::LoadRouteFromMenu() {
    departureCity = Preferences::GetText("Route_StartCity");
    destinationCity = Preferences::GetText("Route_FinishCity");
    departureIndex = Preferences::GetInt("Route_StartIndex", -1);
    destinationIndex = Preferences::GetInt("Route_FinishIndex", -1);
    activeReward = Preferences::GetInt("Route_PotentialIncome");
    const std::string path = ReplaceAll(Preferences::GetText("Route_Path"), "→", "|");
    for (const std::string& city : Split(path, path.find('|') == path.npos ? '>' : '|'))
        routeCities.push_back(Trim(city));
}

void JobManager::StartSelectedRoute() {
    if (destinationIndex < 0) {  // he only drives about
        if (gpsManager) gpsManager->currentDestinationIndex = -1;
        return;
    }
    const Object* target = gpsManager ? gpsManager->GetDestination(destinationIndex) : nullptr;
    if (!target)
        return Log::Warning("[Job] There is no destination " + std::to_string(destinationIndex));
    currentRouteIndex = departureIndex;
    nextRouteIndex = directDelivery                      ? destinationIndex
                     : departureIndex < destinationIndex ? departureIndex + 1
                     : departureIndex > destinationIndex ? departureIndex - 1
                                                         : -1;
    gpsManager->SetDestination(destinationIndex);
    isJobActive = true;
    SetNextText(GetCityName(nextRouteIndex));
    currentTargetObject = Mark(target->Position());
    Start(ShowRoute());
    distanceTimer = 0;
    GameAnalytics::RouteBegin();
}

// Once all stands where it belongs.
Routine JobManager::ShowRoute() {
    Switch(gpsRoute ? Ref(gpsRoute->Owner()) : nullptr, true);
    co_await Seconds(0.1f);
    if (!gpsRoute) co_return;
    gpsRoute->ClearRoute();
    gpsRoute->RequestPath();
}

std::string JobManager::GetCityName(int index) const {
    if (index < 0) return {};
    if (index == departureIndex) return departureCity;
    if (index == destinationIndex) return destinationCity;
    const int passed = std::abs(index - departureIndex);
    return passed < std::ssize(routeCities) ? routeCities[passed] : std::string();
}

void JobManager::SetNextText(std::string words) {
    Write(nextCityText, words);
}

void JobManager::RefreshGPSRoute() {
    distanceTimer = 0;
    if (!gpsRoute) return;
    gpsRoute->Owner().SetActive(true);
    gpsRoute->ClearRoute();
    gpsRoute->RequestPath();
}

Object* JobManager::Mark(float3 place) const {
    Object* marker = HasTemplate(targetPrefab) ? Place(targetPrefab) : nullptr;
    if (marker) marker->SetPosition(place);
    return marker;
}

// ---- On the way ----

void JobManager::OnFrame(float dt) {
    if (!isJobActive || !gpsManager || !gpsManager->Player) return;
    const Object* target = gpsManager->GetCurrentDestination();
    if (!target) return;
    const float3 player = gpsManager->Player->Position();
    if (phaseTargetIndex < 0) UpdateJourneyProgress(player);
    UpdateDistanceUI(player, dt);
    CargoManager* cargo = CargoManager::Instance.Get();
    if (cargo && !cargo->IsLoaded) return;
    if (glm::distance(player, target->Position()) <= finishDistance &&
        (!cargo || cargo->TryUnload()))
        OnJobFinished();
}

void JobManager::UpdateJourneyProgress(float3 player) {
    const Object* next = gpsManager->GetDestination(nextRouteIndex);
    if (!next) return;
    const bool last = nextRouteIndex == destinationIndex;
    const float reach = last ? cityReachDistance : std::max(cityReachDistance, cityPassDistance);
    if (glm::distance(player, next->Position()) > reach) return;
    currentRouteIndex = nextRouteIndex;
    if (journeyRouteUI)
        journeyRouteUI->SetCurrentStation(std::abs(currentRouteIndex - departureIndex));
    if (last) return void(nextRouteIndex = -1);  // he still has to find the mark
    nextRouteIndex += departureIndex < destinationIndex ? 1 : -1;
    SetNextText(GetCityName(nextRouteIndex));
    distanceTimer = 0;
}

void JobManager::UpdateDistanceUI(float3 player, float dt) {
    distanceTimer -= dt;
    if (distanceTimer <= 0) {
        distanceTimer = distanceUpdateInterval;
        const Object* target = gpsManager->GetDestination(phaseTargetIndex >= 0 ? phaseTargetIndex
                                                          : nextRouteIndex >= 0 ? nextRouteIndex
                                                                                : destinationIndex);
        cachedDistance = target ? RouteDistance(player, *target) : -1;
    }
    Write(nextCityDistanceText,
        cachedDistance < 0 ? "" : DashTexts::Distance(cachedDistance * distanceScale));
}

float JobManager::RouteDistance(float3 from, const Object& target) const {
    const float3 there = target.Position();
    if (gpsRoute && !gpsRoute->Way().empty() && &target == gpsManager->GetCurrentDestination())
        return gpsRoute->Left();
    const float length = gpsManager->FindWay(from, float3(0), there).length;
    return length == INFINITY ? glm::distance(from, there) : length;
}

// ---- The pay ----

void JobManager::OnJobFinished() {
    isJobActive = false;
    if (settle) activeReward = settle(activeReward);
    if (CargoManager::Instance) activeReward = CargoManager::Instance->FinishDelivery(activeReward);
    GameAnalytics::RouteFinish(departureCity, destinationCity, activeReward);
    SetNextText(TX::T("ARRIVED"));
    Write(nextCityDistanceText, "");
    if (gpsRoute) {
        gpsRoute->ClearRoute();
        gpsRoute->Owner().SetActive(false);
    }
    if (currentTargetObject) currentTargetObject->Destroy();
    Switch(ControllPanel, false);
    Switch(FinishPanel, true);
    Earn(1);  // also for who closes the game in front of the report
    Pointer::Opened();
    UpdateCurrentMoneyUI();
}

void JobManager::ClaimNormal() {
    SoundManager::playClick();
    CloseFinishPanel();
}

void JobManager::ClaimDoubleWithAds() {
    SoundManager::playClick();
    CurrencyManager* wallet = CurrencyManager::Instance.Get();
    if (!wallet) return;
    const auto earnDouble = [this] {
        Earn(2);
        CloseFinishPanel();
    };
    if (wallet->setupAds) return earnDouble();
    if (!RewardedAdManager::Instance) return;
    GameAnalytics::SetAdPlacement("route_reward_double");
    RewardedAdManager::Instance->ShowAd([self = Ref(this), earnDouble] {
        if (self) earnDouble();
    });
}

// The single pay is there already when an advert doubles it: it adds what is still missing.
void JobManager::Earn(int times) {
    const int missing = (times - claimed) * activeReward;
    if (missing <= 0 || !CurrencyManager::Instance) return;
    claimed = times;
    GameAnalytics::RouteRewardClaim(times > 1, missing);
    CurrencyManager::Instance->AddMoney(missing);
    UpdateCurrentMoneyUI();
}

void JobManager::CloseFinishPanel() {
    Switch(FinishPanel, false);
    Switch(BackPanel, true);
    Write(destinationText, TX::T(directDelivery ? "DELIVERY COMPLETED" : "TRIP COMPLETED"));
    UpdateCurrentMoneyUI();
}

void JobManager::UpdateCurrentMoneyUI() {
    const int coins = CurrencyManager::Instance ? CurrencyManager::Instance->coin : 0;
    Write(finishRewardText, "+" + NumberText(std::max(claimed, 1) * activeReward, "N0"));
    Write(currentMoneyText, TX::F("Your coins: {0}", NumberText(coins, "N0")));
}
