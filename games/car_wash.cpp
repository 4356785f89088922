#include "app/start/BootScene.h"
#include "content/car_wash/AutoWash.h"
#include "content/car_wash/by_hand/HandsOnBay.h"
#include "games/Scenes.h"

namespace {

ModeLook Look() {
    // TX
    const char* title = "Car wash";
    constexpr const char* Bubbles = "Wash/Loading/Bubbles";
    return {title, "car_wash_",
        {.layers = {{.picture = "Wash/Loading/Forecourt", .wide = true, .scale = 1.5f},
             {.picture = "Wash/Loading/Car", .at = {0, 146}},
             {.picture = "Wash/Loading/Portal", .at = {0, 145}, .roll = 215},
             {.picture = Bubbles, .at = {-290, 260}, .puffs = 4},
             {.picture = Bubbles, .at = {300, 250}, .puffs = 3}},
            .sky = Hex(0x1C5C8E)}};
}

}  // namespace

std::vector<SceneEntry> GameScenes() {
    return {
        BootEntry(Look()),
        {"Menu", "Menu", BuildWashOffice, AutoWashAssets},
        {"AutoWash", "AutoWash", BuildAutoWash, AutoWashAssets},
        {"HandsOnBay", "HandsOnBay", BuildHandsOnBay, HandsOnBayAloneAssets},
    };
}
