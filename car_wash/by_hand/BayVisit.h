#pragma once

#include "car_wash/by_hand/CarWashHUD.h"
#include "engine/drawing/Camera.h"

// The way into the bay and back. While somebody watches the worker, the bay's own eye and screen
// take the place of the scene's; all else goes on. A sign over the bay lets the player in, and
// whoever walks there can call Enter as well.
class BayVisit : public Component {
public:
    Ref<Camera> eye;
    Ref<CarWashHUD> hud;
    float signHeight = 5.6f;
    std::function<void()> onLeft;

    void Enter();
    void Leave();
    bool Inside() const { return eye->Owner().Active(); }

    void OnCreate() override;
    void OnStart() override;
    void OnLate(float dt) override;
    void OnDestroy() override;

private:
    Ref<Canvas> sign;
    Ref<Object> otherEye;  // both rest meanwhile
    std::vector<Ref<Canvas>> otherScreens;
};
