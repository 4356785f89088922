// The program behind tools/watch-traffic.
#include "content/town/Plan.h"
#include "content/town/TownScene.h"
#include "content/town/TownTraffic.h"
#include "content/town_life/TownLife.h"
#include "driving/town/hours/DayNightManager.h"
#include "driving/town/pedestrians/NPCPool.h"
#include "driving/town/traffic/TrafficManager.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/base/RunFolder.h"
#include "engine/drawing/Camera.h"
#include "tools/traffic/TrafficWatch.h"
#include "tools/traffic/Wanderer.h"

#include <cstdio>
#include <ctime>

namespace {

constexpr float Frame = 1 / 30.0f;
constexpr float3 AtJunction{-14, 2, -26};  // on the corner
constexpr float3 InHairpin{440, 70, -124};

void BuildStreets(Scene& scene) {
    CarWashLighting& lighting = BuildTown(scene);
    AddTownTraffic(scene);
    Object& player = scene.Add("Player");
    player.tag = "Player";
    player.SetPosition(Regions::Now == Region::Mountains ? InHairpin : AtJunction);
    AddTownLife(scene, lighting).Player = player;
    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    eye.Add<Camera>().farthest = 6000;
}

double WorkedMs() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 5) return 2;
    if (std::string_view(arguments[4]) == "mountains") Regions::Now = Region::Mountains;
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);  // several of them write at the same time
    const int minutes = std::atoi(arguments[1]), seed = std::atoi(arguments[3]);
    Random::Seed(uint64_t(seed) + 1);
    Files::SetDataFolder(RunFolder());
    Preferences::SetFloat("StartTimeSetting", float(std::atof(arguments[2])));
    Preferences::SetInt("TimeCycleSetting", 1);  // the hour holds
    Scenes::SetTable({{"Play", "Play", BuildStreets, LivingTownAssets}});
    if (!Scenes::LoadNow("Play")) return 1;
    if (seed) Wanderer::Begin();
    auto& watch = TrafficManager::Instance->Owner().Add<TrafficWatch>();
    float time = 0;
    const Subscription tells = Log::OnMessage.Listen([&](const LogMessage& message) {
        if (message.text.starts_with("[Traffic]"))
            std::printf("%d  %5.0f s  %s\n", seed, time, message.text.c_str() + 10);
    });

    const double before = WorkedMs();
    double worst = 0;
    const int frames = int(float(minutes) * 60 / Frame);
    for (int frame = 0; frame < frames; ++frame) {
        const Object& player = *FirstTagged("Player");
        Camera::Main()->Owner().SetPose(player.Position() + float3(0, 2, 0), player.Rotation());
        const double began = WorkedMs();
        World::Step(Frame);
        time += Frame;
        if (frame > 100) worst = std::max(worst, WorkedMs() - began);
    }
    std::printf("%d  %s: %d cars at most, %d people, %.0f km, %.0f km/h while they drive, touches "
                "%d and %d with the player, beside "
                "their lane %d, stuck %d, vanished in sight %d, longest stand %.0f s, junction "
                "busy %.0f %%, "
                "%.2f ms a frame, worst %.1f\n",
        seed, seed ? "drives" : "stands", watch.most, FindOne<NPCPool>()->LiveCount(),
        watch.metres / 1000, watch.MeanSpeed() * 3.6f, watch.touches, watch.withPlayer,
        watch.offLane, watch.stuck, watch.vanished, watch.longestStand,
        watch.junctionBusy / time * 100, (WorkedMs() - before) / frames, worst);
    World::Clear();
}
