#include "vehicles/driving/controls/ButtonManager.h"

#include "app/sound/SoundManager.h"
#include "engine/base/Text.h"
#include "vehicles/driving/VehicleLamp.h"

namespace {

constexpr Colour On{1, 0.5f, 0, 1}, Off{1, 1, 1, 1}, Ground{0.043f, 0.086f, 0.19f, 0.88f};
constexpr int Count = 6;

}  // namespace

ButtonManager& ButtonManager::Add(Box& parent, BoxStyle place) {
    place.size = Size;
    Box& row = parent.Add(place);
    auto& manager = row.Owner().Add<ButtonManager>();
    manager.AddLamp(
        "SignalLeft", &VehicleLamp::isKiri, [](VehicleLamp& lamp) { lamp.TombolSignalLeft(); });
    manager.AddLamp("Lamp", &VehicleLamp::isLampOn, [](VehicleLamp& lamp) {
        lamp.TombolLampu();
        SoundManager::playControlClick();
    });
    // It shines for as long as it is held.
    auto&
        events = manager.AddLamp("HighBeam", &VehicleLamp::isHighBeam).Owner().Add<PointerEvents>();
    events.down.push_back([&manager](const PointerEvent&) {
        if (manager.vehicleLamp) manager.vehicleLamp->SetHighBeam(true);
    });
    events.up.push_back([&manager](const PointerEvent&) {
        if (!manager.vehicleLamp) return;
        manager.vehicleLamp->SetHighBeam(false);
        SoundManager::playControlClick();
    });
    manager.AddLamp(
        "Hazard", &VehicleLamp::isHazard, [](VehicleLamp& lamp) { lamp.TombolHazard(); });
    manager.AddLamp("Horn", nullptr, [](VehicleLamp& lamp) { lamp.TombolBel(); });
    manager.AddLamp(
        "SignalRight", &VehicleLamp::isKanan, [](VehicleLamp& lamp) { lamp.TombolSignalRight(); });
    return manager;
}

Button& ButtonManager::AddLamp(
    const char* name, bool VehicleLamp::*on, std::function<void(VehicleLamp&)> press) {
    constexpr float Step = Size.x / Count, Gap = 6, IconSize = 30;
    Button& button = AddButton(*Get<Box>(), "",
        {.name = name,
            .anchor = {0, 0.5f},
            .pos = {(float(lamps.size()) + 0.5f) * Step, 0},
            .size = {Step - Gap, Size.y},
            .color = Ground,
            .corner = 10},
        [this, press = std::move(press)] {
            if (press && vehicleLamp) press(*vehicleLamp);
        });
    Image& picture = AddImage(*button.Component::Get<Box>(),
        {Texture::Packaged("Corva/UI/ic_" + Lower(name))},
        {.name = "Icon",
            .anchor = {0.5f, 0.5f},
            .pivot = float2(0.5f),
            .size = float2(IconSize),
            .color = Off});
    picture.takesTouches = false;
    lamps.push_back({picture, on});
    return button;
}

void ButtonManager::InitPlayer(Object* vehicle) {
    if (vehicle) vehicleLamp = vehicle->Get<VehicleLamp>();
}

void ButtonManager::OnFrame(float) {
    if (!vehicleLamp) return;
    for (const Lamp& lamp : lamps) {
        if (lamp.on) lamp.icon->SetColor((*vehicleLamp).*lamp.on ? On : Off);
    }
}
