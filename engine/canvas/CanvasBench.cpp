/*
 * Measures what a canvas costs a frame: built anew, left alone, faded as a whole and scrolled.
 * BuildScreen makes the list for all four, and each then asks for Canvas::Quads(), so that getting
 * the drawn result is part of the time. World::Clear() ends each of them, so that none starts with
 * the objects of another.
 */
#include "engine/canvas/Kit.h"
#include "engine/objects/World.h"

#include <benchmark/benchmark.h>

namespace {

// 100 rows of ten widgets, five of them texts. Small rows are all in sight; otherwise most lie
// below the list's lower edge, as on most screens.
ScrollView& BuildScreen(bool allInSight) {
    Canvas& canvas = Canvas::Make("Screen");
    ScrollView& list = AddList(*canvas.Get<Box>(), {.size = {1280, 720}});
    // A hundred rows of 7.2 units add up to 720, the height of the list; at 64 units they need
    // 6400.
    const float height = allInSight ? 7.2f : 64;
    const int font = allInSight ? 5 : 16;
    for (int i = 0; i < 100; ++i) {
        const std::string number = std::to_string(i);
        Box& row = AddRow(list, height, {.color = Hex(0x1C2E54), .corner = 8});
        row.Add({.size = {8, height}, .color = Hex(0xE0A83A)});
        row.Add({.pos = {600, -4}, .size = {200, 4}, .color = Hex(0x14305C)});
        // Lies over the track of 200 units and grows by two a row: row 0 has no width, row 50 half
        // of it, row 99 has 198.
        row.Add({.pos = {600, -4}, .size = {i * 2.0f, 4}, .color = Hex(0x1D6B58)});
        AddText(row, "Bus " + number, {.pos = {24, 0}, .size = {200, height}, .font = font});
        AddText(row, "Surabaya - Malang " + number,
            {.pos = {240, 0}, .size = {200, height}, .font = font});
        AddText(row, "Condition " + number + " %",
            {.pos = {460, 0}, .size = {130, height}, .font = font});
        AddText(row, "Rp 120.000", {.pos = {820, 0}, .size = {130, height}, .font = font});
        AddButton(row, "SERVICE",
            {.pos = {1100, -height / 2}, .size = {160, height - 2}, .font = font, .corner = 6},
            [] {});
    }
    return list;
}

void Build(benchmark::State& state) {
    for (auto _ : state) {
        BuildScreen(state.range(0));
        state.counters["vertices"] = Canvas::Quads().vertices.size();
        state.counters["batches"] = Canvas::Quads().batches.size();
        // Taking the screen down is left out of the time. The counters above need it still
        // standing.
        state.PauseTiming();
        World::Clear();
        state.ResumeTiming();
    }
}

void Untouched(benchmark::State& state) {
    BuildScreen(true);
    // The first step on a new screen passes before the clock runs.
    World::Step();
    for (auto _ : state) {
        World::Step();
        benchmark::DoNotOptimize(Canvas::Quads());
    }
    World::Clear();
}

void Scroll(benchmark::State& state) {
    ScrollView& list = BuildScreen(false);
    World::Step();
    int frame = 0;
    for (auto _ : state) {
        list.SetPosition({0, ++frame % 100 / 100.0f});
        World::Step();
        benchmark::DoNotOptimize(Canvas::Quads());
    }
    World::Clear();
}

void Fade(benchmark::State& state) {
    Group& group = BuildScreen(false).Owner().Add<Group>();
    int frame = 0;
    for (auto _ : state) {
        // Runs from 0.01 to 0.99 and then 0, so one frame in a hundred draws nothing: the painter
        // skips graphics whose tint has no alpha.
        group.opacity = ++frame % 100 / 100.0f;
        World::Step();
        benchmark::DoNotOptimize(Canvas::Quads());
    }
    World::Clear();
}

BENCHMARK(Build)->ArgName("all in sight")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
BENCHMARK(Untouched)->Unit(benchmark::kMillisecond);
BENCHMARK(Fade)->Unit(benchmark::kMillisecond);
BENCHMARK(Scroll)->Unit(benchmark::kMillisecond);

}  // namespace
