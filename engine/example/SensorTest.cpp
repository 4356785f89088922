// How things that are solid are asked about and heard of, told by the sensor in front of a gate.

#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"

namespace {

constexpr int Vehicles = 9;  // a layer

// ---- A trigger: whoever comes in is counted ----

class Sensor : public Component {
public:
    int waiting = 0;

    void OnTrigger(const Contact& contact) override {
        if (contact.when == Contact::Begins) ++waiting;
        if (contact.when == Contact::Ends) --waiting;
    }
};

// What a scene needs: something solid, and a place that tells who is in it.
void BuildDriveway(Scene& scene) {
    Object& road = scene.Add("Road");
    road.SetPosition({0, -0.5f, 0});
    road.Add<BoxCollider>().size = {8, 1, 60};

    Object& sensor = scene.Add("Sensor");
    auto& space = sensor.Add<BoxCollider>();
    space.size = {8, 3, 4};
    space.trigger = true;
    sensor.Add<Sensor>();

    Object& bus = scene.Add("Bus");
    bus.SetPosition({0, 1.5f, -20});
    bus.SetLayer(Vehicles);
    bus.Add<BoxCollider>().size = {2.5f, 3, 12};
}

// ---- Questions, which can be asked at any time ----

bool RoomForAnotherBus() {
    return Physics::Overlaps(Physics::Cuboid{{0, 1.5f, 0}, {2.5f, 3, 12}},
        {.layers = MaskOf(Vehicles), .triggers = false})
        .empty();
}

TEST_F(TestScene, TheSensorFeelsABus) {
    World::AddScene("Driveway", "", BuildDriveway);
    auto& sensor = *FindOne<Sensor>();
    Object& bus = *FindObject("Bus");
    World::Step(0.02f);
    EXPECT_EQ(sensor.waiting, 0) << "the road beneath has never moved";
    EXPECT_TRUE(RoomForAnotherBus());

    bus.SetPosition({0, 1.5f, -4});
    EXPECT_FALSE(RoomForAnotherBus()) << "it is found at once";
    World::Step(0.02f);
    EXPECT_EQ(sensor.waiting, 1);

    bus.Destroy();
    World::Step(0.02f);
    EXPECT_EQ(sensor.waiting, 0);
}

}  // namespace
