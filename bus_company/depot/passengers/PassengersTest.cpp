/*
 * Tests for the people of the depot: boarding, lounge seats, the terminal door and the sign over a
 * bus in repair. The fixture supplies a bare passenger body and a main camera, and each test moves
 * that camera or steps the world to see what follows.
 */
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/depot/passengers/CorvaAutoDoor.h"
#include "bus_company/depot/passengers/CorvaPassengerLife.h"
#include "bus_company/sim/TestCompany.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"

#include <set>

namespace {

using Garage = CorvaGarage3D;

class Passengers : public TestCompany {
protected:
    Passengers() {
        AddTemplate("Passenger", [](Object& body) { body.Add<Animator>(); });
        eye.tag = "MainCamera";
        eye.Add<Camera>();
    }
    void TearDown() override { World::Clear(); }

    // Made before the constructor's body runs, which needs it for tag and camera.
    Object& eye = World::ActiveScene().Add("Eye");
};

// Boarding may hold the bus only if passengers are shown and the camera is near: 20 m away counts,
// 160 m does not. The answer is asked for without a step in between, so it has to be there at
// once.
TEST_F(Passengers, HoldTheBusOnlyWhereThePlayerSeesThem) {
    World::ActiveScene().Add("Passengers").Add<CorvaPassengerLife>().bodies = {"Passenger"};
    Object& bus = World::ActiveScene().Add("Bus_7");
    World::Step();
    struct Case {
        const char* what;
        float away;
        bool shown, waits;
    };
    for (const Case& c : {Case{"before the camera", 20, true, true},
             {"switched off", 20, false, false}, {"far away", 160, true, false}}) {
        SCOPED_TRACE(c.what);
        CorvaPassengerLife::Show(c.shown);
        eye.SetPosition({0, 2, -c.away});
        Garage::OnPaxBoard(bus, {-1.3f, 0, 5.6f}, 30, 7);
        EXPECT_EQ(Garage::PaxStillBoarding(7), c.waits);
        // Another bus must not be held by boarding at bus 7.
        EXPECT_FALSE(Garage::PaxStillBoarding(8));

        // Ends the boarding, so that the next case starts from nothing.
        Garage::OnPaxBoardEnd(7);
        EXPECT_FALSE(Garage::PaxStillBoarding(7));
    }
    CorvaPassengerLife::Show(false);
    EXPECT_TRUE(Passenger::All().empty());
    // Show is called on the class, so it is left switched on as it was found.
    CorvaPassengerLife::Show(true);
}

// One of the 54 seats is held from the start, so exactly 53 can be taken. Its place is already in
// the set, and handing it out would fail the test.
TEST_F(Passengers, NeverSitOnOneAnother) {
    const float3 middle(-38.9f, 0, -30.5f);
    const float3 first = LoungeSeats(middle, {}).Take()->place;
    LoungeSeats seats(middle, {&first, 1});
    std::vector<LoungeSeats::Seat> taken;
    std::set<std::pair<float, float>> places{{first.x, first.z}};
    while (const auto seat = seats.Take()) {
        // Keeping the seat matters: if its token were dropped, the seat would be free again and
        // the loop would never end.
        taken.push_back(*seat);
        EXPECT_TRUE(places.emplace(seat->place.x, seat->place.z).second);
    }
    EXPECT_EQ(taken.size(), seats.Count() - 1);
    // Dropping one token must be enough to free a seat.
    taken.pop_back();
    EXPECT_TRUE(seats.Take());
}

TEST_F(Passengers, FindTheTerminalDoorOpen) {
    Object& object = World::ActiveScene().Add("Door");
    auto& door = object.Add<CorvaAutoDoor>();
    door.leafA = object.Add("Leaf");
    const auto opened = [&] { return std::abs(door.leafA->LocalPosition().z); };
    const auto wait = [](float seconds) {
        for (; seconds > 0; seconds -= 0.1f)
            World::Step(0.1f);
    };
    // From 5 m up the door stays shut; the same spot at 1.7 m opens it.
    eye.SetPosition({2, 5, 0});  // the camera circles over it
    wait(2);
    EXPECT_EQ(opened(), 0);
    eye.SetPosition({2, 1.7f, 0});
    wait(2);
    EXPECT_FLOAT_EQ(opened(), 1.42f);
    eye.SetPosition({9, 1.7f, 0});
    wait(3);
    EXPECT_EQ(opened(), 0);
}

TEST_F(Passengers, SeeASignOverBusesInRepair) {
    BusState& bus = AddBus();
    bus.slot = 3;
    bus.status = BusStatus::Workshop;
    World::ActiveScene().Add("Depot").Add<Garage>();
    World::Step();
    EXPECT_TRUE(FindObject("Service"));
    bus.status = BusStatus::Parked;
    sim.OnBusChanged(bus);
    // The sign is looked for after a step, when the change has reached the scene.
    World::Step();
    EXPECT_FALSE(FindObject("Service"));
}

}  // namespace
