#include "content/town/Plan.h"
#include "content/town/TownScene.h"
#include "driving/town/streets/Flat.h"
#include "engine/base/Random.h"
#include "engine/physics/Contact.h"
#include "places/Layers.h"
#include "vehicles/driving/Pilot.h"
#include "vehicles/driving/Ride.h"

#include <gmock/gmock.h>

namespace {

class Scratches : public Component {
public:
    std::vector<std::string> with;

    void OnContact(const Contact& contact) override {
        if (!contact.other || contact.other->Owner().Layer() != Layers::Building) return;
        const float3 place = Owner().Position();
        with.push_back(std::to_string(place.x) + ' ' + std::to_string(place.z));
    }
};

// Drives a truck from lane to lane, wherever chance leads.
class Wanderer {
public:
    explicit Wanderer(Vehicle& truck) : truck(truck), pilot(truck), way(lanes[lane].nodes) {
        truck.Owner().SetPose(way[0] + float3(0, 0.2f, 0), LookAlong(way[1] - way[0]));
    }

    void Drive() {
        constexpr size_t Known = 12;
        while (way.size() < pilot.at + Known) {
            const auto& next = lanes[lane].next;
            lane = next[random.Int(0, int(next.size()) - 1)];
            way.insert(way.end(), lanes[lane].nodes.begin() + 1, lanes[lane].nodes.end());
        }
        pilot.Drive(way);
    }

    float OffLane() const {
        float off = 1e9f;
        for (size_t i = std::max<size_t>(pilot.at, 2) - 2; i < pilot.at + 2; ++i) {
            const float2 along = Flat(way[i + 1] - way[i]),
                         to = Flat(truck.Owner().Position() - way[i]);
            const float share = Clamp01(
                glm::dot(to, along) / std::max(glm::dot(along, along), 0.01f));
            off = std::min(off, glm::length(to - along * share));
        }
        return off;
    }

private:
    Vehicle& truck;
    Pilot pilot;
    const std::vector<StreetNet::Lane> lanes = Streets().Lanes();
    SeededRandom random{5};
    int lane = 0;
    std::vector<float3> way;
};

// Turning wherever it likes, a truck keeps to its lane for five kilometres: no house, tree or lamp
// stands in its way, and no kerb throws it off.
class Roads : public testing::TestWithParam<Region> {};

TEST_P(Roads, AreWideEnoughForTrucks) {
    constexpr int Seconds = 10 * 60;
    const Region region = GetParam();
    Regions::Now = region;
    Scenes::SetTable({{"Play", "Play", [](Scene& scene) { BuildTown(scene); }, TownAssets}});
    ASSERT_TRUE(Scenes::LoadNow("Play"));
    Vehicle& truck = PlaceVehicle(World::ActiveScene(), FiguresOf("Truck"));
    auto& scratches = truck.Owner().Add<Scratches>();
    Wanderer pilot(truck);
    float farthestOff = 0, driven = 0;
    for (int step = 0; step < Seconds / World::PhysicsStep; ++step) {
        pilot.Drive();
        const float3 before = truck.Owner().Position();
        World::Step(World::PhysicsStep);
        driven += glm::distance(before, truck.Owner().Position());
        farthestOff = std::max(farthestOff, pilot.OffLane());
    }
    EXPECT_THAT(scratches.with, testing::IsEmpty());
    EXPECT_LT(farthestOff, region == Region::Town ? 2 : 2.5f);
    EXPECT_GT(driven, region == Region::Town ? 5'000 : 3'500);
    World::Clear();
}
INSTANTIATE_TEST_SUITE_P(Town, Roads, testing::Values(Region::Town, Region::Mountains));

// Who has parked with his wheels against the kerb drives on over it.
TEST(Town, TrucksGetOverKerbs) {
    Regions::Now = Region::Town;
    Scenes::SetTable({{"Play", "Play", [](Scene& scene) { BuildTown(scene); }, TownAssets}});
    ASSERT_TRUE(Scenes::LoadNow("Play"));
    Vehicle& truck = PlaceVehicle(World::ActiveScene(), FiguresOf("Truck"));
    const float3 square{-205, 0.3f, 170};  // beside it is a lawn
    truck.Owner().SetPose(square, Euler(0, 90));
    float farthest = square.x;
    for (int step = 0; step < 20 / World::PhysicsStep; ++step) {
        // Until it touches it rolls; then it stands for a while.
        const float time = float(step) * World::PhysicsStep;
        truck.handbrake = time > 6 && time < 10;
        truck.throttle = time < 2 ? 0.15f : time > 10 ? 0.7f : 0;
        World::Step(World::PhysicsStep);
        farthest = std::max(farthest, truck.Owner().Position().x);
    }
    EXPECT_GT(farthest, square.x + 12);
    World::Clear();
}

}  // namespace
