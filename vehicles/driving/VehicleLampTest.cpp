#include "vehicles/driving/VehicleLamp.h"

#include "engine/device/Input.h"
#include "engine/objects/TestScene.h"
#include "vehicles/driving/Figures.h"
#include "vehicles/driving/VehicleInput.h"

namespace {

class Lamps : public TestScene {
protected:
    Object& bus = World::ActiveScene().Add("Bus");
    VehicleLamp* lamp = nullptr;

    void SetUp() override {
        for (const char* name : {"HeadLamp", "RearLampLeft", "TurnSignalLeft", "TurnSignalRight"})
            bus.Add(name).Add<MeshRenderer>();
        lamp = &bus.Add<VehicleLamp>();
        World::Step();
    }
    float Glow(const char* name) const {
        return bus.Child(name)->Get<MeshRenderer>()->Overridden("_EmissionColor")->x;
    }
    std::string Blinking() const {
        return std::string(Glow("TurnSignalLeft") > 0 ? "left " : "") +
               (Glow("TurnSignalRight") > 0 ? "right" : "");
    }
    static void Wait(float seconds) {
        for (; seconds > 0; seconds -= 0.02f)
            World::Step(0.02f);
    }
    static void Press(Key key) {
        Input::PressKey(key, true);
        World::Step();
        Input::PressKey(key, false);
        World::Step();
    }
};

TEST_F(Lamps, BlinkAtOnceOnTheSideThatWasChosenLast) {
    using Lamp = VehicleLamp;
    struct Case {
        const char* what;
        std::vector<void (Lamp::*)()> presses;
        const char* blinking;
    };
    const Case cases[] = {
        {"left", {&Lamp::TombolSignalLeft}, "left "},
        {"left instead of right", {&Lamp::TombolSignalRight, &Lamp::TombolSignalLeft}, "left "},
        {"twice is off", {&Lamp::TombolSignalLeft, &Lamp::TombolSignalLeft}, ""},
        {"hazard lights", {&Lamp::TombolSignalLeft, &Lamp::TombolHazard}, "left right"},
        {"a turn ends them", {&Lamp::TombolHazard, &Lamp::TombolSignalRight}, "right"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        for (const auto press : c.presses)
            (lamp->*press)();
        EXPECT_EQ(Blinking(), c.blinking);
        Wait(0.4f);
        EXPECT_EQ(Blinking(), "");
        Wait(0.35f);
        EXPECT_EQ(Blinking(), c.blinking);
        lamp->TombolHazard();
        if (lamp->isHazard) lamp->TombolHazard();
    }
}

TEST_F(Lamps, AreBrighterWhileItBrakes) {
    lamp->TombolLampu();
    Wait(2);
    const float driving = Glow("RearLampLeft");
    EXPECT_GT(driving, 0.3f);
    lamp->SetBrake(true);
    Wait(2);
    EXPECT_GT(Glow("RearLampLeft"), 2 * driving);
    lamp->SetBrake(false);
    lamp->TombolLampu();
    Wait(2);
    EXPECT_EQ(Glow("RearLampLeft") + Glow("HeadLamp"), 0);
}

TEST_F(Lamps, HearTheKeysOnlyWhileSomebodySitsInTheVehicle) {
    Object& driven = PlaceVehicle(World::ActiveScene(), FiguresOf("Coach")).Owner();
    const auto& lamps = driven.Add<VehicleLamp>();
    Press(Key::L);
    EXPECT_FALSE(lamps.isLampOn) << "nobody drives it";
    auto& driver = driven.Add<VehicleInput>();
    Press(Key::L);
    EXPECT_TRUE(lamps.isLampOn);
    driver.SetEnabled(false);
    Press(Key::L);
    EXPECT_TRUE(lamps.isLampOn) << "he has got out";

    driver.SetEnabled(true);
    Input::PressKey(Key::K, true);
    World::Step();
    EXPECT_TRUE(lamps.isHighBeam);
    driver.SetEnabled(false);
    World::Step();
    EXPECT_FALSE(lamps.isHighBeam) << "he has got out with a finger on the key";
}

}  // namespace
