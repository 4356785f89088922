#include "engine/window/Run.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/TX.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Device.h"
#include "engine/device/Gallery.h"
#include "engine/drawing/Graphics.h"
#include "engine/sound/Sounds.h"
#include "engine/window/Desktop.h"
#include "engine/window/FramePace.h"
#include "engine/window/GameWindow.h"
#include "engine/window/Machine.h"
#include "engine/window/OnlyGame.h"
#include "engine/window/PictureDialog.h"

#include <malloc.h>

#include <csignal>
#include <cstdlib>

namespace {

constexpr int FramesBetweenLooks = 60;  // at the machine: its network may come and go

void Draw() {
    if (Graphics::Opened() && Clock::FrameNumber() % Device::Now().drawEvery == 0)
        Graphics::Draw(Canvas::Quads());
}

// The player has started the game a second time.
bool GivesWay(OnlyGame& game, const std::string& title) {
    const bool answered = game.CallFirst();
    if (game.IsFirst()) return false;
    Log::Warning("[Window] The game is open already, so this one ends");
    if (!answered) {
        Desktop::ShowMessage(
            title, TX::T("The game is open already, but does not answer. End it, then try again."));
    }
    return true;
}

void ReadEvents(GameWindow& window, const OnlyGame& game) {
    if (game.Called()) window.ComeForward();
    window.ReadEvents();
}

// No frames come while the window is minimised or the machine sleeps.
bool Rest(GameWindow& window, const OnlyGame& game) {
    const auto resting = [&] { return window.Minimised() || Desktop::MachineSleeps(); };
    if (!resting()) return false;

    World::Pause();
    while (resting() && !Device::Now().leaving) {
        window.WaitForEvents();
        ReadEvents(window, game);
        Device::OnRest();
    }
    World::Resume();
    return true;
}

}  // namespace

void PrepareDriver() {
    // With these two, the software renderer shows garbage.
    setenv("MESA_EXTENSION_OVERRIDE",
        "-GL_EXT_shader_framebuffer_fetch -GL_EXT_shader_framebuffer_fetch_non_coherent", 0);
    // Frames keep their own pace. Waiting for the screen as well would make it uneven.
    setenv("vblank_mode", "0", 0);
    setenv("__GL_SYNC_TO_VBLANK", "0", 0);
    // It would tell the player of each of these.
    setenv("MESA_DEBUG", "silent", 0);
}

int RunGame(GameOptions options) {
    PrepareDriver();
    // What is large goes back to the system when it is freed. By itself malloc would soon begin to
    // keep it, and whoever paints thirty buses would never see that memory again.
    mallopt(M_MMAP_THRESHOLD, 4 << 20);
    // A terminal that is closed ends the game as softly as its window does.
    std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
    LookAtMachine();
    OnlyGame game(options.mode);
    if (!game.IsFirst() && GivesWay(game, options.title)) return 0;
    Sounds::Open();

    const std::string first = options.scenes.front().name;
    Scenes::SetTable(std::move(options.scenes));
    Scenes::Load(first);  // what it needs is made while the window opens

    const auto title = [&options] {
        return options.title + (options.subtitle.empty() ? "" : " – " + TX::T(options.subtitle));
    };
    GameWindow window(title(), options.size, options.icon);
    const int2 size = Device::Now().screen;
    if (window.Handle())
        Graphics::Open({.window = window.Handle(), .width = size.x, .height = size.y});
    const bool unseen = options.needsScreen && !window.Handle();
    if (unseen) {
        Log::Warning(title() + " needs a screen. Start it from a desktop, or set DISPLAY.");
        Device::Quit();
    }
    if (HasPictureDialog()) Gallery::SetDialog(AskForPicture);
    const Subscription listeners[] = {
        World::At(Phase::Draw).Listen(Draw),
        Device::OnResized.Listen([](int2 now) { Graphics::Resize(now.x, now.y); }),
        Device::OnWebPage.Listen(Desktop::OpenInBrowser),
        Device::OnNotify.Listen(Desktop::ShowMessage),
    };

    FramePace pace;
    for (float passed = 0; !Device::Now().leaving; passed = pace.Wait(Device::Now().frameRate)) {
        ReadEvents(window, game);
        if (Rest(window, game)) pace = {};
        if (Clock::FrameNumber() % FramesBetweenLooks == 0) {
            LookAtMachine();
            window.SetTitle(title());  // the player may have chosen another language
        }
        World::Step(passed);
    }

    World::Quit();
    World::Clear();
    Graphics::Close();
    Sounds::Close();
    return unseen ? 1 : 0;
}
