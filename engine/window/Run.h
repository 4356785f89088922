#pragma once

#include "engine/scenes/Scenes.h"

// Opens the window, loads the first scene of the table and runs frames until the player leaves. A
// machine without graphics or sound device runs all the same, and for tests one without display.
struct GameOptions {
    std::string title;
    std::string subtitle;  // in English, for the window of a game that has several modes
    std::string mode;      // a second game of the same mode gives way to the first; "" lets it run
    std::vector<SceneEntry> scenes;  // the first one is loaded at the start
    int2 size{1280, 720};
    std::string icon;  // a packaged picture
    bool needsScreen = false;  // without one, it says so and ends
};
int RunGame(GameOptions options);

// Whoever draws without RunGame calls this first: the graphics driver reads some settings when it
// is loaded.
void PrepareDriver();
