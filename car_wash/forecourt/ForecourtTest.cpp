/*
 * Runs the whole forecourt in simulated time and checks what comes of it: cars washed, waiting
 * times, places in the line, and that no customer's car overlaps another car or the player.
 * World::Step moves everything by a fixed time, so an hour is a count of frames. WhoTouches looks
 * at the cars from above after a step and names the first overlap. Listeners on OnCarPaid count
 * the washed cars, and the tests steer the queue by writing its fields directly.
 */
#include "car_wash/forecourt/TestForecourt.h"
#include "engine/base/Number.h"

namespace {

using Car = CustomerVehicleController;

constexpr float CarWidth = 1.74f;

class Forecourt : public TestForecourt {};

// A car as seen from above.
struct Body {
    const Object* car;
    float halfLength;

    // Half the extent of the turned rectangle along an axis. For a half length of 2.35 m that is
    // 2.35 along the car, 0.87 across it, and about 2.28 at 45 degrees.
    float Reach(float3 axis) const {
        return std::abs(glm::dot(axis, car->Forward())) * halfLength +
               std::abs(glm::dot(axis, car->Right())) * CarWidth / 2;
    }
    // Two rectangles are apart exactly if a gap shows along a side direction of one of them, so
    // four axes are enough. The first gap settles it; bodies that just meet count as touching.
    bool Touches(const Body& other) const {
        const float3 apart = other.car->Position() - car->Position();
        for (const Object* each : {car, other.car}) {
            for (const float3 axis : {each->Forward(), each->Right()}) {
                if (std::abs(glm::dot(apart, axis)) > Reach(axis) + other.Reach(axis)) return false;
            }
        }
        return true;
    }
    // The walker is a square in the car's own directions: the car grows by 0.25 m on each side,
    // which makes 1.12 m from its middle line.
    bool Touches(float3 walker) const {
        constexpr float HalfShoulders = 0.25f;
        const float3 apart = walker - car->Position();
        return std::abs(glm::dot(apart, car->Forward())) < halfLength + HalfShoulders &&
               std::abs(glm::dot(apart, car->Right())) < CarWidth / 2 + HalfShoulders;
    }
};

// The first customer who is in somebody else, and where.
std::string WhoTouches(const CarWashTraffic& traffic) {
    std::vector<Body> bodies;
    for (const Ref<Car>& car : Car::Active)
        bodies.push_back({&car->Owner(), car->Length() / 2});
    // Customers come first in the list, and only they are compared with what follows them. So each
    // pair with a customer is looked at once, and two cars of the traffic are never compared with
    // each other.
    const size_t customers = bodies.size();
    for (const Ref<Object>& car : traffic.cars)
        bodies.push_back({car.Get(), 2.35f});
    for (size_t i = 0; i < customers; ++i) {
        if (Car::OnFoot && bodies[i].Touches(*Car::OnFoot)) return "the player";
        for (size_t k = i + 1; k < bodies.size(); ++k) {
            if (!bodies[i].Touches(bodies[k])) continue;
            const float3 place = bodies[i].car->Position();
            return bodies[k].car->name + " at " + Digits(place.x) + ", " + Digits(place.z);
        }
    }
    return "";
}

TEST_F(Forecourt, LetsAnHourOfCustomersPassWithoutATouch) {
    struct Case {
        const char* what;
        int bays;
        float interval;
        int capacity;
        int leastWashed;
        float longestWait;
    };
    const Case cases[] = {
        {"a young business", 1, 24, 4, 50, 360},
        {"all bays, and a queue out to the road", 3, 8, 9, 160, 360},
    };
    // Both cases run in the same world, so the second begins with the cars that the first has left
    // on the road.
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay)
            queue->bayBuilt[bay] = bay < c.bays;
        queue->spawnInterval = c.interval;
        queue->lotCapacity = c.capacity;
        queue->LostCustomers = 0;

        int washed = 0;
        std::array<int, VehicleQueueManager::Bays> inBay{};
        float longest = 0;
        // Declared after the counters that its listeners refer to, and therefore destroyed before
        // them.
        std::vector<Subscription> paid;
        for (const auto& sequence : queue->sequences) {
            paid.push_back(sequence->OnCarPaid.Listen([&](Car& car, int, float) {
                const auto wait = float(car.washStartTime - car.waitStartTime);
                longest = std::max(longest, wait);
                ++washed;
                ++inBay[size_t(car.bayIndex)];
            }));
        }
        // 30 steps a second for 3600 seconds: 108000 frames, with a look for overlaps after each
        // one.
        for (int frame = 0; frame < 30 * 3600; ++frame) {
            World::Step(1 / 30.0f);
            ASSERT_EQ(WhoTouches(*traffic), "") << "after " << frame / 30 << " seconds";
        }
        EXPECT_GE(washed, c.leastWashed);
        EXPECT_LT(longest, c.longestWait);
        // As many bays without a single car as there are unbuilt ones: with one bay built, two
        // must have stayed at zero.
        EXPECT_EQ(std::ranges::count(inBay, 0), VehicleQueueManager::Bays - c.bays);
    }
}

// However long the owner stands there: behind him everybody waits, and then all goes on.
TEST_F(Forecourt, DrivesThroughNobodyWhileTheOwnerStandsInTheWay) {
    struct Case {
        const char* what;
        float3 place;
    };
    const Case cases[] = {
        {"on the exit lane", {24, 0, 20}},
        {"where cars turn into the exit lane", {8, 0, 19}},
        {"on the way back to the road", {34, 0, -10}},
        {"before a machine", {6, 0, -7}},
        {"in the gate", {-30, 0, -45}},
    };
    constexpr int StandsSeconds = 240, CalmsDownIn = 180;
    queue->bayBuilt = {true, true, true};
    queue->spawnInterval = 14;
    int washed = 0;
    std::vector<Subscription> paid;
    for (const auto& sequence : queue->sequences)
        paid.push_back(sequence->OnCarPaid.Listen([&](Car&, int, float) { ++washed; }));

    // Everything is tried with fine steps and with coarse ones of a quarter of a second, in which
    // a car at 9 m/s covers 2.25 m at once.
    for (const int pictures : {60, 4}) {
        // Counts the seconds in which at least one frame had a touch, not the frames, so the
        // result means the same at both step lengths.
        const auto secondsWithTouch = [&](int seconds) {
            int touched = 0;
            for (int second = 0; second < seconds; ++second) {
                bool touches = false;
                for (int frame = 0; frame < pictures; ++frame) {
                    World::Step(1 / float(pictures));
                    touches = touches || !WhoTouches(*traffic).empty();
                }
                touched += touches;
            }
            return touched;
        };
        for (const Case& c : cases) {
            SCOPED_TRACE(c.what + (", pictures a second: " + std::to_string(pictures)));
            const auto taken = [&c](const Ref<Car>& car) {
                constexpr float Room = 4.5f;
                return glm::distance(car->Owner().Position(), c.place) < Room;
            };
            // The owner may only appear where no customer's car is near, or he would stand inside
            // one from the first frame. The wait for that is limited to 300 seconds.
            for (int tries = 0; std::ranges::any_of(Car::Active, taken); ++tries) {
                ASSERT_LT(tries, 300);
                secondsWithTouch(1);
            }
            Car::OnFoot = c.place;
            EXPECT_EQ(secondsWithTouch(StandsSeconds), 0);
            Car::OnFoot.reset();
            // Counted from the moment he leaves, so that cars washed while he stood there cannot
            // hide a jam that never clears. At least six more must be paid for.
            const int before = washed;
            EXPECT_EQ(secondsWithTouch(CalmsDownIn), 0);
            EXPECT_GT(washed, before + 5);
        }
    }
}

TEST_F(Forecourt, KeepsALineAsLongAsItTakes) {
    // Every car of the pool gets the same length, so that the distances in the line are known
    // beforehand.
    for (const Ref<Car>& car : queue->pool)
        car->Owner().Child("Body")->SetLocalScale({1.74f, 1.4f, 4.8f});
    // With no bay open nobody leaves the line, and it can fill up and come to rest.
    queue->bayOpen = {false, false, false};
    queue->spawnInterval = 8;
    for (int frame = 0; frame < 30 * 300; ++frame)
        World::Step(1 / 30.0f);

    std::vector<float> places;
    for (const Ref<Car>& car : Car::Active)
        places.push_back(car->PathS());
    // Active is in the order of switching on, so the places are sorted with the foremost first.
    std::ranges::sort(places, std::greater());
    // Neighbours are 6.4 m apart: 4.8 m of body and the gap of 1.6 m.
    constexpr float Expected[] = {108.2f, 101.8f, 95.4f, 89.0f};
    ASSERT_EQ(places.size(), std::size(Expected));
    for (size_t i = 0; i < places.size(); ++i)
        EXPECT_NEAR(places[i], Expected[i], 0.15f);
}

TEST_F(Forecourt, AlsoWashesWhoComesInOneStraightLine) {
    queue->useLot = false;
    queue->spawnInterval = 20;
    queue->sequences[0]->Owner().SetPosition(float3(0));
    for (int bay : {1, 2})
        queue->sequences[size_t(bay)]->Owner().SetActive(false);
    int washed = 0;
    const Subscription paid = queue->sequences[0]->OnCarPaid.Listen(
        [&](Car&, int, float) { ++washed; });
    for (int frame = 0; frame < 30 * 1800; ++frame) {
        World::Step(1 / 30.0f);
        ASSERT_EQ(WhoTouches(*traffic), "") << "after " << frame / 30 << " seconds";
    }
    EXPECT_GT(washed, 25);
    EXPECT_GT(queue->LostCustomers, 0) << "three may wait";
}

// When the owner's things change, bays are switched; a car in one must not stay there for ever.
TEST_F(Forecourt, GoesOnWithACarWhoseBayWasSwitchedOff) {
    WashSequenceController& bay = *queue->sequences[0];
    // Steps until the machine reaches the state, for at most 200 seconds, and tells whether it
    // did.
    const auto until = [&](auto state) {
        for (int frame = 0; bay.State != state && frame < 30 * 200; ++frame)
            World::Step(1 / 30.0f);
        return bay.State == state;
    };
    using enum WashSequenceController::MachineState;
    ASSERT_TRUE(until(Foam));
    const Car* car = bay.Current.Get();
    bay.SetEnabled(false);
    // One frame has to pass while the bay is off, or nothing would have run in that state.
    World::Step(1 / 30.0f);
    bay.SetEnabled(true);
    ASSERT_TRUE(until(Complete));
    // The same car must still be there at the end, not a later one that took its place.
    EXPECT_EQ(bay.Current.Get(), car);
}

}  // namespace
