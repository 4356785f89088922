#pragma once

#include "car_wash/by_hand/WashToolController.h"
#include "people/PlantedFeet.h"

// How the worker moves: what he does comes from clips, but his hands lie on the car wherever it
// bulges, his back bends as far as they need it, and his feet stay on the ground.
class WorkerAnimationController : public Component {
public:
    enum class Action {
        None,
        Spray,
        ScrubMid,
        ScrubLow,
        ScrubHigh,
        WipeMid,
        WipeLow,
        WipeHigh,
        PickUp,
        Sweat
    };
    float scrubRadius = 0.13f;  // the hand goes round in circles, in metres
    float scrubHz = 1.5f;
    float handSurfaceOffset = 0.05f;  // a tool lies between the hand and the car

    Action Current = Action::None;
    bool handOnSurface = false, carryingLance = false;
    Ref<Object> leftGrip;  // of a lance
    float3 lookPoint{0};
    float lookWeight = 0;

    void Play(Action action, float fade);
    void SetSpeed(float speed);  // a share of his fastest walk
    void SetSurfaceTarget(float3 place, float3 normal, bool wipe);
    void ClearSurfaceTarget() { handOnSurface = false; }
    void SetLook(float3 place);
    void ClearLook() { lookWeight = 0; }
    void SetLeftGrip(Ref<Object> grip) { leftGrip = grip; }
    bool HasState(std::string_view name) const { return Get<Animator>()->Has(name); }
    std::string_view StateFor(Action action) const;

    void OnFrame(float dt) override;
    void OnPose() override;

private:
    // How a palm lies on the car.
    struct Palm {
        float3 place, normal, fingers;
    };
    struct Hand {
        float weight = 0;
        Palm palm{};
        float heldBack = 0;  // metres, or it would be in the car
        float height = 0;    // of the car there, over the plane on which he works
    };
    std::optional<Palm> Feel(Side side, float3 place, float3 normal);
    void Lay(Side side, const std::optional<Palm>& palm, float weight, float lift);
    void WorkOnCar(float seconds);
    void KeepOut(Side side, float seconds);
    void BendTowards(float3 work, float seconds);
    void HoldLance(float seconds);
    void TakeHold(Side side, const Object& grip, float3 fingers, float3 back, float weight);

    float3 surfacePoint{0}, surfaceNormal{0, 0, 1};
    float handWeight = 0, leftWeight = 0, looks = 0;
    float phase = 0;  // of the hand's circle, in radians
    float wipeStretch = 1, spread = 1;
    std::string carryState;

    std::array<Hand, 2> hands;
    float3 bent{0};        // how far his shoulders went towards the work, in metres
    float ofHips = 0.55f;  // the share of it that his hips go; his back bends for the rest
    float mostBow = 0.9f;  // before his head would touch the car, in radians
    float twist = 0;       // of his chest after the lance, in degrees
    Ref<Object> held;      // by the left hand, also while it lets go
    PlantedFeet feet;
    std::optional<float3> lastPlace;
    float3 moved{0};  // since the last frame
};
