/*
 * Checks the pay, the ways on foot round the car, and the camera. The first two tests compute on
 * plain objects, while the camera tests build a small scene, step it at 30 frames a second and
 * check the picture after every step. The car there is just a box of dirt cells, so no model is
 * needed.
 */
#include "car_wash/business/Money.h"
#include "car_wash/by_hand/AroundCar.h"
#include "car_wash/by_hand/CarWashCameraDirector.h"
#include "car_wash/by_hand/CarWashRewardManager.h"
#include "engine/objects/TestScene.h"

TEST(HandsOnBay, PaysForDirtShineAndHaste) {
    struct Case {
        const char* what;
        float startDirt, cleanliness, polish, seconds;
        int fare, bonus, tip;
    };
    // The rows sit on the limits: 0.85 is where the bonus begins and gives none yet, 480 seconds
    // are the 8 minutes and still in time, and 0.95 has to be exceeded for a tip. The highest
    // bonus is 45500 * 0.35 = 15925, rounded to 16000.
    const Case cases[] = {
        {"hardly dirty, left as it was", 0.7f, 0.85f, 1, 100, 40'000, 0, 0},
        {"as dirty as can be, perfect, in time", 1, 1, 1, 480, 45'500, 16'000, 10'000},
        {"too late for a tip", 1, 1, 1, 481, 45'500, 16'000, 0},
        {"not quite clean enough for a tip", 1, 0.95f, 0, 100, 45'500, 0, 0},
        {"clean, but dull", 1, 0.96f, 0, 100, 45'500, 0, 10'000},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const auto receipt = CarWashRewardManager().Calculate(
            c.startDirt, c.cleanliness, c.polish, c.seconds);
        EXPECT_EQ(receipt.fare, c.fare);
        EXPECT_EQ(receipt.qualityBonus, c.bonus);
        EXPECT_EQ(receipt.tip, c.tip);
        EXPECT_EQ(receipt.total, c.fare + c.bonus + c.tip);
    }
    // In steps of 500 these are 2.5 and 3.5, which go to 2 and 4.
    EXPECT_EQ(ToPriceStep(1'250), 1'000) << "halves go to the even side";
    EXPECT_EQ(ToPriceStep(1'750), 2'000);
}

TEST(HandsOnBay, NobodyWalksThroughTheCar) {
    DirtGrid car;
    car.Cover({{-0.9f, 0, -2.3f}, {0.9f, 1.5f, 2.3f}}, 0.12f);
    const AroundCar around(car);
    // One ring close to the car and one well away from it, from every station to every other.
    for (const float ring : {0.3f, 1.25f}) {
        for (const float2 from : around.Stations(ring)) {
            for (const float2 to : around.Stations(ring)) {
                float2 here = from;
                int corners = 0;
                while (const auto corner = around.Detour(here, to)) {
                    EXPECT_FALSE(around.SegmentHitsBox(here, *corner));
                    here = *corner;
                    // Two corners are enough to get to the opposite side of a box. The limit also
                    // ends the test if Detour should never finish.
                    ASSERT_LE(++corners, 2);
                }
                EXPECT_FALSE(around.SegmentHitsBox(here, to));
            }
        }
    }
}

TEST_F(TestScene, TheCameraGoesRoundAShiningCarInsideThePosts) {
    Scene& scene = World::ActiveScene();
    auto& car = scene.Add("Car").Add<VehicleDirtController>();
    car.Cover({{-0.9f, 0, -2.5f}, {0.9f, 2, 2.5f}}, 0.12f);
    auto& director = scene.Add("Director").Add<CarWashCameraDirector>();
    director.cam = scene.Add("Eye").Add<Camera>();
    director.posts = {{3.75f, 0, 4.1f}, {3.75f, 0, -4.1f}, {-3.75f, 0, 4.1f}, {-3.75f, 0, -4.1f}};
    director.Focus(car, scene.Add("Worker"));
    // After Focus, as a new Focus ends the showcase.
    director.ShowcaseShot();
    for (int frame = 0; frame < 30 * 30; ++frame) {
        World::Step(1 / 30.0f);
        // Heights are left out, because the posts are given by their feet.
        const float3 eye = director.cam->Owner().Position() * float3(1, 0, 1);
        for (const float3 post : director.posts)
            ASSERT_GT(glm::distance(eye, post), 0.8f) << "in picture " << frame;
    }
}

// The worker goes from door to door, and the camera with him.
TEST_F(TestScene, TheCameraKeepsTheCarInViewOnItsWayRound) {
    Scene& scene = World::ActiveScene();
    auto& car = scene.Add("Car").Add<VehicleDirtController>();
    car.Cover({{-0.9f, 0, -2.5f}, {0.9f, 2, 2.5f}}, 0.12f);
    auto& director = scene.Add("Director").Add<CarWashCameraDirector>();
    director.cam = scene.Add("Eye").Add<Camera>();
    Object& worker = scene.Add("Worker");
    director.Focus(car, worker);
    const Object& eye = director.cam->Owner();
    for (int frame = 0; frame < 30 * 60; ++frame) {
        // He changes sides every 300 frames, or 10 seconds, beginning at -1.6, so the camera has
        // to follow him round several times in the minute.
        worker.SetPosition({frame / 300 % 2 ? 1.6f : -1.6f, 0, 0});
        World::Step(1 / 30.0f);
        const float3 way = (float3(0, 1, 0) - eye.Position()) * float3(1, 0, 1);
        const float3 ahead = eye.Forward() * float3(1, 0, 1);
        // Measured on the ground plane: 0.9 allows the car to be about 26 degrees off the middle
        // of the view.
        ASSERT_GT(glm::dot(Unit(way), Unit(ahead)), 0.9f) << "in picture " << frame;
    }
}
