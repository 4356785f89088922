// The depot's platform with people on it, seen from anywhere, and what they cost the main thread:
//   people_platform out.png PEOPLE X Y Z YAW PITCH FIELD_OF_VIEW [SECONDS]
#include "app/start/StartHooks.h"
#include "bus_company/bodywork/CorvaDoor.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "content/people/People.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Quality.h"
#include "engine/window/Run.h"
#include "games/Scenes.h"
#include "people/DrivingHands.h"
#include "places/light/CarWashLighting.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>

namespace {

// Of this thread alone: others may be busy.
double Milliseconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec * 1e3 + time.tv_nsec * 1e-6;
}

struct Spent {
    double step = 0, draw = 0, picture = 0;
};

Spent Measure(int frames) {
    std::vector<double> steps, draws;
    for (int i = 0; i < frames; ++i) {
        const double start = Milliseconds();
        World::Step(1 / 60.0f);
        const double stepped = Milliseconds();
        Graphics::Draw({});
        steps.push_back(stepped - start);
        draws.push_back(Milliseconds() - stepped);
    }
    std::ranges::sort(steps);
    std::ranges::sort(draws);
    const auto start = std::chrono::steady_clock::now();
    constexpr int Pictures = 8;
    for (int i = 0; i < Pictures; ++i)
        Graphics::Picture();
    return {steps[steps.size() / 2], draws[draws.size() / 2],
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start)
                .count() /
            Pictures};
}

// A bus that waits at the platform, with somebody at its wheel.
void AddBus(int bay, const char* model) {
    Object* bus = Place(model);
    if (!bus) return;
    bus->SetPose(CorvaGarage3D::PhysSlotPos(bay), Euler(0, CorvaGarage3D::PhysRowA(bay) ? 0 : 180));
    Object* wheel = bus->Below("Steer");
    Object& driver = bus->Add("Driver");
    const float3 place = bus->ToLocal(wheel->Position());
    driver.SetLocalPosition(place - float3(0, 0.77f, 0.46f));
    for (const Figure& figure : Figures()) {
        if (!figure.badges) continue;
        AddPerson(driver, figure).Play("Drive");
        break;
    }
    driver.Add<DrivingHands>().wheel = wheel;
    CorvaDoor::Set(bus, true);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 9) return 2;
    const auto number = [&](int i) { return std::strtof(arguments[i], nullptr); };
    const bool idle = std::getenv("IDLE"), night = std::getenv("NIGHT"), day = std::getenv("DAY");

    PrepareDriver();
    Clock::Hold(Clock::Utc());
    const int2 size{1280, 720};
    Device::Now().screen = size;
    if (!Graphics::Open({.width = size.x, .height = size.y, .idle = idle})) return 1;
    Preferences::SetInt("PlatformPeople", int(number(2)));
    AddStartHooks();
    Scenes::SetTable(GameScenes());
    if (!Scenes::LoadNow("Play")) return 1;
    Quality::SetLevel(2);
    World::Step();
    if (std::getenv("BUS")) {
        AddBus(3, "Corva/Buses/exec");
        AddBus(5, "Corva/Buses/medium");
    }

    for (Camera* each : std::vector(Camera::All().begin(), Camera::All().end()))
        each->Owner().SetActive(false);
    Object& eye = World::ActiveScene().Add("Eye");
    eye.tag = "MainCamera";
    eye.SetPose({number(3), number(4), number(5)}, Euler(number(7), number(6)));
    eye.Add<Camera>().fieldOfView = number(8);
    if (night || day) {
        for (auto* lighting : FindAll<CarWashLighting>())
            lighting->Apply(night);
    }
    const float seconds = count > 9 ? number(9) : 2;
    for (float passed = 0; passed < seconds; passed += 1 / 30.0f)
        World::Step(1 / 30.0f);
    Graphics::Draw({});

    if (std::getenv("MEASURE")) {
        const int frames = idle ? 400 : 40;
        const Spent with = Measure(frames);
        std::vector<Ref<Object>> people;
        for (Animator* each : FindAll<Animator>())
            people.push_back(each->Owner());
        for (Ref<Object> each : people)
            each->Destroy();
        Measure(5);
        const Spent without = Measure(frames);
        std::printf("%zu people: step %.3f ms, draw %.3f ms; nobody: %.3f ms, %.3f ms; they cost "
                    "%.3f ms; a picture takes %.0f and %.0f ms\n",
            people.size(), with.step, with.draw, without.step, without.draw,
            with.step + with.draw - without.step - without.draw, with.picture, without.picture);
    } else {
        const std::vector<uint8_t> png = WritePng(Graphics::Picture());
        std::string error;
        Files::Write(arguments[1], {reinterpret_cast<const char*>(png.data()), png.size()}, &error);
    }
    World::Clear();
    Graphics::Close();
}
