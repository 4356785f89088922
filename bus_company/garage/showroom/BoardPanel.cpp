/*
 * Draws the two buttons that show or hide the current bus's route board, and carries a press
 * through to the bus state, the save, the preview and a redraw, in that order.
 */
#include "bus_company/garage/showroom/BoardPanel.h"

#include "bus_company/look/Words.h"
#include "engine/base/TX.h"

void BoardPanel::Fill(Box& panel) {
    Wide(panel,
        TX::T("Origin and destination board behind the windshield.") + " " +
            TX::T("Free, changes right away."),
        {16, 16, 2, 40}, {.font = 13, .color = Muted, .bestFitFrom = 9});
    const bool hidden = Bus().hideBoard;
    // The loop value is the state a button sets: false puts SHOW in the left half, true HIDE in
    // the right. The one equal to hidden is gold.
    for (const bool hide : {false, true}) {
        Box& place = Area(panel, "Choice",
            {{hide ? 0.5f : 0, 1}, {hide ? 1 : 0.5f, 1}, {hide ? 6.0f : 12.0f, -104},
                {hide ? -12.0f : -6.0f, -52}});
        Btn(place, TX::T(hide ? "HIDE" : "SHOW"),
            {.name = hide ? "HideBoard" : "ShowBoard",
                .font = 17,
                .color = hide == hidden ? Gold : CardHi},
            [this, hide] { Hide(hide); })
            .Component::Get<Box>()
            ->Fill();
    }
    Wide(panel, Ink(GoodInk, TX::T(hidden ? "Route board hidden" : "Route board shown")),
        {16, 16, 116, 26}, {.font = 14, .bold = true});
}

void BoardPanel::Hide(bool hide) {
    Tap();
    BusState& bus = *sim->Bus(Bus().uid);
    // exchange stores the new value and returns the old one, so pressing the button already in
    // force ends here without a save.
    if (std::exchange(bus.hideBoard, hide) == hide) return;
    sim->Save();
    garage->Preview(bus);
    Redraw();
}
