#pragma once

#include "bus_company/look/Backstage.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/test_drive/TestTrack.h"
#include "engine/canvas/Text.h"

class DriveCamera;
class TestDriveHud;
class Vehicle;

// The player drives one of his buses round the test track. Garage and depot wait below, and so does
// the company's clock.
class TestDrive : public Component {
public:
    static constexpr const char* SceneName = "TestTrack";

    static void Begin(int busUid);
    static inline bool Active = false;
    static inline Ref<TestDrive> I;

    void End();  // back to where it began
    void ToggleNight();
    bool IsNight() const;
    void NextView();
    void TakePhoto();
    const char* ViewName() const;

    Vehicle* Driven() const;
    DriveCamera& Eye() const;
    std::string BusName() const { return sim->BusName(*unit); }

    void OnCreate() override;
    void OnFrame(float) override;
    void OnDestroy() override;

private:
    Routine Run();
    Routine Leave();
    Routine Fade(float to, float seconds);
    void BuildCurtain();
    void ShowProgress(float share);
    void Enter(TestTrack& entered);
    void HideWorld();
    Object* PlaceBus();
    void PlaceEye();
    void BringShadows();

    static inline int wanted = -1;
    CorvaSim* sim = nullptr;
    std::shared_ptr<BusState> unit;
    int speedBefore = 1;
    Ref<Scene> before;
    Backstage backstage;
    bool leaving = false;

    Ref<Object> curtain;
    Ref<Text> percent;
    Ref<Box> bar;

    Ref<TestTrack> track;
    float3 shadowsAt{0};
    Ref<Object> bus;
    Ref<Vehicle> vehicle;
    Ref<DriveCamera> eye;
};
