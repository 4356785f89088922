#pragma once

#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/shell/CorvaFont.h"
#include "bus_company/shell/MapGeometry.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/tables/OverlayTables.h"
#include "engine/canvas/Kit.h"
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
class CorvaUI : public Component, public OverlayTables, public MapGeometry {
public:
    static constexpr int Order = -50;  // after the company itself, before the depot

    Ref<CorvaGarage3D> garage;
    Ref<Sound> clickClip, cashClip;
    CorvaSim* sim = nullptr;  // from its creation on

    std::string screen;  // the open one, as its tab is called; "" while the panel is closed
    std::string sub;     // its sub-tab; "" is the first
    int selBus = -1;     // the bus of the routes screen
    std::deque<std::string> toasts;  // translated texts that wait to be shown

    // ---- Kit.cpp: how all screens are built ----
    static constexpr float Corner = 10;

    // Reaches from one point of its parent to another, and from there so far inwards or outwards.
    struct Span {
        float2 from{0}, to{1}, leftBottom{0}, rightTop{0};
    };
    Text& T(Box& parent, std::string text, TextStyle style = {});
    Text& T(Box& parent, std::string text, const Span& span, TextStyle style);
    Button& Btn(
        Box& parent, std::string label, ButtonStyle style, std::function<void()> action = {});
    ScrollView& Scroll(
        Box& parent, float fromTop = 0, float fromBottom = 0);  // fills the rest of it
    Box& Row(ScrollView& list, float height);
    static void Clear(Box& box);       // of all that is in it
    void Bar(Box& row, int busClass);  // a stripe in the colour of the bus's class
    void SubTabs(
        Box& body, const std::vector<std::pair<const char*, const char*>>& tabs);  // label, key
    void Empty(Box& parent, std::string message);   // says why there is nothing to see
    void Note(ScrollView& list, std::string text);  // small print below its last row
    // A text as wide as its row, but for so much on both sides.
    struct Strip {
        float left, right, top, height;
    };
    Text& Wide(Box& row, std::string text, const Strip& place, TextStyle style);
    Box& Stripe(Box& row, Colour color);  // along its left edge
    Box& Gauge(Box& parent, const BoxStyle& place, float share, Colour color);
    // At the right end of a row, with its middle so far from the edge.
    Button& RowBtn(Box& row, std::string label, float fromRight, float2 size, Colour color,
        std::function<void()> action);
    // What most buttons do: the click, the change, and the screen anew.
    std::function<void()> Do(std::function<void()> change);
    static constexpr Colour DarkRed{0.45f, 0.15f, 0.18f};  // of buttons that part with something
    static constexpr Colour Off{0.3f, 0.3f, 0.34f};
    void BarBleed(Box& bar, bool goldOnTop);  // the bar goes on beyond the safe area
    Box& Area(Box& parent, const char* name, const Span& span);  // with nothing to see
    Box& Card(Box& parent, const Span& span, Colour color = CardC);

    // One dialog at a time, over everything. It takes every touch behind it.
    Box& Modal(float width, float height);  // the card to build on
    // A line of it, counted from the middle of its upper edge, and a button from that of the lower.
    Text& Line(
        Box& card, std::string text, float fromTop, float2 size, int font, Colour color = White);
    Button& Choice(Box& card, const char* label, float2 pos, float2 size, Colour color,
        std::function<void()> action);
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
    void PickerEmpty(ScrollView& list, const std::string& message);
    void FatigueBar(Box& parent, const BoxStyle& place, const StaffState& person);

    // ---- screens/StaffScreen.cpp ----
    static constexpr int Everybody = -1;
    int hireFilter = Everybody, staffFilter = Everybody;  // a role
    void StaffScreen(Box& body);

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

    // ---- screens/SchedulePanel.cpp ----
    std::string priceNote, priceNoteRoute;
    int priceNoteBus = -1;
    double priceNoteUntil = 0;
    void PriceNote(int busUid, const std::string& routeId, const std::string& note);
    static Rupiah RoundTripRevenue(Rupiah price, int passengers);

    // ---- screens/RoutePicker.cpp ----
    struct RpRow {
        const RouteDef* r = nullptr;
        std::string prov, isl, low;  // of the destination; what the search looks at
        int pax = 0, comp = 0;
        int trips = 1, days = 1;  // round trips a day, or days for one
        CorvaSim::Share share;
        Rupiah price = 0, rev = 0, cost = 0, trip = 0, perDay = 0;
        bool multi = false;  // several round trips a day
        bool cur = false;    // the bus drives it now
    };
    void RoutePicker(int busUid);

private:
    Box& Root() { return *Get<Box>(); }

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
    bool Idle() const;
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

    void BuildRpCache(const BusState& bus);
    void RpHeader(Box& card, const BusState& bus);
    void RpSearchBox(Box& card);
    void RpSorts(Box& card, float width);
    void RpChips(Box& card, float width);
    void RpRedraw();
    void RpSearchTick();
    void SortShown();
    void FillRouteList();
    void RouteRow(const RpRow& row);
    void RpSelect(const std::string& routeId);
    void FillRpPanel();
    void RpFacts(Box& panel, const RpRow& row);
    void ChooseRoute(const std::string& routeId);
    struct RpDrawn {
        std::string routeId;
        Ref<Box> box, mark;
    };
    int rpBus = -1;
    std::shared_ptr<const CorvaData> rpData;
    std::vector<RpRow> rpAll;
    std::vector<const RpRow*> rpShown;
    std::vector<RpDrawn> rpRows;
    Ref<ScrollView> rpList;
    Ref<Box> rpPanel;
    std::string rpSel;
    int rpLimit = RpPage, rpSeats = 1;
    Rupiah rpBestFrom = 0, rpMost = 1;  // a day
    double rpSearchAt = -1;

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
    bool building = false;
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
