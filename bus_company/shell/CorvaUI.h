#pragma once

#include "bus_company/look/CorvaFont.h"
#include "bus_company/look/OverlayKit.h"
#include "bus_company/shell/MapGeometry.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/sound/SoundSource.h"

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// The bus company's whole interface, over the living depot: a top bar, ten tabs, one panel with one
// screen at a time, one dialog at a time, toasts and the guide.
//
// A screen is a method that fills the panel's body, in a file of its own. It is built anew whenever
// it changes, so it keeps nothing: it reads the company, and its buttons hold uids, not records.
//
//   void CorvaUI::WorkshopScreen(Box& body) {
//       ScrollView& list = Scroll(body, 50);
//       for (const BusState& bus : sim->S.buses) {
//           Box& row = Row(list, 64);
//           T(row, sim->BusName(bus), {.pos = {16, -12}, .size = {420, 32}, .font = 18});
//           Btn(row, "SERVICE", {.pos = {1060, -32}, .color = Gold, .translate = true},
//               [this, uid = bus.uid] { Click(); sim->Service(uid); Render(); });
//       }
//   }
class CorvaUI : public Component, public OverlayKit, public MapGeometry {
public:
    using OverlayKit::Line;            // MapGeometry has one, too
    static constexpr int Order = -50;  // after the company itself, before the depot

    Ref<Sound> clickClip, cashClip;
    CorvaSim* sim = nullptr;  // from its creation on

    std::string screen;  // the open one, as its tab is called; "" while the panel is closed
    std::string sub;     // its sub-tab; "" is the first
    int selBus = -1;     // the bus of the routes screen
    std::deque<std::string> toasts;  // translated texts that wait to be shown

    // ---- Dialogs.cpp ----
    void SubTabs(
        Box& body, const std::vector<std::pair<const char*, const char*>>& tabs);  // label, key
    // What most buttons do: the click, the change, and the screen anew.
    std::function<void()> Do(std::function<void()> change);
    // One dialog at a time, over everything. It takes every touch behind it.
    Box& Modal(float width, float height);  // the card to build on
    void CloseModal();
    void Dismiss();  // with the click
    void Confirm(const std::string& question, std::function<void()> yes);
    Ref<Object> modal;

    // ---- Frame.cpp: the panel and what is open in it ----
    Box *safe = nullptr, *content = nullptr;  // clear of display cut-outs; the panel's place

    void OnCreate() override;
    void OnDestroy() override;
    void Open(const std::string& tab);
    void Close();
    void Toggle(const std::string& tab);  // a press on a tab
    void OpenBus(int uid);
    bool Idle() const;  // an open screen may be built anew
    bool PanelOpen() const { return content && content->Owner().Active(); }
    void Render();  // builds the open screen anew
    static ScrollView* ListScroll(Box& root);
    void Click();

    // ---- TopBar.cpp and NavBar.cpp ----
    Button* giftBtn = nullptr;  // REWARDS
    Text* giftBadge = nullptr;
    static std::string NavLabel(const std::string& tab);  // in the player's language

    // ---- Toasts.cpp: short messages, and the guide's box ----
    Box* tutBox = nullptr;
    Text* tTut = nullptr;
    void Toast(std::string text) { toasts.push_back(std::move(text)); }

    // ---- Tick.cpp: what happens each frame and four times a second ----
    static constexpr float TickSeconds = 0.25f;
    static bool KeepScreenOn();
    static bool BatterySaver();
    void ApplyPower();
    void OnFrame(float) override;

    // ---- screens/Screens.cpp: all screens, each with the method that fills the panel's body ----
    struct Screen {
        const char *name, *title;
        void (CorvaUI::*fill)(Box& body) = nullptr;
    };
    static const Screen& ScreenOf(std::string_view name);  // the dashboard, if there is none

    // ---- Dashboard.cpp ----
    void Dashboard(Box& body);

    // ---- Settings.cpp ----
    void MenuScreen(Box& body);
    void RenameModal();

    // ---- Guide.cpp: the first pages, and what to do next ----
    void ShowIntro();
    void UpdateTutorial();
    void SkipTutorial();

    // ---- Popups.cpp ----
    void ShowEvent(const EventState& event);
    void CheckNotice45();
    void ShowNotice45();
    void ShowBankrupt();

    // ---- AdButton.cpp: what can be had for watching an advert looks the same everywhere ----
    struct AdPlace {
        float2 anchor{0.5f, 0}, pos{0}, size{300, 64};  // `pos` is its middle
    };
    Box& AdBtn(Box& parent, std::string title, std::string caption, const AdPlace& place,
        bool ready, std::function<void()> action);
    // The reward comes once the advert has been watched. It tells the player by AdOk.
    void Watch(const char* placement, std::function<void(const std::string& claim)> reward,
        const std::string& otherwise = "");  // what he can still do without it
    void AdOk(std::string message);
    void AdFailed(const std::string& why);
    void CashSound();

    // ---- RewardsHub.cpp ----
    void ShowRewardsHub();
    int GiftCount();  // the number of its offers that are ready
    void RefreshGift();

    // ---- Offers.cpp ----
    std::string SponsorTitle() const;
    std::string SponsorCaption() const;
    void WatchAdBonus();
    void WatchInvestor();
    void WatchOvertime();
    void WatchFixNow(int busUid);
    void WatchPromo(const std::string& routeId);
    void WatchShortfall(Rupiah price, std::function<void()> after);  // which buys at last
    void RefreshFloats();                                            // buttons over the depot
    void CheckInvestorOffer();
    void ShowCashbackOffer(int busUid);
    void ServiceChoice(int busUid);

    // ---- screens/BusTexts.cpp ----
    bool OutOfPool(const BusState& bus) const;
    std::string StatusText(const BusState& bus) const;
    std::string HoursText(const std::string& routeId, int first) const;
    bool CrewShort(const BusState& bus) const;  // its route asks for a second driver
    std::string CrewLabel(const BusState& bus) const;
    std::string CrewLine(const BusState& bus) const;
    struct Whereabouts {
        float2 pos{0};     // on the map
        std::string near;  // the nearest town
        bool returning = false;
    };
    Whereabouts BusWhere(const BusState& bus) const;

    // ---- screens/FleetScreen.cpp ----
    std::optional<std::string> fleetPool;  // whose buses are listed; none is all
    void Fleet(Box& body);
    void CondBar(Box& row, float x, float y, float condition, float width);

    // ---- screens/PoolPickers.cpp ----
    std::string PoolName(const std::string& pool) const;
    void PoolPicker(Box& body);  // where bought buses go
    void PoolPicker(int busUid);
    void BuyPoolModal(const std::string& title, Rupiah price, std::function<void()> buy);

    // ---- screens/CrewDialog.cpp ----
    void CrewModal(int busUid);
    void CrewPicker(int busUid, CorvaSim::Place place);
    void FatigueBar(Box& parent, const BoxStyle& place, const StaffState& person);

    // ---- screens/StaffScreen.cpp ----
    static constexpr int Everybody = -1;
    int hireFilter = Everybody, staffFilter = Everybody;  // a role
    void StaffScreen(Box& body);

    // ---- screens/develop/ ----
    std::string branchIsland;  // whose cities are listed; "" is all
    void Develop(Box& body);
    void ShowGoal(bool tour, int tier);  // a target, from 1 on, has been reached

    // ---- screens/finance/ ----
    void Finance(Box& body);

    // ---- screens/WorkshopScreen.cpp ----
    void Workshop(Box& body);

    // ---- screens/RoutesScreen.cpp ----
    std::optional<std::string> routesPool;  // also of the map; none is all
    int routesFilter = 0;                   // all, in the pool, on the road
    void Routes(Box& body);
    void PoolTabs(Box& body, bool withAll);
    bool InRoutesPool(const BusState& bus) const;
    std::string FirstRouteOf(const BusState& bus) const;
    // The schedule as the player has changed it, until he saves it.
    int editFor = -2;  // the bus; any other number loads it anew
    std::string editRoute;
    Rupiah editPrice = 0;
    int editHour = 7;
    bool editDaily = true;
    int editDays = CorvaSim::EveryDay;

    // ---- screens/map/ ----
    void Map(Box& body);
    static std::vector<Asset> MapAssets();  // its picture, to be read while the scene loads

    // ---- screens/SchedulePanel.cpp ----
    std::string priceNote, priceNoteRoute;
    int priceNoteBus = -1;
    double priceNoteUntil = 0;
    void PriceNote(int busUid, const std::string& routeId, const std::string& note);
    static Rupiah RoundTripRevenue(Rupiah price, int passengers);

    Box& Root() { return *Get<Box>(); }

private:
    void Listen();
    void Relabel();

    void BuildTopBar();
    void BuildCompanyName(Box& bar);
    void BuildClock(Box& bar);
    void BuildCash(Box& bar);
    void ShowCompany();
    void BuildNavBar();
    void FitTabs();
    void MarkTabs();
    static void Mark(Button& button, bool chosen);  // golden, or as the others

    void BuildToast();
    void BuildGuideBox();
    void ToastStep(float seconds);

    void PowerTick();
    void InterfaceTick();
    void PeriodicRefresh();
    std::string RefreshSig() const;

    std::string TripText(const BusState& bus) const;
    std::string WaitingText(const BusState& bus) const;
    void Move(int busUid, const std::string& pool, Rupiah cost);

    void ChooseBus();
    void LoadEdit(const BusState& bus);
    void SchedulePanel(Box& area, const BusState& bus);
    void ActionRow(Box& area, const BusState& bus);
    void SaveSchedule(int busUid);
    void DepartNow(int busUid);
    Sequence priceNoteEnd;

    struct Offer;
    std::vector<Offer> Offers();
    void ShowInvestorOffer();
    Ref<Box> sponsorFloat, fixFloat;
    int lastHealthSeen = 0;

    void IntroPage();
    void PlaceGuide();
    int introPage = 0;
    float tutDoneTimer = 0;  // so long the last step has been shown

    struct StaticText {
        Ref<Text> text;
        std::string english;
    };
    std::vector<StaticText> staticTexts;  // of the bars: translated again when the language changes
    void KeepTranslated(Text& text, std::string english);
    std::vector<Subscription> listeners;
    SoundSource* aud = nullptr;

    Text *staticVer = nullptr, *tCompany = nullptr, *tRep = nullptr, *tDate = nullptr,
         *tCash = nullptr, *tHealth = nullptr;
    Image* healthChip = nullptr;
    std::vector<Button*> speedBtns, navBtns;
    float navFitW = -1;
    int navFitLang = -1;

    Box* toastBox = nullptr;
    Text* tToast = nullptr;
    float toastT = 0;  // so long it still stays

    float refreshT = 0;
    int renderTick = 0;
    std::string lastScrollKey, lastRefreshSig;
    Subscription scrolls;
    double lastScrollInput = -10, lastInputT = 0;  // when the player last did something
};
