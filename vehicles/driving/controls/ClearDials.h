#pragma once

#include "engine/canvas/Box.h"
#include "vehicles/driving/DriveCamera.h"

// Who sits in the cabin reads the dials of his vehicle, so nothing covers them: the dashboard on the
// screen goes, and the buttons of the lamps move beside the steering wheel.
class ClearDials : public Component {
public:
    float overDashboard = 134;  // where the lamps' buttons are otherwise
    Ref<DriveCamera> eye;
    Ref<Box> dashboard, lamps;

    void OnFrame(float) override;
};
