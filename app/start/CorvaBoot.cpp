/*
 * Watches over the run from one kept object. A log listener gathers errors in a short list, while
 * OnFrame hands the current LoadingManager, which may be null, to the checks: one dresses the
 * loading panel, the other looks in Menu for two ways of getting stuck. These are measured in real
 * time, since game time stands still at scale 0.
 */
#include "app/start/CorvaBoot.h"

#include "app/start/LoadingLook.h"
#include "engine/base/Clock.h"
#include "engine/base/Text.h"

void CorvaBoot::Boot() {
    if (inst) return;
    Object& object = World::ActiveScene().Add("CorvaBoot");
    object.Keep();
    inst = object.Add<CorvaBoot>();
}

void CorvaBoot::OnCreate() {
    log = Log::OnMessage.Listen([this](const LogMessage& message) { OnLog(message); });
}

void CorvaBoot::OnLog(const LogMessage& message) {
    if (message.level != LogMessage::Level::Error) return;
    std::string calls;
    int taken = 0;
    for (const std::string& line : Split(message.stack, '\n')) {
        const std::string call = FirstChars(Trim(line), 90);
        if (call.empty()) continue;
        // Blank lines are skipped before they count, so four real calls are kept and the fifth
        // ends the loop.
        if (++taken > 4) break;
        calls += (taken > 1 ? " | " : "") + call;
    }
    lines.push_back(message.text + "  @ " + calls);
    if (lines.size() > 5) lines.erase(lines.begin());
}

void CorvaBoot::OnFrame(float) {
    const std::string& scene = World::ActiveScene().name;
    if (std::exchange(firstFrame, false)) Log::Info("[Corva] frame pertama tampil, scene " + scene);

    const LoadingManager* screen = LoadingManager::Instance.Get();
    EnsureLoadingLogo(screen);
    if (scene == "Menu")
        WatchMenu(screen);
    else
        menuSince = -1;
}

void CorvaBoot::EnsureLoadingLogo(const LoadingManager* screen) {
    // One failed try sets logoMissing and ends the attempts. After a success DressLoadingPanel
    // returns at once, so it can be called in each frame.
    if (!screen || !screen->LoadingPanel || logoMissing) return;
    logoMissing = !DressLoadingPanel(*screen->LoadingPanel->Get<Box>());
}

void CorvaBoot::WatchMenu(const LoadingManager* screen) {
    if (menuSince < 0) menuSince = Clock::RealTime();
    if (Clock::Scale() == 0 && Clock::RealTime() - menuSince > 3) {
        Log::Warning("[Corva] watchdog: timeScale 0 di menu -> 1");
        Clock::SetScale(1);
    }

    Image* fade = screen ? screen->screenFade.Get() : nullptr;
    const bool loading = screen && screen->LoadingPanel && screen->LoadingPanel->Active();
    // Only a fade more than half solid, with no loading panel up, counts as stuck. One frame
    // without that starts the four seconds anew.
    if (!fade || loading || fade->Color().a <= 0.5f) {
        fadeStuck = 0;
        return;
    }
    fadeStuck += Clock::RealFrameTime();
    if (fadeStuck <= 4) return;
    Log::Warning("[Corva] watchdog: fade hitam tertahan -> dibuka");
    fade->SetColor(fade->Color().WithAlpha(0));
    fadeStuck = 0;
}
