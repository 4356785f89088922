#pragma once

#include <string_view>

// Changes between scenes: behind the loading screen, or at once where there is none, as in a tool
// that shows a single scene.
class SceneLoading {
public:
    static void Load(std::string_view sceneName);
    static void LoadMenu();
    static void Restart();
    static bool Showing();  // the player sees the loading screen, and nothing behind it
};
