#include "people/Stroller.h"

#include "content/people/Build.h"
#include "content/people/Motions.h"
#include "engine/objects/TestScene.h"

#include <optional>

class Strollers : public TestScene {};

TEST_F(Strollers, SetOffAndStopWithoutSliding) {
    Object& person = World::ActiveScene().Add("Person");
    auto& animator = person.Add<Animator>();
    animator.moves = MovesFor({});
    animator.always = true;
    auto& stroller = person.Add<Stroller>();
    stroller.ways = {{{0, 0, 6}}, {{0, 0, 13.3f}}, {{0, 0, 17}}};
    stroller.waitSeconds = 1;

    std::optional<float3> planted[4];  // where heels and balls touched down
    size_t stops = 0;
    for (int frame = 0; stops < stroller.ways.size() && frame < 60 * 30; ++frame) {
        const bool walked = animator.GroundSpeed() > 0;
        World::Step(1 / 60.0f);
        if (walked && animator.GroundSpeed() == 0)
            EXPECT_NEAR(person.Position().z, stroller.ways[stops++].back().z, 0.1f);
        int point = 0;
        for (Side side : LeftAndRight) {
            const mat4 foot = animator.Place(On(side, Bone::LeftFoot));
            for (float3 fromAnkle : {Heel, BallOfFoot}) {
                const float3 place(foot * float4(fromAnkle, 1));
                std::optional<float3>& first = planted[point++];
                if (place.y > 0.006f)
                    first.reset();
                else if (!first)
                    first = place;
                else
                    EXPECT_LT(glm::distance(*first, place), 0.08f) << "in frame " << frame;
            }
        }
    }
    EXPECT_EQ(stops, stroller.ways.size());
}

// Two meet, one of them walks up from behind, and somebody stands in the way of all.
TEST_F(Strollers, PassOneAnother) {
    struct Way {
        float3 from, to;
    };
    constexpr Way Ways[] = {{{0, 0, 0}, {0, 0, 20}}, {{0.1f, 0, 20}, {0.1f, 0, 0}},
        {{0, 0, -2.5f}, {0, 0, 17}}, {{0.05f, 0, 13}, {0.05f, 0, 13}}};
    std::vector<Object*> people;
    for (const Way& way : Ways) {
        Object& person = World::ActiveScene().Add("Person");
        person.SetPose(
            way.from, LookAlong(way.to == way.from ? float3(0, 0, -1) : way.to - way.from));
        person.Add<Animator>().moves = MovesFor({});
        if (way.to != way.from) person.Add<Walker>().Go({way.to});
        people.push_back(&person);
    }
    float nearest = 10;
    for (int frame = 0; frame < 60 * 20; ++frame) {
        World::Step(1 / 60.0f);
        for (const Object* one : people) {
            for (const Object* other : people) {
                if (one != other)
                    nearest = std::min(nearest, glm::distance(one->Position(), other->Position()));
            }
        }
    }
    EXPECT_GT(nearest, 0.45f);
    EXPECT_LT(glm::distance(people[0]->Position(), Ways[0].to), 0.3f);
}
