#include "bus_company/bodywork/CorvaDoor.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/depot/Mechanic.h"
#include "bus_company/depot/passengers/Conductor.h"
#include "bus_company/depot/passengers/CorvaPassengerLife.h"
#include "bus_company/sim/TestCatalogue.h"
#include "content/depot/HomeDepot.h"
#include "content/people/People.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "people/Walker.h"

namespace {

using Garage = CorvaGarage3D;

// A bus stands at the platform, and thirty people have tickets.
class Passengers : public CatalogueWorld {
protected:
    static constexpr int Uid = 77;

    Passengers() {
        Random::Seed(5);
        static const bool added = (AddPeopleTemplates(), true);
        EXPECT_TRUE(added);
        Scenes::SetTable({{"Play", "Play", BuildHomeDepot}});
        Scenes::LoadNow("Play");
        World::Step();
        bus = World::ActiveScene().Add("Bus");
        bus->SetPosition(Garage::PhysSlotPos(4));
        bus->Add("Pintu_Depan").Add<CorvaDoor>();
        Garage::OnPaxBoard(*bus, {-1.27f, 0, 5.61f}, 30, Uid);
    }
    void TearDown() override { World::Clear(); }
    // From now on the player stands before the bus.
    void LookAtBus() {
        for (Camera* each : std::vector(Camera::All().begin(), Camera::All().end()))
            each->Owner().SetActive(false);
        Object& eye = World::ActiveScene().Add("Eye");
        eye.tag = "MainCamera";
        eye.SetPose(bus->ToWorld({-3, 1.7f, 12}), bus->Rotation() * Euler(0, 180));
        eye.Add<Camera>();
    }
    static void Wait(float seconds) {
        for (float left = seconds; left > 0; left -= 1 / 30.0f)
            World::Step(1 / 30.0f);
    }
    static size_t Count() { return Passenger::All().size(); }

    Ref<Object> bus;
};

TEST_F(Passengers, ClimbInOneByOneWhileTheDoorIsOpen) {
    const size_t queue = Count();
    EXPECT_GE(queue, 3u);
    Wait(15);
    EXPECT_GE(Count(), queue) << "through a closed door";
    EXPECT_TRUE(Garage::PaxStillBoarding(Uid));

    CorvaDoor::Set(bus.Get(), true);
    Wait(CorvaDoor::OpenSec + 2);
    EXPECT_GE(Count(), queue - 1) << "all at once";
    Wait(60);
    EXPECT_EQ(Count(), 0u);
    EXPECT_FALSE(Garage::PaxStillBoarding(Uid));
}

TEST_F(Passengers, StandInAQueueOnceAlsoWhenTheirFigureComesAgain) {
    BoardingQueue queue(*bus, {-1.27f, 0, 5.61f}, Uid);
    Passenger& figure = *Passenger::All().front();
    for (int i = 0; i < 2; ++i)
        queue.Join(figure);
    EXPECT_EQ(queue.Members().size(), 1u);
}

TEST_F(Passengers, SeeTheConductorGetOffFirstAndInLast) {
    LookAtBus();
    Object& man = *Place("Corva/Characters/Conductor");
    man.Add<Walker>();
    man.Add<OnStairs>();
    auto& conductor = man.Add<Conductor>();
    man.SetActive(false);
    const auto beside = [&] { return bus->ToLocal(man.Position()).x < -1.3f; };

    CorvaDoor::Set(bus.Get(), true);
    conductor.Serve(*bus);
    Wait(CorvaDoor::OpenSec - 0.1f);
    EXPECT_FALSE(beside()) << "through a closed door";
    Wait(5);
    EXPECT_TRUE(beside());

    CorvaDoor::Set(bus.Get(), false);
    conductor.GetIn();
    Wait(1);
    EXPECT_TRUE(CorvaDoor::Of(bus.Get())->FullyOpen()) << "he is still out";
    Wait(7);
    EXPECT_FALSE(man.Active());
    EXPECT_FALSE(CorvaDoor::Busy(bus.Get()));
}

TEST_F(Passengers, SeeTheMechanicComeFromBehindTheBus) {
    LookAtBus();
    Object& man = *Place("Corva/Characters/Mechanic");
    man.Add<Walker>();
    auto& mechanic = man.Add<Mechanic>();
    man.SetActive(false);
    mechanic.Repair(*bus);
    EXPECT_LT(bus->ToLocal(man.Position()).z, -6);
    Wait(25);
    EXPECT_GT(bus->ToLocal(man.Position()).z, 6);
    EXPECT_EQ(man.Get<Animator>()->State(), "Repair");

    mechanic.Leave();
    Wait(25);
    EXPECT_FALSE(man.Active());
}

TEST_F(Passengers, WhoMissTheBusWalkAway) {
    Wait(15);
    bus->SetPosition({60, 0, 16});
    Garage::OnPaxBoardEnd(Uid);
    EXPECT_FALSE(Garage::PaxStillBoarding(Uid));
    EXPECT_GT(Count(), 0u);
    Wait(120);
    EXPECT_EQ(Count(), 0u);
}

TEST_F(Passengers, AreGoneOnceTheyAreSwitchedOff) {
    EXPECT_TRUE(FindObject(CorvaPassengerLife::Bystander));
    CorvaPassengerLife::Show(false);
    EXPECT_EQ(Count(), 0u);
    EXPECT_FALSE(FindObject(CorvaPassengerLife::Bystander));
    Garage::OnPaxBoard(*bus, {-1.27f, 0, 5.61f}, 30, Uid);
    EXPECT_EQ(Count(), 0u);
    EXPECT_FALSE(Garage::PaxStillBoarding(Uid));
    CorvaPassengerLife::Show(true);
}

}  // namespace
