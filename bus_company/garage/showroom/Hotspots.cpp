#include "bus_company/garage/showroom/Hotspots.h"

#include "engine/drawing/Camera.h"

void Hotspots::Show(std::vector<Spot> newSpots, const std::string& chosen) {
    constexpr float Round = 38;
    if (!area) {
        area = Area(*Component::Get<Box>(), "Hotspots", {});
        area->Owner().SetIndex(0);  // below the panels
    }
    Clear(*area);
    buttons.clear();
    spots = std::move(newSpots);
    for (const Spot& spot : spots) {
        const bool open = spot.part == chosen;
        Box& anchor = area->Add({.name = "Spot", .anchor = {0, 0}, .size = {0, 0}});
        Button& button = Btn(anchor, spot.fitted ? "" : "+",
            {.name = "Hotspot_" + spot.part,
                .anchor = {0.5f, 0.5f},
                .size = float2(Round),
                .font = 26,
                .color = open ? White : Gold,
                .corner = Round / 2},
            [this, part = spot.part] {
                if (onPress) onPress(part);
            });
        if (spot.fitted)
            Plain(*button.Component::Get<Box>(), {.anchor = {0.5f, 0.5f},
                                                     .pivot = float2(0.5f),
                                                     .size = float2(14),
                                                     .color = Navy,
                                                     .corner = 7});
        Box& label = Plain(anchor, {.anchor = {0.5f, 0.5f},
                                       .pivot = float2(0.5f, 1),
                                       .pos = {0, -Round / 2 - 4},
                                       .size = {150, 24},
                                       .color = Navy.WithAlpha(0.8f),
                                       .corner = 8});
        T(label, spot.label, {}, {.font = 13, .align = Align::Centre, .bestFitFrom = 9});
        buttons.push_back(anchor);
    }
    for (size_t i = 0; i < spots.size(); i++)
        Place(i);
}

void Hotspots::OnLate(float) {
    for (size_t i = 0; i < spots.size(); i++)
        Place(i);
}

void Hotspots::Place(size_t i) {
    const Camera* camera = Camera::Main();
    Box* button = buttons[i].Get();
    if (!camera || !button) return;
    const float3 seen = camera->ToScreen(spots[i].place);
    button->Owner().SetActive(seen.z > 0);
    button->SetPos(button->GetCanvas()->ToCanvas(float2(seen)));
}
