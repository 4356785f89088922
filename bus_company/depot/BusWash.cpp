#include "bus_company/depot/BusWash.h"

#include "engine/base/Clock.h"
#include "engine/particles/Particles.h"

void BusWash::OnStart() {
    if (const Object* spray = Owner().Child("BusWashSpray")) {
        for (Particles* jet : spray->AllBelow<Particles>(Find::All))
            water.push_back({jet, jet->perSecond});
    }
    if (Object* gantry = Owner().Child("BusWashGantry")) {
        constexpr std::pair<const char*, float> Ways[] = {
            {"BrushL", 1}, {"BrushR", -1}, {"BrushTop", 1}};
        for (const auto& [name, way] : Ways) {
            if (Object* brush = gantry->Child(name)) brushes.push_back({brush, way});
        }
        red = gantry->Child("LampRed");
        green = gantry->Child("LampGreen");
    }
    Switch(false);
}

void BusWash::OnFrame(float dt) {
    constexpr float FullSpin = 420, SpinsUp = 500, Still = 0.5f;
    spin = MoveTowards(spin, busy ? FullSpin : 0, SpinsUp * dt);
    if (spin < Still) return;
    for (const Brush& brush : brushes) {
        if (brush.object)
            brush.object->SetLocalRotation(
                brush.object->LocalRotation() * Euler(0, brush.way * spin * dt));
    }
}

bool BusWash::Covers(float3 place, float halfLength) const {
    constexpr float HalfWidth = 3.5f;
    if (!Owner().ActiveInScene()) return false;
    const float3 here = Owner().ToLocal(place);
    return std::abs(here.x) < HalfWidth && std::abs(here.z) < halfLength;
}

void BusWash::Watch(const Movers& buses) {
    constexpr float Margin = 1.5f;
    if (Clock::Time() < nextLook) return;
    nextLook = Clock::Time() + 0.2;
    const bool washes = std::ranges::any_of(buses, [&](const auto& entry) {
        const Mover& bus = entry.second;
        return bus.shown && bus.Driving() && Covers(bus.place, bus.length / 2 + Margin);
    });
    if (washes != busy) Switch(washes);
}

void BusWash::Switch(bool on) {
    busy = on;
    if (red) red->SetActive(on);
    if (green) green->SetActive(!on);
    for (const Water& each : water) {
        if (each.jet) each.jet->perSecond = on ? each.perSecond : 0;
    }
}
