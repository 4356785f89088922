#include "app/start/BootScene.h"
#include "app/start/StartHooks.h"
#include "engine/device/NextProgram.h"
#include "engine/window/Run.h"
#include "games/Scenes.h"

#include <cerrno>

int main() {
    AddStartHooks();
    std::vector<SceneEntry> scenes = GameScenes();  // they say which mode this is
    const int result = RunGame({.title = "Kelvane",
        .subtitle = ModeTitle(),
        .mode = program_invocation_short_name,
        .scenes = std::move(scenes),
        .icon = "Icon",
        .needsScreen = true});
    NextProgram::Start();  // it finds the coins as this mode has left them
    return result;
}
