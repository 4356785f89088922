#include "app/start/StartHooks.h"
#include "engine/window/Run.h"
#include "games/Scenes.h"

int main() {
    AddStartHooks();
    return RunGame({.title = "Kelvane", .scenes = GameScenes()});
}
