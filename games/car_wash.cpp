#include "content/car_wash/AutoWash.h"
#include "content/car_wash/by_hand/HandsOnBay.h"
#include "games/Scenes.h"

std::vector<SceneEntry> GameScenes() {
    return {
        {"Menu", "Menu", BuildWashOffice, AutoWashAssets},
        {"AutoWash", "AutoWash", BuildAutoWash, AutoWashAssets},
        {"HandsOnBay", "HandsOnBay", BuildHandsOnBay, HandsOnBayAloneAssets},
    };
}
