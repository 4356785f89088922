#include "driving/town/traffic/TrafficPath.h"
#include "engine/base/Resources.h"
#include "engine/objects/TestScene.h"
#include "tools/builders/PlaceText.h"
#include "tools/place/Surfaces.h"
#include "tools/place/Things.h"
#include "vehicles/driving/Ride.h"

namespace {

using PlaceTest = TestScene;

// The left lane of all three roads.
std::vector<float3> WayThrough(const Object& place) {
    std::vector<float3> way;
    for (const char* road : {"Coast", "Village", "Pass"}) {
        const auto& lane = place.Child(road)->Below("TrafficLeft")->Get<TrafficPath>()->waypoints;
        way.insert(way.end(), lane.begin(), lane.end());
    }
    return way;
}

TEST_F(PlaceTest, ATruckGetsFromOneEndToTheOther) {
    constexpr float Speed = 13, Seconds = 200;
    MakeSurfaces();
    AddFenceTemplate();
    Object& place = World::ActiveScene().Add("Place");
    ASSERT_EQ(PlaceText::Build(*Resources::Text("Places/pass"), place).error, "");
    const std::vector<float3> way = WayThrough(place);

    Vehicle& truck = PlaceVehicle(World::ActiveScene(), FiguresOf("Truck"));
    size_t next = 3;  // with all wheels on the road
    truck.Owner().SetPose(way[next] + float3(0, 0.3f, 0), LookAlong(way[next + 1] - way[next]));
    float farthestOff = 0;
    for (float time = 0; time < Seconds && next + 1 < way.size(); time += World::PhysicsStep) {
        const float3 here = truck.Owner().Position();
        while (next + 1 < way.size() && glm::distance(way[next], here) < 12)
            ++next;
        const float3 to = truck.Owner().ToLocal(way[next]);
        truck.steer = std::clamp(glm::degrees(std::atan2(to.x, to.z)) / 20, -1.0f, 1.0f);
        truck.throttle = truck.Speed() < Speed ? 0.8f : 0;
        truck.brake = truck.Speed() > Speed + 2 ? 0.4f : 0;
        World::Step(World::PhysicsStep);
        float off = 1e9f;
        for (const float3 point : way)
            off = std::min(off, glm::distance(point, truck.Owner().Position()));
        farthestOff = std::max(farthestOff, off);
    }
    EXPECT_EQ(next + 1, way.size());
    EXPECT_LT(farthestOff, 3.5f);  // the points lie 5 m apart
}

}  // namespace
