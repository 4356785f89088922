// The camera behind tests/shoot, which calls it with scene, picture, size, language and steps.
#include "app/start/StartHooks.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/TextFaults.h"
#include "engine/device/Device.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/SavePicture.h"
#include "engine/window/Run.h"
#include "games/Scenes.h"
#include "tests/steps/Steps.h"

#include <cstdio>
#include <regex>

namespace {

void SetDevice(const char* size, const char* language) {
    Device& device = Device::Now();
    device.memoryMb = 16'000;  // High, unless a step says otherwise: "pref corva_gfx 0"
    std::sscanf(size, "%dx%d", &device.screen.x, &device.screen.y);
    device.safeArea = {0, 0, device.screen};
    device.language = language;
    Preferences::Delete("Language");  // a copied folder may have chosen another one
}

bool WritePicture(const char* path) {
    World::Step();
    const bool bare = Preferences::GetInt("shoot_bare") != 0;
    // While an earlier picture is under way this one would be left out, and its canvas with it.
    for (const int before = Graphics::Drawn(); Graphics::Drawn() == before;)
        Graphics::Draw(bare ? decltype(Canvas::Quads()){} : Canvas::Quads());
    for (const std::string& text : TextFaults())
        std::fprintf(stderr, "%s: cannot be read: %s\n", path, text.c_str());
    const std::string error = SavePicture(path);
    if (error.empty()) return true;
    std::fprintf(stderr, "%s\n", error.c_str());
    return false;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 6) return 2;
    const auto [scene, picture, size, language] = std::tuple(
        arguments[1], arguments[2], arguments[3], arguments[4]);
    const std::string steps = arguments[5];

    PrepareDriver();
    Clock::Hold(Clock::Utc());  // a step that waits an hour lets an hour pass
    SetDevice(size, language);
    const int2 screen = Device::Now().screen;
    if (!Graphics::Open({.width = screen.x, .height = screen.y})) return 1;

    // While frames pass without a picture, what the scene tells the card piles up.
    const Subscription draws = World::At(Phase::Draw).Listen([] {
        if (Clock::FrameNumber() % 200 == 0) Graphics::Draw(Canvas::Quads());
    });

    // Preferences at the beginning are there when the scene starts.
    std::smatch preferences;
    std::regex_search(steps, preferences, std::regex("^(\\s*pref [^;]*;?)*"));
    PlaySteps(preferences.str());

    AddStartHooks();
    Scenes::SetTable(GameScenes());
    if (!Scenes::LoadNow(scene)) return 1;
    // "picture" between the steps takes one more: out.png is the last, out-1.png the first.
    std::string left = preferences.suffix().str(), failed;
    const std::string more = "picture;";
    for (int taken = 1; failed.empty(); ++taken) {
        const size_t at = left.find(more);
        failed = PlaySteps(left.substr(0, at));
        if (at == std::string::npos) break;
        const std::string name = picture;
        WritePicture(
            (name.substr(0, name.rfind('.')) + "-" + std::to_string(taken) + ".png").c_str());
        left.erase(0, at + more.size());
    }
    if (!failed.empty())
        std::fprintf(stderr, "This step could not be played: %s\n", failed.c_str());

    const bool written = WritePicture(picture);
    World::Clear();
    Graphics::Close();
    return written && failed.empty() ? 0 : 1;
}
