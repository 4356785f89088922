/*
 * Shows the variants of one part as a scrolling list of buttons, tries them on the bus and sells
 * or removes them. The PartShop knows the part, the tried variant and the bought one; the panel
 * draws from it and redraws after a change. Enter hands the shop the VehicleMod of the bus on show
 * and starts the photographs, Leave reverts what was tried and stops them. The two panels at the
 * end add a row of choices above the list.
 */
#include "bus_company/garage/showroom/PartPanel.h"

#include "bus_company/bodywork/CorvaUnderglowNight.h"
#include "bus_company/bodywork/TruckLED.h"
#include "bus_company/garage/showroom/BusPartPhotos.h"
#include "bus_company/look/Words.h"
#include "engine/base/TX.h"
#include "vehicles/shops/GiveUp.h"

namespace {

struct Option {
    std::string label;
    bool chosen;
    std::function<void()> action;
};

// A title, and below it a row of buttons of which one is golden.
void Options(Box& panel, std::string title, std::vector<Option> options) {
    using Kit = OverlayKit;
    Kit::Wide(panel, std::move(title), {16, 16, 2, 22},
        {.font = 14, .color = Kit::Muted, .bold = true, .bestFitFrom = 10});
    // Each button gets an equal share of the width: with four options the second reaches from 0.25
    // to 0.5.
    const float each = 1 / float(options.size());
    for (size_t i = 0; i < options.size(); ++i) {
        Option& option = options[i];
        Box& place = Kit::Area(panel, "Option",
            {{each * float(i), 1}, {each * float(i + 1), 1}, {i == 0 ? 12.0f : 3.0f, -74},
                {i + 1 == options.size() ? -12.0f : -3.0f, -28}});
        Kit::Btn(place, std::move(option.label),
            {.name = "Option_" + Digits(i),
                .font = 15,
                .color = option.chosen ? Kit::Gold : Kit::CardHi},
            std::move(option.action))
            .Component::Get<Box>()
            ->Fill();
    }
}

}  // namespace

// Goes from the most telling name to the plainest: a colour for Underglow, then what TruckLED
// calls the variant, then the part's name with a number, and for variant 0 the bare name. Colours
// count from 1, so Underglow 3 reads Colours[2], "Green"; beyond the eight colours the later names
// apply.
std::string PartPanel::PartName(const CorvaSim& sim, const std::string& key, int variant) {
    static const char* const Colours[] = {// TX
        "Blue", "Red", "Green", "Purple", "Amber", "Cyan", "Pink", "White"};
    const ModPartDef* known = sim.D->garageMods.Part(key);
    const std::string name = TX::T(known && !known->name.empty() ? known->name : key);
    if (key == "Underglow" && variant >= 1 && variant <= std::ssize(Colours))
        return name + " " + TX::T(Colours[variant - 1]);
    const std::string own = TruckLED::VariantName(key, variant);
    return !own.empty() ? own : variant > 0 ? name + " " + Digits(variant) : name;
}

void PartPanel::OnCreate() {
    GaragePanel::OnCreate();
    shop.priceOf = [this](const std::string& part) {
        constexpr Rupiah Usual = 1'000'000;
        return PriceOf(part.c_str(), Usual);
    };
    shop.nameOf = [this](const std::string& part, int variant) {
        return PartName(*sim, part, variant);
    };
}

// Leave must come first, while the shop still has the old part: what was tried of it is reverted
// and its photographs stop. Enter then begins afresh with the new one.
void PartPanel::Choose(std::string part) {
    Tap();
    Leave();
    shop.ShowModList(std::move(part));
    Enter();
    Redraw();
}

void PartPanel::Enter() {
    garage->Preview(Bus());
    const Object* bus = garage->Shown();
    VehicleMod* mods = bus ? bus->Below<VehicleMod>(Find::All) : nullptr;
    // Without a bus on show, or a VehicleMod on it, the shop gets null and no photographs are
    // taken.
    shop.SetPlayer(mods);
    if (mods && PhotoHeight() > 0) TakePhotos(*mods);
}

void PartPanel::TakePhotos(const VehicleMod& vehicle) {
    auto& photos = Owner().GetOrAdd<BusPartPhotos>();
    // Listens before Take, so that no photograph goes by unseen; each one redraws the panel, and
    // Variant then finds it in place of the icon.
    newPhotos = photos.OnTaken.Listen([this] { Redraw(); });
    photos.Take(vehicle, shop.Part(), PhotoHeading());
}

void PartPanel::Leave() {
    shop.Revert();
    // Dropping the subscription ends the redrawing once the panel is left. Get, unlike GetOrAdd,
    // makes no component merely to stop it.
    newPhotos = {};
    if (auto* photos = Get<BusPartPhotos>()) photos->Cease();
}

std::optional<Purchase> PartPanel::Wanted() const {
    std::optional<Purchase> wanted = shop.Wanted();
    if (!wanted) return {};
    // The shop's own install function moves into the capture before the new one takes its place,
    // and is called last, once the bus is known to be still there.
    wanted->install = [uid = Bus().uid, fit = std::move(wanted->install)](Purchase::Paid how) {
        if (!CorvaSim::I->Bus(uid)) return false;  // it has been sold meanwhile
        CorvaSim::ClearModBonusCache();
        return fit(how);
    };
    return wanted;
}

// ---- What one sees ----

namespace {

constexpr int Columns = 2;
constexpr float Gap = 6, RemoveHeight = 62;

}  // namespace

float PartPanel::Height() const {
    // Rounds up to whole rows: five variants make (5 + 1) / 2 = 3. With cells 46 high, extras of
    // 84 and nothing bought, the height is 84 + 3 * 52 + 18 = 258.
    const auto rows = float((shop.ForSale().size() + Columns - 1) / Columns);
    return ExtrasHeight() + rows * (Cell().y + Gap) + 18 + (shop.Bought() ? RemoveHeight : 0);
}

void PartPanel::Fill(Box& panel) {
    Extras(panel);
    List(panel);
    if (shop.Bought()) RemoveButton(panel);
}

void PartPanel::List(Box& panel) {
    const float low = shop.Bought() ? RemoveHeight : 4;
    ScrollView& list = Scroll(
        Area(panel, "Variants", {{0, 0}, {1, 1}, {10, low}, {-10, -ExtrasHeight() - 6}}));
    Box* row = nullptr;
    int shown = 0;
    for (const int variant : shop.ForSale()) {
        if (shown % Columns == 0) row = &AddRow(list, Cell().y, {.name = "Variants"});
        Variant(*row, variant, float(shown % Columns) * (Cell().x + Gap));
        ++shown;
    }
}

void PartPanel::Variant(Box& row, int variant, float left) {
    constexpr float Words = 34;
    const std::string name = PartName(*sim, shop.Part(), variant);
    const bool hasPhoto = PhotoHeight() > 0;
    // The button carries the name itself only when no photograph shares its face. The tried
    // variant is asked for first, so it is golden even when it is also the bought one.
    Button& button = Btn(row, hasPhoto ? "" : name,
        {.name = shop.Part() + "_" + Digits(variant),
            .pivot = float2(0, 1),
            .pos = {left, 0},
            .size = Cell(),
            .font = 14,
            .color = variant == shop.Tried()    ? Gold
                     : variant == shop.Bought() ? Green
                                                : CardC},
        [this, variant] {
            Tap();
            shop.Try(variant);
            garage->Preview(Bus());
            Redraw();
        });
    Box& face = *button.Component::Get<Box>();
    if (const std::optional<Colour> colour = Swatch(variant))
        Plain(face, {.name = "Colour",
                        .anchor = {0, 0.5f},
                        .pivot = float2(0, 0.5f),
                        .pos = {10, 0},
                        .size = {16, 16},
                        .color = *colour,
                        .corner = 8});
    if (!hasPhoto) return;
    T(face, name, {{0, 0}, {1, 0}, {6, 2}, {-6, Words - 2}},
        {.font = 14,
            .color = variant == shop.Tried() ? Navy.WithAlpha(1) : White,
            .align = Align::Centre,
            .bestFitFrom = 9});
    Box& frame = Area(face, "Photo", {{0, 0}, {1, 1}, {4, Words}, {-4, -4}});
    const Ref<Texture> photo = BusPartPhotos::Of(shop.Part(), variant);
    if (!photo) {  // it is being taken
        AddImage(frame, {Texture::Packaged(std::string("Corva/UI/") + Icon())},
            {.anchor = {0.5f, 0.5f},
                .pivot = float2(0.5f),
                .size = float2(30),
                .color = White.WithAlpha(0.25f)})
            .takesTouches = false;
        return;
    }
    // Of a flat thing only the middle of its picture is worth looking at.
    const float aspect = PhotoHeight() / (Cell().x - 8);
    // The height follows the shape of the frame, but is never more than the photo has. With
    // PhotoHeight 40, a photo of 300 by 126 gives 300 * 40 / 190 = 63 rows, and the cut begins at
    // row (126 - 63) / 2 = 31.
    const int width = photo->Width(),
              height = std::min(int(float(width) * aspect), photo->Height());
    Image& image = AddImage(frame,
        {.texture = photo, .area = {0, (photo->Height() - height) / 2, width, height}},
        {.name = "Img"});
    image.takesTouches = false;
    image.Component::Get<Box>()->Fill();
}

void PartPanel::RemoveButton(Box& panel) {
    T(Area(panel, "State", {{0, 0}, {0.5f, 0}, {16, 8}, {0, 54}}), Ink(GoodInk, TX::T("IN USE")),
        {}, {.font = 16, .align = Align::Left, .bold = true});
    Box& place = Area(panel, "Remove", {{0.5f, 0}, {1, 0}, {0, 8}, {-12, 54}});
    // Has no action of its own: GiveUp::On gets what it does, together with the question whether
    // there is anything to remove.
    Button& remove = Btn(
        place, TX::T("REMOVE"), {.name = "RemovePart", .font = 16, .color = DarkRed}, {});
    remove.Component::Get<Box>()->Fill();
    GiveUp::On(remove, [this] { return shop.Bought() > 0; }, [this] {
        Tap();
        shop.Remove();
        CorvaSim::ClearModBonusCache();
        Enter();
        Redraw();
    });
}

void StroboPanel::Extras(Box& panel) {
    const auto device = [this](const char* label, const char* key) {
        return Option{TX::T(label), shop.Part() == key, [this, key] { Choose(key); }};
    };
    // TX
    Options(panel, TX::T("Choose device"),
        {device("RGB windshield strobe", TruckLED::GlassKey),
            device("Front LED board", TruckLED::FrontKey)});
}

void UnderglowPanel::Extras(Box& panel) {
    // TX
    static const char* const Names[] = {"Steady", "Blink", "Smooth", "RGB"};
    std::vector<Option> modes;
    // Names is read at each mode below CorvaUnderglowNight::Modes, so it needs at least that many
    // entries.
    for (int mode = 0; mode < CorvaUnderglowNight::Modes; ++mode)
        modes.push_back(
            {TX::T(Names[mode]), Bus().underglowMode == mode, [this, mode] { SetMode(mode); }});
    Options(panel, TX::T("Light mode"), std::move(modes));
}

std::optional<Colour> UnderglowPanel::Swatch(int variant) const {
    // A missing link, from the vehicle to the light's renderer, means that the button gets no dot
    // of colour.
    const Object* light = shop.Vehicle() ? shop.Vehicle()->Variant(shop.Part(), variant) : nullptr;
    const auto* shown = light ? light->Get<MeshRenderer>() : nullptr;
    if (!shown) return {};
    return CorvaUnderglowNight::OwnColour(*shown);
}

void UnderglowPanel::SetMode(int mode) {
    Tap();
    BusState& bus = *sim->Bus(Bus().uid);
    // The mode is written to the bus at once, without a purchase; the game is saved only if it
    // really changed.
    if (std::exchange(bus.underglowMode, mode) != mode) sim->Save();
    garage->Preview(bus);
    Redraw();
}
