/*
 * Shows speed, gear and engine revolutions of one vehicle on a plate at the lower edge. Add
 * creates the plate, stores the vehicle and builds the texts and the bow. From then on OnFrame
 * refreshes the texts each frame, but rebuilds the bow's mesh only when the smoothed revolutions
 * have moved enough to notice.
 */
#include "driving/delivery/screen/Dashboard.h"

#include "driving/delivery/screen/ScreenKit.h"
#include "vehicles/driving/DashTexts.h"

namespace {

constexpr float Width = 300, Height = 112;
constexpr Colour Hot = Hex(0xE5484D);

// A bow of strokes over the speed. The last ones are red.
class Bow : public LineMesh {
public:
    float share = 0;

private:
    void Build() override {
        constexpr int Strokes = 34;
        constexpr float Radius = 250, Long = 13, Reach = 31, Thick = 4.5f, Red = 0.86f;
        Clear();
        const Rect area = Component::Get<Box>()->Local();
        // The centre lies a radius below the top edge, less a gap of 6, so the middle stroke ends
        // just under that edge.
        const float2 centre{area.Centre().x, area.top - 6 - Radius};
        for (int i = 0; i < Strokes; ++i) {
            const float at = float(i) / (Strokes - 1);
            // Counted from straight up, 31 degrees to either side, which is why x takes the sine.
            // The ends lie 250 * sin(31°), about 129 units, from the middle, within the plate's
            // 150.
            const float angle = glm::radians(std::lerp(-Reach, Reach, at));
            const float2 out(std::sin(angle), std::cos(angle));
            // Stroke 21 of 0 to 33 is the first in gold (21 / 33 = 0.64) and stroke 29 the first
            // in red (0.88).
            const Colour lit = at > Red ? Hot : at > 0.62f ? Gold : Cream;
            Line(centre + out * (Radius - Long), centre + out * Radius, Thick,
                lit.WithAlpha(at <= share ? 1 : 0.16f));
        }
    }
    // Lets Dashboard call Build, which is private here.
    friend class ::Dashboard;
};

}  // namespace

Dashboard& Dashboard::Add(Box& parent, Vehicle& vehicle) {
    Box& plate = AddPlate(parent, {.name = "Dashboard",
                                      .anchor = {0.5f, 0},
                                      .pivot = float2(0.5f, 0),
                                      .pos = {0, 14},
                                      .size = {Width, Height}});
    auto& dashboard = plate.Owner().Add<Dashboard>();
    dashboard.vehicle = vehicle;
    dashboard.Build();
    return dashboard;
}

void Dashboard::Build() {
    Box& plate = *Get<Box>();
    Box& bow = plate.Add({.name = "Revolutions"});
    bow.Fill();
    revolutions = bow.Owner().Add<Bow>();
    revolutions->takesTouches = false;
    speed = AddText(plate, "0",
        {.name = "Speed",
            .anchor = {0.5f, 0},
            .pos = {-8, 8},
            .size = {130, 66},
            .font = 58,
            .color = Cream,
            .align = Align::Centre,
            .bold = true});
    AddText(plate, "km/h",
        {.anchor = {1, 0},
            .pos = {-18, 20},
            .size = {64, 22},
            .font = 17,
            .color = Quiet,
            .align = Align::Right});
    rpm = AddText(plate, "",
        {.name = "Rpm",
            .anchor = {1, 0},
            .pos = {-18, 40},
            .size = {90, 20},
            .font = 15,
            .color = Quiet,
            .align = Align::Right});
    gear = AddText(plate, "N",
        {.name = "Gear",
            .anchor = {0, 0},
            .pos = {20, 12},
            .size = {64, 40},
            .font = 32,
            .color = Gold,
            .bold = true});
}

void Dashboard::OnFrame(float dt) {
    constexpr float PerSecond = 10, Noticed = 0.01f;
    // The vehicle may be gone before its dashboard; the last values then stay.
    if (!vehicle) return;
    speed->Set(DashTexts::Speed(*vehicle));
    gear->Set(DashTexts::Gear(*vehicle));
    // At 60 frames a second this closes a sixth of the gap each frame. The clamp keeps frames
    // longer than 0.1 seconds from shooting past the target.
    shownRpm = Blend(shownRpm, vehicle->Rpm() / vehicle->MostRpm(), Clamp01(PerSecond * dt));
    rpm->Set(DashTexts::Rpm(shownRpm * vehicle->MostRpm()));
    // Compared with what was last drawn, not with the last frame, so that slow changes add up
    // until they show. The threshold is a third of the distance between two strokes, 1 / 33.
    if (std::abs(shownRpm - drawnRpm) < Noticed) return;
    drawnRpm = shownRpm;
    auto& bow = static_cast<Bow&>(*revolutions);
    bow.share = shownRpm;
    bow.Build();
}
