#pragma once

#include "app/loading/LoadingManager.h"
#include "engine/base/Log.h"

// Is there before the first scene and stays until the game ends. It dresses the loading screen in
// the company's look and sees to it that nobody is stuck in a dark or frozen menu.
class CorvaBoot : public Component {
public:
    static inline Ref<CorvaBoot> inst;
    static void Boot();

    std::vector<std::string> lines;  // the last five errors, oldest first

    void OnCreate() override;
    void OnFrame(float) override;

private:
    void OnLog(const LogMessage& message);
    void WatchMenu(const LoadingManager* screen);
    void EnsureLoadingLogo(const LoadingManager* screen);

    Subscription log;
    bool firstFrame = true;
    bool logoMissing = false;  // then the loading screen keeps the plain look of its scene
    double menuSince = -1;     // in real time; -1 outside the menu
    float fadeStuck = 0;       // seconds
};
