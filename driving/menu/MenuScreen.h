#pragma once

#include "driving/menu/FreeView.h"
#include "driving/menu/MenuKit.h"
#include "driving/menu/MenuManager.h"
#include "driving/offers/RouteManager.h"
#include "vehicles/shops/BuyPopup.h"

// All that is written on the menu. The golden button at the lower right always leads on, from the
// vehicles through the garage to the road; Enter presses it, Escape goes back, and the arrow keys
// turn the page.
class MenuScreen : public Component, public MenuKit {
public:
    // What the scene sets.
    std::string title;
    Ref<MenuManager> menu;
    Ref<RouteManager> roadRoutes, railRoutes;
    Ref<FreeView> view;
    std::function<void()> openSettings, openDailyReward;
    std::vector<Ref<Canvas>> cards;  // what opens over the menu, but for the wheel
    // What others draw into the frame: who drives, and what he wears.
    struct Frame {
        Box &room, &left, &middle, &right;
        bool tall;
    };
    std::function<void(const Frame&)> drawCharacter, drawWagons, drawStations;
    std::function<void(Box& place)> drawWheel;  // of fortune, for whoever comes home

    void Refresh() { stale = true; }  // later: a button must not vanish under its own click
    void ShowAnother();               // and nobody is asked to buy what was there before

    // Whatever is for sale here is asked for and paid in this popup. It takes the place of the way
    // on, which leads nowhere before the player has answered.
    Ref<BuyPopup> popup;
    void AskToBuy(Purchase wanted);
    void MainButton(const char* name, std::string label, std::function<void()> action);
    void BackButton(std::function<void()> action);

    void OnStart() override;
    void OnFrame(float) override;

private:
    static constexpr float Margin = 16, TopHeight = 64;

    void Build();
    void TopBar();
    void BottomBar();
    void VehiclePlate(bool canTurn);
    void Home();
    void FactSheet();
    std::string FeeText() const;  // what the vehicle on show earns
    void BuildPopup();
    void Garage();
    void Wagons(const Frame& frame);
    void Stations(const Frame& frame);
    void Jobs();
    void JobList(Box& panel);
    void JobRow(ScrollView& list, int number);
    void ModeList(Box& panel);
    struct Bill {
        std::string from, to, text;
        std::optional<int> pay;
        float tonnes = 0;  // of cargo, if it is known
    };
    Bill JobBill() const;
    void Waybill(Box& paper, const Bill& bill);
    // ---- RoutePanel.cpp: without jobs, one place after the other ----
    void CityLists(Box& panel);
    Bill RouteBill() const;
    void LeaveFree(float left, float bottom, float right, float top);  // of the whole canvas
    void ReadKeys();
    void PressIfSeen(const char* name);
    void StepJob(int by);

    Ref<RouteManager> routes;  // those of the vehicle on show
    Ref<Canvas> canvas;
    Ref<Box> root, room;                 // all of it; what lies between the bars
    Ref<Box> leftEnd, middle, rightEnd;  // of the lower bar
    Ref<Object> wayOn;                   // its golden button
    bool stale = true, tall = false;
    bool freeDrive = false;  // beside the jobs
    int2 builtFor{0};
    float jobsScrolled = 0;
    Subscription vehicles, panels, languages, moves, sales;
};
