#include "bus_company/shell/CorvaMenu.h"

#include "app/loading/SceneLoading.h"
#include "app/localisation/Localization.h"
#include "app/localisation/LocalizedText.h"
#include "app/motion/ButtonScale.h"
#include "app/motion/UIPulse.h"
#include "app/promotion/MoreGames.h"
#include "bus_company/bodywork/BusLettering.h"
#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/look/CorvaFont.h"
#include "bus_company/look/Words.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Platform.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/base/TX.h"
#include "engine/canvas/HeldButton.h"
#include "engine/device/Device.h"
#include "engine/device/FullScreen.h"

#include <algorithm>

namespace {

constexpr float Corner = 14;
constexpr Colour TitleColour{0.04f, 0.08f, 0.17f, 0.9f};
constexpr const char* BackIcon = "Corva/UI/ic_back";

}  // namespace

void CorvaMenu::OnCreate() {
    if (auto* canvas = Get<Canvas>()) canvas->order = -3;
    Owner().GetOrAdd<CorvaFontScaler>();
    Owner().Add<HeldButton>();

    save = CorvaSim::Peek();
    waiting = CorvaSim::NextWaiting();
    DressBus();
    const std::vector<HomeBaseDef>& homes = *data->homeBases;
    const auto home = std::ranges::find(
        homes, Preferences::GetText("corva_home", "sby"), &HomeBaseDef::id);
    if (home != homes.end()) homeIdx = int(home - homes.begin());

    Build();
    changes = {Localization::Changed.Listen([this] { Build(); }),
        FullScreen::Changed.Listen([this] {
            if (settingsOpen) Build();
        })};
}

void CorvaMenu::Build() {
    if (root) root->Owner().Destroy();
    root = Get<Box>()->Add({.name = "CorvaMenuUI"});
    root->Fill();
    ShowOnSigns(typedName ? CompanyName(*typedName)
                : save    ? save->companyName
                          : Preferences::GetText("corva_name", DefaultName));
    NumberBus();

    Title();
    if (!CorvaSim::Unread.empty() && !newMode)
        UnreadCard();
    else if (save && !save->bankrupt && !newMode)
        OfficeCard();
    else
        FoundCard();
    Links();
    if (settingsOpen) BuildSettings();
}

void CorvaMenu::Title() {
    Box& block = root->Add({.name = "Title",
        .pos = {40, -36},
        .size = {520, 114},
        .color = TitleColour,
        .corner = Corner});
    block.Add({.name = "Gold", .pos = {0, -Corner}, .size = {8, 86}, .color = Gold, .corner = 3});
    Txt(block, "TALVIK", {.pos = {26, -12}, .size = {480, 26}, .font = 20, .color = Gold});
    Txt(block, "CORVANTA", {.pos = {26, -34}, .size = {500, 50}, .font = 40});

    // Of the game's logo only the mountain.
    const Sprite mountain{Texture::Packaged("Corva/LoadingLogo"), {0, 0, 99, 144}};
    AddImage(block, mountain, {.name = "Mountain", .pos = {434, -15}, .size = {58, 84}});

    // In the trees nobody could read it without its plate.
    Box& plate = root->Add({.name = "Label", .pos = {40, -154}, .color = TitleColour, .corner = 6});
    const Text& version = Txt(*root, TX::F("Version {0}", Platform::Version),
        {.pos = {44, -158}, .size = {400, 24}, .font = 15, .color = Muted});
    plate.SetSize({version.WidthUnwrapped() + 10, 28});
}

void CorvaMenu::OfficeCard() {
    Box& card = Card(420);
    Txt(card, TX::T("DIRECTOR OFFICE"),
        {.pos = {26, -20}, .size = {430, 22}, .font = 15, .color = Gold});
    Txt(card, save->companyName, {.pos = {26, -46}, .size = {430, 40}, .font = 28});

    const std::string date = DateText(CorvaSim::Epoch.AddMinutes(save->minute), "dd MMM yyyy");
    Txt(card,
        TX::F("Day {0}", save->Day() + 1) + Dot + date + '\n' +
            CorvaSim::SignFirst(TX::F("Cash Rp {0}", CorvaSim::Rp(save->cash))) + '\n' +
            TX::F("Fleet {0} buses  ·  Garage L{1}", save->buses.size(), save->garageLevel + 1) +
            '\n' + TX::F("Reputation {0}/5", NumberText(save->reputation, "0.0")),
        {.pos = {26, -94}, .size = {430, 130}, .font = 17, .color = Muted});

    MainBtn(card, "OPEN THE GARAGE", {0, 126}, {420, 62}, 20, [this] { Continue(); });
    Btn(card, "FOUND A NEW PO", AtBottom({0, 46}, {420, 52}, 17, CardC),
        [this] { ShowFounding(true); });
}

// There is a company, but the disk does not give it.
void CorvaMenu::UnreadCard() {
    Box& card = Card(420);
    Txt(card, TX::T("DIRECTOR OFFICE"),
        {.pos = {26, -20}, .size = {430, 22}, .font = 15, .color = Gold});
    Txt(card, TX::T("Your company cannot be opened"),
        {.pos = {26, -46}, .size = {430, 40}, .font = 24});
    Txt(card,
        TX::T("Its file is there, but the disk does not give it. Nothing has been changed.") +
            "\n\n" + CorvaSim::Unread,
        {.pos = {26, -94}, .size = {430, 140}, .font = 16, .color = Muted});
    MainBtn(card, "TRY AGAIN", {0, 126}, {420, 62}, 20, [this] {
        save = CorvaSim::Peek();
        Build();
    });
    Btn(card, "FOUND A NEW PO", AtBottom({0, 46}, {420, 52}, 17, CardC),
        [this] { ShowFounding(true); });
}

void CorvaMenu::Links() {
    constexpr float First = 150, Step = 250, Below = 36, Above = 156;
    IconBtn("Settings", "Corva/UI/ic_settings", {First}, [this] {
        settingsOpen = true;
        Build();
    });
    if (!Device::Now().phone) IconBtn("QUIT", "Corva/UI/ic_getout", {First + Step}, Device::Quit);
    if (waiting)
        IconBtn(TX::F("Back to {0}", waiting->companyName), BackIcon,
            {First + Step / 2, Below, 240 + Step}, [this] { Change(); })
            .Owner()
            .name = "Btn_Waiting";

    const float row = waiting ? Above : Below;  // above, they would hide the bus
    IconBtn("More Games", "Corva/UI/ic_games", {First, row}, ShowMoreGames);
    const std::string channel = Resources::Setting("VideoChannel");
    if (!channel.empty())
        IconBtn("YouTube", "Corva/UI/ic_youtube", {First + Step, row},
            [channel] { Device::OpenWebPage(channel); });
}

// As a new company paints them, as long as there is none.
void CorvaMenu::DressBus() {
    if (bus) CorvaLivery::Apply(*bus, save.value_or(CorvaSave()), BusState());
}

// In the city where the company is or would be founded, with the letters that its picker shows.
void CorvaMenu::NumberBus() {
    const HomeBaseDef* home = save && !newMode ? data->Home(save->homeBase) : HomeBase();
    if (auto* lettering = bus ? bus->Get<BusLettering>() : nullptr)
        lettering->WriteNumber(CorvaSim::PlateFrom(home, 0));
}

void CorvaMenu::Continue() {
    // It is still set if the game ended between founding a company and its scene.
    Preferences::SetInt("corva_new", 0);
    Go();
}

void CorvaMenu::Go() {
    SceneLoading::Load(garageScene);
}

Box& CorvaMenu::Card(float height) {
    Box& card = root->Add({.name = "Card",
        .anchor = {1, 0.5f},
        .pos = {-40, 0},
        .size = {480, height},
        .color = Colour{0.043f, 0.086f, 0.19f, 0.95f},
        .corner = Corner});
    card.Add({.name = "Gold",
        .pos = {Corner, 0},
        .size = {480 - 2 * Corner, 5},
        .color = Gold,
        .corner = 2});
    return card;
}

Box& CorvaMenu::Question(std::string text) {
    Box& shade = root->Add({.name = "Confirm", .color = Colour{0, 0, 0, 0.6f}});
    shade.Fill();
    confirm = shade.Owner();
    Box& box = shade.Add({.name = "Question",
        .anchor = {0.5f, 0.5f},
        .size = {560, 220},
        .color = Navy.WithAlpha(1),
        .corner = 14});
    Txt(box, std::move(text),
        {.pos = {20, -20}, .size = {520, 110}, .font = 18, .align = Align::Centre});
    return box;
}

ButtonStyle CorvaMenu::AtBottom(float2 pos, float2 size, int font, Colour color) {
    return {.anchor = {0.5f, 0},
        .pos = pos,
        .size = size,
        .font = font,
        .color = color,
        .translate = true};
}

Text& CorvaMenu::Txt(Box& parent, std::string text, TextStyle style) {
    style.bestFitFrom = 10;
    Text& added = AddText(parent, std::move(text), style);
    added.Owner().Add<NoLocalize>();
    CorvaFont::Apply(added);
    return added;
}

Button& CorvaMenu::Btn(
    Box& parent, std::string label, ButtonStyle style, std::function<void()> action) {
    Button& button = PlainBtn(parent, std::move(label), style, std::move(action));
    button.Owner().Add<ButtonScale>();
    return button;
}

void CorvaMenu::MainBtn(
    Box& card, std::string label, float2 pos, float2 size, int font, std::function<void()> action) {
    PlainBtn(card, std::move(label), AtBottom(pos, size, font, Gold), std::move(action))
        .Owner()
        .Add<UIPulse>();
}

Button& CorvaMenu::PlainBtn(
    Box& parent, std::string label, ButtonStyle style, std::function<void()> action) {
    style.corner = 12;
    if (style.color == Gold) style.textColor = Navy.WithAlpha(1);
    const bool leaves = label == "X" || label == "CANCEL" || label == "CLOSE";
    Button& button = AddButton(parent, std::move(label), style, std::move(action));
    button.onEnter = style.color == Gold;
    button.onEscape = leaves;
    Text& text = *button.Owner().Below<Text>();
    text.Owner().Add<NoLocalize>();
    CorvaFont::Apply(text);
    return button;
}

Button& CorvaMenu::IconBtn(
    std::string label, const char* icon, const IconPlace& place, std::function<void()> action) {
    constexpr float LabelFrom = 54;
    Button& button = Btn(*root, std::move(label),
        {.anchor = {0, 0},
            .pos = {place.x, place.y},
            .size = {place.width, 50},
            .font = 17,
            .color = CardC,
            .translate = true},
        std::move(action));
    Box& box = *button.Component::Get<Box>();
    box.Owner().Below<Text>()->Component::Get<Box>()->SetOffsets({LabelFrom, 4}, {-10, -4});
    AddImage(box, {Texture::Packaged(icon)},
        {.name = "Icon", .anchor = {0, 0.5f}, .pos = {16, 0}, .size = {30, 30}})
        .takesTouches = false;
    return button;
}
