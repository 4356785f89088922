#include "bus_company/garage/showroom/GarageScreen.h"

#include "app/analytics/GameAnalytics.h"
#include "app/fit/SafeAreaFit.h"
#include "app/sound/SoundManager.h"
#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/look/CorvaFont.h"
#include "engine/base/TX.h"

namespace {

constexpr float TopBar = 66, NavBar = 82, PanelWidth = 436;

// Small pictures of all liveries, drawn once.
Ref<Texture> Thumbnail(int livery) {
    constexpr int Side = 256;
    const std::string name = "CorvaLiveryThumb/" + CorvaLivery::Schemes[livery].name;
    if (const Ref<Texture> known = Texture::Named(name)) return known;
    return Texture::Make(CorvaLivery::Draw(CorvaLivery::Schemes[livery].name, Side),
        {.name = name, .mipmaps = true});
}

}  // namespace

void GarageScreen::OnStart() {
    garage = FindOne<CorvaGarasi>();
    sim = CorvaSim::I;
    Box& safe = Area(*Get<Box>(), "Safe", {});
    safe.Owner().Add<SafeAreaFit>();
    content = Area(safe, "Garage", {{0, 0}, {1, 1}, {16, NavBar + 14}, {-16, -TopBar - 14}});
    Owner().GetOrAdd<CorvaFontScaler>();
    busChanges = garage->OnBusChanged.Listen([this] {
        chosen = Worn();
        Redraw();
    });
    chosen = Worn();
    Redraw();
}

int GarageScreen::Worn() const {
    const BusState* bus = garage->Bus();
    return wholeFleet || !bus ? sim->S.fleetLivery : CorvaLivery::Effective(sim->S, *bus);
}

void GarageScreen::Redraw() {
    const float scrolled = liveries ? liveries->content->Pos().y : 0;
    Clear(*content);
    if (!garage->Bus()) return;
    BusBar();
    LiveryPanel();
    Canvas::UpdateAll();
    liveries->content->SetPos({liveries->content->Pos().x, scrolled});
}

void GarageScreen::BusBar() {
    Btn(*content, TX::T("BACK TO POOL"),
        {.name = "Back", .pos = {112, -26}, .size = {224, 52}, .font = 16, .color = CardC}, [] {
            SoundManager::playClick();
            CorvaGarasi::Close();
        });
    Box& bar = content->Add({.name = "Bus",
        .anchor = {0.5f, 1},
        .pivot = float2(0.5f, 1),
        .pos = {-100, 0},
        .size = {500, 52},
        .color = Navy.WithAlpha(0.88f),
        .corner = Corner});
    T(bar, sim->BusName(*garage->Bus()), {{0, 0}, {1, 1}, {60, 0}, {-60, 0}},
        {.font = 18, .align = Align::Centre, .bestFitFrom = 10});
    for (const int direction : {-1, 1})
        Btn(bar, direction < 0 ? "<" : ">",
            {.anchor = {direction < 0 ? 0.0f : 1.0f, 0.5f},
                .pos = {-30.0f * float(direction), 0},
                .size = {48, 42},
                .font = 20,
                .color = CardHi},
            [this, direction] {
                SoundManager::playClick();
                garage->Step(direction);
            });
}

void GarageScreen::LiveryPanel() {
    Box& panel = Card(*content, {{1, 0}, {1, 1}, {-PanelWidth, 0}, {0, 0}}, Navy.WithAlpha(0.9f));
    panel.Owner().name = "LiveryPO";
    Wide(panel, TX::T("PO LIVERY"), {16, 16, 8, 28}, {.font = 18, .color = Gold});
    Scopes(panel);
    Grid(panel);
    ApplyButton(panel);
}

void GarageScreen::Scopes(Box& panel) {
    const auto scope = [&](bool fleet, std::string label, float from) {
        Box& half = Area(panel, "Scope",
            {{from, 1}, {from + 0.5f, 1}, {fleet ? 12.0f : 4.0f, -84},
                {fleet ? -4.0f : -12.0f, -42}});
        Button& button = Btn(half, std::move(label),
            {.name = fleet ? "WholeFleet" : "ThisBus",
                .font = 15,
                .color = fleet == wholeFleet ? Gold : CardHi},
            [this, fleet] {
                SoundManager::playClick();
                wholeFleet = fleet;
                chosen = Worn();
                garage->Preview(chosen);
                Redraw();
            });
        button.Component::Get<Box>()->Fill();
    };
    scope(true, TX::T("Whole fleet"), 0);
    scope(false, TX::T("This bus") + " (" + garage->Bus()->plate + ")", 0.5f);
}

void GarageScreen::Grid(Box& panel) {
    constexpr int Columns = 3;
    constexpr float2 Cell{132, 52};
    ScrollView& list = Scroll(Area(panel, "Liveries", {{0, 0}, {1, 1}, {10, 76}, {-10, -92}}));
    liveries = list;
    Box* row = nullptr;
    for (int livery = 0; livery < CorvaLivery::Count(); ++livery) {
        if (livery % Columns == 0) row = &AddRow(list, Cell.y, {.name = "Liveries"});
        Swatch(*row, livery, {float(livery % Columns) * (Cell.x + 4), 0});
    }
}

void GarageScreen::Swatch(Box& row, int livery, float2 place) {
    const int worn = Worn();
    const auto same = [&](int other) {
        return livery == (other == CorvaLivery::Default ? CorvaLivery::DefaultLivery : other);
    };
    Button& button = Btn(row, "",
        {.name = "Livery_" + Digits(livery),
            .pivot = float2(0, 1),
            .pos = place,
            .size = {132, 52},
            .color = same(chosen) ? Gold
                     : same(worn) ? Green
                                  : CardC},
        [this, livery] {
            SoundManager::playClick();
            chosen = livery;
            garage->Preview(livery);
            Redraw();
        });
    // The upper half of the picture is the right flank.
    const Ref<Texture> picture = Thumbnail(livery);
    const int width = picture->Width(), height = picture->Height() / 2;
    Image& image = AddImage(*button.Component::Get<Box>(),
        {.texture = picture, .area = {0, height, width, height * 3 / 4}},
        {.name = "Img", .anchor = {0, 0}, .anchorTo = float2(1, 1), .size = {-8, -8}});
    image.takesTouches = false;
}

void GarageScreen::ApplyButton(Box& panel) {
    const bool worn = chosen == Worn();
    Box& place = Area(panel, "Apply", {{0, 0}, {1, 0}, {12, 12}, {-12, 64}});
    Button& button = Btn(place, TX::T(worn ? "IN USE" : "APPLY - WATCH AD"),
        {.name = "ApplyLivery", .font = 18, .color = worn ? CardC : AdGreen}, [this] {
            SoundManager::playClick();
            Apply();
        });
    button.Component::Get<Box>()->Fill();
    button.interactable = !worn;
}

// What was chosen when the advert was asked for, whatever is tried on meanwhile.
void GarageScreen::Apply() {
    if (!CorvaGarasi::Advert) return;
    const BusState* bus = garage->Bus();
    CorvaGarasi::Advert(
        "corva_livery",
        [self = Ref(this), livery = chosen, fleet = wholeFleet, uid = bus ? bus->uid : -1](
            const std::string&) {
            CorvaSim& sim = *CorvaSim::I;
            if (fleet) {
                sim.S.fleetLivery = livery;
                for (BusState& each : sim.S.buses)
                    each.livery = CorvaLivery::FollowFleet;
            } else if (BusState* dressed = sim.Bus(uid)) {
                dressed->livery = livery;
            }
            sim.OnToast(TX::T(fleet ? "Fleet livery applied to all buses" : "Livery applied"));
            sim.Save();
            GameAnalytics::ItemUnlock("corva", "livery", "ad", 0);
            SoundManager::playEarnMoney();
            if (!self) return;
            self->chosen = self->Worn();
            self->garage->Preview(self->chosen);
            self->Redraw();
        },
        [](const std::string& why) {
            if (!why.empty()) CorvaSim::I->OnToast(why);
        });
}
