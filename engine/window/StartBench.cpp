#include "engine/canvas/Kit.h"
#include "engine/drawing/Graphics.h"
#include "engine/window/Run.h"

#include <benchmark/benchmark.h>
#include <spawn.h>
#include <sys/wait.h>

#include <cstdlib>

// From the start of a program to its first picture: at most 0.3 s once the graphics driver has kept
// its shaders. Each round starts this program again, which then runs only the game.
namespace {

constexpr char OnlyTheGame[] = "ONLY_THE_GAME";

void BuildScreen(Scene&) {
    Box& screen = *Canvas::Make("Menu").Get<Box>();
    AddText(screen, "Kelvane", {.pos = {40, -40}, .size = {400, 60}, .font = 40});
}

void Game(benchmark::State&) {
    const Subscription drawn = World::At(Phase::Drawn).Listen([] {
        Graphics::Picture();  // waits until it is really there
        std::_Exit(0);
    });
    RunGame({.title = "Kelvane", .scenes = {{"Menu", "Menu", BuildScreen}}});
}
const bool onlyTheGame = std::getenv(OnlyTheGame) && benchmark::RegisterBenchmark("Game", Game);

void FirstPicture(benchmark::State& state) {
    setenv(OnlyTheGame, "1", 1);
    char name[] = "game", filter[] = "--benchmark_filter=^Game$";
    char* const arguments[] = {name, filter, nullptr};
    for (auto _ : state) {
        pid_t game = 0;
        posix_spawn(&game, "/proc/self/exe", nullptr, nullptr, arguments, environ);
        waitpid(game, nullptr, 0);
    }
}
BENCHMARK(FirstPicture)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
