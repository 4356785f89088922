#pragma once

#include "engine/base/Event.h"
#include "engine/objects/Scene.h"

// What happens in a frame, in this order. Modules that are no components take part by listening.
enum class Phase {
    Input,      // events of the window become touches, keys and pointer events
    Physics,    // as often as physics steps are due
    Frame,      // after all OnFrame
    Animation,  // sequences have gone on; poses are evaluated
    Late,       // after all OnLate
    Layout,
    Draw,
    Drawn,  // the picture is on its way: sequences that wait for it go on
    Count
};

// All that runs: loaded scenes, kept objects, and the frame that calls them.
class World {
public:
    // One whole frame, that many real seconds after the last one. The running game calls it by
    // itself, a test as it needs.
    static void Step(float seconds = 1 / 60.0f);

    static Event<>& At(Phase phase);

    static constexpr double PhysicsStep = 0.02;
    // How far this frame lies between the last two physics steps, from 0 to 1.
    static float StepShare();

    // The loaded scenes, in order; kept objects live in one of their own, which is not listed.
    static std::span<const std::unique_ptr<Scene>> Scenes();
    static Scene& KeptScene();
    static std::vector<Object*> Roots();  // of all scenes, then the kept ones
    static Scene& ActiveScene();  // takes new parentless objects; its sky and light are shown
    static void SetActiveScene(Scene& scene);

    // What a builder places sleeps until it returns: then all OnCreate run, then all OnEnable.
    static void Build(const std::function<void()>& build);
    static Scene& AddScene(
        std::string name, std::string path, const std::function<void(Scene&)>& build);
    static void RemoveScene(Scene& scene);  // torn down completely; only between two frames

    static void Focus(bool gained);
    static void Pause();  // this and Quit save the preferences
    static void Resume();
    static void Quit();  // OnQuit everywhere

    // For tests: as if the program had just started. Modules with a state of their own listen.
    static void Clear();
    static Event<>& OnClear();
};

// ---- Search in all loaded scenes and the kept objects, by scene, then down the tree. What is
// switched off is passed over, if nothing else is said. ----

template <class T> std::vector<T*> FindAll(Find which = Find::Active);
template <class T> T* FindOne(Find which = Find::Active);
Object* FindObject(std::string_view nameOrPath);  // "Bus_7" or "CV_Environment/CV_Yard"
std::vector<Object*> FindTagged(std::string_view tag);
Object* FirstTagged(std::string_view tag);
std::vector<Object*> FindObjectsStarting(std::string_view namePrefix);  // switched off or not

// ---- Templates: a builder by name, which runs anew for every copy ----

struct PlaceOptions {
    Object* parent = nullptr;
    Pose keep = Pose::KeepLocal;
    bool componentsOff = false;
};
using TemplateBuilder = void (*)(Object& root);

void AddTemplate(std::string name, TemplateBuilder builder);
bool HasTemplate(std::string_view name);
std::vector<std::string> TemplatesIn(std::string_view folder);  // their whole names, in order
Object* Place(std::string_view templateName, const PlaceOptions& options = {});  // none if unknown
// Shows what the template would place, without placing or waking anything. False if unknown.
bool Inspect(std::string_view templateName, const std::function<void(Object& root)>& look);

template <class T> std::vector<T*> FindAll(Find which) {
    std::vector<T*> all;
    for (const Object* root : World::Roots()) {
        const auto found = root->AllBelow<T>(which);
        all.insert(all.end(), found.begin(), found.end());
    }
    return all;
}

template <class T> T* FindOne(Find which) {
    for (const Object* root : World::Roots()) {
        if (T* found = root->Below<T>(which)) return found;
    }
    return nullptr;
}
