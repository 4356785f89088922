#pragma once

#include "car_wash/forecourt/WashSequenceController.h"

// The player's eye: over the whole place, close to one bay, or in turns from four sides of it. It
// is turned by dragging and zoomed with the wheel or two fingers.
class CarWashCameraManager : public Component {
public:
    enum class Mode { Business, Wash, Cinematic };

    Ref<WashSequenceController> sequence;  // the bay that it watches
    Mode mode = Mode::Business;
    float smooth = 3;
    float3 businessFocus{4, 1, -14};
    float businessDist = 46;

    Ref<Object> followTarget;  // somebody who walks about; then he is all that counts

    Event<Mode> OnModeChanged;

    void SetMode(Mode newMode);
    float ExploreYaw() const { return userYaw; }
    void NextMode() { SetMode(Mode((int(mode) + 1) % 3)); }

    void OnStart() override;
    void OnLate(float dt) override;

private:
    struct Shot {
        float3 focus;
        float yaw, pitch, dist;
        std::optional<float3> car = {};  // that must be seen as well
    };
    Shot Chosen(float dt);
    bool MayTurnFrom(float2 place, int pointer) const;
    void ReadMouse();
    void ReadTouches();
    static float3 BeforeWalls(float3 focus, float3 wanted);
    float PastTheMachine(const Shot& shot, const std::function<float3(float aside)>& seenFrom);
    bool CutsTo(float3 wanted) const;

    float userYaw = 0, userPitch = 0, userZoom = 1;
    bool turns = false;  // the present drag of the mouse
    std::optional<int> turningFinger;
    float timer = 0;
    int shot = 0;
    float roundTheMachine = 0;  // degrees
    float3 speed{0};
};
