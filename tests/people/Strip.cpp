// A movement as a strip of pictures, to be looked at and mended:
//
//   people_strip Walk Student strip.png        from the side
//   people_strip Idle All strip.png 200 1.6    every look, turned by 200 degrees, from nearer by
#include "content/people/People.h"
#include "content/shapes/Shape.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/SavePicture.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"
#include "engine/objects/World.h"
#include "engine/window/Run.h"
#include "people/DrivingHands.h"

#include <cstdlib>

namespace {

constexpr int2 Size{1600, 440};
constexpr float Wide = 8.4f;  // metres

Object& Show(Object& parent, Shape shape) {
    Object& object = parent.Add(shape.mesh.name);
    object.Add<MeshRenderer>(Mesh::Make(std::move(shape.mesh)), Material::Shared("solid", "Solid"));
    return object;
}

// Where a bus has it, seen from the driver's seat.
Object& AddWheel(Object& driver) {
    Shape shape("Wheel");
    {
        const auto moved = shape.Move(Turned(90, {1, 0, 0}));
        shape.look = {palette::Rubber, 0.5f};
        shape.Lathe(
            {{0.188f, 0}, {0.205f, -0.017f}, {0.222f, 0}, {0.205f, 0.017f}, {0.188f, 0}}, 24);
        shape.Box({0, 0.015f, 0}, {0.38f, 0.016f, 0.05f}, 0.006f);
        shape.Box({0, 0.015f, -0.09f}, {0.05f, 0.016f, 0.19f}, 0.006f);
    }
    Object& wheel = Show(driver, std::move(shape));
    wheel.SetLocalPosition({0, 0.77f, 0.46f});
    driver.Add<DrivingHands>().wheel = wheel;
    return wheel;
}

// The steps of a bus, under somebody who has done that share of two of them.
void AddSteps(Object& climber, float share, bool down) {
    constexpr float High = 0.22f, Deep = 0.32f;
    constexpr float Stands = 0.32f;  // the left foot, by then
    Shape shape("Steps");
    shape.look = {palette::Steel, 0.7f};
    for (int i = -1; i <= 2; ++i) {
        const float step = i + 2 * (Stands - share), height = High * (down ? -step : step);
        shape.Box({0, height - High / 2, Deep * step + 0.115f}, {0.7f, High, Deep}, 0.012f);
    }
    Show(climber, std::move(shape));
    climber.SetPosition(climber.Position() + float3(0, 0.45f, 0));
}

struct Strip {
    std::string state, name;
    float yaw = 90, zoom = 1;
    std::vector<Ref<Object>> wheels;

    void Build(Scene& scene) {
        scene.Settings<SkySettings>() = SkySettings::Day();
        AddSun(scene);
        Shape floor("Floor");
        floor.look = {palette::Platform, 0.85f};
        floor.Box({0, -0.05f, 0}, {16, 0.1f, 6});
        Show(scene.Add("Ground"), std::move(floor));
        for (Asset& asset : PeopleAssets())
            asset.make()();

        const int shots = int(std::lround(8 / zoom));
        for (int i = 0; i < shots; ++i) {
            const float share = float(i) / shots;
            Object& object = scene.Add("Person");
            object.SetPose({((i + 0.5f) / shots - 0.5f) * Wide / zoom, 0, 0}, Euler(0, yaw));
            const auto named = std::ranges::find(Figures(), name, &Figure::name);
            Animator& animator = AddPerson(
                object, named == Figures().end() ? Figures()[i] : *named);
            animator.speed = 0;
            if (!animator.Play(state, share)) {  // the name of a clip on a seat
                animator.moves = MovesFor(
                    (named == Figures().end() ? Figures()[i] : *named).build, state);
                animator.Play("Sit", share);
            }
            if (state == "Climb" || state == "Descend") AddSteps(object, share, state == "Descend");
            if (state == "Drive") wheels.push_back(AddWheel(object));
        }
        Object& eye = scene.Add("Eye");
        eye.tag = "MainCamera";
        eye.SetPose({0, 3.9f, -14}, Euler(12.2f, 0));
        eye.Add<Camera>().fieldOfView = 9.4f / zoom;
    }

    // Each driver turns the wheel a little farther to the right than the one before.
    void Turn() {
        constexpr float DegreesASecond = 140, Farthest = 400, Step = 1 / 60.0f;
        for (float seconds = 0; seconds < Farthest / DegreesASecond; seconds += Step) {
            for (size_t i = 0; i < wheels.size(); ++i) {
                const float turned = std::min(
                    seconds * DegreesASecond, Farthest * i / wheels.size());
                wheels[i]->SetLocalRotation(Euler(55, 0) * Euler(0, 0, -turned));
            }
            World::Step(Step);
        }
    }
};

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) return 2;
    Strip strip{.state = arguments[1], .name = arguments[2]};
    if (count > 4) strip.yaw = std::strtof(arguments[4], nullptr);
    if (count > 5) strip.zoom = std::strtof(arguments[5], nullptr);

    PrepareDriver();
    Device::Now().screen = Size;
    if (!Graphics::Open({.width = Size.x, .height = Size.y})) return 1;
    Quality::SetLevel(2);
    World::AddScene("Strip", "", [&](Scene& scene) { strip.Build(scene); });
    strip.Turn();
    Graphics::Draw({});
    const std::string error = SavePicture(arguments[3]);
    World::Clear();
    Graphics::Close();
    return error.empty() ? 0 : 1;
}
