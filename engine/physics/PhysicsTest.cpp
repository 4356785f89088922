#include "engine/physics/Physics.h"

#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/RigidBody.h"

namespace {

constexpr float3 Down{0, -1, 0};

class PhysicsTest : public TestScene {
protected:
    static Object& AddBox(std::string name, float3 place, float3 size) {
        Object& object = World::ActiveScene().Add(std::move(name));
        object.SetPosition(place);
        object.Add<BoxCollider>().size = size;
        return object;
    }
    static float HeightAt(float x) {
        const auto hit = Physics::Ray({x, 10, 0}, Down, 20);
        return hit ? hit->point.y : NAN;
    }
};

TEST_F(PhysicsTest, ARayMeetsWhatStandsThereAtThatMoment) {
    Object& step = AddBox("Step", {0, 0, 0}, {2, 1, 2});
    EXPECT_NEAR(HeightAt(0), 0.5f, 1e-4f);
    EXPECT_FALSE(Physics::Ray({0, 0, 0}, Down, 20)) << "from inside";
    step.SetPosition({5, 1, 0});
    EXPECT_TRUE(std::isnan(HeightAt(0)));
    EXPECT_NEAR(HeightAt(5), 1.5f, 1e-4f);
    step.SetLocalScale({1, 3, 1});
    EXPECT_NEAR(HeightAt(5), 2.5f, 1e-4f);
    step.SetActive(false);
    EXPECT_TRUE(std::isnan(HeightAt(5)));

    World::ActiveScene().Add("Ramp").Add<MeshCollider>(
        std::vector<float3>{{-9, 0, -9}, {9, 9, -9}, {0, 4.5f, 9}}, std::vector<uint32_t>{0, 1, 2});
    EXPECT_NEAR(HeightAt(2), 5.5f, 1e-4f);
}

TEST_F(PhysicsTest, ABodyFallsRestsAndGoesWhereItIsPut) {
    AddBox("Ground", {0, -1, 0}, {100, 2, 100});
    Object& crate = AddBox("Crate", {0, 3, 0}, {1, 1, 1});
    crate.Add<RigidBody>();
    World::Step(0.2f);
    EXPECT_LT(crate.Position().y, 2.9f);
    for (int i = 0; i < 100; i++)
        World::Step(0.02f);
    EXPECT_NEAR(crate.Position().y, 0.5f, 0.01f);

    crate.SetPosition({20, 0.5f, 0});
    for (const float seconds : {0.001f, 0.02f}) {  // without a physics step, and with one
        World::Step(seconds);
        EXPECT_NEAR(crate.Position().x, 20, 0.01f);
    }
    EXPECT_EQ(Physics::Ray({20, 10, 0}, Down, 20)->object, &crate);
}

TEST_F(PhysicsTest, QuestionsLeaveOutWhatTheyAreNotAbout) {
    constexpr int Road = 9;
    AddBox("Road", {0, 0, 0}, {9, 1, 9}).SetLayer(Road);
    AddBox("Glass", {0, 1, 0}, {9, 0.1f, 9}).SetLayer(LayerWithoutRays);
    AddBox("Sensor", {0, 2, 0}, {9, 0.1f, 9}).Get<BoxCollider>()->trigger = true;
    AddBox("Awning", {0, 3, 0}, {9, 0.1f, 9}).Get<BoxCollider>()->onlyHides = true;
    Object& bus = AddBox("Bus", {0, 5, 0}, {2, 1, 2});
    Object& roof = AddBox("Roof", {0, 6, 0}, {2, 0.1f, 2});
    roof.SetParent(&bus);
    bus.Add<RigidBody>();
    World::Step(0.001f);

    struct Case {
        const char* what;
        Among among;
        std::vector<std::string> found;
    };
    const Case cases[] = {
        {"what rays meet", {}, {"Roof", "Bus", "Sensor", "Road"}},
        {"what is solid", {.triggers = false}, {"Roof", "Bus", "Road"}},
        {"what hides the road", {.triggers = false, .sight = true},
            {"Roof", "Bus", "Awning", "Road"}},
        {"what is not the bus", {.without = &bus}, {"Sensor", "Road"}},
        {"one layer", {.layers = MaskOf(Road)}, {"Road"}},
        {"two layers", {.layers = MaskOf(Road, LayerWithoutRays)}, {"Glass", "Road"}},
        {"nothing", {.layers = 0}, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        std::vector<std::string> rays, swept, touched;
        for (const Hit& hit : Physics::RayAll({0.3f, 9, 0}, Down, 20, c.among))
            rays.push_back(hit.collider->Owner().name);
        for (const Hit& hit :
            Physics::SweepAll(Physics::Sphere{{0, 9, 0}, 0.4f}, Down, 20, c.among))
            swept.push_back(hit.collider->Owner().name);
        EXPECT_EQ(rays, c.found);
        EXPECT_EQ(swept, c.found);
        const auto first = Physics::Ray({0, 9, 0}, Down, 20, c.among);
        EXPECT_EQ(first ? first->collider->Owner().name : "", c.found.empty() ? "" : c.found[0]);
        const Physics::Capsule pole{{0, -1, 0}, {0, 9, 0}, 0.2f};
        EXPECT_EQ(Physics::Overlaps(pole, c.among).size(), c.found.size());
    }
    EXPECT_EQ(Physics::Ray({0, 9, 0}, Down, 20)->object, &bus) << "the roof is a part of it";
}

TEST_F(PhysicsTest, ASweepTellsWhatItBeginsIn) {
    AddBox("Hall", {0, 0, 0}, {4, 4, 4});
    AddBox("Wall", {0, 0, 10}, {4, 4, 1});
    const Physics::Cuboid bus{{0, 0, 0}, {1, 1, 1}};
    const std::vector<Hit> all = Physics::SweepAll(bus, {0, 0, 1}, 20);
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0].distance, 0);
    EXPECT_NEAR(all[1].distance, 9, 0.01f);
    EXPECT_EQ(Physics::Sweep(bus, {0, 0, 1}, 20)->object->name, "Wall");
}

TEST_F(PhysicsTest, TheNearestPointLiesOnTheSurface) {
    const auto& box = *AddBox("Box", {0, 0, 0}, {2, 2, 2}).Get<BoxCollider>();
    EXPECT_LT(glm::distance(box.Nearest({5, 0.5f, 0}), float3(1, 0.5f, 0)), 0.01f);
    EXPECT_LT(glm::distance(box.Nearest({0.2f, 0, 0}), float3(0.2f, 0, 0)), 0.01f) << "inside";
}

// Writes down whom it meets.
class Meets : public Component {
public:
    std::vector<std::string> said;
    float speed = 0;

    void OnContact(const Contact& contact) override { Say("hit ", contact); }
    void OnTrigger(const Contact& contact) override { Say("in ", contact); }

private:
    void Say(const std::string& how, const Contact& contact) {
        if (contact.when == Contact::Lasts) return;
        said.push_back(how + (contact.other ? contact.other->Owner().name : "nothing") +
                       (contact.when == Contact::Begins ? "" : " no more"));
        speed = std::max(speed, glm::length(contact.velocity));
    }
};

TEST_F(PhysicsTest, ABodyHearsWhatItTouches) {
    Object& ground = AddBox("Ground", {0, -1, 0}, {9, 2, 9});
    AddBox("Sensor", {0, 3, 0}, {9, 1, 9}).Get<BoxCollider>()->trigger = true;
    Object& crate = World::ActiveScene().Add("Crate");
    Object& board = AddBox("Board", {0, 5, 0}, {1, 1, 1});
    board.SetParent(&crate);
    crate.Add<RigidBody>();
    auto& whole = crate.Add<Meets>();
    auto& part = board.Add<Meets>();
    for (int i = 0; i < 100; ++i)
        World::Step(0.02f);
    const std::vector<std::string> fell{"in Sensor", "in Sensor no more", "hit Ground"};
    EXPECT_EQ(whole.said, fell);
    EXPECT_EQ(part.said, fell);
    EXPECT_NEAR(whole.speed, std::sqrt(2 * 9.81f * 4.5f), 0.3f) << "before the ground stopped it";

    ground.DestroyNow();
    World::Step(0.02f);
    EXPECT_EQ(whole.said.back(), "hit nothing no more");
}

TEST_F(PhysicsTest, ACarriedBodyPushesOthersAside) {
    AddBox("Ground", {0, -1, 0}, {100, 2, 100});
    Object& crate = AddBox("Crate", {0, 0.5f, 2}, {1, 1, 1});
    crate.Add<RigidBody>();
    Object& wall = AddBox("Wall", {0, 1, 0}, {4, 2, 1});
    wall.Add<RigidBody>().kinematic = true;
    for (int i = 0; i < 100; ++i) {
        wall.SetPosition({0, 1, i * 0.04f});
        World::Step(0.02f);
    }
    EXPECT_NEAR(wall.Position().y, 1, 1e-4f);
    EXPECT_GT(crate.Position().z, 4.8f);
}

// The frame rate is no multiple of the physics steps, yet nothing jerks.
TEST_F(PhysicsTest, ABodyGlidesAtAnyFrameRate) {
    Object& sled = AddBox("Sled", {0, 500, 0}, {1, 1, 1});
    auto& body = sled.Add<RigidBody>();
    World::Step(0.02f);
    body.SetVelocity({10, 0, 0});
    World::Step(0.04f);
    for (const float seconds : {0.007f, 0.007f, 0.016f, 0.033f, 0.001f, 0.05f}) {
        const float before = sled.Position().x;
        World::Step(seconds);
        EXPECT_NEAR(sled.Position().x - before, 10 * seconds, 1e-3f) << seconds;
    }
}

}  // namespace
