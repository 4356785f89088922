#include "engine/scenes/Scenes.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>

using namespace std::chrono_literals;
using RealTime = std::chrono::steady_clock;

namespace {

constexpr auto UploadTime = 8ms;        // in a frame, for what the workers have made
constexpr auto LongestBuilding = 50ms;  // the player feels a longer one as a jerk

// Two processors are left to the frames that go on.
size_t MostWorkers() {
    return std::max(std::thread::hardware_concurrency(), 3u) - 2;
}

}  // namespace

struct LoadState {
    SceneEntry entry;
    LoadMode mode = LoadMode::Single;
    bool held = false;
    bool done = false;
    bool failed = false;

    std::vector<Asset> assets;
    size_t placed = 0;
    std::atomic<size_t> next = 0;  // the asset that the next free worker makes
    std::atomic<size_t> working = 0;
    std::mutex mutex;
    std::vector<std::function<void()>> made;  // what puts them in place, on the main thread
    std::vector<std::jthread> workers;

    ~LoadState() { StopMaking(); }
    void StartWorkers(size_t most = MostWorkers());
    void StopMaking() { next = assets.size(); }
    void MakeAssets();
    void PlaceMade(RealTime::time_point end);
    bool Ready() const { return !held && !failed && placed == assets.size(); }
};

void LoadState::StartWorkers(size_t most) {
    working = std::min(assets.size(), most);
    for (size_t i = 0; i < working; ++i)
        workers.emplace_back([this] { MakeAssets(); });
}

void LoadState::MakeAssets() {
    for (size_t index = next++; index < assets.size(); index = next++) {
        std::function<void()> place = [] {};
        try {
            place = assets[index].make();
        } catch (...) {
            Log::Thrown(assets[index].name);
        }
        const std::lock_guard lock(mutex);
        made.push_back(std::move(place));
    }
    --working;
}

void LoadState::PlaceMade(RealTime::time_point end) {
    while (RealTime::now() < end) {
        std::function<void()> place;
        {
            const std::lock_guard lock(mutex);
            if (made.empty()) return;
            place = std::move(made.back());
            made.pop_back();
        }
        ++placed;  // also if it fails, or the load would never end
        place();
    }
}

namespace {

struct State {
    std::vector<SceneEntry> table;
    std::vector<std::shared_ptr<LoadState>> loads;  // in the order in which they were asked for
    std::vector<Ref<Scene>> unloads;
    std::unique_ptr<LoadState> refresh;  // of the standing scenes
    bool outdated = false;               // and they need one
    std::vector<std::function<void()>> beforeFirst, afterFirst;
};
State state;

void RunOnce(std::vector<std::function<void()>>& hooks) {
    for (const auto& hook : std::exchange(hooks, {})) {
        try {
            hook();
        } catch (...) {
            Log::Thrown("[Scenes] start hook");
        }
    }
}

void Remove(Scene& scene) {
    const std::string name = scene.name;
    World::RemoveScene(scene);
    // The nameless one that stands before the first scene was never loaded.
    if (!name.empty()) Scenes::OnUnloaded(name);
}

void Activate(LoadState& load) {
    if (load.mode == LoadMode::Single) {
        while (!World::Scenes().empty())
            Remove(*World::Scenes().back());
    }
    const SceneEntry& entry = load.entry;
    Scene& scene = World::AddScene(entry.name, entry.path, [&](Scene& empty) {
        const auto start = RealTime::now();
        entry.build(empty);
        const auto took = RealTime::now() - start;
        if (took > LongestBuilding) {
            Log::Warning(
                "[Scenes] Building " + entry.name + " took " + std::to_string(took / 1ms) + " ms");
        }
    });
    load.done = true;
    Scenes::OnLoaded(scene, load.mode);
    RunOnce(state.afterFirst);
}

std::unique_ptr<LoadState> RefreshOfAll() {
    auto refresh = std::make_unique<LoadState>();
    for (const auto& scene : World::Scenes()) {
        const SceneEntry* entry = Scenes::Entry(scene->name);
        if (!entry || !entry->assets) continue;
        for (Asset& asset : entry->assets()) {
            if (asset.outdated) refresh->assets.push_back(std::move(asset));
        }
    }
    refresh->StartWorkers((MostWorkers() + 1) / 2);  // the player goes on playing
    return refresh;
}

void GoOnRefreshing(RealTime::time_point end) {
    if (!state.refresh) {
        if (!state.outdated || !state.loads.empty()) return;
        state.outdated = false;
        state.refresh = RefreshOfAll();
    }
    // A load needs the workers, and makes some of the same.
    state.outdated |= !state.loads.empty();
    if (state.outdated) state.refresh->StopMaking();
    const bool all = state.refresh->working == 0;
    state.refresh->PlaceMade(end);
    if (all && state.refresh->made.empty()) state.refresh.reset();
}

// Between two frames, where nothing of a scene is running.
void ChangeScenes() {
    for (const Ref<Scene>& scene : std::exchange(state.unloads, {})) {
        if (scene) Remove(*scene);
    }

    const auto end = RealTime::now() + UploadTime;
    for (const auto& load : state.loads) {
        if (load->held && load.use_count() == 1)
            load->failed = true;  // nobody is left to release it
        if (load->failed)
            load->StopMaking();
        else
            load->PlaceMade(end);
    }
    std::erase_if(state.loads, [](const auto& load) { return load->failed && load->working == 0; });
    GoOnRefreshing(end);

    // One after the other as they were asked for; a held one lets the others pass.
    const auto first = std::ranges::find_if(
        state.loads, [](const auto& load) { return !load->held && !load->failed; });
    if (first == state.loads.end() || !(*first)->Ready()) return;
    const std::shared_ptr<LoadState> load = *first;
    state.loads.erase(first);
    Activate(*load);
}

const Subscription frames = World::At(Phase::Input).Listen(ChangeScenes);
const Subscription clears = World::OnClear().Listen([] {
    for (const auto& load : state.loads)
        load->failed = true;  // whoever waits for it need not wait for ever
    state = {};
});

}  // namespace

float SceneLoad::Progress() const {
    if (load->done) return 1;
    if (load->assets.empty()) return 0.9f;
    // Divided first, or six of six would give a little less than 0.9.
    return 0.9f * (static_cast<float>(load->placed) / static_cast<float>(load->assets.size()));
}

bool SceneLoad::Done() const {
    return load->done;
}

bool SceneLoad::Failed() const {
    return load->failed;
}

void SceneLoad::Hold() {
    load->held = true;
}

void SceneLoad::Release() {
    load->held = false;
}

void SceneLoad::Drop() {
    load->failed = !load->done;
}

void Scenes::SetTable(std::vector<SceneEntry> table) {
    state.table = std::move(table);
}

const SceneEntry* Scenes::Entry(std::string_view name) {
    const auto entry = std::ranges::find_if(
        state.table, [&](const SceneEntry& each) { return SameNoCase(each.name, name); });
    return entry == state.table.end() ? nullptr : &*entry;
}

const SceneEntry* Scenes::Entry(int index) {
    const bool exists = index >= 0 && index < static_cast<int>(state.table.size());
    return exists ? &state.table[index] : nullptr;
}

SceneLoad Scenes::Load(std::string_view name, LoadMode mode) {
    RunOnce(state.beforeFirst);

    const auto load = std::make_shared<LoadState>();
    load->mode = mode;
    if (const SceneEntry* entry = Entry(name)) {
        load->entry = *entry;
        if (entry->assets) load->assets = entry->assets();
        load->StartWorkers();
        state.loads.push_back(load);
    } else {
        Log::Error("[Scenes] There is no scene \"" + std::string(name) + "\"");
        load->failed = true;
    }
    return SceneLoad(load);
}

bool Scenes::LoadNow(std::string_view name, LoadMode mode) {
    SceneLoad load = Load(name, mode);
    while (!load.Ready()) {
        ChangeScenes();
        std::this_thread::yield();
    }
    return load.Done();
}

void Scenes::FinishMaking() {
    for (const auto& load : state.loads)
        load->workers.clear();
    if (state.refresh) state.refresh->workers.clear();
}

void Scenes::Unload(Scene& scene) {
    state.unloads.push_back(scene);
}

void Scenes::Refresh() {
    state.outdated = true;
}

bool Scenes::Loading() {
    return !state.loads.empty();
}

float Scenes::Progress() {
    return state.loads.empty() ? 1 : SceneLoad(state.loads.front()).Progress();
}

void Scenes::BeforeFirstScene(std::function<void()> hook) {
    state.beforeFirst.push_back(std::move(hook));
}

void Scenes::AfterFirstScene(std::function<void()> hook) {
    state.afterFirst.push_back(std::move(hook));
}
