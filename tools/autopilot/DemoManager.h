#pragma once

#include "engine/objects/Object.h"
#include "vehicles/driving/DriveCamera.h"

class DemoAutoDriver;

// Films a whole trip without anybody's hands: the autopilot drives, and the camera goes from view
// to view. It switches its own object off when it is created; whoever wants a film switches it on.
class DemoManager : public Component {
public:
    void ToggleAutoPilot() { SetAutoPilot(!autoPilotActive); }
    void EnableAutoPilot() { SetAutoPilot(true); }
    void DisableAutoPilot() { SetAutoPilot(false); }
    bool IsAutoPilotActive() const { return autoPilotActive; }

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame(float dt) override;

private:
    Routine Begin();
    Routine CycleCameras();
    void SetAutoPilot(bool on);
    void AttachAutoPilot();
    void SetManualInput(bool on);
    void SelectCamera(DriveCamera::Mode mode);
    void DrawOrbit();

    Ref<Object> player;
    Ref<DriveCamera> eye;
    bool autoPilotActive = true;

    // Round the front of the vehicle, slowly and a little different each time. Degrees from its
    // nose, degrees down, metres and seconds.
    struct Orbit {
        float fromYaw = 0, toYaw = 0, fromPitch = 9, toPitch = 12;
        float begin = 8, zoom = 12, end = 8;
        float zooms = 3, returns = 6, rests = 10;
        float time = 0, distance = 8;
    } orbit;
};
