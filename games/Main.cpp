#include "engine/window/Run.h"
#include "games/Scenes.h"

int main() {
    return RunGame({.title = "Kelvane", .scenes = GameScenes()});
}
