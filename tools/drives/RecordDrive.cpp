// record_drive FILE.ogg: half a minute of a coach that pulls away, changes gear, rolls and stops.

#include "content/sounds/maker/OggFile.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/sound/Recording.h"
#include "tools/drives/Listen.h"
#include "vehicles/driving/EngineSound.h"
#include "vehicles/driving/Figures.h"

#include <cstdio>

int main(int count, char** arguments) {
    if (count != 2) return 2;
    Vehicle* coach = nullptr;
    World::AddScene("Plain", "", [&](Scene& scene) {
        auto& ground = scene.Add("Ground").Add<BoxCollider>();
        ground.centre = {0, -1, 0};
        ground.size = {3000, 2, 3000};
        coach = &scene.Add("Coach").Add<Vehicle>(FiguresOf("Coach"));
    });

    std::vector<std::vector<float>> loops;
    for (const EngineVoice::Loop& loop : EngineVoice::Heavy.loops) {
        const Recording::Made made = Recording::Packaged(std::string(loop.outside));
        RecordingReader reader(made);
        const std::vector<int16_t> samples = reader.Read(
            static_cast<size_t>(made->length * Track::Rate) * 2);
        std::vector<float>& mono = loops.emplace_back();
        for (size_t i = 0; i + 1 < samples.size(); i += 2)
            mono.push_back(float(samples[i] + samples[i + 1]) / 65'536);
    }

    constexpr double Seconds = 32;
    constexpr size_t Window = Track::Rate / 5;
    Track track(Seconds);
    std::vector<double> at(loops.size());
    float load = 0;
    const auto perStep = static_cast<size_t>(World::PhysicsStep * Track::Rate);
    for (size_t from = 0; from + perStep <= track.samples.size(); from += perStep) {
        const double time = double(from) / Track::Rate;
        coach->throttle = time > 3 && time < 19 ? 1 : 0;
        coach->brake = time > 23 ? 0.4f : 0;
        World::Step(World::PhysicsStep);
        load = MoveTowards(load, coach->EngineLoad(), 5 * World::PhysicsStep);
        const auto heard = EngineSound::Hear(EngineVoice::Heavy, coach->Rpm(), load);
        for (size_t i = 0; i < loops.size(); i++) {
            const std::vector<float>& loop = loops[i];
            for (size_t sample = from; sample < from + perStep; sample++) {
                at[i] = std::fmod(at[i] + heard[i].pitch, double(loop.size()));
                const auto next = static_cast<size_t>(at[i]);
                const float value = Blend(
                    loop[next], loop[(next + 1) % loop.size()], float(at[i] - double(next)));
                track.samples[sample] += 0.6f * heard[i].volume * value;
            }
        }

        if (from < Window || from % (perStep * 25) != 0) continue;
        const auto heardNow = std::span(track.samples).subspan(from + perStep - Window, Window);
        std::printf("%5.1f s  %5.1f km/h  gear %d  load %.2f  %5.0f rpm fire at %3.0f Hz  loudest "
                    "%3.0f Hz  %5.1f dB\n",
            time, coach->Speed() * 3.6f, coach->Gear(), load, coach->Rpm(), coach->Rpm() / 20,
            LoudestTone(heardNow), Decibels(heardNow));
    }
    World::Clear();
    return WriteOgg(arguments[1], track) ? 0 : 1;
}
