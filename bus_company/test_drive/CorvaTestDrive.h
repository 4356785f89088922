#pragma once

#include "bus_company/look/Backstage.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/test_drive/CorvaTestTrackRefs.h"

class DriveCamera;
class TestBus;
class TestDriveButtons;
class TestDriveCurtain;
class TrackWalker;
class Vehicle;

// The player drives one of his buses round the test track, gets out and walks round it. Garage and
// depot wait below, and so does the company's clock.
class CorvaTestDrive : public Component {
public:
    static constexpr int Order = -1;  // before the company is saved, when the game quits
    static constexpr const char* SceneName = "TestTrack";

    static void Begin(int busUid);
    static inline bool Active = false;
    static inline Ref<CorvaTestDrive> I;

    void End();  // back to where it began
    bool Driving() const { return driving; }
    bool CanGetIn() const;
    bool CanGetOut() const;
    void GetIn();
    void GetOut();
    bool HasLighting() const;
    bool IsNight() const;
    void ToggleNight();
    void NextView();
    void TakePhoto();
    const char* ViewName() const;

    Vehicle* Driven() const;
    DriveCamera& Eye() const;
    std::string BusName() const { return sim->BusName(unit); }

    void OnCreate() override;
    void OnFrame(float) override;
    void OnQuit() override { GiveBackCompany(); }
    void OnDestroy() override;

private:
    Routine Run();
    Routine Leave();
    void BorrowSettings();
    void GiveBackCompany();
    void Enter(CorvaTestTrackRefs& entered);
    void HideWorld();
    void PlaceEye();
    void BringShadows();
    void StartWalking(float3 place, float3 ahead);
    void SwitchRig(bool on);

    static inline int wanted = -1;
    CorvaSim* sim = nullptr;
    BusState unit;
    int speedBefore = 1;
    std::optional<std::string> gameTypeBefore;
    std::optional<int> mirrorBefore;
    Ref<Scene> before;
    Backstage backstage;
    Sequence run;
    bool goesBack = false, leaving = false, driving = false;

    Ref<TestDriveCurtain> curtain;
    Ref<TestDriveButtons> buttons;
    Ref<Object> rig;  // what the driver has before him

    Ref<CorvaTestTrackRefs> track;
    float3 shadowsAt{0};
    Ref<TestBus> bus;
    Ref<DriveCamera> eye;
    Ref<TrackWalker> walker;
};
