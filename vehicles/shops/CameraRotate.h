#pragma once

#include "engine/objects/Object.h"

// Looks to one side and back, 40 degrees each way. Four buttons of a scene drive it.
class CameraRotate : public Component {
public:
    void KeKanan() { Start(Turn(1, true)); }
    void KeKiri() { Start(Turn(-1, true)); }
    void NoKanan() { Start(Turn(-1, false)); }
    void NoKiri() { Start(Turn(1, false)); }

private:
    Routine Turn(float direction, bool away);
};
