#include "app/start/StartHooks.h"
#include "engine/window/Run.h"
#include "games/Scenes.h"

#include <cerrno>

int main() {
    AddStartHooks();
    return RunGame({.title = "Kelvane",
        .mode = program_invocation_short_name,
        .scenes = GameScenes(),
        .icon = "Icon"});
}
