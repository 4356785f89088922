/*
 * Builds the controls over the photo scene and ties them to the studio's values. The frame's
 * content is cleared and built anew for each tab; its sliders write straight into the studio's
 * fields and leave readers in sync, which Sync runs when a value has changed by other means.
 * OnFrame counts the message and the flash down and follows the studio's bars and logo, which stay
 * in the picture when ShowControls hides the rest. OnStart must have run before Toast,
 * ShowControls or ShowTab, as they use its boxes without asking whether they exist.
 */
#include "bus_company/photo/PhotoPanel.h"

#include "app/fit/SafeAreaFit.h"
#include "app/sound/SoundManager.h"
#include "bus_company/photo/CorvaPhotoMode.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/base/Percent.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"
#include "vehicles/driving/VehicleLamp.h"

namespace {

constexpr int OverScreens = 140;
// TX
constexpr std::array<const char*, 5> TabKeys{"CAMERA", "LIGHT", "FILTER", "COLOR", "EFFECT"};
constexpr Colour Black{0, 0, 0, 1};

constexpr const char* Mark = " ●";  // of what is on

}  // namespace

// The studio has to be set before OnStart runs, because the first tab already reads its values.
PhotoPanel& PhotoPanel::Make(CorvaPhotoMode& studio) {
    auto& panel = Canvas::Make("PhotoHud", OverScreens).Owner().Add<PhotoPanel>();
    panel.studio = studio;
    return panel;
}

void PhotoPanel::OnStart() {
    constexpr float BarHeight = 80, Width = 372, Height = 500;
    bars = Area(*Get<Box>(), "Bars", {});
    // Here at is the edge that the bar hangs on, 0 for the bottom and 1 for the top. The offsets
    // run from 0 to 80 at the bottom and from -80 to 0 at the top, so both bars grow inwards.
    for (const float at : {0.0f, 1.0f}) {
        Box& bar = Plain(*bars, {.name = "Bar", .color = Black});
        bar.SetAnchors({0, at}, {1, at});
        bar.SetOffsets({0, at ? -BarHeight : 0}, {0, at ? 0 : BarHeight});
    }
    // Logo, controls and message keep to the safe area, while the bars and the flash span the
    // whole canvas.
    Box& safe = Area(*Get<Box>(), "Safe", {});
    safe.Owner().Add<SafeAreaFit>();
    AddLogo(safe);

    controls = Area(safe, "Controls", {});
    AddIcon(Btn(*controls, TX::T("BACK"),
                {.name = "Back", .pos = {104, -38}, .size = {176, 52}, .font = 18, .color = CardC},
                [this] { studio->Exit(); }),
        "Corva/UI/ic_back", Gold);
    Button& save = Btn(*controls, TX::T("SAVE PHOTO"),
        {.name = "Save",
            .anchor = {1, 1},
            .pos = {-122, -38},
            .size = {212, 52},
            .font = 18,
            .color = Gold},
        [this] { studio->Save(); });
    save.onEnter = true;
    AddIcon(save, "Corva/UI/ic_save", Navy);
    // Makes both buttons of a pair: one among the controls that hides them, and one outside that
    // brings them back, which would vanish with them if it were their child. Hide at -258 reaches
    // to -232 and so stops 4 short of Save, which begins at -228. Show at -42 ends 16 from the
    // edge, just as Save does.
    const auto eye = [this](Box& parent, const char* name, bool shows) -> Box& {
        Btn(parent, "",
            {.name = name,
                .anchor = {1, 1},
                .pos = {shows ? -42.0f : -258.0f, -38},
                .size = {52, 52},
                .color = CardC},
            [this, shows] {
                SoundManager::playClick();
                // The player's own hiding leaves the member hidden alone, so messages and the
                // flash still appear, unlike after ShowControls(false).
                controls->Owner().SetActive(shows);
                showAgain->Owner().SetActive(!shows);
            });
        Box& button = *parent.Owner().Below(name)->Get<Box>();
        AddImage(button, {Texture::Packaged("Corva/UI/ic_hide")},
            {.name = "Icon",
                .anchor = {0.5f, 0.5f},
                .pivot = float2(0.5f),
                .size = {32, 32},
                .color = Gold})
            .takesTouches = false;
        return button;
    };
    eye(*controls, "Hide", false);
    showAgain = eye(safe, "Show", true);
    showAgain->Owner().SetActive(false);
    // Hung on the middle of the right edge: -388 to -16 gives the width of 372, and -270 to 230
    // the height of 500, with its centre 20 below the middle. CoveredShare counts the same margin
    // of 16.
    frame = Card(*controls,
        {{1, 0.5f}, {1, 0.5f}, {-Width - 16, -Height / 2 - 20}, {-16, Height / 2 - 20}},
        Navy.WithAlpha(0.94f));
    for (int i = 0; i < std::ssize(TabKeys); ++i) {
        // Five tabs share 372, so each gets 74.4 and the first is centred at 37.2.
        const float wide = Width / TabKeys.size();
        tabs.push_back(&Btn(*frame, TX::T(TabKeys[i]),
            {.name = std::string("Tab") + char('0' + i),
                .pos = {wide * (i + 0.5f), -22},
                .size = {wide - 4, 38},
                .font = 13},
            [this, i] {
                SoundManager::playClick();
                ShowTab(i);
            }));
    }
    // This leaves 52 at the top for the tabs and a space of 340 by 438. The fullest tab is the
    // camera's with a bus: four rows of 66 and two lines of buttons at 48 take 360 of the height.
    content = Area(*frame, "Content", {{0, 0}, {1, 1}, {16, 10}, {-16, -52}});
    toast = Area(safe, "Toast", {{0.5f, 1}, {0.5f, 1}, {-330, -118}, {330, -74}});
    Card(*toast, {}, Navy.WithAlpha(0.85f));
    T(*toast, "", {{0, 0}, {1, 1}, {12, 2}, {-12, -2}},
        {.name = "Words", .font = 17, .align = Align::Centre, .bestFitFrom = 10});
    flash = Plain(*Get<Box>(), {.name = "Flash", .color = White});
    flash->Fill();
    flash->Owner().SetActive(false);
    // Has to come after the tabs and the content, since it colours the one and fills the other.
    ShowTab(0);
    constexpr float ReadIn = 9;
    Toast(TX::T("Drag turns the view, the wheel zooms, Enter saves the photo, Esc goes back"),
        ReadIn);
}

void PhotoPanel::AddIcon(Button& button, const char* picture, Colour colour) {
    // The icon takes no touches, so a press on it reaches the button beneath.
    AddImage(*button.Component::Get<Box>(), {Texture::Packaged(picture)},
        {.name = "Icon",
            .anchor = {0, 0.5f},
            .pivot = float2(0, 0.5f),
            .pos = {16, 0},
            .size = {26, 26},
            .color = colour})
        .takesTouches = false;
    // The icon ends at 16 + 26 = 42, so the words begin at 44. The button must already have its
    // Text.
    button.Owner().Below<Text>()->Get<Box>()->SetOffsets({44, 4}, {-10, -4});
}

void PhotoPanel::AddLogo(Box& safe) {
    constexpr float Height = 50;
    const Sprite picture{Texture::Packaged("Corva/LoadingLogo")};
    // The width follows from the picture's proportions: one twice as wide as high would become 100
    // by 50.
    const float width = Height * float(picture.texture->Width()) / float(picture.texture->Height());
    logo = Area(safe, "Logo", {{1, 0}, {1, 0}, {-width - 19, 13}, {-19, 13 + Height}});
    for (const bool shadow : {true, false}) {
        Image& image = AddImage(*logo, picture,
            {.name = shadow ? "Shadow" : "Picture",
                .color = shadow ? Black.WithAlpha(0.55f) : White});
        image.takesTouches = false;
        Box& place = *image.Component::Get<Box>();
        place.Fill();
        // Both corners move by the same amount, which shifts the shadow right and down without
        // changing its size.
        if (shadow) place.SetOffsets({2, -2}, {2, -2});
    }
}

// Tells whether a point belongs to the controls rather than to the view. Back, Save and Hide lie
// outside the frame, so the buttons are asked one by one as well. Before OnStart, and while the
// controls are hidden, the answer is false for the whole screen.
bool PhotoPanel::Covers(float2 screenPoint) const {
    return controls && controls->Owner().Active() &&
           (frame->Has(screenPoint) ||
               std::ranges::any_of(controls->Owner().AllBelow<Button>(), [&](const Button* button) {
                   return button->Component::Get<Box>()->Has(screenPoint);
               }));
}

float PhotoPanel::CoveredShare() const {
    if (!controls || !controls->Owner().Active()) return 0;
    // The frame and its margin make 388, which is a fifth of a width of 1940. The lower bound of 1
    // avoids a division by zero while the box has no width.
    return (frame->Width() + 16) / std::max(controls->Width(), 1.0f);
}

void PhotoPanel::ShowControls(bool on) {
    hidden = !on;
    controls->Owner().SetActive(on);
    // Off in both cases: in a photo it must not be seen, and beside visible controls it has no
    // use.
    showAgain->Owner().SetActive(false);
    // Hiding the box alone would not last, because OnFrame shows it again as long as flashes is
    // above 0.
    flashes = 0;
    flash->Owner().SetActive(false);
    toast->Owner().SetActive(on && toastSeconds > 0);
}

void PhotoPanel::Flash() {
    // This is the opacity to start from. OnFrame takes off 2.5 a second, so the flash is gone
    // after 0.34 seconds.
    flashes = 0.85f;
}

// There is one box for messages, so a new one replaces the last and starts its own time. That time
// runs on while the box is hidden, and ShowControls(true) shows the message for whatever is left
// of it.
void PhotoPanel::Toast(const std::string& words, float seconds) {
    toast->Owner().Below("Words")->Get<Text>()->Set(words);
    toast->Owner().SetActive(!hidden);  // the photo before may be written while the next is taken
    toastSeconds = seconds;
}

// Reaches the sliders of the open tab; the others read their values when they are next built.
// Marks and gold buttons are fixed when a tab is built, so a change to those needs ShowTab
// instead.
void PhotoPanel::Sync() {
    for (const auto& each : sync)
        each();
}

void PhotoPanel::OnFrame(float) {
    // Without a studio the panel has nothing to set, and the lines below would reach through an
    // empty reference.
    if (!studio) return Owner().Destroy();
    // Real time, because the studio holds the world's clock at 0 and a message timed by that would
    // never go away.
    const float seconds = Clock::RealFrameTime();
    // A message whose time is up is not counted any further, so its box is switched off just once,
    // in the frame that reaches zero.
    if (toastSeconds > 0 && (toastSeconds -= seconds) <= 0) toast->Owner().SetActive(false);
    flashes = std::max(0.0f, flashes - 2.5f * seconds);
    flash->Owner().SetActive(flashes > 0);
    flash->Get<Image>()->SetColor(White.WithAlpha(flashes));
    bars->Owner().SetActive(studio->bars);
    logo->Owner().SetActive(studio->logo);
}

// Also called for the tab that is already open, to show new marks, labels and values after a
// button was pressed.
void PhotoPanel::ShowTab(int newTab) {
    tab = newTab;
    for (int i = 0; i < std::ssize(tabs); ++i) {
        tabs[i]->Component::Get<Image>()->SetColor(i == tab ? Gold : CardHi);
        tabs[i]->Owner().Below<Text>()->SetColor(i == tab ? Navy.WithAlpha(1) : White);
    }
    Clear(*content);
    // The readers hold references to sliders that have just been cleared away, so they must go in
    // the same step.
    sync.clear();
    y = 0;
    // The order has to match TabKeys, and the numbers that the tabs pass to ShowTab after an
    // action count by it too.
    constexpr void (PhotoPanel::*Fill[])() = {&PhotoPanel::Camera, &PhotoPanel::LightTab,
        &PhotoPanel::Filter, &PhotoPanel::Colours, &PhotoPanel::Effects};
    (this->*Fill[tab])();
}

// The Row is a temporary, so the lambdas copy what they need from it and bind to the float behind
// row.value. That float must outlive the tab, as the studio's fields do, and the pattern must be a
// literal, because only a view of it is kept.
void PhotoPanel::AddRow(const Row& row) {
    constexpr float Height = 66;
    const float width = content->Width();
    T(*content, row.label,
        {.pos = {0, y}, .size = {width - 90, 24}, .font = 16, .bestFitFrom = 10});
    Text& shown = T(*content, "",
        {.pos = {width - 90, y},
            .size = {90, 24},
            .font = 16,
            .color = Gold,
            .align = Align::Right,
            .bold = true});
    const auto write = [&shown, pattern = row.pattern](float value) {
        // Shares are kept from 0 to 1 and shown in whole percent, so 0.32 is passed on as 32.
        shown.Set(pattern == "0%" ? PercentText(HalfEven<int>(value * 100))
                                  : NumberText(value, pattern));
    };
    Slider& slider = AddSlider(*content,
        {.name = row.label,
            .pos = {0, y - 26},
            .size = {width, 28},
            .color = White.WithAlpha(0.16f)},
        0, [&value = row.value, write, changed = row.changed](float moved) {
            value = moved;
            write(moved);
            changed();
        });
    slider.least = row.least;
    slider.most = row.most;
    // Reading a value in must not count as a change: if changed ran here, merely opening the
    // colour tab would mark the picture as edited. The slider's range is set before the first
    // read, so that the value is placed on the right scale.
    const auto read = [&slider, &value = row.value, write] {
        slider.SetQuiet(value);
        write(value);
    };
    read();
    sync.push_back(read);
    y -= Height;
}

// Lays one line of buttons that share the width evenly: two in 340 get 170 each, are centred at 85
// and 255 and drawn 164 wide. The list must not be empty, as the width is divided by its size. A
// button ends 41 below y, which leaves 7 before whatever follows.
void PhotoPanel::AddButtons(const std::vector<Choice>& choices) {
    const float wide = content->Width() / float(choices.size());
    for (size_t i = 0; i < choices.size(); ++i) {
        const auto& [label, action, chosen] = choices[i];
        Btn(*content, label,
            {.pos = {wide * (float(i) + 0.5f), y - 21},
                .size = {wide - 6, 40},
                .font = 14,
                .color = chosen ? Gold : CardHi},
            action);
    }
    y -= 48;
}

void PhotoPanel::Camera() {
    CorvaPhotoMode& s = *studio;
    AddRow({"FOV", 10, 100, s.fov, "0"});
    // With no bus there is nothing to keep a distance from or to focus along, so the camera's
    // height takes the place of both sliders, and the four views round the bus are left out below.
    if (s.Free()) {
        AddRow({TX::T("Camera height"), 0, 6, s.height, "+0.0 m;-0.0 m;0 m"});
    } else {
        AddRow({TX::T("Distance"), 2.5f, 45, s.dist, "0.0 m"});
        AddRow({TX::T("Focus front-rear"), -1, 1, s.focus, "+0.00;-0.00;0"});
    }
    AddRow({TX::T("Tilt"), -30, 30, s.roll, "0°"});
    if (!s.Free()) {
        AddButtons({{TX::T("Front"), [&s] { s.View(0, 8); }},
            {TX::T("Side"), [&s] { s.View(-90, 6); }}, {TX::T("Rear"), [&s] { s.View(180, 10); }},
            {TX::T("Top"), [&s] { s.View(30, 62); }}});
    }
    // ResetAll changes the values behind the sliders, so the tab is built again to read them.
    AddButtons({{TX::T("Reset to original"), [this] {
                     studio->ResetAll();
                     ShowTab(0);
                     Toast(TX::T("Original look restored"));
                 }}});
}

void PhotoPanel::LightTab() {
    CorvaPhotoMode& s = *studio;
    const bool night = s.IsNight();
    // Wraps an action so that the tab is rebuilt after it. Day and night change the labels of the
    // sliders as well as the button, and the lamps change their marks.
    const auto change = [this](std::string words, std::function<void()> action) {
        return Choice{std::move(words), [this, action = std::move(action)] {
                          action();
                          ShowTab(1);
                      }};
    };
    // The button names what a press leads to, so by night it reads DAY.
    std::vector<Choice> choices{
        change(night ? TX::T("DAY") : TX::T("NIGHT"), [&s] { s.ToggleNight(); })};
    // No lamps means a bus without any that can be switched, or no bus at all; then the line holds
    // the day and night button alone.
    if (VehicleLamp* lamps = s.Lamps()) {
        choices.push_back(change(TX::T("Bus lights") + (lamps->isLampOn ? Mark : ""),
            [lamps] { lamps->TombolLampu(); }));
        choices.push_back(change(
            TX::T("Hazard") + (lamps->isHazard ? Mark : ""), [lamps] { lamps->TombolHazard(); }));
    }
    AddButtons(choices);
    const auto light = [&s] { s.ApplyLight(); };
    AddRow({night ? TX::T("Moon direction") : TX::T("Sun direction"), 0, 360, s.lightYaw, "0°",
        light});
    // Stops 2 degrees short of the horizon and of the point overhead, where turning the light's
    // direction would no longer make a difference.
    AddRow({night ? TX::T("Moon height") : TX::T("Sun height"), 2, 88, s.lightPitch, "0°", light});
    AddRow({TX::T("Light strength"), 0.2f, 2.5f, s.lightPower, "0.0x", light});
}

void PhotoPanel::Filter() {
    // Goes through the looks in pairs, so their number has to stay even; with nine, the last pair
    // would read past the end of the array.
    for (int i = 0; i < std::ssize(PhotoLooks); i += 2) {
        const auto choice = [this](int which) {
            return Choice{TX::T(PhotoLooks[which].name),
                [this, which] {
                    SoundManager::playClick();
                    studio->SetPreset(which);
                    ShowTab(2);
                },
                studio->preset == which};
        };
        AddButtons({choice(i), choice(i + 1)});
    }
}

void PhotoPanel::Colours() {
    // The sliders refer into the studio's own look, so a new preset must be written into that same
    // object for them to follow it.
    PhotoLook& look = studio->look;
    const auto edited = [this] { studio->Edited(); };
    AddRow({TX::T("Brightness"), -2, 2, look.exposure, "+0.0;-0.0;0", edited});
    AddRow({TX::T("Contrast"), -60, 60, look.contrast, "+0;-0;0", edited});
    AddRow({TX::T("Saturation"), -100, 60, look.saturation, "+0;-0;0", edited});
    AddRow({TX::T("Temperature"), -70, 70, look.temperature, "+0;-0;0", edited});
}

void PhotoPanel::Effects() {
    CorvaPhotoMode& s = *studio;
    const auto edited = [&s] { s.Edited(); };
    AddRow({TX::T("Vignette"), 0, 0.7f, s.look.vignette, "0%", edited});
    AddRow({TX::T("Glow"), 0, 4, s.look.bloom, "0.0", edited});
    AddRow({TX::T("Film grain"), 0, 1, s.look.grain, "0%", edited});
    const auto flip = [this](std::string words, bool& on, bool edits) {
        return Choice{words + (on ? Mark : ""), [this, &on, edits] {
                          on = !on;
                          // Blur counts as an edit of the picture when it is switched on, but not
                          // when it is switched off. Bars and logo pass false, since they are
                          // boxes of this panel that OnFrame shows or hides.
                          if (edits && on) studio->Edited();
                          ShowTab(4);
                      }};
    };
    AddButtons({flip(TX::T("Background blur"), s.blur, true)});
    AddButtons(
        {flip(TX::T("Cinema bars"), s.bars, false), flip(TX::T("Game logo"), s.logo, false)});
}
