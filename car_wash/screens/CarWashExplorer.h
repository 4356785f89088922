#pragma once

#include "car_wash/screens/CarWashUIManager.h"
#include "engine/animation/Animator.h"
#include "engine/physics/OnFoot.h"
#include "people/Joystick.h"

// Lets the owner walk about his own place, with a stick on the left, or with W, A, S and D. Where
// something can be done a picture hangs in the air, and beside it a button offers it.
class CarWashExplorer : public Component {
public:
    static constexpr int Order = 12;  // after the screens that it opens

    enum class Action {
        Upgrades,
        Assets,
        Report,
        Album,
        Machines,
        SelectMachine,
        Bills,
        Brand,
        HandWash
    };
    struct Spot {
        Action action;
        float3 point;
        const char* asset = nullptr;  // that must be built
        float radius = 2.6f;
    };

    Ref<CarWashUIManager> hud;
    Ref<Object> character;  // stands where the walk begins
    std::vector<Spot> spots;
    std::function<void()> onHandWash;           // goes to watch the worker
    std::function<void(bool solid)> makeSolid;  // walls and kerbs, only while somebody walks
    OnFoot body;
    float walkSpeed = 2.2f, runSpeed = 4.6f, turnSpeed = 720;

    bool Exploring = false;
    void Toggle();
    void DoAction();

    void OnStart() override;
    void OnFrame(float dt) override;
    void OnDestroy() override { CustomerVehicleController::OnFoot.reset(); }

private:
    void BuildControls();
    void ReadStick();
    void Walk(float dt);
    void Animate(float speed) const;
    void LookForSpots();

    float3 startPoint{0};
    quat startTurn{1, 0, 0, 0};
    Ref<Object> screen;
    Ref<Joystick> stick;
    Ref<Box> action;
    Text* actionText = nullptr;
    std::vector<Ref<Box>> marks;
    const Spot* nearest = nullptr;
};
