#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/screens/Panels.h"

using namespace wash;

WashPanel& AddLostRecordPanel(Box& screen, const Object& business) {
    constexpr float Width = 620;
    auto& save = *business.Get<CarWashSaveManager>();
    WashPanel& panel = AddPanel(screen, "YOUR BUSINESS", "ic_bill", {Width, 80 + 200});
    T(*panel.body, "Your car wash could not be read. A copy is kept.",
        {.pos = {30, -6}, .size = {Width - 60, 80}, .font = 24, .align = Align::Centre});
    Btn(*panel.body, "START AFRESH",
        {.pos = {Width / 2, -134},
            .size = {Width - 60, 58},
            .font = 24,
            .color = Sponge,
            .textColor = Ink},
        [&panel] { panel.Close(); })
        .onEnter = true;
    panel.onClose = [&save] { save.Told(); };
    return panel;
}
