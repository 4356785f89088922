/*
 * Lets the player try liveries on the displayed bus and get one for that bus or the whole fleet by
 * watching an ad. A tap on a scope or swatch changes only wholeFleet and chosen, previews the
 * result and redraws; the saved liveries change when the install function of the purchase runs.
 * Swatches show a flat painting until LiveryPhotos reports a photograph, which then takes its
 * place.
 */
#include "bus_company/garage/showroom/LiveryPanel.h"

#include "app/analytics/GameAnalytics.h"
#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/garage/showroom/FontChoice.h"
#include "engine/base/TX.h"

namespace {

// What there is to see until a photograph has been taken: the flat picture, drawn once.
Ref<Texture> Painting(int livery) {
    constexpr int Side = 256;
    const std::string name = "CorvaLiveryThumb/" + CorvaLivery::Schemes[livery].name;
    if (const Ref<Texture> known = Texture::Named(name)) return known;
    return Texture::Make(CorvaLivery::Draw(CorvaLivery::Schemes[livery].name, Side),
        {.name = name, .mipmaps = true});
}

}  // namespace

void LiveryPanel::Enter() {
    chosen = Worn();
    TryOn(chosen);
    TakePhotos();
}

// Of this kind of bus.
void LiveryPanel::TakePhotos() {
    const std::string model = "Corva/Buses/" + sim->Spec(Bus()).id;
    // Photographs belong to a model, not to one bus, so another bus of the same model goes on
    // using them. A different model gets a new component.
    if (photos && photos->model == model) return;
    if (photos) Owner().Remove(*photos);
    photos = Owner().Add<LiveryPhotos>();
    photos->model = model;
    newPhotos = photos->OnTaken.Listen([this](int livery) { ShowPicture(livery); });
}

void LiveryPanel::ShowPicture(int livery) {
    const auto shown = pictures.find(livery);
    // A photograph can be ready when its swatch has not been drawn or its image is already gone;
    // then there is nothing to update.
    if (shown == pictures.end() || !shown->second) return;
    if (const Ref<Texture> photo = photos ? photos->Of(livery) : nullptr)
        return shown->second->SetSprite({photo});
    // The upper half of the picture is the right flank.
    const Ref<Texture> painting = Painting(livery);
    const int width = painting->Width(), height = painting->Height() / 2;
    // Of that half the part next to the middle is used: in a picture 256 high, height is 128, and
    // the area starts at 128 and is 96 high.
    shown->second->SetSprite({.texture = painting, .area = {0, height, width, height * 3 / 4}});
}

int LiveryPanel::Worn() const {
    // FollowFleet is a marker and not a livery to draw, so it is resolved here to what the fleet
    // wears.
    const bool asFleet = wholeFleet || Bus().livery == CorvaLivery::FollowFleet;
    return asFleet ? sim->S.fleetLivery : Bus().livery;
}

void LiveryPanel::TryOn(int livery) {
    // The preview works on a copy, so the owned bus keeps its livery while another is tried on.
    BusState dressed = Bus();
    dressed.livery = livery;
    garage->Preview(dressed);
}

void LiveryPanel::Fill(Box& panel) {
    Scopes(panel);
    Grid(panel);
    NameFont(panel);
    ApplyButton(panel);
}

void LiveryPanel::Scopes(Box& panel) {
    const auto scope = [&](bool fleet, std::string label, float from) {
        Box& half = Area(panel, "Scope",
            {{from, 1}, {from + 0.5f, 1}, {fleet ? 12.0f : 4.0f, -48},
                {fleet ? -4.0f : -12.0f, -6}});
        Button& button = Btn(half, std::move(label),
            {.name = fleet ? "WholeFleet" : "ThisBus",
                .font = 15,
                .color = fleet == wholeFleet ? Gold : CardHi},
            [this, fleet] {
                Tap();
                wholeFleet = fleet;
                // The choice starts again from what is worn in the new scope, so a livery tried on
                // in the other one is dropped.
                chosen = Worn();
                TryOn(chosen);
                Redraw();
            });
        button.Component::Get<Box>()->Fill();
    };
    scope(true, TX::T("Whole fleet"), 0);
    scope(false, TX::T("This bus") + " (" + Bus().plate + ")", 0.5f);
}

void LiveryPanel::Grid(Box& panel) {
    constexpr int Columns = 3;
    constexpr float2 Cell{132, 52};
    ScrollView& list = Scroll(Area(panel, "Liveries", {{0, 0}, {1, 1}, {10, 120}, {-10, -56}}));
    Box* row = nullptr;
    for (int livery = CorvaLivery::Default; livery < CorvaLivery::Count(); ++livery) {
        // Cells are counted from Default, which takes the first: the third livery after it gives 3
        // % 3 = 0 and opens the second row.
        const int column = (livery - CorvaLivery::Default) % Columns;
        if (column == 0) row = &AddRow(list, Cell.y, {.name = "Liveries"});
        Swatch(*row, livery, {float(column) * (Cell.x + 4), 0});
    }
}

void LiveryPanel::Swatch(Box& row, int livery, float2 place) {
    const bool plain = livery == CorvaLivery::Default;
    Button& button = Btn(row, plain ? TX::T("Bus default") : "",
        {.name = "Livery_" + Digits(livery),
            .pivot = float2(0, 1),
            .pos = place,
            .size = {132, 52},
            .font = 13,
            .color = livery == chosen   ? Gold
                     : livery == Worn() ? Green
                                        : CardC},
        [this, livery] {
            Tap();
            chosen = livery;
            TryOn(livery);
            Redraw();
        });
    // The default has words instead of a picture. It stays out of pictures, so Painting is not
    // asked to look it up in Schemes.
    if (plain) return;
    Image& image = AddImage(*button.Component::Get<Box>(), {},
        {.name = "Img", .anchor = {0, 0}, .anchorTo = float2(1, 1), .size = {-8, -8}});
    image.takesTouches = false;
    // Must be entered before ShowPicture, which finds the image through this map. After a redraw
    // the new image replaces the old entry.
    pictures[livery] = image;
    ShowPicture(livery);
}

// Free, and at once on all buses.
void LiveryPanel::NameFont(Box& panel) {
    Box& place = Area(panel, "NameFont", {{0, 0}, {1, 0}, {12, 72}, {-12, 114}});
    AddFontChoice(
        place, sim->S.nameFont, TX::T("Name font") + ": ", White, [this](const std::string& font) {
            sim->S.nameFont = font;
            sim->Save();
            TryOn(chosen);
            Redraw();
        });
}

void LiveryPanel::ApplyButton(Box& panel) {
    const bool worn = chosen == Worn();
    Box& place = Area(panel, "Apply", {{0, 0}, {1, 0}, {12, 12}, {-12, 64}});
    Button& button = Btn(place, TX::T(worn ? "IN USE" : "APPLY - WATCH AD"),
        {.name = "ApplyLivery", .font = 18, .color = worn ? CardC : AdGreen}, [this] {
            Tap();
            Get<BuyPopup>()->WatchAd(Chosen());
        });
    button.Component::Get<Box>()->Fill();
    button.tints.disabled = White;  // darker it would vanish in the panel
    button.interactable = !worn;
}

Purchase LiveryPanel::Chosen() const {
    // Livery, scope and bus number are captured by value at the tap, so later changes in the panel
    // do not alter what is installed. The bus is looked up again by uid because its state may have
    // moved or gone by then.
    const auto install = [livery = chosen, fleet = wholeFleet, uid = Bus().uid](Purchase::Paid) {
        CorvaSim& sim = *CorvaSim::I;
        if (fleet) {
            sim.S.fleetLivery = livery;
            // Liveries chosen for single buses are given up here, so the whole fleet follows
            // fleetLivery from now on.
            for (BusState& each : sim.S.buses)
                each.livery = CorvaLivery::FollowFleet;
        } else if (BusState* dressed = sim.Bus(uid)) {
            dressed->livery = livery;
        }
        sim.OnToast(TX::T(fleet ? "Fleet livery applied to all buses" : "Livery applied"));
        sim.Save();
        GameAnalytics::ItemUnlock("corva", "livery", "ad", 0);
        return true;
    };
    return {.placement = "corva_livery", .install = install};
}
