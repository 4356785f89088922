#pragma once

#include "app/start/AppPanels.h"
#include "engine/canvas/Probe.h"
#include "engine/objects/TestScene.h"

// A test of the panels. The player can end the game and come back to it.
class AppPanelsTest : public TestScene {
protected:
    AppPanelsTest() { ChangeScene(); }

    static void ChangeScene() {
        if (!World::Scenes().empty()) World::RemoveScene(*World::Scenes().front());
        World::AddScene("AppPanels", "AppPanels", BuildAppPanels);
        Pass(0.1f);
    }

    static void Restart(Date when = Clock::Utc()) {
        World::Clear();
        Preferences::Forget();
        Clock::Hold(when);
        ChangeScene();
    }

    static void Pass(float seconds) {
        for (; seconds > 0.01f; seconds -= 0.05f)
            World::Step(0.05f);
    }
};
