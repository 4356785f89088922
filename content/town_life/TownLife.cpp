#include "content/town_life/TownLife.h"

#include "content/people/People.h"
#include "content/town/StreetSide.h"
#include "content/town/TownScene.h"
#include "content/town/traffic/Signals.h"
#include "content/town/traffic/Templates.h"
#include "content/town_life/BusyHours.h"
#include "content/town_life/Crowd.h"
#include "content/town_life/FootSignals.h"
#include "content/town_life/TownRailway.h"
#include "content/town_life/Townspeople.h"
#include "driving/town/hours/DayNightManager.h"

DayNightManager& AddTownLife(Scene& scene, CarWashLighting& lighting) {
    constexpr float Morning = 9;
    constexpr float3 Bulb{0, 7, 2.2f};
    auto& hours = scene.Add("Hours").Add<DayNightManager>(Morning);
    hours.lighting = lighting;
    for (const mat4& lamp : PlacesOf(AddRoadLamp))
        hours.lamps.emplace_back(lamp * float4(Bulb, 1));
    AddTownRailway(scene);
    hours.Owner().Add<BusyHours>(AddCrowd(scene));
    return hours;
}

std::vector<Asset> LivingTownAssets() {
    AddPeopleTemplates();
    AddTownspeopleTemplates();
    AddTrafficTemplates();
    std::vector<Asset> assets = TownAssets();
    for (auto more : {PeopleAssets(), TownspeopleAssets(), FootSignalAssets(), TownRailwayAssets(),
             TrafficTemplateAssets(), SignalAssets()})
        std::ranges::move(more, std::back_inserter(assets));
    for (const char* sky : {"morning", "evening", "night", "rain"})
        assets.push_back(SkyAsset(sky));
    return assets;
}
