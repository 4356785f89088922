/*
 * Checks how cabins fill, in a small scene with a depot, a bus that is hardly more than a wheel in
 * a body, and a camera that the tests move. A test sets status and passengers in a BusState, steps
 * the world so that the depot makes the model, and then calls LookAt and counts with In. That
 * first step has to come before LookAt, which finds the model by its name.
 */
#include "bus_company/depot/CorvaCabinPeople.h"

#include "bus_company/bodywork/CorvaCabinSet.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/sim/TestCompany.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"

namespace {

class CabinPeople : public TestCompany {
protected:
    CabinPeople() {
        // Here the number of places counts, not where they are.
        CabinSets = {{.model = "model",
            .seats = std::vector<float3>(28),
            .strips = {{{0.6f, 3, 5}, {0.6f, 3, -5}}}}};
        AddTemplate("Passenger", [](Object&) {});
        AddTemplate("Corva/Characters/Conductor", [](Object&) {});
        AddTemplate("Corva/Buses/medium", [](Object& bus) { bus.Add("model").Add("Steer"); });
        Object& depot = World::ActiveScene().Add("Depot");
        depot.Add<CorvaGarage3D>();
        depot.Add<CorvaCabinPeople>().bodies = {"Passenger"};
        eye.tag = "MainCamera";
        eye.Add<Camera>();
    }
    void TearDown() override {
        World::Clear();
        CabinSets.clear();
    }

    BusState& Boarding(int slot, int passengers) {
        BusState& bus = AddBus();
        bus.slot = slot;
        bus.status = BusStatus::Boarding;
        bus.paxOut = passengers;
        return bus;
    }
    void LookAt(const BusState& bus, float from) {
        const float3 place = FindObject("Bus_" + std::to_string(bus.uid))->Position();
        eye.SetPose(place - float3(0, 0, from), quat(1, 0, 0, 0));
        // Each step is longer than the half second between two looks, so the cabin is chosen anew
        // in both.
        World::Step(0.6f);
        World::Step(0.6f);
    }
    static int In(const BusState& bus) {
        const Object* model = FindObject("Bus_" + std::to_string(bus.uid));
        int people = 0;
        // Figures hang under the body where a set tells the seats, and under the bus itself where
        // none does, so both are counted.
        for (const Object* where : {model, static_cast<const Object*>(model->Child("model"))}) {
            for (const Object* each : where->Children())
                people += each->name.starts_with("Penumpang") && each->Active();
        }
        return people;
    }

    Object& eye = World::ActiveScene().Add("Eye");
};

TEST_F(CabinPeople, FillTheBusInFrontOfTheCameraByItsPassengers) {
    struct Case {
        const char* what;
        int aboard, figures;
    };
    const int seats = sim.Spec(AddBus()).seats;
    // With 40 seats, for example, the third case books 20, of whom 10 are in: 10 / 40 * 28 gives 7
    // figures. The last books 80, so 40 are in, and 28 figures are cut to 10.
    const Case cases[] = {
        {"nobody", 0, 0},
        {"one is seen, however large the bus", 2, 1},
        {"half of those who booked are in", seats / 4 * 2,
            int(std::nearbyint(seats / 4 * 28.0 / seats))},
        {"more than ten are too many", seats * 2, 10},
    };
    BusState& bus = Boarding(3, 0);
    World::Step();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        bus.paxOut = c.aboard;
        // From 200 m the bus is out of reach and its cabin is emptied. Without that the next
        // number would not show, as a new number alone does not fill a cabin again.
        LookAt(bus, 200);
        EXPECT_EQ(In(bus), 0);
        LookAt(bus, 20);
        EXPECT_EQ(In(bus), c.figures);
    }
}

// The figures are children of the bus that they sit in.
TEST_F(CabinPeople, ComeAgainAfterTheirBusWasSold) {
    BusState &sold = Boarding(3, 30), &other = Boarding(7, 30);
    World::Step();
    LookAt(sold, 20);
    const int people = In(sold);
    EXPECT_GT(people, 0);
    sim.OnBusRemoved(sold);
    sold.status = BusStatus::Parked;
    World::Step();
    LookAt(other, 20);
    // Both buses have 30 booked, so fewer figures here would mean that those lost with the first
    // were not made again.
    EXPECT_EQ(In(other), people);
}

// Nobody has told where its seats are, so they are where they are in most buses.
TEST_F(CabinPeople, SitInBodiesThatNobodyKnows) {
    CabinSets.clear();
    BusState& bus = Boarding(3, 1000);
    World::Step();
    LookAt(bus, 20);
    EXPECT_EQ(In(bus), 10);
    const Object* model = FindObject("Bus_" + std::to_string(bus.uid));
    for (const Object* each : model->Children()) {
        if (!each->name.starts_with("Penumpang")) continue;
        // The limits follow from UsualSeats: its outer seats are 0.88 m from the middle, and its
        // first row is 1.55 m behind the driver.
        EXPECT_LT(std::abs(each->LocalPosition().x), 0.9f);
        EXPECT_LT(each->LocalPosition().z, -1.5f);
        EXPECT_GT(each->LocalPosition().z, -9);
    }
}

TEST_F(CabinPeople, SeeStripsOfLightByNightUnlessTheirBusParks) {
    BusState& bus = Boarding(3, 30);
    World::Step();
    const Object* light = FindObject("Bus_" + std::to_string(bus.uid))->Below("CabinLED");
    ASSERT_TRUE(light);
    const auto* strip = light->Get<MeshRenderer>();
    EXPECT_FALSE(strip->Visible());
    CarWashLighting::Night = true;
    World::Step();
    EXPECT_TRUE(strip->Visible());
    bus.status = BusStatus::Parked;
    World::Step();
    EXPECT_FALSE(strip->Visible());
    // This outlives the world that TearDown clears, so it is set back by hand.
    CarWashLighting::Night = false;
}

}  // namespace
