#include "bus_company/depot/CompanyMusic.h"

#include "app/sound/CorvaAudio.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"

#include <cmath>

namespace {

constexpr const char* Songs[][2] = {
    {"Sounds/FirstDepartureByDay", "Sounds/FirstDepartureByNight"},
    {"Sounds/TerracesByDay", "Sounds/TerracesByNight"},
    {"Sounds/LastPassengersByDay", "Sounds/LastPassengersByNight"},
};

}  // namespace

std::vector<Asset> CompanyMusic::Assets() {
    std::vector<Asset> assets;
    for (const auto& song : Songs) {
        for (const char* way : song)
            assets.push_back(SoundAsset(way));
    }
    return assets;
}

CompanyMusic& CompanyMusic::Add(Scene& scene) {
    auto& music = scene.Add("Music").Add<CompanyMusic>();
    for (const auto& [day, night] : Songs)
        music.songs.push_back({Sound::Packaged(day), Sound::Packaged(night)});
    return music;
}

void CompanyMusic::OnCreate() {
    for (Ref<SoundSource>& source : sources) {
        source = Owner().Add<SoundSource>();
        source->group = "Music";
    }
}

void CompanyMusic::OnFrame(float) {
    constexpr float DuskSeconds = 5;
    const float passed = Clock::RealFrameTime();
    if (const CorvaSim* sim = CorvaSim::I) {
        const float wanted = CorvaGarage3D::IsNight(sim->S.MinuteOfDay() / 60) ? 1 : 0;
        const float step = passed / DuskSeconds;
        night = night < 0 ? wanted : std::clamp(wanted, night - step, night + step);
    }
    // Both together stay equally loud.
    const float loudness = volume * CorvaAudio::Music(), now = std::max(night, 0.0f);
    sources[0]->volume = loudness * std::sqrt(1 - now);
    sources[1]->volume = loudness * std::sqrt(now);

    if (sources[0]->Playing() || sources[1]->Playing())
        restLeft = restSeconds;
    else if ((restLeft -= passed) <= 0)
        PlayNext();
}

void CompanyMusic::PlayNext() {
    if (songs.empty()) return;
    const int count = int(songs.size());
    int next = Random::Int(0, count - 1);
    if (next == last) next = (next + 1) % count;
    last = next;
    for (size_t way = 0; way < sources.size(); ++way) {
        sources[way]->sound = songs[next][way];
        sources[way]->Play();
    }
}
