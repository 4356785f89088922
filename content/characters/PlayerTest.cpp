#include "content/characters/Player.h"

#include "content/characters/Characters.h"
#include "content/town/traffic/Templates.h"
#include "content/trucks/DrivenTruck.h"
#include "content/trucks/Trucks.h"
#include "driving/on_foot/CharacterManager.h"
#include "driving/town/traffic/CarAIController.h"
#include "driving/town/traffic/TrafficManager.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "engine/objects/TestScene.h"
#include "vehicles/driving/Ride.h"
#include "vehicles/driving/VehicleInput.h"
#include "vehicles/driving/VehicleView.h"
#include "vehicles/parts/CabDoor.h"

namespace {

using PlayerTest = TestScene;

void Pass(float seconds) {
    for (; seconds > 0; seconds -= Ride::Step)
        World::Step(Ride::Step);
}

void AddTemplates() {
    AddTruckTemplates();
    AddCharacterTemplates();
    DancesAsset(Cast()[0]).make()();
}

CharacterManager& AddDriver(Object& truck) {
    DrivenTruck::Make(truck);
    truck.Add<VehicleInput>();
    auto& eye = truck.GetScene().Add("Eye").Add<DriveCamera>();
    eye.vehicle = truck;
    truck.Get<VehicleView>()->eye = eye;
    return AddPlayer(truck.GetScene(), eye, *Canvas::Make("Screen").Get<Box>(), nullptr);
}

// In the menu drivers stand and nothing more, so the first drive is when the rest must be made.
TEST_F(PlayerTest, WalksAndDancesAlsoForWhoSawHimInTheMenuFirst) {
    AddCharacterTemplates();
    const Character& who = Cast()[1];  // nobody else here drives as this one
    const std::string name = "Character/" + who.name;
    EXPECT_FALSE(Place(name)->Get<Animator>()->moves->Find("Walk"));
    DancesAsset(who).make()();
    const auto moves = Place(name)->Get<Animator>()->moves;
    for (const char* motion : {"Walk", "Run", "Dance 1"})
        EXPECT_TRUE(moves->Find(motion)) << motion;
}

TEST_F(PlayerTest, GetsOutOfEachTruckAndInAgain) {
    AddTemplates();
    for (const std::string& name : TruckTemplates()) {
        SCOPED_TRACE(name);
        Ref<CharacterManager> player;
        Ref<Object> truck;
        World::AddScene("Plain", "", [&](Scene& scene) {
            AddBox(scene, {0, -1, 0}, {400, 2, 400});
            truck = *Place(name);
            player = AddDriver(*truck);
            player->cameraController->mode = DriveCamera::Mode::Driver;
        });
        Pass(3);
        ASSERT_TRUE(player->CharacterRoot());
        EXPECT_TRUE(player->IsDriving);

        const auto hidden = [&] {
            return std::ranges::count_if(player->CharacterRoot()->AllBelow<MeshRenderer>(),
                [](const MeshRenderer* part) { return !part->Visible(); });
        };
        const auto fromInside = hidden();

        // Both hands hold the wheel, whichever way it turns, and the feet are inside.
        auto& body = *player->CharacterRoot()->Below<Animator>();
        const Object& wheel = *truck->Below("Steer");
        for (const float steers : {0.0f, 1.0f, -1.0f}) {
            truck->Get<VehicleInput>()->SetEnabled(steers == 0);
            truck->Get<Vehicle>()->steer = steers;
            Pass(1.5f);
            for (Side side : LeftAndRight) {
                const float3 hand(body.Place(On(side, Bone::LeftMiddle))[3]);
                EXPECT_LT(glm::distance(hand, wheel.Position()), 0.3f) << steers;
                const float3 foot(body.Place(On(side, Bone::LeftFoot))[3]);
                EXPECT_LT(glm::distance(foot, truck->Below("Pedals")->Position()), 0.2f);
            }
        }

        // Wherever his body is between inside and outside, the door is open.
        const CabDoor& door = *truck->Child("Door")->Get<CabDoor>();
        const auto climbs = [&] {
            bool passes = false;
            for (int step = 0; step < 3 / Ride::Step; ++step) {
                World::Step(Ride::Step);
                const float3 chest = truck->ToLocal(float3(body.Place(Bone::Chest)[3]));
                if (std::abs(chest.x - door.hinge.x) > 0.2f) continue;
                passes = true;
                ASSERT_GT(door.Opened(), 0.6f);
            }
            EXPECT_TRUE(passes);
            EXPECT_EQ(door.Opened(), 0);
        };
        truck->Get<VehicleInput>()->SetEnabled(true);
        player->TombolTurun();
        climbs();
        const Object& root = *player->CharacterRoot();
        EXPECT_FALSE(player->IsDriving);
        EXPECT_LT(hidden(), fromInside) << "no longer seen through his own eyes";
        EXPECT_NEAR(root.Position().y, 0, 0.05f);
        EXPECT_GT(truck->ToLocal(root.Position()).x, 0.9f) << "he stands in his truck";
        EXPECT_LT(glm::distance(body.Owner().Position(), root.Position()), 0.01f) << "still climbs";

        player->TombolNaik();
        climbs();
        EXPECT_TRUE(player->IsDriving);
        const float3 hips(body.Place(Bone::Hips)[3]);
        EXPECT_LT(
            glm::distance(hips, truck->Below("DriverPosition")->ToWorld(player->hipOffset)), 0.02f);
        World::Clear();
    }
}

TEST_F(PlayerTest, NobodyGetsOutIntoAWall) {
    AddTemplates();
    Ref<CharacterManager> player;
    World::AddScene("Yard", "", [&](Scene& scene) {
        AddBox(scene, {0, -1, 0}, {400, 2, 400});
        AddBox(scene, {6.3f, 3, 0}, {10, 6, 40});  // a house beside his door
        player = AddDriver(*Place(TruckTemplates().front()));
    });
    Pass(0.5f);
    player->TombolTurun();
    Pass(1);
    EXPECT_LT(player->CharacterRoot()->Position().x, -1);
    EXPECT_NEAR(player->CharacterRoot()->Position().y, 0, 0.05f);
    player->TombolNaik();
    EXPECT_TRUE(player->IsDriving);
}

TEST_F(PlayerTest, WalksAwayFromATruckThatHasFallenOver) {
    AddTemplates();
    for (const float side : {90.0f, -90.0f}) {
        SCOPED_TRACE(side);
        Ref<CharacterManager> player;
        World::AddScene("Plain", "", [&](Scene& scene) {
            AddBox(scene, {0, -1, 0}, {400, 2, 400});
            Object& truck = *Place(TruckTemplates().front());
            truck.SetPose({0, 1.3f, 0}, Euler(0, 0, side));
            player = AddDriver(truck);
        });
        Pass(4);
        ASSERT_LT(FirstTagged("Player")->Up().y, 0.3f);
        player->TombolTurun();
        Pass(0.5f);
        ASSERT_FALSE(player->IsDriving);
        const Object& him = *player->CharacterRoot();
        EXPECT_NEAR(him.Position().y, 0, 0.05f);
        EXPECT_GT(him.Up().y, 0.99f);
        const float3 before = him.Position();
        float farthest = 0;
        for (const Key key : {Key::W, Key::A, Key::S, Key::D}) {  // one of them leads away
            Input::PressKey(key, true);
            Pass(0.7f);
            Input::PressKey(key, false);
            farthest = std::max(farthest, glm::distance(before, him.Position()));
        }
        EXPECT_GT(farthest, 0.6f) << "he is stuck";
        World::Clear();
    }
}

TEST_F(PlayerTest, CarsStopForHimAndGoOnWhenHeHasCrossed) {
    AddTemplates();
    AddTrafficTemplates();
    Ref<CharacterManager> player;
    World::AddScene("Street", "", [&](Scene& scene) {
        AddBox(scene, {0, -1, 0}, {900, 2, 200});
        Object& truck = *Place(TruckTemplates().front());
        truck.SetPosition({0, 0, -12});
        player = AddDriver(truck);
        scene.Add("Traffic").Add<TrafficManager>();
        scene.Add("Lane").Add<TrafficPath>().waypoints = {
            {-200, 0, 0}, {-90, 0, 0}, {0, 0, 0}, {30, 0, 0}, {350, 0, 0}};
    });
    Pass(0.5f);
    player->TombolTurun();
    Pass(2.5f);
    Object& him = *player->CharacterRoot();
    him.SetPosition({0, 0, 0});
    Pass(9);
    ASSERT_FALSE(CarAIController::activeCars.empty());
    const Object& car = CarAIController::activeCars[0]->Owner();
    const float stopped = car.Position().x;
    EXPECT_LT(stopped, -2.5f);
    EXPECT_GT(stopped, -15);
    EXPECT_NEAR(him.Position().x, 0, 0.1f) << "he was pushed";
    him.SetPosition({0, 0, 8});
    Pass(6);
    EXPECT_GT(car.Position().x, 5);
}

}  // namespace
