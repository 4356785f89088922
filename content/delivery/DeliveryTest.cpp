#include "content/delivery/Delivery.h"

#include "app/wallet/CurrencyManager.h"
#include "app/wallet/WalletScreen.h"
#include "content/town/Plots.h"
#include "driving/delivery/GameManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/cargo/CargoManager.h"
#include "driving/delivery/phone/PhoneChat.h"
#include "driving/delivery/way/GPSRoute.h"
#include "driving/town/streets/Flat.h"
#include "engine/base/Preferences.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/Vehicle.h"
#include "places/Layers.h"
#include "vehicles/driving/Ride.h"
#include "vehicles/driving/VehicleInput.h"

#include <gmock/gmock.h>

namespace {

int PlaceNamed(std::string_view name) {
    const auto& places = CargoPlaces();
    return int(std::ranges::find(places, name, &CargoPlace::name) - places.begin());
}

// Drives along a line, and backs up when something stands in its way.
class Pilot {
public:
    explicit Pilot(Vehicle& truck) : truck(truck) {
        truck.Get<VehicleInput>()->SetEnabled(false);
        truck.handbrake = 0;
    }

    void Drive(const std::vector<float3>& ribbon, float3 target, float dt) {
        if (ribbon != known) {
            known = ribbon;
            way = ribbon.empty() ? ribbon : Even(ribbon, 2);
            at = 0;
        }
        const float3 place = truck.Owner().Position();
        if (way.empty() || glm::distance(Flat(place), Flat(target)) < 7) return Pedals(0);
        backs = std::max(backs - dt, 0.0f);
        stands = std::abs(truck.Speed()) < 0.3f ? stands + dt : 0;
        const float3 next = Ahead(4 + 0.6f * std::abs(truck.Speed()));
        if (stands > 4 || (truck.Owner().ToLocal(next).z < 0 && backs == 0)) {
            stands = 0;
            backs = 3;
        }
        // The faster it drives, the less its wheels turn.
        const float speed = truck.Speed();
        const float most = std::min(truck.MostSteerAngle(),
            glm::degrees(std::atan(Wheelbase * 4 / std::max(speed * speed, 1.0f))));
        const float steer = std::clamp(AngleTowards(next) / most, -1.0f, 1.0f);
        truck.steer = backs > 0 ? -steer : steer;
        if (backs > 0) {
            truck.throttle = truck.Speed() > -2 ? -0.6f : 0;
            truck.brake = 0;
        } else {
            Pedals(std::min(SpeedAhead(), FreeSpeed()));
        }
    }

private:
    static constexpr float Wheelbase = 3.65f, RearAxle = 1.2f;

    float3 Ahead(float metres) {
        const auto away = [&](size_t i) {
            return glm::distance(Flat(way[i]), Flat(truck.Owner().Position()));
        };
        for (size_t next = at; next < std::min(at + 20, way.size()); ++next) {
            if (away(next) < away(at)) at = next;
        }
        size_t i = at;
        while (i + 1 < way.size() && away(i) < metres)
            ++i;
        return way[i];
    }

    float AngleTowards(float3 place) const {
        const float3 to = truck.Owner().ToLocal(place) + float3(0, 0, RearAxle);
        return glm::degrees(std::atan(2 * Wheelbase * to.x / (to.x * to.x + to.z * to.z)));
    }

    // Slow enough for the sharpest bend of the next metres, and for the yard.
    float SpeedAhead() const {
        constexpr float Sideways = 1.4f, Braking = 1.2f;
        float speed = 45 * Kmh, away = 0;
        for (size_t i = at; i + 4 < way.size() && away < 60; ++i) {
            const float3 before = way[i + 2] - way[i], behind = way[i + 4] - way[i + 2];
            const float turn = std::acos(std::min(glm::dot(Unit(before), Unit(behind)), 1.0f));
            const float square = Sideways * 4 / std::max(turn, 1e-3f);
            speed = std::min(speed, std::sqrt(square + 2 * Braking * away));
            away += 2;
        }
        const float left = 2 * float(way.size() - at);
        return std::min(speed, std::sqrt(6 + 2 * Braking * std::max(left - 20, 0.0f)));
    }

    float FreeSpeed() const {
        constexpr float Reach = 30, Gap = 7, Braking = 2;
        const Object& owner = truck.Owner();
        const auto hit = Physics::Sweep(Physics::Sphere{owner.ToWorld({0, 1.2f, 0}), 1},
            owner.Forward(), Reach, {.layers = MaskOf(Layers::Traffic), .without = &owner});
        return hit ? std::sqrt(2 * Braking * std::max(hit->distance - Gap, 0.0f)) : 100;
    }

    void Pedals(float wanted) {
        const float speed = truck.Speed();
        truck.throttle = std::clamp(wanted - speed, 0.0f, 1.0f);
        truck.brake = wanted == 0 ? 1 : std::clamp((speed - wanted) * 0.4f - 0.1f, 0.0f, 1.0f);
    }

    Vehicle& truck;
    std::vector<float3> known, way;
    size_t at = 0;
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

// From the keys that the menu writes to the coins in the wallet, by a truck that drives itself.
TEST_F(Delivery, IsFetchedBroughtAndPaid) {
    constexpr int Reward = 54'000, OnTime = 65'000;
    constexpr int RiceSacks = 7, Kilograms = 1'000;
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

    Pilot pilot(truck);
    constexpr float Longest = 600, Step = 0.02f;
    const auto driveUntil = [&](auto done) {
        for (float time = 0; time < Longest && !done(); time += Step) {
            World::Step(Step);
            const Object* target = GPSManager::Instance->GetCurrentDestination();
            pilot.Drive(job.gpsRoute->Way(), target->Position(), Step);
        }
    };
    driveUntil([&] { return cargo.IsLoaded; });
    EXPECT_EQ(truck.Body().mass, empty + Kilograms);
    driveUntil([&] { return job.FinishPanel->Active(); });
    EXPECT_EQ(truck.Body().mass, empty);
    EXPECT_EQ(cargo.Condition, 1);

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
