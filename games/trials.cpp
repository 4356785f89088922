#include "content/trials/Trials.h"

#include "content/trials/car_show/CarShow.h"
#include "content/trials/crossroads/Crossroads.h"
#include "content/trials/street/Street.h"
#include "games/Scenes.h"
#include "tools/place/PlaceScene.h"

#include <algorithm>
#include <cstdlib>

std::vector<SceneEntry> GameScenes() {
    std::vector<SceneEntry> scenes = TruckTrials();
    std::ranges::move(CharacterTrials(), std::back_inserter(scenes));
    scenes.push_back({"CarShow", "CarShow", BuildCarShow, CarShowAssets});
    scenes.push_back({"Crossroads", "Crossroads", BuildCrossroads, CrossroadsAssets});
    scenes.push_back({"Street", "Street", BuildStreet, StreetAssets});
    scenes.push_back({"Pass", "Pass", BuildPlace, PlaceAssets});
    // SCENE=Street build/play/games/kelvane_trials
    if (const char* first = std::getenv("SCENE"))
        std::ranges::stable_partition(
            scenes, [first](const SceneEntry& scene) { return scene.name == first; });
    return scenes;
}
