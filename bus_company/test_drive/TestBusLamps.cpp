#include "bus_company/test_drive/TestBusLamps.h"

#include "bus_company/bodywork/CorvaTelolet.h"
#include "bus_company/bodywork/CorvaUnderglowNight.h"
#include "bus_company/bodywork/TruckLED.h"
#include "bus_company/depot/BusSignals.h"
#include "engine/physics/BoxCollider.h"
#include "vehicles/driving/RoadShine.h"
#include "vehicles/driving/VehicleLamp.h"
#include "vehicles/driving/VehicleSound.h"
#include "vehicles/lamps/LampHalos.h"

namespace {

struct Beam {
    Colour colour;
    float reach, innerAngle, outerAngle;
};
constexpr Beam Ahead{{1, 0.93f, 0.8f, 1}, 150, 2, 48}, Behind{{1, 0.93f, 0.8f, 1}, 9, 60, 150},
    Tail{{1, 0.06f, 0.03f, 1}, 9, 60, 150};

Light& AddLight(Object& bus, const char* name, float3 place, quat turn, const Beam& beam) {
    Object& object = bus.Add(name);
    object.SetLocalPosition(place);
    object.SetLocalRotation(turn);
    auto& light = object.Add<Light>();
    light.colour = beam.colour;
    light.reach = beam.reach;
    light.innerAngle = beam.innerAngle;
    light.outerAngle = beam.outerAngle;
    light.SetEnabled(false);
    return light;
}

}  // namespace

VehicleLamp& FitLamps(Object& bus, const CorvaSim& sim, const BusState& record) {
    // In the depot others decide when it signals.
    if (auto* signals = bus.Get<BusSignals>()) bus.Remove(*signals);
    CorvaUnderglowNight::SetParked(bus, false);
    TruckLED::SetParked(bus, false);

    const auto* hull = bus.Get<BoxCollider>();
    const float middle = hull ? hull->centre.z : 0, half = hull ? hull->size.z / 2 : 6;
    auto& lamp = bus.Add<VehicleLamp>();
    const float front = middle + half, back = middle - half;
    lamp.headLight = AddLight(bus, "HeadLight", {0, 0.95f, front}, Euler(0, 0), Ahead);
    bus.Add<LampHalos>();
    bus.Add<RoadShine>().light = lamp.headLight;
    lamp.headLightMultiplier = 9;  // its beam is narrow
    lamp.reverseLight = AddLight(bus, "ReverseLight", {0, 1.2f, back}, Euler(5, 180), Behind);
    lamp.rearLight = AddLight(bus, "RearLight", {0, 1.3f, back}, Euler(5, 180), Tail);

    auto& voice = bus.Add<SoundSource>();
    voice.group = "Effects";
    VehicleSound::PlaceOutside(voice);
    lamp.audioSource = voice;
    const std::string horn = "Corva/Audio/Horn" + std::to_string(1 + std::abs(record.uid) % 3);
    lamp.hornClip = Sound::Packaged(
        CorvaTelolet::HasDunmar(sim, record) ? CorvaTelolet::ClipFor(record.uid) : horn);
    lamp.brakeClip = Sound::Packaged("Corva/Audio/AirBrake");
    lamp.signalClip = Sound::Packaged("Corva/Audio/Blinker");
    return lamp;
}
