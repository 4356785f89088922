#include "content/car_show/CarShow.h"
#include "content/car_wash/AutoWash.h"
#include "content/hands_on_bay/HandsOnBay.h"
#include "games/Scenes.h"

std::vector<SceneEntry> GameScenes() {
    return {
        {"Menu", "Menu", BuildWashOffice, AutoWashAssets},
        {"AutoWash", "AutoWash", BuildAutoWash, AutoWashAssets},
        {"HandsOnBay", "HandsOnBay", BuildHandsOnBay, HandsOnBayAloneAssets},
        {"CarShow", "CarShow", BuildCarShow, CarShowAssets},
    };
}
