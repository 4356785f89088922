#include "games/Scenes.h"
#include "tools/place/PlaceScene.h"

std::vector<SceneEntry> GameScenes() {
    return {{"Menu", "Menu", BuildPlace, PlaceAssets}};
}
