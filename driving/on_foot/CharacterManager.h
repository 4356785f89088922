#pragma once

#include "driving/on_foot/CharacterCamera.h"
#include "driving/on_foot/CharacterMotor.h"
#include "engine/physics/Vehicle.h"
#include "vehicles/driving/DriveCamera.h"

class Animator;
class Climbing;

// The player's character. He sits at the wheel in his own clothes, gets out, walks about and
// dances, and gets in again. Whatever follows the player follows the vehicle or him.
class CharacterManager : public Component {
public:
    static inline Ref<CharacterManager> Instance;

    // What the scene sets.
    std::vector<Ref<Sound>> footsteps;
    Ref<Sound> danceTune, doorSlam;
    Ref<DriveCamera> cameraController;
    Ref<CharacterCamera> characterCamera;
    Ref<Joystick> joystick;
    Ref<Object> vehicleControls, characterControls;  // on the screen
    Ref<Object> exitButton, enterButton, dancePanel;
    std::function<void(Object&)> follow;  // told who is the player now: the vehicle or he

    float enterDistance = 2.6f;
    float maxExitSpeedKmh = 3;
    float3 hipOffset{0, -0.3f, 0};           // from the driver's place
    float3 footOffset{0.12f, -0.8f, 0.62f};  // the same for his ankles, sideways on both sides

    // TX
    static constexpr std::array<const char*, 21> DanceNames{"Hip Hop Move", "Freeze 2", "Freeze 3",
        "Uprock", "Chicken", "Dancing", "Hip Hop", "Rumba", "Silly", "Swing", "Twirl", "Aerial",
        "Roll", "Twerk", "Push Up", "Clapping", "Cheering", "Throw", "Victory", "Victory Idle",
        "Salute"};

    bool IsDriving = false;
    Object* CharacterRoot() const { return root.Get(); }

    void SetFollowTarget(Object& followed);

    // The buttons.
    void TombolTurun();  // gets out
    void TombolNaik();   // gets in
    void TombolLompat();
    void TombolDancePanel();
    void TombolDance(int nomor);  // from 1

    // The passes of his animation, of which his relay tells.
    void ApplyIK(Animator& of);
    void ApplyRootMotion(Animator& of);

    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float) override;
    void OnDestroy() override;

private:
    Routine StartUp();
    Object* FindVehicle() const;
    bool BuildCharacter();
    void TakeVehicle(Object& found);
    void Seat();
    float3 DoorPlace() const;
    float3 ExitPlace() const;
    bool Upright() const;  // the vehicle
    bool NearDoor() const;
    float SpeedKmh() const;
    float3 GroundPoint(float3 place) const;
    void SwitchInterface(bool driving);
    void PutAt(float3 place);

    Ref<Object> vehicle, driverPosition, steer, exitPoint;
    Ref<Object> root;
    Ref<Animator> animator;
    Ref<CharacterMotor> motor;
    Ref<Climbing> climbing;
    DriveCamera::Mode drivingMode = DriveCamera::Mode::Follow;
};

// On the character's body.
class CharacterIKRelay : public Component {
public:
    Ref<CharacterManager> owner;

    void OnPose() override;
};
