/*
 * Decides when the light under a bus shines and what colour it has. Visibility follows from the
 * garage, the night and the parked state, and is worked out anew when the light is enabled, when
 * night changes and when SetParked is called. The colour is worked out in OnFrame, which leaves
 * steady and hidden lights alone.
 */
#include "bus_company/bodywork/CorvaUnderglowNight.h"

#include "engine/base/Clock.h"
#include "places/light/CarWashLighting.h"
#include "vehicles/lamps/Rainbow.h"

// All vertices have the same one.
Colour CorvaUnderglowNight::OwnColour(const MeshRenderer& light) {
    const Ref<Mesh> mesh = light.GetMesh();
    if (!mesh || mesh->Data().colours.empty()) return {1, 1, 1, 1};
    // Red is in the lowest byte, then green and blue. The fourth byte is dropped in favour of full
    // alpha.
    const uint32_t first = mesh->Data().colours.front();
    const auto share = [first](int byte) { return float(first >> (8 * byte) & 0xFF) / 255; };
    return {share(0), share(1), share(2), 1};
}

void CorvaUnderglowNight::SetMode(Object& bus, int mode) {
    for (auto* light : bus.AllBelow<CorvaUnderglowNight>(Find::All)) {
        light->mode = std::clamp(mode, 0, Modes - 1);
        // OnFrame does nothing for a steady light, so the last tint would stay on it, perhaps the
        // black half of a blink.
        if (light->mode == Steady) light->Get<MeshRenderer>()->ClearOverrides();
    }
}

void CorvaUnderglowNight::SetParked(Object& bus, bool parked) {
    for (auto* light : bus.AllBelow<CorvaUnderglowNight>(Find::All)) {
        light->parked = parked;
        light->ShowIfLit();
    }
}

void CorvaUnderglowNight::OnEnable() {
    const Object& bus = Owner().Root();
    for (const Object* above = &Owner(); above; above = above->Parent())
        inGarage = inGarage || above->name.starts_with("GarasiBus");
    // Between 0 and 96 * 0.037 = 3.552 seconds. It comes from the root, so the lights of one bus
    // keep step with each other.
    phase = double(bus.Id() % 97) * 0.037;
    nightChanges = CarWashLighting::NightChanged.Listen([this](bool) { ShowIfLit(); });
    ShowIfLit();
}

void CorvaUnderglowNight::ShowIfLit() {
    Get<MeshRenderer>()->SetVisible(inGarage || (CarWashLighting::Night && !parked));
}

Colour CorvaUnderglowNight::Tint(double time) const {
    if (mode == Blink) {
        const float lit = std::fmod(time, 0.9) < 0.45 ? 1 : 0;
        return {lit, lit, lit, 1};
    }
    if (mode == Smooth) {
        // The sine is brought to 0..1 and then to 0.2..1, so the light never goes out; one breath
        // takes two seconds.
        const float grey = float(std::sin(std::numbers::pi * time) * 0.5 + 0.5) * 0.8f + 0.2f;
        return {grey, grey, grey, 1};
    }
    // The mesh has a colour of its own, which has to be taken out again.
    const Colour own = OwnColour(*Get<MeshRenderer>());
    // With an own colour of (1, 0.5, 0) the power is 1, and a wanted green of 1 becomes a tint of
    // 2, which times 0.5 is 1 again. The floor of 0.08 avoids a division by zero and keeps the
    // tint at 12.5 or less for hues up to 1.
    const float power = std::max({own.r, own.g, own.b});
    const Colour hue = Rainbow(float(std::fmod(time * 0.25, 1.0)));
    const auto part = [power](float wanted, float has) {
        return wanted * power / std::max(has, 0.08f);
    };
    return {part(hue.r, own.r), part(hue.g, own.g), part(hue.b, own.b), 1};
}

void CorvaUnderglowNight::OnFrame(float) {
    auto& light = *Get<MeshRenderer>();
    if (mode == Steady || !light.Visible()) return;
    const Colour tint = Tint(Clock::RealTime() + phase);
    light.Override("_BaseColor", {tint.r, tint.g, tint.b, tint.a});
}
