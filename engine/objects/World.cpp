#include "engine/objects/World.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/objects/Calls.h"

#include <algorithm>
#include <array>

namespace {

constexpr double MostCaughtUp = 0.3;  // of a long frame; the rest of it is lost to physics

struct All {
    std::array<Event<>, static_cast<size_t>(Phase::Count)> phases;
    std::vector<std::unique_ptr<Scene>> scenes;
    std::unique_ptr<Scene> kept;
    Scene* active = nullptr;
    double physicsDue = 0;
    Event<> onClear;
};

// Made on first use, since other files listen while the program starts, and never destroyed: the
// game ends by Quit and Clear.
All& Now() {
    static All& all = *new All;
    return all;
}

Scene& AddEmptyScene(std::string name, std::string path) {
    return *Now().scenes.emplace_back(std::make_unique<Scene>(std::move(name), std::move(path)));
}

void Empty(Scene& scene) {
    while (!scene.Roots().empty())
        scene.Roots().back()->DestroyNow();
    Calls::FreeBuried();
}

}  // namespace

void World::Step(float seconds) {
    Clock::Step(seconds);
    Log::HandOver();
    const float dt = Clock::FrameTime();

    At(Phase::Input)();
    Calls::Start();

    Now().physicsDue = std::min(Now().physicsDue + dt, MostCaughtUp);
    for (; Now().physicsDue >= PhysicsStep; Now().physicsDue -= PhysicsStep) {
        Calls::Physics(PhysicsStep);
        At(Phase::Physics)();
    }

    Calls::Frame(dt);
    At(Phase::Frame)();
    RoutineList::StepAll();
    At(Phase::Animation)();
    Calls::Late(dt);
    At(Phase::Late)();

    At(Phase::Layout)();
    Calls::DebugDraw();
    At(Phase::Draw)();
    At(Phase::Drawn)();
    RoutineList::StepDrawn();
    Calls::FreeBuried();
    Preferences::Tick();
}

float World::StepShare() {
    return static_cast<float>(Now().physicsDue / PhysicsStep);
}

Event<>& World::At(Phase phase) {
    return Now().phases[static_cast<size_t>(phase)];
}

std::span<const std::unique_ptr<Scene>> World::Scenes() {
    return Now().scenes;
}

Scene& World::KeptScene() {
    if (!Now().kept) Now().kept = std::make_unique<Scene>("Kept", "");
    return *Now().kept;
}

std::vector<Object*> World::Roots() {
    std::vector<Object*> roots;
    for (const auto& scene : Scenes())
        roots.insert(roots.end(), scene->Roots().begin(), scene->Roots().end());
    const std::span<Object* const> kept = KeptScene().Roots();
    roots.insert(roots.end(), kept.begin(), kept.end());
    return roots;
}

Scene& World::ActiveScene() {
    if (!Now().active) {
        Now().active = Now().scenes.empty() ? &AddEmptyScene("", "") : Now().scenes.front().get();
    }
    return *Now().active;
}

void World::SetActiveScene(Scene& scene) {
    Now().active = &scene;
}

Scene& World::AddScene(
    std::string name, std::string path, const std::function<void(Scene&)>& build) {
    Scene& scene = AddEmptyScene(std::move(name), std::move(path));
    Build([&] {
        // What the builder makes without a parent belongs here, also when the player stays
        // elsewhere.
        Scene* before = std::exchange(Now().active, &scene);
        build(scene);
        Now().active = before;
    });
    return scene;
}

void World::RemoveScene(Scene& scene) {
    Empty(scene);
    if (Now().active == &scene) Now().active = nullptr;
    std::erase_if(Now().scenes, [&](const auto& each) { return each.get() == &scene; });
}

void World::Build(const std::function<void()>& build) {
    Calls::Build(build);
}

void World::Focus(bool gained) {
    Calls::Everywhere([gained](Component& each) { each.OnFocus(gained); });
}

void World::Pause() {
    Calls::Everywhere([](Component& each) { each.OnPause(); });
    Preferences::Save();  // the system may end the game without another word
}

void World::Resume() {
    Calls::Everywhere([](Component& each) { each.OnResume(); });
}

void World::Quit() {
    Calls::Everywhere([](Component& each) { each.OnQuit(); });
    Preferences::Save();
}

Event<>& World::OnClear() {
    return Now().onClear;
}

void World::Clear() {
    // What goes may leave something new behind, in a scene or kept.
    while (!Now().scenes.empty() || !KeptScene().Roots().empty()) {
        if (Now().scenes.empty())
            Empty(KeptScene());
        else
            RemoveScene(*Now().scenes.back());
    }
    Now().kept.reset();
    Now().physicsDue = 0;
    OnClear()();
}
