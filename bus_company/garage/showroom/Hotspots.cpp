/*
 * Keeps a round button on the screen for each given point in the world. Show throws the old
 * buttons away and builds new ones; OnLate then projects the points through the main camera,
 * pushes apart places that come too close, and moves the buttons there. The lists spots and
 * buttons run in the same order, and OnLate pairs them by index.
 */
#include "bus_company/garage/showroom/Hotspots.h"

#include "engine/drawing/Camera.h"

#include <algorithm>

namespace {

constexpr float Round = 38;

// From some sides two parts lie behind each other, but their buttons must not.
void MakeRoom(std::vector<float2>& places) {
    // Pushing one pair apart can press another together, so the pass is repeated. After four
    // rounds a crowded group may still be closer than Apart.
    constexpr int Rounds = 4;
    constexpr float Apart = Round + 8;
    for (int round = 0; round < Rounds; round++) {
        for (size_t i = 0; i < places.size(); i++) {
            for (size_t j = i + 1; j < places.size(); j++) {
                const float2 between = places[j] - places[i];
                const float distance = glm::length(between);
                if (distance >= Apart) continue;
                // Places within one unit of each other give no dependable direction, so they part
                // vertically; this also avoids a division by zero.
                const float2 way = distance > 1 ? between / distance : float2(0, 1);
                // Each place takes half of what is missing: at a distance of 30, with Apart at 46,
                // both move by 8.
                places[i] -= way * ((Apart - distance) / 2);
                places[j] += way * ((Apart - distance) / 2);
            }
        }
    }
}

}  // namespace

void Hotspots::Show(std::vector<Spot> newSpots, const std::string& chosen) {
    if (!area) {
        area = Area(*Component::Get<Box>(), "Hotspots", {});
        area->Owner().SetIndex(0);  // below the panels
    }
    Clear(*area);
    buttons.clear();
    spots = std::move(newSpots);
    // The chosen one comes last: no other lies on its words.
    std::ranges::stable_partition(
        spots, [&chosen](const Spot& spot) { return spot.part != chosen; });
    for (const Spot& spot : spots) {
        const bool open = spot.part == chosen;
        Box& anchor = area->Add({.name = "Spot", .anchor = {0, 0}, .size = {0, 0}});
        Button& button = Btn(anchor, "",
            {.name = "Hotspot_" + spot.part,
                .anchor = {0.5f, 0.5f},
                .size = float2(Round),
                .color = open          ? White
                         : spot.fitted ? Green
                                       : Gold,
                .corner = Round / 2},
            [this, part = spot.part] {
                if (onPress) onPress(part);
            });
        AddImage(*button.Component::Get<Box>(), {Texture::Packaged("Corva/UI/mod_" + spot.part)},
            {.anchor = {0.5f, 0.5f}, .pivot = float2(0.5f), .size = float2(24), .color = Navy})
            .takesTouches = false;
        if (open) {
            Box& label = Plain(anchor, {.anchor = {0.5f, 0.5f},
                                           .pivot = float2(0.5f, 1),
                                           .pos = {0, -Round / 2 - 5},
                                           .size = {150, 26},
                                           .color = Navy.WithAlpha(0.85f),
                                           .corner = 8});
            T(label, spot.label, {}, {.font = 14, .align = Align::Centre, .bestFitFrom = 9});
        }
        buttons.push_back(anchor);
    }
    // Puts the new buttons in their places at once, without waiting for the next frame.
    OnLate(0);
}

void Hotspots::OnLate(float) {
    const Camera* camera = Camera::Main();
    if (!camera || spots.empty() || !buttons.front()) return;
    const Canvas& canvas = *area->GetCanvas();
    std::vector<float2> places;
    for (size_t i = 0; i < spots.size(); i++) {
        const float3 seen = camera->ToScreen(spots[i].place);
        // A point behind the camera has no true place on the screen, so its button is hidden. Its
        // place is still added to the list, which keeps the indexes matched.
        buttons[i]->Owner().SetActive(seen.z > 0);
        places.push_back(canvas.ToCanvas(float2(seen)));
    }
    MakeRoom(places);
    for (size_t i = 0; i < spots.size(); i++)
        buttons[i]->SetPos(places[i]);
}
