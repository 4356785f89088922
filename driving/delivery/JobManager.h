#pragma once

#include "driving/delivery/way/GPSManager.h"
#include "engine/canvas/Text.h"

class GPSRoute;
class JourneyRouteUI;

// One trip, from the city where it begins to the pay at its end. Where it goes the menu has said.
class JobManager : public Component {
public:
    Ref<GPSManager> gpsManager;
    Ref<GPSRoute> gpsRoute;
    Ref<JourneyRouteUI> journeyRouteUI;
    Ref<Object> ControllPanel, FinishPanel, BackPanel;
    Ref<Text> nextCityText, nextCityDistanceText;
    Ref<Text> finishRewardText, currentMoneyText;
    Ref<Text> destinationText;  // of the panel that comes last
    std::string targetPrefab;   // the template of what marks a place in the world

    std::function<int(int fee)> settle;  // answers what is paid of it; without one all

    float finishDistance = 8;     // metres
    bool directDelivery = false;  // no cities on the way
    int phaseTargetIndex = -1;    // where the cargo is to be fetched first
    float cityReachDistance = 30, cityPassDistance = 130;
    float distanceScale = 30;             // a metre of the scene is told as so many
    float distanceUpdateInterval = 0.5f;  // seconds

    bool Running() const { return isJobActive; }  // not paid yet

    // For who looks after the cargo.
    void SetNextText(std::string words);
    void RefreshGPSRoute();
    Object* Mark(float3 place) const;  // with the marker; none without one

    // The buttons of the finish panel. A trip is paid at its end, and once more for an advert.
    void ClaimNormal();
    void ClaimDoubleWithAds();

    float RouteDistance(float3 from, const Object& target) const;

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    void LoadRouteFromMenu();
    void StartSelectedRoute();
    Routine ShowRoute();
    std::string GetCityName(int index) const;
    void UpdateJourneyProgress(float3 player);
    void UpdateDistanceUI(float3 player, float dt);
    void OnJobFinished();
    void Earn(int times);
    void CloseFinishPanel();
    void UpdateCurrentMoneyUI();

    int departureIndex = -1, destinationIndex = -1;
    std::string departureCity, destinationCity;
    std::vector<std::string> routeCities;
    int activeReward = 0;
    int claimed = 0;  // how many times the pay is in the wallet
    int currentRouteIndex = -1, nextRouteIndex = -1;
    bool isJobActive = false;
    float distanceTimer = 0, cachedDistance = -1;
    Ref<Object> currentTargetObject;
    Subscription languages;
};
