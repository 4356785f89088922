/*
 * Builds the menu as one tree of boxes below root, and replaces the whole tree when something
 * changes instead of mending parts of it. Changes of vehicle, panel or language ask for a Refresh,
 * and OnFrame calls Build when stale is set or the window has another size. Build picks the routes
 * and the layout, makes the bars and then fills the panel that is open. The panels here put their
 * buttons into that frame and tell LeaveFree how much of the view they cover. Keys are read last,
 * and act on what now stands.
 */
#include "driving/menu/MenuScreen.h"

#include "app/localisation/Localization.h"
#include "app/motion/UIPulse.h"
#include "app/promotion/MoreGames.h"
#include "app/sound/MenuThemeAudio.h"
#include "app/sound/SoundManager.h"
#include "app/wallet/CurrencyManager.h"
#include "driving/menu/TruckGarage.h"
#include "engine/base/Number.h"
#include "engine/base/TX.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"

void MenuScreen::OnStart() {
    canvas = Get<Canvas>();
    vehicles = menu->OnVehicle.Listen([this] { ShowAnother(); });
    panels = menu->OnPanel.Listen([this] { ShowAnother(); });
    languages = Localization::Changed.Listen([this] {
        // Its words are still in the old language. Build makes a new popup when there is none.
        if (popup) popup->Owner().Destroy();
        Refresh();
    });
}

void MenuScreen::ShowAnother() {
    // An offer left open may be for what was on show before, so an empty one takes its place.
    if (popup) popup->Offer({});
    Refresh();
}

void MenuScreen::OnFrame(float) {
    if (stale || builtFor != Device::Now().screen) Build();
    if (wayOn && popup) wayOn->SetActive(!popup->Open());
    ReadKeys();
}

void MenuScreen::Build() {
    // stale stays as it is, so a build that was due is tried again in each frame until there is a
    // vehicle.
    if (!menu->Player) return;
    stale = false;
    // The former size is kept to compare with: the popup is made anew only for another size or
    // when it is missing, and outlives an ordinary rebuild.
    const int2 before = std::exchange(builtFor, Device::Now().screen);
    const bool byRail = menu->OnShow().byRail;
    routes = byRail ? railRoutes : roadRoutes;
    // Comes before the panels, since these routes also supply the pay that the job list and
    // waybill write.
    if (routes) routes->PayTimes(menu->OnShow().pays);
    tall = builtFor.x < builtFor.y;
    canvas->reference = tall ? float2(720, 1280) : float2(1280, 720);
    // As large as the widest of them allows.
    for (const Ref<Canvas>& each : cards)
        each->reference = tall ? float2(1080, 1920) : float2(1280, 720);
    if (!popup || builtFor != before) BuildPopup();
    // Takes everything of the last build with it. wayOn, room and the ends of the bottom bar are
    // of no use from here until they are set again.
    if (root) root->Owner().Destroy();
    root = Area(*Get<Box>(), "Menu", {});
    root->Owner().SetIndex(0);  // below the popup
    TopBar();
    BottomBar();
    // BottomBar sets these four, so it has to run before the frame is made and before any panel.
    const Frame frame{*room, *leftEnd, *middle, *rightEnd, tall};
    switch (menu->Open()) {
    case MenuManager::Panel::Home: Home(); break;
    case MenuManager::Panel::Garage: byRail ? Wagons(frame) : Garage(); break;
    case MenuManager::Panel::Stations: Stations(frame); break;
    case MenuManager::Panel::Scene: Jobs(); break;
    case MenuManager::Panel::Character: drawCharacter(frame); break;
    }
    // Comes last, when the buttons of the bars and the panel are all there to be hooked.
    if (auto* audio = FindOne<MenuThemeAudio>()) audio->HookAllButtons();
}

void MenuScreen::LeaveFree(float left, float bottom, float right, float top) {
    const float2 whole = Get<Box>()->Local().Size();
    // The width asked for grows with the length: a truck of 16 m gives 0.5 + 0.026 * 16 = 0.916.
    view->width = (menu->OnShow().byRail ? 0.65f : 0.5f) + 0.026f * menu->Length();
    view->height = FreeView::UsualHeight;
    // Margins become shares of the canvas, counted from the lower left. On 1280 by 720 a bottom of
    // 104 and a top of 80 give about 0.14 and 0.89.
    view->free = {left / whole.x, bottom / whole.y, 1 - right / whole.x, 1 - top / whole.y};
}

// ---- The frame ----

void MenuScreen::TopBar() {
    Box& top = Area(
        *root, "Top", {{0, 1}, {1, 1}, {Margin, -Margin - TopHeight}, {-Margin, -Margin}});
    Box& sign = Area(top, "Title", {{0, 0}, {0, 1}, {0, 0}, {tall ? 204.0f : 280, 0}}, Bar);
    Stripes(sign, {{0, 0}, {1, 0}, {Corner, 0}, {-Corner, 6}});
    Words(sign, title, {{0, 0}, {1, 1}, {18, 8}, {-60, -4}},
        {.font = 36, .color = Cream, .align = Align::Left, .bold = true});
    // Of the game's logo only the mountain.
    AddImage(sign, {Texture::Packaged("Corva/LoadingLogo"), {0, 0, 99, 144}},
        {.name = "Mountain", .anchor = {1, 0.5f}, .pos = {-18, 3}, .size = {31, 45}});

    // From the right: the way out, the settings, the coins.
    float right = 0;
    // Puts a square button at right, then moves right on by its width and 10. On a phone there is
    // no Quit and the others close up; the coins begin where the last button left off.
    const auto corner = [&](const char* name, const char* icon, std::function<void()> action) {
        Button& button = Btn(top, "", {{1, 0}, {1, 1}, {right - TopHeight, 0}, {right, 0}},
            {.name = name, .color = Bar}, std::move(action));
        AddImage(*button.Component::Get<Box>(), {Texture::Packaged(icon)},
            {.name = "Icon", .anchor = {0.5f, 0.5f}, .size = {34, 34}})
            .takesTouches = false;
        right -= TopHeight + 10;
    };
    if (!Device::Now().phone) corner("Quit", "Corva/UI/ic_getout", Device::Quit);
    corner("Settings", "Corva/UI/ic_settings", openSettings);
    corner("MoreGames", "Corva/UI/ic_games", ShowMoreGames);

    Box& coins = Area(top, "Coins", {{1, 0}, {1, 1}, {right - (tall ? 228 : 250), 0}, {right, 0}}, Bar);
    AddIcon(coins, "Coin", {32, -32}, 40);
    Text& amount = Words(coins, "", {{0, 0}, {1, 1}, {62, 4}, {-62, -4}},
        {.name = "Amount", .font = 28, .color = Cream, .align = Align::Left, .bold = true});
    Btn(coins, "+", {{1, 0}, {1, 1}, {-54, 10}, {-10, -10}},
        {.name = "MoreCoins", .color = Green, .font = 28}, [] {
            SoundManager::playClick();
            if (CurrencyManager::Instance) CurrencyManager::Instance->ShowAdsOffer();
        });
    // The amount was made empty above and is not filled here, but handed to the CurrencyManager.
    if (CurrencyManager::Instance) CurrencyManager::Instance->RegisterUI(amount);
}

// The way back at its left end, what is on show in the middle, the way on at its right. A tall
// window has two rows for them.
void MenuScreen::BottomBar() {
    // The 104 and 208 that the panels pass to LeaveFree are one and two of these rows, so they
    // must change along with Row.
    constexpr float Row = 104, MiddleWidth = 600;
    const float high = tall ? 2 * Row : Row;
    // Reaches past the sides and the bottom of the window by Corner, so that the rounded corners
    // fall outside and the bar looks cut straight.
    Box& bar = Area(*root, "Bottom", {{0, 0}, {1, 0}, {-Corner, -Corner}, {Corner, high}}, Bar);
    Stripes(bar, {{0, 1}, {1, 1}, {0, -10}, {0, 0}});
    Box& inside = Area(*root, "Inside", {{0, 0}, {1, 0}, {Margin, Margin}, {-Margin, high - 10}});
    if (tall) {
        middle = Area(inside, "Middle", {{0, 0.5f}, {1, 1}, {0, 4}, {0, -12}});
        leftEnd = Area(inside, "Left", {{0, 0}, {0.34f, 0.5f}, {0, 0}, {-10, -4}});
        rightEnd = Area(inside, "Right", {{0.34f, 0}, {1, 0.5f}, {0, 0}, {0, -4}});
    } else {
        // The middle is 600 wide about the centre, from -300 to 300, and the two ends stop 20
        // short of it.
        const float half = MiddleWidth / 2;
        middle = Area(inside, "Middle", {{0.5f, 0}, {0.5f, 1}, {-half, 0}, {half, -10}});
        leftEnd = Area(inside, "Left", {{0, 0}, {0.5f, 1}, {0, 0}, {-half - 20, -10}});
        rightEnd = Area(inside, "Right", {{0.5f, 0}, {1, 1}, {half + 20, 0}, {0, -10}});
    }
    // What is left between the bars, 12 away from each. Panels lay their own things out in here.
    room = Area(
        *root, "Room", {{0, 0}, {1, 1}, {Margin, high + 12}, {-Margin, -Margin - TopHeight - 12}});
}

void MenuScreen::VehiclePlate(bool canTurn) {
    const MenuManager::Vehicle& vehicle = menu->OnShow();
    const bool owned = menu->HasVehicleAccess(menu->VehicleID);
    std::string below = Digits(menu->PlaceInYard() + 1) + " / " + Digits(menu->vehicles.size());
    if (owned) below += "  ·  " + TX::T("Yours");
    // A price of 0 makes NamePlate leave out the price and the savings line.
    NamePlate(*middle, tall, {TX::T(vehicle.name), below, owned ? 0 : vehicle.price});
    if (!canTurn) return;
    // At an end of the yard the button is not made, and so the arrow key finds nothing to press
    // either.
    if (menu->HasPrev())
        PageButton(*middle, "PrevButton", true, [menu = menu] { menu->PrevCar(); });
    if (menu->HasNext())
        PageButton(*middle, "NextButton", false, [menu = menu] { menu->NextCar(); });
}

void MenuScreen::MainButton(const char* name, std::string label, std::function<void()> action) {
    // In a tall window the button fills its end of the bar; in a wide one it is 290 wide and held
    // to the right edge.
    const float out = tall ? 0 : 290;
    Button& button = Btn(*rightEnd, std::move(label),
        {{tall ? 0.0f : 1, 0}, {1, 1}, {-out, 0}, {0, 0}},
        {.name = name, .color = Gold, .font = 30}, std::move(action));
    button.onEnter = true;
    button.Owner().Add<UIPulse>().amount = 0.015f;
    // Only the last button made is remembered, and OnFrame hides it while the popup is open. So a
    // panel should make just one.
    wayOn = button.Owner();
}

void MenuScreen::BackButton(std::function<void()> action) {
    const float out = tall ? 0 : 190;
    Btn(*leftEnd, TX::T("BACK"), {{0, 0}, {tall ? 1.0f : 0, 1}, {0, 0}, {out, 0}},
        {.name = "BackButton", .icon = "Corva/UI/ic_back"}, std::move(action))
        .onEscape = true;
}

// ---- The panels ----

void MenuScreen::Home() {
    VehiclePlate(true);
    // Buying doesn't choose the vehicle. Its event has this panel built again, now with SELECT in
    // place of BUY.
    if (menu->HasVehicleAccess(menu->VehicleID))
        MainButton("VehicleSelectButton", TX::T("SELECT"), [this] { menu->SelectCar(); });
    else
        MainButton("BuyButton", TX::T("BUY"), [this] { AskToBuy(menu->Wanted()); });
    FactSheet();
    const float out = tall ? 0 : 230;
    Btn(*leftEnd, TX::T("DAILY REWARD"), {{0, 0}, {tall ? 1.0f : 0, 1}, {0, 0}, {out, 0}},
        {.name = "DailyReward", .icon = "Panels/Coin"}, [this] {
            SoundManager::playClick();
            openDailyReward();
        });
    // The Character panel is drawn by this callback, so the button that leads there is made only
    // when it is set.
    if (drawCharacter)
        Btn(*room, TX::T("DRIVER"), {{0, 0}, {0, 0}, {0, 0}, {out > 0 ? out : 230, 56}},
            {.name = "CharacterButton", .color = Bar, .icon = "Corva/UI/nav_staff"},
            [this] { menu->TombolCharacter(); });
    if (drawWheel) drawWheel(Area(*room, "WheelCorner", {{1, 0}, {1, 0}, {-126, 14}, {-10, 130}}));
    // A long vehicle would reach below what is written about it.
    constexpr float Long = 9;  // metres
    // The column at the left is 230 wide in a wide window, so a long vehicle gets 240 kept clear
    // there; a shorter one may use the whole width.
    LeaveFree(!tall && menu->Length() > Long ? 240 : 0, tall ? 208 : 104, 0, 80);
}

// Trains have no garage: there one chooses what they pull.
void MenuScreen::Wagons(const Frame& frame) {
    BackButton([this] { menu->TombolHome(); });
    MainButton("DriveButton", TX::T("DRIVE"), [this] { menu->TombolStations(); });
    drawWagons(frame);
    LeaveFree(0, (tall ? 208 : 104) + 70, 0, 80);
}

void MenuScreen::Stations(const Frame& frame) {
    constexpr float ListWidth = 500;
    BackButton([this] { menu->TombolGarage(); });
    VehiclePlate(false);
    drawStations(frame);
    // In a tall window the two rows of the bar and half of the room count as covered: with a room
    // 900 high that is 208 + 450 = 658.
    LeaveFree(tall ? 0 : ListWidth + Margin, tall ? 208 + room->Height() / 2 : 104, 0, 80);
}

void MenuScreen::Garage() {
    VehiclePlate(false);
    BackButton([this] { menu->TombolHome(); });
    MainButton("DriveButton", TX::T("DRIVE"), [this] { menu->TombolScene(); });
    // Sits on room, so it goes with the old tree at the next build and has to be given all of this
    // again.
    auto& garage = room->Owner().Add<TruckGarage>();
    garage.vehicle = menu->Player->Get<VehicleMod>();
    garage.tall = tall;
    garage.popup = popup;
    garage.lookFrom = [menu = menu](
                          float heading, float nearer) { menu->LookFrom(heading, nearer); };
    const float2 covered = TruckGarage::Covers(tall);
    // Covers says how much is taken at the left and at the right. In a tall window 560 above the
    // two rows is counted as covered as well.
    LeaveFree(covered.x, tall ? 208 + 560 : 104, covered.y, tall ? 80 : 40);
}

void MenuScreen::ReadKeys() {
    if (Input::Down(Key::Left)) PressIfSeen("PrevButton");
    if (Input::Down(Key::Right)) PressIfSeen("NextButton");
    // The list runs downwards, so up is the job before. StepJob itself checks that a list is there
    // and in sight.
    if (Input::Down(Key::Up)) StepJob(-1);
    if (Input::Down(Key::Down)) StepJob(1);
}

// A key does what a click there would do: nothing while something lies over it.
void MenuScreen::PressIfSeen(const char* name) {
    // There is no root before the first build, and a button that the open panel didn't make is
    // simply not found.
    Object* object = root ? root->Owner().Below(name) : nullptr;
    if (!object) return;
    const auto corners = object->Get<Box>()->Corners();
    const auto under = Pointer::Under(canvas->ToScreen((corners[0] + corners[2]) / 2.0f));
    // The foremost thing at the button's middle has to be the button itself. StepJob accepts
    // anything inside its list, as rows lie on it, but here whatever is on top blocks the key.
    if (!under.empty() && under.front() == object) object->Get<Button>()->Press();
}
