#include "bus_company/depot/BusSounds.h"

#include "app/sound/CorvaAudio.h"
#include "bus_company/bodywork/CorvaTelolet.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"

#include <ranges>

namespace {

constexpr const char* Idle = "Corva/Audio/EngineIdle";
constexpr const char* Gas = "Corva/Audio/EngineGas";
constexpr const char* Beep = "Corva/Audio/ReverseBeep";
constexpr const char* Brake = "Corva/Audio/AirBrake";
constexpr const char* ShortHorn = "Corva/Audio/ShortHorn";  // short and friendly
constexpr const char* Horns[] = {"Corva/Audio/Horn1", "Corva/Audio/Horn2", "Corva/Audio/Horn3"};

constexpr size_t MostEngines = 4;
constexpr float EngineHeard = 120, AnythingHeard = 160;  // metres

float FromEar(const Object& bus) {
    const Camera* ear = Camera::Main();
    return ear ? glm::distance(ear->Owner().Position(), bus.Position()) : INFINITY;
}

}  // namespace

void BusSounds::Show(const Mover& bus) {
    drives = bus.Driving();
    backwards = bus.Backwards();
    speedsUp = bus.speed > speed + 0.001f;
    speed = bus.speed;
    ListenToBrakes();
    if (!drives) {
        honked = false;
    } else if (!honked && bus.legs[0].exit == Leg::Exit::Front && bus.legs[0].s > 3) {
        honked = true;
        if (tune || Random::Float() < 0.6f) Honk(0.8f);
    }
    if (bus.waitedAtZebra > 5 && Clock::Time() >= nextToot) TootAtZebra();
    Run(Clock::FrameTime());
}

void BusSounds::ListenToBrakes() {
    fastest = std::max(fastest, speed);
    if (fastest > 1.8f && speed < 0.12f && Clock::Time() >= nextHiss) Hiss();
}

// Often the air comes in two puffs.
void BusSounds::Hiss() {
    if (!YardSounds::Hears(Owner())) return;
    fastest = 0;
    nextHiss = Clock::Time() + 3;
    Say(Brake, 0.85f, 0.1f);
    if (Random::Float() < 0.65f)
        After(Random::Float(0.42f, 0.6f), [this] {
            if (YardSounds::Hears(Owner())) Say(Brake, 0.55f, 0.1f);
        });
}

void BusSounds::Honk(float volume) {
    if (!YardSounds::Hears(Owner())) return;
    if (!tune) return Say(Horns[Random::Int(0, int(std::size(Horns)) - 1)], volume, 0.03f);
    if (Clock::Time() < tuneEnds) return;
    Say(tune, std::min(volume + 0.2f, 1.0f), 0);
    tuneEnds = Clock::Time() + Sound::Packaged(tune)->Length();
}

void BusSounds::TootAtZebra() {
    nextToot = Clock::Time() + Random::Float(6, 9);
    if (YardSounds::Hears(Owner())) Say(ShortHorn, 0.45f, 0.03f);
}

void BusSounds::Say(const char* sound, float volume, float anyPitch) {
    if (!once) once = AddSource(0.75f, 25, 220);
    once->pitch = Random::Float(1 - anyPitch, 1 + anyPitch);
    once->PlayOnce(Sound::Packaged(sound), volume);
}

SoundSource& BusSounds::AddSource(float inSpace, float nearest, float farthest) {
    SoundSource& source = Owner().Add<SoundSource>();
    source.group = "Effects";
    source.inSpace = inSpace;
    source.nearest = nearest;
    source.farthest = farthest;
    source.fall = SoundSource::Fall::Linear;
    return source;
}

SoundSource& BusSounds::AddLoop(const char* sound) {
    SoundSource& source = AddSource(0.8f, 18, 160);
    source.sound = Sound::Packaged(sound);
    source.loop = true;
    source.volume = 0;
    return source;
}

// Idling and pulling are two loops. The second one comes in as the driver steps on the gas.
void BusSounds::Run(float dt) {
    if (!drives || !mayRun || !YardSounds::Hears(Owner())) return StopEngine();
    if (!idle) {
        idle = AddLoop(Idle);
        gas = AddLoop(Gas);
        beep = AddLoop(Beep);
        // Or several buses would throb in step.
        idle->SetPosition(Random::Float(0, 0.9f) * (idle->sound ? idle->sound->Length() : 0));
    }
    const float pull = speedsUp ? 1 : speed > 0.3f ? 0.35f : 0;
    load = MoveTowards(load, pull, dt * (pull > load ? 2.2f : 1.4f));
    const float pace = Clamp01(speed / 8), ambience = CorvaAudio::Ambience();
    idle->pitch = 0.82f + 0.35f * pace + 0.12f * load;
    idle->volume = (0.42f + 0.18f * load) * ambience;
    gas->pitch = 0.78f + 0.3f * pace + 0.08f * load;
    gas->volume = 0.55f * load * ambience;
    beep->volume = 0.35f * ambience;
    for (const Ref<SoundSource>& loop : {idle, gas}) {
        if (!loop->Playing()) loop->Play();
    }
    const bool beeps = backwards && speed > 0.05f;
    if (beeps == beep->Playing()) return;
    if (beeps)
        beep->Play();
    else
        beep->Stop();
}

void BusSounds::StopEngine() {
    load = 0;
    for (const Ref<SoundSource>& loop : {idle, gas, beep}) {
        if (loop && loop->Playing()) loop->Stop();
    }
}

std::vector<Asset> YardSounds::Assets() {
    std::vector<Asset> assets;
    for (const char* sound : {Idle, Gas, Beep, Brake, ShortHorn})
        assets.push_back(SoundAsset(sound));
    for (const char* horn : Horns)
        assets.push_back(SoundAsset(horn));
    std::ranges::move(CorvaTelolet::Assets(), std::back_inserter(assets));
    return assets;
}

void YardSounds::OnDisable() {
    listening = false;
    if (ambience) ambience->Pause();
}

bool YardSounds::Hears(const Object& bus) {
    return listening && Clock::Scale() > 0 && FromEar(bus) < AnythingHeard;
}

void YardSounds::OnFrame(float dt) {
    if (ambience && !ambience->Playing()) ambience->Play();
    toNextChoice -= dt;
    if (toNextChoice <= 0) {
        toNextChoice = 0.5f;
        ChooseEngines();
    }
    toNextHonk -= dt;
    if (toNextHonk <= 0) {
        toNextHonk = Random::Float(14, 38);
        HonkSomewhere();
    }
}

void YardSounds::ChooseEngines() {
    std::vector<std::pair<float, BusSounds*>> near;
    for (BusSounds* bus : BusSounds::All()) {
        const float away = FromEar(bus->Owner());
        bus->mayRun = false;
        if (bus->Drives() && away < EngineHeard) near.emplace_back(away, bus);
    }
    std::ranges::sort(near);
    for (const auto& [away, bus] : near | std::views::take(MostEngines))
        bus->mayRun = true;
}

void YardSounds::HonkSomewhere() {
    std::vector<BusSounds*> driving;
    for (BusSounds* bus : BusSounds::All()) {
        if (bus->Drives() && bus->Speed() > 1) driving.push_back(bus);
    }
    if (!driving.empty()) driving[Random::Int(0, int(driving.size()) - 1)]->Honk(0.7f);
}
