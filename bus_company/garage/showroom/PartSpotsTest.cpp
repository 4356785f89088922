/*
 * Builds a bus from simple objects, moved and turned so that mixing up world and local places
 * would show, and checks the spots of four parts.
 */
#include "bus_company/garage/showroom/PartSpots.h"

#include "engine/objects/TestScene.h"

class PartSpotsTest : public TestScene {};

TEST_F(PartSpotsTest, LieOutsideTheBodyOrAtTheirMarks) {
    Object& bus = World::ActiveScene().Add("Bus");
    bus.SetPose({50, 0, 7}, Euler(0, 90));
    Object& body = bus.Add("Body");
    body.Add<MeshRenderer>(UnitBox(), nullptr);
    body.SetLocalScale({2.5f, 3, 12});
    Object& mods = bus.Add("Mods");
    const auto add = [&](const char* name, float3 place) {
        mods.Add(name).SetLocalPosition(place);
    };
    add("Light_Bar_1", {0, 3, 5});
    add("Light_Bar_2", {0, 3, 7});  // the mean of both counts
    // The nearest point of the middle line is at z = 4.75, so away is (1.4, 0.25), 1.42 long;
    // going 0.4 further gives about (1.79, 2, 5.07).
    add("Mirror_1", {1.4f, 2, 5});
    add("Hatch_1", {0.1f, 3, 1});  // too near to the middle to say on which side
    add("Horn_1", {0, 3, 2});
    // Without this mark the spot of Horn would stay at (0, 3, 2), on the middle line.
    bus.Add("ModPoint_Horn").SetLocalPosition({0, 4, 0});

    const std::map<std::string, float3> expected{{"Light_Bar", {0, 3, 6.4f}},
        {"Mirror", {1.8f, 2, 5.1f}}, {"Hatch", {0.1f, 3, 1}}, {"Horn", {0, 4, 0}}};
    const auto spots = PartSpots(bus);
    ASSERT_EQ(spots.size(), expected.size());
    for (const auto& [part, place] : expected)
        EXPECT_LT(glm::distance(spots.at(part), place), 0.15f) << part;
}
