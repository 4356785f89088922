/*
 * Runs the hand wash in a simulated world and checks what an onlooker and the player get from it:
 * clean cars, a worker who stays out of the bodywork, a rest while nobody watches, and the right
 * pay. HandWash builds the bay and gives the tests its job manager and figure. Look and Measure
 * gather samples into a Noticed, which the first test judges after each car. The tests drive time
 * themselves with World::Step, so all waiting is in simulated seconds.
 */
#include "app/localisation/Localization.h"
#include "car_wash/business/ACWToast.h"
#include "car_wash/business/Money.h"
#include "car_wash/by_hand/CarWashJobManager.h"
#include "content/car_wash/by_hand/HandsOnBay.h"
#include "content/car_wash/by_hand/Pieces.h"
#include "content/cars/Cars.h"
#include "engine/animation/Posed.h"
#include "engine/base/TX.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/Physics.h"

namespace {

constexpr float3 Up{0, 1, 0}, Flat{1, 0, 1};

// How deep a place lies in the car. Whatever is outside is free from one of these sides.
float DepthInCar(float3 place, float3 outwards) {
    constexpr float Way = 1.2f;
    float depth = Way;
    for (const float3 side :
        {outwards, Up, Unit(outwards * float3(1, 0, 0)), Unit(outwards * float3(0, 0, 1))}) {
        // From 1.2 m out, back towards the place. A hit after 1.1 m means that the skin lies 0.1 m
        // before it, so it is that deep. No hit means it is free from this side, and the least of
        // the four counts.
        const auto hit = Physics::Ray(place + side * Way, -side, Way, {.triggers = false});
        depth = std::min(depth, hit ? Way - hit->distance : 0);
    }
    return depth;
}

// What an onlooker would notice of one wash.
struct Noticed {
    int looks = 0, inCar = 0, flying = 0;  // how often a part of him was there
    int fromRack = 0;                      // how often he was filmed from among his tools
    float deepest = 0;
    std::vector<float> gaps;  // between the middle of his tool and the paint
};

class HandWash : public TestScene {
protected:
    HandWash() {
        // The bay looks its meshes up by name while it is built, so they are made before the scene
        // is.
        for (Asset& asset : HandsOnBayAssets())
            asset.make()();
        World::AddScene("HandsOnBay", "", [this](Scene& scene) {
            Object& bay = scene.Add("Bay");
            PlaceHandsOnBay(bay);
            jobs = bay.Get<CarWashJobManager>();
            figure = jobs->worker->Get<Animator>();
            // Look reads the posed body, so he has to keep moving even while no camera sees him.
            figure->always = true;
        });
        // From here on jobs and figure are set; the tests use them without asking.
        World::Step();
    }

    void Look(Noticed& noticed) const {
        constexpr float Slightly = 0.06f, OffGround = 0.05f, ArmsLength = 1.3f;
        const float3 rack = RackPlace + Up * RackHeight;
        // The level direction from the car to him, which DepthInCar tries first.
        const float3 out = Unit(
            (figure->Owner().Position() - jobs->CurrentCar->Owner().Position()) * Flat);
        float deepest = 0, lowest = 1;
        const auto body = PosedVertices(*figure, Mesh::Named("People/Washer/0")->Data());
        // Every third vertex will do: each one costs four rays.
        for (size_t i = 0; i < body.size(); i += 3) {
            deepest = std::max(deepest, DepthInCar(body[i], out));
            lowest = std::min(lowest, body[i].y);
        }
        ++noticed.looks;
        noticed.inCar += deepest > Slightly;
        noticed.flying += lowest > OffGround;
        const auto& film = *jobs->cameraDirector;
        noticed.fromRack += glm::distance(film.cam->Owner().Position(), rack) < ArmsLength;
        noticed.deepest = std::max(noticed.deepest, deepest);
    }

    void Measure(Noticed& noticed) const {
        constexpr float Above = 0.25f;
        const Object& tool = *figure->Get<WashToolController>()->CurrentEntry()->model;
        const auto paint = Physics::Ray(
            tool.Position() + tool.Up() * Above, -tool.Up(), 2 * Above, {.triggers = false});
        // Above 0 the tool hovers, below 0 it is sunk in: a hit after 0.27 m gives 0.02. A miss
        // counts as the full 0.25.
        noticed.gaps.push_back(paint ? paint->distance - Above : Above);
    }

    CarWashJobManager* jobs = nullptr;
    Animator* figure = nullptr;
};

TEST_F(HandWash, LeavesEachModelCleanAndTouchesItWithHisToolsAlone) {
    using Stage = WashStageController::Stage;
    constexpr int PerSecond = 60, MostSeconds = 900;
    constexpr float Spot = 0.5f, Touching = 0.025f;
    // Stays below 0 until he is paid, which is what ends the loop over the frames.
    int tip = -1;
    const Subscription payment = jobs->OnPaid.Listen(
        [&](const auto& receipt) { tip = receipt.tip; });
    const auto cars = jobs->carPool;
    for (int model = 0; model < CarModels(); ++model) {
        SCOPED_TRACE(CarName(model));
        // A pool of one makes sure that this model is the next to come.
        jobs->carPool = {cars[size_t(model)]};
        tip = -1;
        Noticed noticed;
        for (int frame = 0; tip < 0 && frame < PerSecond * MostSeconds; ++frame) {
            World::Step(1.0f / PerSecond);
            // Three looks a second, and none without a car, which Look needs to measure against.
            if (!jobs->CurrentCar || frame % 20) continue;
            Look(noticed);
            // While one movement fades into the next his hand is still on its way, which would
            // spoil the gaps.
            const bool scrubs = figure->State().starts_with("Scrub") && !figure->Fading();
            if (scrubs && jobs->worker->animCtl->handOnSurface) Measure(noticed);
        }
        EXPECT_GT(tip, 0) << "clean enough, and in time";
        const VehicleDirtController& car = *jobs->CurrentCar;
        for (int cell = 0; cell < int(car.dirt.size()); ++cell) {
            if (car.IsSurface(cell))
                EXPECT_LT(std::max(car.dirt[size_t(cell)], car.foam[size_t(cell)]), Spot);
        }
        // In whole numbers: ten minutes give 1,800 looks, of which 17 may fail.
        EXPECT_LT(noticed.inCar, noticed.looks / 100);
        EXPECT_LT(noticed.deepest, 0.2f);
        EXPECT_EQ(noticed.flying, 0);
        EXPECT_EQ(noticed.fromRack, 0);
        std::ranges::sort(noticed.gaps);
        // The median, so that a few rays that miss at an edge do not decide.
        EXPECT_LT(noticed.gaps[noticed.gaps.size() / 2], Touching);
        // Lets this wash end completely before the pool is exchanged for the next model.
        while (jobs->stages->Current != Stage::Waiting)
            World::Step(1.0f / PerSecond);
    }
}

TEST_F(HandWash, RestsWhileNobodyWatches) {
    bool somebody = false;
    jobs->watched = [&] { return somebody; };
    const auto wait = [](float seconds) {
        for (float time = 0; time < seconds; time += 1 / 30.0f)
            World::Step(1 / 30.0f);
    };
    const auto cleaner = [&] { return jobs->CurrentCar->StageProgress(DirtGrid::Brush::PreWash); };
    // Time for the first car to come, as cleaner needs a current one.
    wait(10);
    const float before = cleaner();
    wait(60);
    // Exactly equal, since no progress at all is allowed while nobody is there.
    EXPECT_EQ(cleaner(), before);
    somebody = true;
    wait(30);
    const float washed = cleaner();
    EXPECT_GT(washed, before);
    somebody = false;
    wait(60);
    EXPECT_LT(glm::distance(figure->Owner().Position(), jobs->workerHome->Position()), 0.3f);
    // Leaves room for the little he may still wash before he stops.
    EXPECT_NEAR(cleaner(), washed, 0.05f);
}

TEST_F(HandWash, PaysWhoLeavesBeforeTheEndAndSaysWhoseCoinsTheseAre) {
    TX::SetLookUp(Localization::T);
    Localization::Set(Localization::German);
    using Stage = WashStageController::Stage;
    std::string told;
    // Receiver outlives this test but holds a reference to its local told, so it is emptied again
    // after the loop.
    ACWToast::Receiver = [&](const std::string& message, ACWToast::Tone) { told = message; };
    CarWashRewardManager::Receipt paid;
    const Subscription payment = jobs->OnPaid.Listen([&](const auto& receipt) { paid = receipt; });
    figure->always = false;  // nobody sees him
    // The player leaves as the scrubbing begins. The comparison relies on the order of the stages
    // in the enum.
    jobs->watched = [&] { return jobs->stages->Current < Stage::Scrub; };
    for (int frame = 0; told.empty() && frame < 900 * 30; ++frame)
        World::Step(1 / 30.0f);
    ACWToast::Receiver = {};
    EXPECT_GE(paid.fare, 40'000);
    EXPECT_GT(paid.tip, 0) << "clean enough, and in time";
    EXPECT_EQ(told, "Handwäsche: " + Rp(paid.total) + " für deine eigenen Münzen");
}

}  // namespace
