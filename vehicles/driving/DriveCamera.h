#pragma once

#include "engine/objects/Object.h"

#include <array>

class Camera;

// The eye of whoever drives. It sits in the cabin, follows behind, circles the vehicle, or stays
// where it is and looks after it.
class DriveCamera : public Component {
public:
    static constexpr int Order = 100;  // after the vehicle has moved

    enum class Mode { Driver, Follow, Orbit, LookAt };
    // TX
    static constexpr std::array<const char*, 4> ModeNames{"Driver", "Follow", "Orbit", "Look at"};

    Mode mode = Mode::Follow;
    Ref<Object> vehicle;
    struct View {
        float3 driver{0.6f, 2.4f, 4.4f};  // his eyes, in the vehicle's space
        float3 middle{0, 1.9f, 0};        // what the others look at
        float distance = 15, height = 5;
    } view;
    float steer = 0;  // -1 to 1: a driver looks into the bend

    void Next();

    void OnCreate() override;
    void OnLate(float dt) override;

private:
    void SitInCabin(float dt);
    void FollowBehind(float dt);
    void Circle(float dt);

    Ref<Camera> camera;
    Mode last = Mode::LookAt;
    float3 lastPlace{0}, velocity{0};
    float heading = 0;
    float look = 0;                 // degrees to the right
    float yaw = 0, pitch = 12, distance = 15;
    float2 turning{0};              // degrees a frame at 60 frames a second
};
