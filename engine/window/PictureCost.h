#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/drawing/Graphics.h"
#include "engine/window/Run.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <map>

// For benchmarks: what a picture costs without a graphics card.

// Without a display the benchmark is skipped.
inline bool OpenDisplay(benchmark::State& state) {
    PrepareDriver();
    const bool open = Graphics::Open({.width = 1280, .height = 720});
    if (!open) state.SkipWithError("There is no display here");
    return open;
}

// What each thread has worked so far. Unlike the time on the clock, this hardly depends on who else
// uses the machine.
inline std::map<std::string, double> WorkMs() {
    std::map<std::string, double> work;
    for (const auto& task : std::filesystem::directory_iterator("/proc/self/task")) {
        std::string name;
        double nanoseconds = 0;
        std::ifstream(task.path() / "comm") >> name;
        std::ifstream(task.path() / "schedstat") >> nanoseconds;
        work[name.substr(0, name.find('-'))] += nanoseconds * 1e-6;
    }
    return work;
}

// Counts as `oneCore` the part that no further core helps with, triangles and draws, and as
// `allCores` what is shared by all of them, pixels: on eight idle cores a picture takes the one and
// an eighth of the other. `next` prepares each picture.
template <class Next> void MeasurePictures(benchmark::State& state, const Next& next) {
    // The first ones also compile the shaders, and take everything for moving.
    constexpr int FirstPictures = 25;
    const int64_t drawn = Graphics::Drawn();
    while (Graphics::Drawn() < drawn + FirstPictures) {
        next();
        Graphics::Draw(Canvas::Quads());
    }
    Graphics::Picture();

    // Of several pictures the least counts: who waits for a busy machine also works.
    std::map<std::string, double> least{{"clock", 1e9}, {"FEngine::loop", 1e9}, {"llvmpipe", 1e9}};
    for (auto _ : state) {
        next();
        const auto before = WorkMs();
        const auto start = std::chrono::steady_clock::now();
        benchmark::DoNotOptimize(Graphics::Picture());
        const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() -
                                                               start;
        auto worked = WorkMs();
        for (const auto& [thread, already] : before)
            worked[thread] -= already;
        worked["clock"] = took.count();
        for (auto& [name, ms] : least)
            ms = std::min(ms, worked[name]);
    }
    state.counters["least"] = least["clock"];
    state.counters["oneCore"] = least["FEngine::loop"];
    state.counters["allCores"] = least["llvmpipe"];
}

inline void MeasurePictures(benchmark::State& state) {
    MeasurePictures(state, [] {});
}
