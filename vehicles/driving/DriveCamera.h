#pragma once

#include "vehicles/driving/SeenThrough.h"

#include <array>
#include <functional>
#include <optional>

class Camera;

// The eye of whoever drives. It sits in the cabin, follows behind, circles the vehicle, stays where
// it is and looks after it or around, or films it from the nearest object tagged "Cinematic".
class DriveCamera : public Component {
public:
    static constexpr int Order = 100;  // after the vehicle has moved

    enum class Mode { Driver, Follow, Orbit, LookAt, Free, Cinematic };
    // TX
    static constexpr std::array<const char*, 6> ModeNames{
        "Driver", "Follow", "Orbit", "Look at", "Free view", "Cinematic"};

    Mode mode = Mode::Follow;
    Ref<Object> vehicle;
    struct View {
        float3 driver{0.6f, 2.4f, 4.4f};  // his eyes, in the vehicle's space
        float3 middle{0, 1.9f, 0};        // what the others look at
        float distance = 17, height = 5.4f;
        float tail = 6;  // so far it reaches behind that middle
        // Degrees by which the follower keeps to the left, while it drives and while it stands.
        float aside = 0, standing = 0;
        // They lie on its right: the follower turns round on the left, and glides past their roofs.
        bool platforms = false;
    } view;
    std::function<bool(const Object&)> pulls;  // more than a trailer: no obstacle behind it
    bool lookLeft = false, lookRight = false;  // the driver turns his head
    float mostLook = 70;                       // degrees by which he does

    void Next();
    // Where it circles, in degrees and metres; 0 metres leave it as far away as it is.
    void Orbit(float heading, float lower, float away);
    void Jolt(float strength);  // 1 throws the driver against his belt

    void OnCreate() override;
    void OnEnable() override;
    void OnLate(float dt) override;
    void OnDisable() override;

private:
    void Begin();
    void Look(float3 from, const quat& turn);
    void SitInCabin(float dt);
    void FollowBehind(float dt);
    struct Side {
        float round;  // degrees about the vehicle, from behind it
        float steep;  // 0 as usual, 1 nearly straight down
    };
    static const Side Sides[];
    float3 Back(const Side& from, float aside) const;
    void ChooseSide(float3 middle, float dt);
    float SeenFrom(float3 middle, const Side& from, float aside) const;
    static float RoomBehind(float3 from, float3 back);  // a share of it
    void Circle(float dt);
    void LookAround(float dt);
    std::optional<float3> Filmer(float3 middle);
    void Film(float dt);
    void Turn(float perPixel, float lowest, float dt);
    void Shake(float dt);
    void ClearView(float dt);
    static void ClearLeaves(float3 way, float wide);
    void Unclear();

    Ref<Camera> camera;
    SeenThrough others;
    std::vector<float3> filmedFrom;
    std::optional<float3> filmer;  // the place that it has chosen
    float filmed = 0;              // seconds there
    Mode last = Mode::Follow;
    Ref<Object> lastVehicle;
    Subscription put;  // tells when somebody has set it elsewhere
    float3 lastPlace{0}, velocity{0};
    float heading = 0;
    float room = 1;              // the share of its distance that it has behind the vehicle
    const Side* side = nullptr;  // from which nothing hides it, and how far he is on the way there
    float round = 0, roundSpeed = 0, steep = 0, steepSpeed = 0;
    float sinceLook = 0, betterFor = 0;  // seconds; the other one is that of another side
    float aside = 0, asideSpeed = 0;     // of whom it follows, in degrees
    float asideSoon = 0;                 // where that is on its way to
    float backed = 0;                    // metres, since it last went ahead
    float look = 0, lookSpeed = 0;       // of the driver's head, in degrees to the right
    float yaw = 0, pitch = 12, distance = 15;
    float2 turning{0};  // degrees a second
    bool dragging = false;
    float jolt = 0, joltTime = 0;
};
