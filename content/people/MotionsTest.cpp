#include "content/people/Motions.h"

#include "content/people/People.h"

#include <gtest/gtest.h>

#include <optional>

namespace {

struct Sole {
    float3 heel, ball;
};

Sole SoleOf(const Skeleton& skeleton, const PlacedBody& placed, Side side, float scale) {
    const int foot = skeleton.Find(On(side, Bone::LeftFoot));
    const auto at = [&](float3 fromAnkle) {
        return placed.places[foot] + placed.turns[foot] * (fromAnkle * scale);
    };
    return {at(Heel), at(BallOfFoot)};
}

// As somebody who stands beside the way sees both feet of a walker.
struct Steps {
    float slides = 0, sinks = 0;  // metres, at worst
};
Steps Watch(const Build& build, const char* name) {
    const std::shared_ptr<const Moves> moves = MovesFor(build);
    const Motion& motion = *moves->Find(name)->motion;
    Steps worst;
    Posture posture;
    PlacedBody placed;
    for (Side side : LeftAndRight) {
        std::optional<float3> planted[2];  // where heel and ball touched down
        for (float time = 0; time < 2 * motion.seconds; time += 1 / 60.0f) {
            motion.At(time, posture);
            placed.Place(*moves->skeleton, posture);
            const Sole sole = SoleOf(*moves->skeleton, placed, side, build.Scale());
            int point = 0;
            for (float3 place : {sole.heel, sole.ball}) {
                constexpr float Touches = 0.002f;
                worst.sinks = std::max(worst.sinks, -place.y);
                place.z += motion.speed * time;
                std::optional<float3>& first = planted[point++];
                if (place.y > Touches)
                    first.reset();
                else if (!first)
                    first = place;
                else
                    worst.slides = std::max(worst.slides, glm::distance(*first, place));
            }
        }
    }
    return worst;
}

}  // namespace

TEST(Motions, FeetNeitherSlideNorSink) {
    for (const Figure& figure : Figures().first(8)) {
        for (const char* name : {"Walk", "Run"}) {
            SCOPED_TRACE(figure.name + " " + name);
            const Steps steps = Watch(figure.build, name);
            EXPECT_LT(steps.slides, 0.006f);
            EXPECT_LT(steps.sinks, 0.003f);
        }
    }
}
