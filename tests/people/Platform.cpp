// Waits until a bus of the saved company takes passengers on (or lets them off), and then takes a
// series of pictures of its door:
//
//   people_platform on  out 8 1.5                        eight pictures, one each 1.5 seconds
//   people_platform repair out 1 1 0 -9 3 -16 30 10 50   the first bus that is repaired
//   people_platform off out 8 1.5 18 -9 1.7 9 55 5 45    from 18:00 on; place, yaw, pitch and field
//                                                        of view, all from the bus's door
//   people_platform late out 8 0.5                       once somebody is late for a bus
//   people_platform at out 8 1.5 7 -3 2 -17 20 5 60      the same, but of the yard and at that hour
//   people_platform view out 8 1.5 7 6                   as the depot's camera shows it
#include "app/graphics/CorvaGraphics.h"
#include "app/start/StartHooks.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/depot/passengers/Passenger.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/SavePicture.h"
#include "engine/window/Run.h"
#include "games/Scenes.h"

#include <cstdio>
#include <cstdlib>

namespace {

struct View {
    float3 place{-5.5f, 1.7f, 6};
    float yaw = 138, pitch = 4, fieldOfView = 50;
};

void Write(const std::string& file) {
    Graphics::Draw({});
    std::fputs(SavePicture(file).c_str(), stderr);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 5) return 2;
    const std::string event = arguments[1], out = arguments[2];
    const auto number = [&](int i) { return std::strtof(arguments[i], nullptr); };
    const float hour = count > 5 ? number(5) : 0;
    View view;
    if (count > 11) view = {{number(6), number(7), number(8)}, number(9), number(10), number(11)};

    PrepareDriver();
    Clock::Hold(Clock::Utc());
    Device::Now().screen = {1280, 720};
    Device::Now().memoryMb = 16'000;
    if (!Graphics::Open({.width = 1280, .height = 720})) return 1;

    // Before the passengers hear of it: they look where the camera is.
    bool seen = false, late = false;
    const auto look = [&](const Object& bus, float3 door) {
        if (!late || std::exchange(seen, true)) return;
        for (Camera* each : std::vector(Camera::All().begin(), Camera::All().end()))
            each->Owner().SetActive(false);
        Object& eye = World::ActiveScene().Add("Eye");
        eye.tag = "MainCamera";
        eye.SetPose(bus.ToWorld(door + view.place), bus.Rotation() * Euler(view.pitch, view.yaw));
        eye.Add<Camera>().fieldOfView = view.fieldOfView;
    };
    Subscription news;
    if (event == "on")
        news = CorvaGarage3D::OnPaxBoard.Listen([&](Object& bus, float3 door, int people, int uid) {
            if (bus.Position().x < -26 || bus.Position().z > 9) return;
            std::printf("Bus %d takes %d people\n", uid, people);
            look(bus, door);
        });
    else if (event == "off")
        news = CorvaGarage3D::OnPaxUnload.Listen(
            [&](Object& bus, float3 door, int people, float seconds) {
                std::printf("%d people in %.1f seconds\n", people, seconds);
                look(bus, door);
            });

    Preferences::SetInt(CorvaGraphics::Key, 2);
    AddStartHooks();
    Scenes::SetTable(GameScenes());
    if (!Scenes::LoadNow("Play")) return 1;
    constexpr float Frame = 1 / 30.0f, Longest = 1800;
    CorvaSim::I->SetSpeed(hour > 0 ? 4 : 1);
    while (std::abs(CorvaSim::I->S.MinuteOfDay() / 60 - hour) > 0.1 && hour > 0)
        World::Step(Frame);
    CorvaSim::I->SetSpeed(1);
    late = true;
    if (event == "view") {
        FindAll<CorvaCamera>().front()->SetView(int(number(6)));
        seen = true;
    }
    if (event == "at") look(World::ActiveScene().Add("Yard"), float3(0));
    if (event == "repair") CorvaSim::I->Service(CorvaSim::I->S.buses[0].uid);
    for (float waited = 0; !seen && waited < Longest; waited += Frame) {
        World::Step(Frame);
        for (const Passenger* each : Passenger::All()) {
            Object* bus = CorvaGarage3D::BusTransform(each->busUid);
            if (event == "late" && each->late && bus) look(*bus, float3(-1.3f, 0, 5.6f));
        }
        for (Object* sign : FindObjectsStarting("Service")) {
            if (event != "repair" || !sign->ActiveInScene()) continue;
            sign->SetRotation({1, 0, 0, 0});
            look(*sign, float3(0));
        }
    }
    for (int i = 1; i <= int(number(3)); ++i) {
        for (float passed = 0; passed < number(4); passed += Frame)
            World::Step(Frame);
        Write(out + "-" + std::to_string(i) + ".png");
    }
    World::Clear();
    Graphics::Close();
}
