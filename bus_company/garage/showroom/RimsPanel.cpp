#include "bus_company/garage/showroom/RimsPanel.h"

#include "app/analytics/GameAnalytics.h"
#include "engine/base/TX.h"
#include "vehicles/parts/VehicleKeys.h"
#include "vehicles/parts/VehicleMod.h"

namespace {

constexpr const char* Steel = "#7C7C7C";  // as they are made

}  // namespace

std::string RimsPanel::Saved() const {
    return Preferences::GetText(VehicleKeys::RimsColor(sim->BusVid(Bus())), Steel);
}

VehicleMod* RimsPanel::Mods() const {
    const Object* bus = garage->Shown();
    return bus ? bus->Below<VehicleMod>(Find::All) : nullptr;
}

void RimsPanel::Enter() {
    garage->Preview(Bus());
    chosen = Saved();
    Leave();
}

void RimsPanel::Leave() {
    if (VehicleMod* mods = Mods()) mods->LoadRimsColor();
}

void RimsPanel::TryOn(Colour colour) {
    chosen = VehicleMod::Written(colour);
    if (VehicleMod* mods = Mods()) mods->SetRimsColor(colour, false);
}

void RimsPanel::Fill(Box& panel) {
    constexpr float Width = 404, Height = 226;
    Wide(panel, TX::T("Choose any color for the wheels of this bus."), {16, 16, 2, 36},
        {.font = 12, .color = Muted, .bestFitFrom = 8});
    picker = AddColourPicker(panel,
        {.name = "RimsPicker", .pos = {16, -44}, .size = {Width, Height}},
        ReadColour(chosen).value_or(*ReadColour(Steel)), [this](Colour colour) {
            TryOn(colour);
            AllowPaying(chosen != Saved());
        });
    Btn(panel, TX::T("STANDARD"),
        {.name = "Standard",
            .anchor = {1, 1},
            .pos = {-78, -44 - Height - 32},
            .size = {132, 40},
            .font = 14,
            .color = CardHi},
        [this] {
            Tap();
            Preferences::Delete(VehicleKeys::RimsColor(sim->BusVid(Bus())));
            Preferences::Save();
            Enter();
            Redraw();
        });
    PayButtons(panel, sim->D->garageMods.rimsPaintPrice, [this] { return Wanted(); });
    AllowPaying(chosen != Saved());
}

GaragePanel::Purchase RimsPanel::Wanted() const {
    const Rupiah price = sim->D->garageMods.rimsPaintPrice;
    const auto install = [uid = Bus().uid, chosen = chosen, price](const char* how) {
        const CorvaSim& sim = *CorvaSim::I;
        const BusState* bus = sim.Bus(uid);
        if (!bus) return false;
        Preferences::SetText(VehicleKeys::RimsColor(sim.BusVid(*bus)), chosen);
        Preferences::Save();
        GameAnalytics::ItemUnlock("rims_color", chosen, how, price);
        return true;
    };
    return {"rims_color", "rims", price, install};
}
