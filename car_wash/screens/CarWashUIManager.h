#pragma once

#include "car_wash/forecourt/CarWashCameraManager.h"
#include "car_wash/forecourt/ForecourtManager.h"
#include "car_wash/screens/Panels.h"

#include <map>

// What the player reads and presses while cars are washed: money and mood, how far the bay has got
// that he follows, and the way to everything else.
class CarWashUIManager : public Component {
public:
    static constexpr int Order = 10;  // when the business knows its numbers
    static constexpr const char* stationName = "ACW_UpgradeStation";

    Ref<Object> business;
    Ref<ForecourtManager> forecourt;
    Ref<CarWashCameraManager> cameraManager;

    std::string statusOverride;  // said in place of what the machine does

    static std::string StateLabel(WashSequenceController::MachineState state);

    // In the order of the actions that a walker can do; some are no panels.
    enum Panels { Upgrades, Assets, Report, Album, Machines, Bills = 6, Brand };
    WashPanel& Panel(int which) const { return *panels.at(which); }
    std::function<void()> onWalk;      // without it nobody can walk here
    std::function<void()> onHandWash;  // goes to watch who washes by hand, if somebody does

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    void BuildMoney(Box& screen);
    void BuildWash(Box& screen);
    void BuildBays(Box& screen);
    void BuildCorner(Box& screen);
    void BuildOffers(Box& screen);
    void BuildDock(Box& screen);
    void BuildPanels();
    void RollCash(float dt);
    void ShowSteps(float dt);
    void NoticeTap();

    struct Step {
        Image* fill;
        Text* label;
    };
    std::vector<Step> steps;
    Live* live = nullptr;
    Text *cash = nullptr, *status = nullptr;
    Image* dot = nullptr;
    int64_t shownCash = 0;
    float2 pressedAt{-1};  // on the place itself, not on a button
    double pressTime = 0;
    std::vector<Subscription> listeners;

    std::map<int, WashPanel*> panels;
    WashPanel *marketing = nullptr, *settings = nullptr;
};
