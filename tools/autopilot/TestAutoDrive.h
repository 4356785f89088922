#pragma once

#include "engine/scenes/Scenes.h"

// Waits for the player's vehicle and switches the autopilot on. The game never does; a tool listens
// for scenes:
//
//   loaded = Scenes::OnLoaded.Listen(TestAutoDrive::OnSceneLoaded);
class TestAutoDrive : public Component {
public:
    static void OnSceneLoaded(Scene& scene, LoadMode mode);

    void OnStart() override { Start(Attach()); }

private:
    Routine Attach();
};
