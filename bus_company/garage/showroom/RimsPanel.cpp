/*
 * Sells a colour for the wheels through a RimsShop. Enter gives the shop the bus on show, the
 * picker tries colours on it, and Wanted passes on its offer under the panel's own title.
 */
#include "bus_company/garage/showroom/RimsPanel.h"

#include "engine/base/TX.h"
#include "vehicles/shops/GiveUp.h"

void RimsPanel::OnCreate() {
    GaragePanel::OnCreate();
    shop.useRimsModel = false;  // a coach's rims carry ten nuts and tons, and come in one shape
    shop.rimsColorPrice = sim->D->garageMods.rimsPaintPrice;
}

void RimsPanel::Enter() {
    garage->Preview(Bus());
    const Object* bus = garage->Shown();
    shop.SetPlayer(bus ? bus->Below<VehicleMod>(Find::All) : nullptr);
}

void RimsPanel::Fill(Box& panel) {
    constexpr float Width = 404, Height = 226;
    Wide(panel, TX::T("Choose any color for the wheels of this bus."), {16, 16, 2, 36},
        {.font = 12, .color = Muted, .bestFitFrom = 8});
    AddColourPicker(panel, {.name = "RimsPicker", .pos = {16, -44}, .size = {Width, Height}},
        shop.Color(), [this](Colour colour) {
            shop.TryColour(colour);
            // Offer instead of Redraw leaves the picker standing while a colour is still being
            // chosen.
            Offer();
        });
    Button& standard = Btn(panel, TX::T("STANDARD"),
        {.name = "Standard",
            .anchor = {1, 1},
            .pos = {-78, -44 - Height - 32},
            .size = {132, 40},
            .font = 14,
            .color = CardHi},
        {});
    GiveUp::On(standard, [this] { return shop.OwnsColour(); }, [this] {
        Tap();
        shop.ResetColour();
        // Drawn anew, the picker starts from the colour that the shop has after the reset.
        Redraw();
    });
}

std::optional<Purchase> RimsPanel::Wanted() const {
    std::optional<Purchase> wanted = shop.Wanted();
    if (!wanted) return {};
    wanted->name = TX::T(Title());
    wanted->install = [uid = Bus().uid, paint = std::move(wanted->install)](Purchase::Paid how) {
        // If the bus is gone, && stops there: paint is not called and the purchase reports false.
        return CorvaSim::I->Bus(uid) && paint(how);  // it may have been sold meanwhile
    };
    return wanted;
}
