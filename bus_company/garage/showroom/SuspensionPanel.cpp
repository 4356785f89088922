#include "bus_company/garage/showroom/SuspensionPanel.h"

#include "app/analytics/GameAnalytics.h"
#include "bus_company/look/Words.h"
#include "engine/base/TX.h"

namespace {

using Stance = CorvaSuspension::Stance;

struct SliderRow {
    const char* label;
    float Stance::*value;
    float most;
};
const SliderRow Rows[] = {
    // the heights first
    // TX
    {"Front height", &Stance::travelFront, CorvaSuspension::MaxTravel},
    {"Rear height", &Stance::travelRear, CorvaSuspension::MaxTravel},
    {"Front wheel width", &Stance::offsetFront, CorvaSuspension::MaxOffset},
    {"Rear wheel width", &Stance::offsetRear, CorvaSuspension::MaxOffset},
};

constexpr Rupiah UsualPrice = 3'500'000;

int Centimetres(float metres) {
    return int(std::lround(metres * 100));
}

}  // namespace

Stance SuspensionPanel::Installed() const {
    const int vehicle = sim->BusVid(Bus());
    return CorvaSuspension::Has(vehicle) ? CorvaSuspension::Read(vehicle) : Stance();
}

void SuspensionPanel::Enter() {
    stance = Installed();
    garage->Preview(Bus());
    TryOn();
}

void SuspensionPanel::Leave() {
    stance = Installed();
    TryOn();
}

void SuspensionPanel::TryOn() {
    if (Object* bus = garage->Shown()) CorvaSuspension::Set(*bus, stance);
}

void SuspensionPanel::Fill(Box& panel) {
    Wide(panel, TX::T("Lower the body and widen the wheels of this bus."), {16, 16, 2, 36},
        {.font = 12, .color = Muted, .bestFitFrom = 8});
    for (int row = 0; row < int(std::size(Rows)); ++row)
        AddSlider(panel, row);
    state = Wide(panel, "", {16, 150, 272, 40}, {.font = 13, .align = Align::Left, .bold = true});
    standard = Btn(panel, TX::T("STANDARD"),
        {.name = "Standard",
            .anchor = {1, 1},
            .pos = {-78, -292},
            .size = {132, 40},
            .font = 14,
            .color = CardHi},
        [this] {
            Tap();
            stance = {};
            for (const Ref<Slider>& slider : sliders)
                slider->SetQuiet(0);
            TryOn();
            Show();
        });
    Show();
}

void SuspensionPanel::AddSlider(Box& panel, int row) {
    const SliderRow& each = Rows[row];
    const float top = 36 + 58 * float(row);
    Wide(panel, TX::T(each.label), {16, 110, top, 24}, {.font = 15, .bold = true});
    values[row] = T(panel, "",
        {.anchor = {1, 1},
            .pos = {-16, -top},
            .size = {90, 24},
            .font = 15,
            .color = Gold,
            .align = Align::TopRight,
            .bold = true});
    Slider& slider = ::AddSlider(panel,
        {.name = "S" + Digits(row),
            .anchor = {0, 1},
            .anchorTo = float2(1, 1),
            .pivot = float2(0.5f, 1),
            .pos = {0, -top - 24},
            .size = {-36, 32},
            .color = Gold},
        0, [this, &each](float centimetres) {
            stance.*each.value = centimetres / 100;
            TryOn();
            Show();
        });
    slider.most = float(Centimetres(each.most));
    slider.wholeNumbers = true;
    slider.SetQuiet(float(Centimetres(stance.*each.value)));
    sliders[row] = slider;
}

// The sliders stay while one drags them; only what they say changes.
void SuspensionPanel::Show() {
    for (int row = 0; row < int(std::size(Rows)); ++row) {
        const int centimetres = Centimetres(stance.*Rows[row].value);
        const char* sign = centimetres == 0 ? "" : row < 2 ? "-" : "+";
        values[row]->Set(sign + Digits(centimetres) + " cm");
    }
    const bool pending = stance != Installed(), plain = stance == Stance();
    state->Set(pending ? TX::T("Preview - not installed yet")
               : plain ? TX::T("Standard")
                       : Ink(GoodInk, TX::T("IN USE")));
    standard->Owner().SetActive(!plain || pending);
    Offer();
}

std::optional<Purchase> SuspensionPanel::Wanted() const {
    if (stance == Installed()) return {};
    const auto install = [uid = Bus().uid, stance = stance](Purchase::Paid how) {
        CorvaSim& sim = *CorvaSim::I;
        const BusState* bus = sim.Bus(uid);
        if (!bus) return false;
        CorvaSuspension::Save(sim.BusVid(*bus), stance);
        sim.OnToast(TX::T("Suspension installed"));
        GameAnalytics::ItemUnlock("suspension", "custom", Method(how), 0);
        return true;
    };
    return Purchase{TX::T(Title()), "corva_suspension", PriceOf("Suspension", UsualPrice), install};
}
