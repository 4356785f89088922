#include "vehicles/parts/VehicleLettering.h"

WorldText& VehicleLettering::Add(
    Object& on, const char* name, const Place& place, float highest, std::string font) {
    // Letters have whole sizes, so they are large and made small.
    constexpr int Largest = 100;
    constexpr float Line = 1.6f;  // what a line needs in capitals, which alone fill the place
    const float fine = 10 * highest / Largest;
    Object& object = on.Add(name);
    object.SetLocalPosition(place.middle);
    object.SetLocalRotation(LookAlong(-place.outwards));
    object.SetLocalScale(float3(fine));
    auto& text = object.Add<WorldText>();
    text.SetFormat({.font = std::move(font),
        .size = Largest,
        .align = Align::Centre,
        .wrap = false,
        .bestFit = true,
        .smallest = 1,
        .largest = Largest});
    text.SetBox(place.size * float2(1, Line) / fine);
    all.push_back(object);
    return text;
}

void VehicleLettering::OnFrame(float) {
    const bool near = !shownWith || shownWith->InUse();
    if (std::exchange(shown, near) == near) return;
    for (const Ref<Object>& each : all) {
        if (each) each->SetActive(near);
    }
}
