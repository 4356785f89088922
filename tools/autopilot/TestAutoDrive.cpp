#include "tools/autopilot/TestAutoDrive.h"

#include "driving/delivery/way/GPSManager.h"
#include "engine/base/Log.h"
#include "engine/sequences/Waits.h"
#include "tools/autopilot/DemoAutoDriver.h"
#include "vehicles/driving/VehicleInput.h"

namespace {

Vehicle* FindPlayer() {
    if (!GPSManager::Instance) return nullptr;
    for (const VehicleInput* input : FindAll<VehicleInput>()) {
        if (auto* vehicle = input->Get<Vehicle>()) return vehicle;
    }
    return nullptr;
}

}  // namespace

void TestAutoDrive::OnSceneLoaded(Scene& scene, LoadMode) {
    if (scene.name == "Play") scene.Add("TestAutoDrive").Add<TestAutoDrive>();
}

Routine TestAutoDrive::Attach() {
    constexpr float Longest = 60, Pause = 0.5f;
    Ref<Vehicle> player = FindPlayer();
    for (float waited = 0; !player && waited < Longest; waited += Pause) {
        co_await Seconds(Pause);
        player = FindPlayer();
    }
    if (player) co_await Seconds(1);
    if (player) {
        player->Get<VehicleInput>()->SetEnabled(false);
        auto& driver = player->Owner().GetOrAdd<DemoAutoDriver>();
        driver.vehicleController = player;
        driver.allowPlayerIntervention = true;
        driver.SetEnabled(true);
        driver.EnableDemo();
        Log::Info("TestAutoDrive: auto drive aktif (build No Ads).");
    } else {
        Log::Warning("TestAutoDrive: mobil pemain tidak ditemukan.");
    }
    Owner().Destroy();
}
