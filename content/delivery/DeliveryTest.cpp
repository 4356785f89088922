#include "content/delivery/Delivery.h"

#include "app/wallet/CurrencyManager.h"
#include "app/wallet/WalletScreen.h"
#include "content/delivery/Extreme.h"
#include "content/town/Plan.h"
#include "content/town/Plots.h"
#include "content/trucks/DrivenTruck.h"
#include "content/trucks/Trucks.h"
#include "driving/delivery/GameManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/cargo/CargoManager.h"
#include "driving/delivery/phone/PhoneChat.h"
#include "driving/delivery/way/GPSManager.h"
#include "driving/delivery/way/GPSRoute.h"
#include "driving/town/streets/Flat.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Rect.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/Vehicle.h"
#include "places/Layers.h"
#include "vehicles/driving/Pilot.h"
#include "vehicles/driving/VehicleInput.h"

#include <gmock/gmock.h>

namespace {

int PlaceNamed(std::string_view name) {
    const auto& places = CargoPlaces();
    return int(std::ranges::find(places, name, &CargoPlace::name) - places.begin());
}

// Drives along the ribbon, and backs up when something stands in his way.
class Carrier {
public:
    explicit Carrier(Vehicle& truck) : truck(truck), pilot(truck) {
        truck.Get<VehicleInput>()->SetEnabled(false);
        truck.handbrake = 0;
    }

    void Drive(const std::vector<float3>& ribbon, float3 target, float dt) {
        if (ribbon != known) {
            known = ribbon;
            way = ribbon.empty() ? ribbon : Even(ribbon, Apart);
            pilot.at = 0;
        }
        const float3 place = truck.Owner().Position();
        if (way.empty() || glm::distance(Flat(place), Flat(target)) < 7) return pilot.HoldSpeed(0);
        backs = std::max(backs - dt, 0.0f);
        stands = std::abs(truck.Speed()) < 0.3f ? stands + dt : 0;
        const float3 next = pilot.Ahead(way);
        if (stands > 4 || (truck.Owner().ToLocal(next).z < 0 && backs == 0)) {
            stands = 0;
            backs = 3;
        }
        if (backs == 0) return pilot.Drive(way, YardSpeed());
        truck.steer = -pilot.SteerTo(next);
        truck.throttle = truck.Speed() > -2 ? -0.6f : 0;
        truck.brake = 0;
    }

private:
    static constexpr float Apart = 4;  // metres between the points of his way

    float YardSpeed() const {
        const float left = Apart * float(way.size() - pilot.at);
        return std::sqrt(6 + 2 * pilot.braking * std::max(left - 20, 0.0f));
    }

    Vehicle& truck;
    Pilot pilot;
    std::vector<float3> known, way;
    float stands = 0, backs = 0;
};

class Delivery : public TestScene {};

// Whoever only drives about has no cargo, no client and no way to follow. A place that is no longer
// on the list does no harm.
TEST_F(Delivery, BeginsWithWhateverTheMenuHasLeft) {
    Preferences::SetInt("Route_StartIndex", 4711);
    Preferences::SetInt("Route_FinishIndex", -1);
    Preferences::SetText("GameType", "Online");
    Scenes::SetTable({{"Play", "Play", BuildDelivery, DeliveryAssets}});
    ASSERT_TRUE(Scenes::LoadNow("Play"));
    for (int second = 0; second < 30; ++second)
        World::Step(1);
    EXPECT_FALSE(CargoManager::Instance);
    EXPECT_FALSE(FindOne<PhoneChat>());
    EXPECT_TRUE(FindOne<JobManager>()->gpsRoute->Way().empty());
    EXPECT_TRUE(FindOne<GameManager>()->Player);
}

// Whoever has come to a door on his own side of the street drives on as he looks, and no corner on
// his way out is sharp: nobody should have to back into the street.
TEST_F(Delivery, LeadsThroughEachYard) {
    constexpr float SharpestTurn = 0.3f;  // a cosine
    Preferences::SetInt("Route_FinishIndex", -1);
    Preferences::SetText("GameType", "Online");
    Scenes::SetTable({{"Play", "Play", BuildDelivery, DeliveryAssets}});
    ASSERT_TRUE(Scenes::LoadNow("Play"));
    World::Step();
    const GPSManager& gps = *GPSManager::Instance;
    const float3 elsewhere = gps.GetDestination(PlaceNamed("Pasar Melati"))->Position();
    for (const CargoPlace& place : CargoPlaces()) {
        if (place.name == "Pasar Melati") continue;
        const float3 door = gps.GetNearestNode(place.bay)->Owner().Position();
        SCOPED_TRACE(place.name);
        float3 ahead = Euler(0, place.gateHeading) * float3(0, 0, 1);
        const auto path = gps.FindWay(door, ahead, elsewhere).path;
        for (size_t i = 0; i + 1 < path.size() && path[i + 1]->leadsToYard; ++i) {
            const float3 next = Unit(path[i + 1]->Owner().Position() - path[i]->Owner().Position());
            EXPECT_GT(glm::dot(ahead, next), SharpestTurn);
            ahead = next;
        }
        EXPECT_GT(path.size(), 1u);
    }
}

// Also in a yard, backed against its hall, as he stands there after a job.
TEST_F(Delivery, ShowsTheRoadAheadOfEachTruckAtEachPlace) {
    constexpr float Ahead = 60;
    constexpr Rect Screen{0, 0, 1280, 720};
    Preferences::SetInt("Route_FinishIndex", -1);
    Preferences::SetText("GameType", "Online");
    Device::Now().screen = Screen.Size();
    Scenes::SetTable({{"Play", "Play", BuildDelivery, DeliveryAssets},
        {"Extreme", "Extreme", BuildExtreme, ExtremeAssets}});
    for (const char* scene : {"Play", "Extreme"}) {
        ASSERT_TRUE(Scenes::LoadNow(scene));
        World::Step(0.1f);
        const GameManager& game = *FindOne<GameManager>();
        std::vector<GameManager::Pose> yards, streets;
        for (int place = 0; place < std::ssize(game.citySpawnPoints); ++place) {
            const Object &bay = *game.citySpawnPoints[place], &gate = *bay.Child("Left");
            yards.push_back({bay.Position(), bay.Rotation()});
            streets.push_back({gate.Position(), gate.Rotation()});
            if (const auto pickup = game.FindSpawnNearPickup(place)) streets.push_back(*pickup);
        }
        game.Player->SetActive(false);
        FindOne<DriveCamera>()->Owner().SetActive(false);
        for (int number = 0; number < std::ssize(TruckTemplates()); ++number) {
            Object& truck = game.placeVehicle(number, yards[0].place, yards[0].turn);
            const auto& driven = *truck.Get<DrivenTruck>();
            const DriveCamera& eye = truck.Get<DrivenTruck>()->AddEye(World::ActiveScene());
            World::Step(0.1f);
            std::vector<GameManager::Pose> starts = streets;
            // A trailer would stand in some of the halls.
            if (!driven.trailer) starts.insert(starts.end(), yards.begin(), yards.end());
            for (const auto& [place, turn] : starts) {
                SCOPED_TRACE(testing::Message() << scene << ", " << truck.name << " at " << place.x
                                                << ", " << place.z);
                driven.vehicle->PutAt(place, turn);
                World::Step(0.02f);
                const float3 middle = truck.ToWorld(eye.view.middle), from = eye.Owner().Position(),
                             way = middle - from,
                             road = eye.Get<Camera>()->ToScreen(truck.ToWorld({0, 0, Ahead}));
                EXPECT_TRUE(road.z > 0 && Screen.Has({road.x, road.y}));
                EXPECT_FALSE(Physics::Ray(from, Unit(way), glm::length(way),
                    {.layers = MaskOf(Layers::Building), .triggers = false, .sight = true}));
            }
            eye.Owner().Destroy();
            truck.Destroy();
        }
    }
    Regions::Now = Region::Town;
}

// From the keys that the menu writes to the coins in the wallet, by a truck that drives itself.
TEST_F(Delivery, IsFetchedBroughtAndPaid) {
    constexpr int Reward = 54'000, OnTime = 65'000;
    constexpr int RiceSacks = 7;
    Preferences::SetInt("Route_StartIndex", PlaceNamed("Kantor Pos Taman Sari"));
    Preferences::SetInt("Route_FinishIndex", PlaceNamed("Pasar Melati"));
    Preferences::SetInt("Job_PickupIndex", PlaceNamed("Gudang Samudra"));
    Preferences::SetInt("Route_PotentialIncome", Reward);
    Preferences::SetInt("Job_CargoIndex", RiceSacks);
    Preferences::SetFloat("Job_TimeLimit", 400);
    Preferences::SetInt("VehicleID", 2);
    Preferences::SetText("GameType", "Online");  // nobody else drives there
    World::Build(BuildWallet);
    Scenes::SetTable({{"Play", "Play", BuildDelivery, DeliveryAssets}});
    ASSERT_TRUE(Scenes::LoadNow("Play"));
    World::Step();
    JobManager& job = *FindOne<JobManager>();
    const CargoManager& cargo = *CargoManager::Instance;
    Vehicle& truck = *FindOne<GameManager>()->Player->Get<Vehicle>();
    const float empty = truck.Body().mass;
    const int coins = CurrencyManager::Instance->coin;

    Carrier pilot(truck);
    constexpr float Longest = 600, Step = 0.02f;
    const auto driveUntil = [&](auto done) {
        for (float time = 0; time < Longest && !done(); time += Step) {
            World::Step(Step);
            const Object* target = GPSManager::Instance->GetCurrentDestination();
            pilot.Drive(job.gpsRoute->Way(), target->Position(), Step);
        }
    };
    driveUntil([&] { return cargo.IsLoaded; });
    EXPECT_GT(cargo.CargoWeight(), 2'000);
    EXPECT_EQ(truck.Body().mass, empty + cargo.CargoWeight()) << "what he is told";
    driveUntil([&] { return job.FinishPanel->Active(); });
    EXPECT_EQ(truck.Body().mass, empty);
    EXPECT_EQ(cargo.Condition, 1);

    // He may close the game in front of the report.
    Preferences::Forget();
    CurrencyManager::Instance->LoadMoney();
    EXPECT_EQ(CurrencyManager::Instance->coin, coins + OnTime);

    // Paid once, however often he asks. An advert that counts afterwards adds what is missing.
    for (int press = 0; press < 2; ++press)
        job.ClaimNormal();
    EXPECT_EQ(CurrencyManager::Instance->coin, coins + OnTime);
    CurrencyManager::Instance->setupAds = true;
    for (int press = 0; press < 2; ++press)
        job.ClaimDoubleWithAds();
    EXPECT_EQ(CurrencyManager::Instance->coin, coins + 2 * OnTime);
}

}  // namespace
