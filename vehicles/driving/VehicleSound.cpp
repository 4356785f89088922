#include "vehicles/driving/VehicleSound.h"

#include "engine/base/Clock.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Vehicle.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/VehicleExhaust.h"

namespace {

constexpr const char *Road = "Sounds/RoadNoise", *Thump = "Sounds/Thump",
                     *AirBrake = "Corva/Audio/AirBrake", *Beeper = "Corva/Audio/ReverseBeep";

}  // namespace

std::vector<Asset> VehicleSound::Assets(const EngineVoice& voice) {
    std::vector<Asset> assets;
    for (const char* sound : {Road, Thump, AirBrake, Beeper, VehicleExhaust::Bang})
        assets.push_back(SoundAsset(sound));
    for (const EngineVoice::Loop& loop : voice.loops) {
        assets.push_back(SoundAsset(std::string(loop.outside)));
        assets.push_back(SoundAsset(std::string(loop.inCabin)));
    }
    return assets;
}

void VehicleSound::PlaceOutside(SoundSource& source) {
    source.inSpace = 0.8f;
    source.nearest = 16;
    source.farthest = 400;
}

SoundSource& VehicleSound::AddSource(const char* sound, bool loop) {
    auto& source = Owner().Add("Sound").Add<SoundSource>();
    source.sound = Sound::Packaged(sound);
    source.loop = source.playOnCreate = loop;
    source.group = "Effects";
    source.volume = loop ? 0 : 1;
    if (loop) source.Play();
    return source;
}

void VehicleSound::OnCreate() {
    for (const Ear each : {Outside, InCabin}) {
        Object& object = Owner().Add(each == Outside ? "EngineOutside" : "EngineInCabin");
        object.SetActive(false);
        engines[each] = object.Add<EngineSound>();
        engines[each]->inCabin = each == InCabin;
        engines[each]->voice = voice;
        engines[each]->tuned = tuned;
    }
    road = AddSource(Road, true);
    beeper = AddSource(Beeper, true);
    once = AddSource(AirBrake, false);
}

void VehicleSound::OnFrame(float) {
    const Vehicle& vehicle = *Get<Vehicle>();
    const float speed = std::abs(vehicle.Speed());
    if (ear != NotChosen) {
        engines[ear]->rpm = vehicle.Rpm();
        engines[ear]->load = vehicle.EngineLoad();
    }
    const float rolls = Clamp01(speed / 27);
    road->volume = std::sqrt(rolls) * rolls * (ear == InCabin ? 0.8f : 0.45f);
    road->pitch = 0.75f + 0.4f * rolls;
    beeper->volume = hasAir && vehicle.Gear() < 0 ? (ear == InCabin ? 0.15f : 0.35f) : 0;
    ListenToBrakes(speed);
}

// Air leaves them as the vehicle comes to rest.
void VehicleSound::ListenToBrakes(float speed) {
    constexpr float Drove = 2, Stands = 0.15f;
    fastest = std::max(fastest, speed);
    if (!hasAir || fastest < Drove || speed > Stands) return;
    fastest = 0;
    once->PlayOnce(Sound::Packaged(AirBrake), ear == InCabin ? 0.6f : 0.9f);
}

void VehicleSound::OnLate(float) {
    const bool sitsInCabin = eye && eye->Working() && eye->mode == DriveCamera::Mode::Driver;
    const Ear wanted = sitsInCabin ? InCabin : Outside;
    if (wanted == ear) return;
    ear = wanted;
    for (const Ear each : {Outside, InCabin})
        engines[each]->Owner().SetActive(each == ear);
}

void VehicleSound::OnContact(const Contact& contact) {
    constexpr float Touches = 0.4f, Crashes = 7;  // m/s, against what it meets
    constexpr double Apart = 0.25;                // seconds, or scraping along a wall would rattle
    if (contact.when != Contact::Begins || Clock::Time() < nextThump) return;
    const float speed = std::abs(glm::dot(contact.velocity, contact.normal));
    if (speed < Touches) return;
    nextThump = Clock::Time() + Apart;
    const float strength = Clamp01(speed / Crashes);
    once->PlayOnce(Sound::Packaged(Thump), 0.25f + 0.75f * strength);
    if (eye) eye->Jolt(0.35f + 0.65f * strength);
}
