#include "bus_company/garage/showroom/PartPanel.h"

#include "app/analytics/GameAnalytics.h"
#include "bus_company/bodywork/CorvaUnderglowNight.h"
#include "bus_company/bodywork/TruckLED.h"
#include "bus_company/look/Words.h"
#include "engine/base/TX.h"
#include "vehicles/parts/VehicleKeys.h"

namespace {

constexpr float ExtrasHeight = 84;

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

VehicleMod* PartPanel::Mods() const {
    Object* bus = garage->Shown();
    return bus ? bus->Below<VehicleMod>(Find::All) : nullptr;
}

Rupiah PartPanel::Price() const {
    constexpr Rupiah Usual = 1'000'000;
    return PriceOf(part.c_str(), Usual);
}

int PartPanel::Fitted() const {
    return VehicleKeys::Fitted(part, sim->BusVid(Bus()));
}

void PartPanel::Choose(std::string key) {
    Tap();
    Leave();
    part = std::move(key);
    Enter();
    Redraw();
}

void PartPanel::Enter() {
    garage->Preview(Bus());
    if (VehicleMod* mods = Mods()) mods->LoadVariants();
    tried = Fitted();
}

void PartPanel::Leave() {
    if (VehicleMod* mods = Mods()) mods->LoadVariants();
}

void PartPanel::Fill(Box& panel) {
    List(panel, Extras(panel));
    if (tried > 0 && tried == Fitted()) return RemoveButton(panel);
    PayButtons(panel, Price(), [this] { return Wanted(); });
    AllowPaying(tried > 0);
}

void PartPanel::List(Box& panel, float fromTop) {
    constexpr int Columns = 2;
    constexpr float2 Cell{198, 46};
    VehicleMod* mods = Mods();
    if (!mods) return;
    ScrollView& list = Scroll(
        Area(panel, "Variants", {{0, 0}, {1, 1}, {10, 132}, {-10, -fromTop - 6}}));
    Box* row = nullptr;
    int shown = 0;
    const int fitted = Fitted();
    for (const int variant : mods->Variants(part)) {
        if (variant == 0) continue;
        if (shown % Columns == 0) row = &AddRow(list, Cell.y, {.name = "Variants"});
        Btn(*row, PartName(*sim, part, variant),
            {.name = part + "_" + Digits(variant),
                .pivot = float2(0, 1),
                .pos = {float(shown % Columns) * (Cell.x + 6), 0},
                .size = Cell,
                .font = 14,
                .color = variant == tried    ? Gold
                         : variant == fitted ? Green
                                             : CardC},
            [this, variant] {
                Tap();
                tried = variant;
                Mods()->PreviewVariant(part, variant);
                garage->Preview(Bus());
                Redraw();
            });
        ++shown;
    }
}

void PartPanel::RemoveButton(Box& panel) {
    Box& place = Area(panel, "Remove", {{0, 0}, {1, 0}, {12, 12}, {-12, 62}});
    Btn(place, TX::T("REMOVE"), {.name = "RemovePart", .font = 17, .color = DarkRed},
        [this] {
            Tap();
            Mods()->RemoveVariant(part, tried);
            CorvaSim::ClearModBonusCache();
            Enter();
            Redraw();
        })
        .Component::Get<Box>()
        ->Fill();
    Box& state = Area(panel, "State", {{0, 0}, {1, 0}, {12, 70}, {-12, 120}});
    T(state, Ink(GoodInk, TX::T("IN USE")), {}, {.font = 16, .align = Align::Centre, .bold = true});
}

GaragePanel::Purchase PartPanel::Wanted() const {
    const Rupiah price = Price();
    const auto install = [self = Ref(this), uid = Bus().uid, part = part, variant = tried, price](
                             const char* how) {
        CorvaSim& sim = *CorvaSim::I;
        const BusState* bus = sim.Bus(uid);
        if (!bus) return false;
        VehicleKeys::Fit(part, variant, sim.BusVid(*bus));
        CorvaSim::ClearModBonusCache();
        GameAnalytics::ItemUnlock("modification", part + "_" + Digits(variant), how, price);
        return true;
    };
    return {"corva_modification", part, price, install};
}

float StroboPanel::Extras(Box& panel) {
    const auto device = [this](const char* label, const char* key) {
        return Option{TX::T(label), part == key, [this, key] { Choose(key); }};
    };
    // TX
    Options(panel, TX::T("Choose device"),
        {device("RGB windshield strobe", TruckLED::GlassKey),
            device("Front LED board", TruckLED::FrontKey)});
    return ExtrasHeight;
}

float UnderglowPanel::Extras(Box& panel) {
    // TX
    static const char* const Names[] = {"Steady", "Blink", "Smooth", "RGB"};
    std::vector<Option> modes;
    for (int mode = 0; mode < CorvaUnderglowNight::Modes; ++mode)
        modes.push_back(
            {TX::T(Names[mode]), Bus().underglowMode == mode, [this, mode] { SetMode(mode); }});
    Options(panel, TX::T("Light mode"), std::move(modes));
    return ExtrasHeight;
}

void UnderglowPanel::SetMode(int mode) {
    Tap();
    BusState& bus = *sim->Bus(Bus().uid);
    if (std::exchange(bus.underglowMode, mode) != mode) sim->Save();
    garage->Preview(bus);
    Redraw();
}
