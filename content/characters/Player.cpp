#include "content/characters/Player.h"

#include "content/characters/Characters.h"
#include "driving/delivery/way/CameraMinimap.h"
#include "driving/delivery/way/GPSManager.h"
#include "driving/on_foot/OnFootControls.h"
#include "driving/town/hours/DayNightManager.h"
#include "driving/town/scenery/ChunkActivator.h"
#include "driving/town/traffic/TrafficManager.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"

namespace {

constexpr int Footsteps = 4;
constexpr const char *DanceTune = "Sounds/DanceTune", *DoorSlam = "Sounds/DoorSlam";

std::string Footstep(int number) {
    return "Sounds/Footstep" + Digits(number + 1);
}

}  // namespace

std::vector<Asset> PlayerAssets() {
    const int last = int(Cast().size()) - 1;
    const auto who = Cast().subspan(std::clamp(Preferences::GetInt("CharacterID"), 0, last), 1);
    std::vector<Asset> assets = CharacterAssets(who);
    assets.push_back(DancesAsset(who.front()));
    for (int i = 0; i < Footsteps; ++i)
        assets.push_back(SoundAsset(Footstep(i)));
    assets.push_back(SoundAsset(DanceTune));
    assets.push_back(SoundAsset(DoorSlam));
    return assets;
}

CharacterManager& AddPlayer(Scene& scene, DriveCamera& eye, Box& screen, Object* vehicleControls) {
    auto& manager = scene.Add("CharacterManager").Add<CharacterManager>();
    for (int i = 0; i < Footsteps; ++i)
        manager.footsteps.push_back(Sound::Packaged(Footstep(i)));
    manager.danceTune = Sound::Packaged(DanceTune);
    manager.doorSlam = Sound::Packaged(DoorSlam);
    manager.cameraController = eye;
    manager.characterCamera = eye.Owner().Add<CharacterCamera>();
    manager.characterCamera->SetEnabled(false);
    manager.vehicleControls = vehicleControls;
    manager.follow = [](Object& followed) {
        const Ref<Object> walker = followed.Get<Vehicle>() ? Ref<Object>() : Ref(followed);
        for (ChunkActivator* scenery : FindAll<ChunkActivator>())
            scenery->SetPlayer(followed);
        if (auto* map = FindOne<CameraMinimap>()) map->Player = followed;
        if (GPSManager* gps = GPSManager::Instance.Get())
            gps->Walker = walker;
        if (TrafficManager* traffic = TrafficManager::Instance.Get()) traffic->walker = walker;
        if (auto* hours = FindOne<DayNightManager>()) hours->Player = followed;
    };
    AddOnFootControls(screen, manager);
    return manager;
}
