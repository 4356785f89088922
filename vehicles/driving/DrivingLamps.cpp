#include "vehicles/driving/DrivingLamps.h"

#include "vehicles/driving/RoadShine.h"
#include "vehicles/driving/VehicleSound.h"
#include "vehicles/lamps/LampHalos.h"

namespace {

struct Beam {
    Colour colour;
    float reach, innerAngle, outerAngle;
};
constexpr Beam Ahead{{1, 0.93f, 0.8f, 1}, 150, 2, 48}, Behind{{1, 0.93f, 0.8f, 1}, 9, 60, 150},
    Tail{{1, 0.06f, 0.03f, 1}, 9, 60, 150}, Roof{{1, 1, 1, 1}, 90, 10, 75};

Light& AddLight(Object& vehicle, const char* name, float3 place, quat turn, const Beam& beam) {
    Object& object = vehicle.Add(name);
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

VehicleLamp& AddDrivingLamps(Object& vehicle, float front, float back) {
    auto& lamp = vehicle.Add<VehicleLamp>();
    lamp.headLight = AddLight(vehicle, "HeadLight", {0, 0.85f, front}, Euler(0, 0), Ahead);
    lamp.headLightMultiplier = 9;  // its beam is narrow
    lamp.reverseLight = AddLight(vehicle, "ReverseLight", {0, 1, back}, Euler(5, 180), Behind);
    lamp.rearLight = AddLight(vehicle, "RearLight", {0, 1.1f, back}, Euler(5, 180), Tail);
    vehicle.Add<LampHalos>();
    vehicle.Add<RoadShine>().light = lamp.headLight;

    auto& voice = vehicle.Add<SoundSource>();
    voice.group = "Effects";
    VehicleSound::PlaceOutside(voice);
    lamp.audioSource = voice;
    lamp.hornClip = Sound::Packaged("Corva/Audio/Horn1");
    lamp.brakeClip = Sound::Packaged("Corva/Audio/AirBrake");
    lamp.signalClip = Sound::Packaged("Corva/Audio/Blinker");
    return lamp;
}

void AddRoofBeam(VehicleLamp& lamp, float3 place, Colour colour) {
    constexpr float Down = 9;  // degrees
    Beam beam = Roof;
    beam.colour = colour;
    lamp.roofLight = AddLight(lamp.Owner(), "RoofLight", place, Euler(Down, 0), beam);
    lamp.roofLight->Owner().Add<RoadShine>().light = lamp.roofLight;
}
