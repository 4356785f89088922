#pragma once

#include "engine/base/Event.h"
#include "engine/objects/World.h"
#include "engine/sequences/Waits.h"

#include <functional>
#include <string>
#include <vector>

// Something that a scene needs and that takes time to make. `make` runs on a worker thread and
// touches no engine object; what it returns runs on the main thread and puts the result in place.
// See MeshAsset, TextureAsset and SoundAsset beside their classes.
struct Asset {
    std::string name;
    std::function<std::function<void()>()> make;
    bool outdated = false;  // it is there, but would look different if it were made today
};

// One row of a mode's scene table.
struct SceneEntry {
    std::string name;
    std::string path;  // read by those who ask for a variant, such as "LHD/Play"
    void (*build)(Scene& scene) = nullptr;  // places what is made already, in a few milliseconds
    std::vector<Asset> (*assets)() = nullptr;
};

enum class LoadMode { Single, Additive };

// A load on its way. A routine can wait for it: `if (!co_await Scenes::Load("Menu")) ...`
class SceneLoad : public Wait {
public:
    // 0 to 0.9 while things are made, where it stays while held, and 1 when the scene stands.
    float Progress() const;
    bool Done() const;
    bool Failed() const;  // an unknown name, or dropped

    // A held load makes everything, but does not change the scene until it is released. When nobody
    // is left to do that, it is dropped.
    void Hold();
    void Release();
    void Drop();

    bool Ready() override { return Done() || Failed(); }
    bool await_resume() const { return Done(); }

private:
    friend class Scenes;
    explicit SceneLoad(std::shared_ptr<struct LoadState> load) : load(std::move(load)) {}
    std::shared_ptr<LoadState> load;
};

class Scenes {
public:
    static void SetTable(std::vector<SceneEntry> table);
    static const SceneEntry* Entry(std::string_view name);  // "menu" finds "Menu"; none if unknown
    static const SceneEntry* Entry(int index);

    // Frames go on meanwhile. A single load tears the old scenes down before it builds the new one.
    static SceneLoad Load(std::string_view name, LoadMode mode = LoadMode::Single);
    // For tests and tools: the scene stands when this returns. Never from inside a frame.
    static bool LoadNow(std::string_view name, LoadMode mode = LoadMode::Single);
    // For tests and tools, whose frames pass faster than the workers make what loads need.
    static void FinishMaking();
    static void Unload(Scene& scene);  // before the next frame
    // Has what is outdated of the standing scenes made anew while frames go on, once no load is on
    // its way.
    static void Refresh();
    static bool Loading();             // whether any load is on its way
    static float Progress();           // of the one that comes next; 1 when there is none

    static inline Event<Scene&, LoadMode> OnLoaded;  // after OnCreate and OnEnable, before OnStart
    static inline Event<std::string> OnUnloaded;     // after every OnDestroy

    // Hooks of start-up, once in a run, in the order in which they were added.
    static void BeforeFirstScene(std::function<void()> hook);
    // The handlers that it sets have missed the first OnLoaded.
    static void AfterFirstScene(std::function<void()> hook);
};
