#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/CorvaExplore.h"
#include "bus_company/depot/sites/CorvaSites.h"
#include "bus_company/depot/yard/Ways.h"
#include "bus_company/shell/Overlay.h"
#include "bus_company/sim/TestFleet.h"
#include "engine/base/TestWorld.h"
#include "engine/canvas/Probe.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/BoxCollider.h"
#include "games/Scenes.h"

namespace {

class FirstSight : public TestWorld {
protected:
    static constexpr int2 Screen{1280, 720};

    FirstSight() { Device::Now().screen = Screen; }
    void TearDown() override {
        World::Clear();
        Device::Now() = {};
    }

    static void Open(int buses) {
        World::Clear();
        SaveFleet(buses);
        Scenes::SetTable(GameScenes());
        Scenes::LoadNow("Play");
        World::Step();
        CorvaSim::I->S.speed = 0;
    }

    static void Frames(int count, float seconds) {
        for (; count > 0; --count)
            World::Step(seconds);
    }

    // The share of it that is in the picture with nothing before it.
    static float Seen(const BoxCollider& bus) {
        constexpr int Step = 32, Beyond = 640;  // pixels; what lies beyond the edges is not seen
        int whole = 0, seen = 0;
        for (int x = -Beyond; x < Screen.x + Beyond; x += Step) {
            for (int y = 0; y < Screen.y; y += Step) {
                const Camera::Ray ray = Camera::Main()->Through({x, y});
                const auto hits = Physics::RayAll(ray.from, ray.along, 60, {.triggers = false});
                if (!std::ranges::count(hits, &bus, &Hit::collider)) continue;
                ++whole;
                seen += x >= 0 && x < Screen.x && hits[0].collider == &bus;
            }
        }
        return whole ? float(seen) / float(whole) : 0;
    }

    static void ExpectAWholeBus() {
        CorvaExplore::Enter();
        Frames(24, 0.05f);  // until he is down
        ASSERT_TRUE(CorvaExplore::Active);
        const float3 eye = CorvaExplore::PlayerPos;
        std::string poor;
        bool good = false;
        for (const BoxCollider* bus : FindAll<BoxCollider>()) {
            if (bus->size.z < 6.5f) continue;  // a car
            const float3 to = eye - bus->Owner().Position();
            const float away = glm::distance(bus->Nearest(eye), eye);
            if (away > 16) continue;
            const float seen = Seen(*bus), face = glm::dot(Unit(to), bus->Owner().Forward());
            good |= away > 6 && seen > 0.97f && face > -0.3f;
            poor += bus->Owner().name + ": " + std::to_string(away) + " m, " +
                    std::to_string(seen) + " seen, " + std::to_string(face) + " of its face\n";
        }
        EXPECT_TRUE(good) << "from " << eye.x << ", " << eye.z << "\n" << poor;
        if (CorvaSites::I->Current().empty()) EXPECT_FALSE(BusesComeTo(eye));
        CorvaExplore::I->Exit();
        Frames(24, 0.05f);
    }
};

TEST_F(FirstSight, IsOfAWholeBusWhereverThePlayerLookedBefore) {
    for (const int buses : {1, 2, 16, 40}) {
        Open(buses);
        CorvaSim& sim = *CorvaSim::I;
        for (int level = 0; level < std::ssize(sim.D->garageCapacity); ++level) {
            if (sim.D->garageCapacity[level] < buses) continue;
            sim.S.garageLevel = level;
            sim.OnGarageChanged();
            for (const char* view : {"0", "1"}) {
                SCOPED_TRACE(std::to_string(buses) + " buses, garage level " +
                             std::to_string(level) + ", view " + view);
                FindOne<CorvaCamera>()->SetView(view[0] - '0');
                Frames(8, 0.25f);
                ExpectAWholeBus();
            }
        }

        for (BusState& bus : sim.S.buses)
            bus.pool = "mlg";
        for (int level = 0; level < 3; ++level) {
            sim.S.branches = {{.id = "mlg", .level = level}};
            if (sim.CapacityOf("mlg") < buses) continue;
            SCOPED_TRACE(std::to_string(buses) + " buses, branch level " + std::to_string(level));
            CorvaSites::I->View("mlg");
            ExpectAWholeBus();
            CorvaSites::I->View("");
        }
    }
    CorvaSites::I->View("rm:ngw");
    ExpectAWholeBus();
}

TEST_F(FirstSight, IsNotOfABusThatDrivesAwayFromABranch) {
    Open(2);
    CorvaSim& sim = *CorvaSim::I;
    sim.S.branches = {{.id = "mlg"}};
    for (BusState& bus : sim.S.buses)
        bus.pool = "mlg";
    for (BusState& goes : sim.S.buses) {
        CorvaSites::I->View("mlg");
        goes.status = BusStatus::OnTrip;
        Frames(12, 0.05f);
        CorvaExplore::Enter();
        Frames(24, 0.05f);
        const Camera::Ray ahead = Camera::Main()->Through(float2(Screen) / 2.0f);
        const auto seen = Physics::Ray(ahead.from, ahead.along, 60, {.triggers = false});
        ASSERT_TRUE(seen);
        EXPECT_NE(CorvaCamera::BusOf(seen->object), goes.uid);
        EXPECT_TRUE(CorvaCamera::BusOf(seen->object));
        CorvaExplore::I->Exit();
        Frames(24, 0.05f);
        goes.status = BusStatus::Parked;
        CorvaSites::I->View("");
    }
}

TEST_F(FirstSight, IsOfTheTerminalWhileAllBusesAreAway) {
    Open(0);
    CorvaExplore::Enter();
    Frames(24, 0.05f);
    const Object& eye = Camera::Main()->Owner();
    const float3 way = FindObject("CV_TerminalLounge")->Position() - eye.Position();
    EXPECT_LT(glm::length(way), 25);
    EXPECT_GT(glm::dot(Unit(way), eye.Forward()), 0.95f);
}

// He gets there through a bus's panel.
TEST_F(FirstSight, OfABranchIsFromAboveAlsoForHimWhoWalksAtHome) {
    Open(1);
    CorvaSim::I->S.branches = {{.id = "mlg"}};
    CorvaExplore::Enter();
    Frames(24, 0.05f);
    CorvaSites::I->View("mlg");
    Frames(4, 0.05f);
    EXPECT_FALSE(CorvaExplore::Active);
    const float3 eye = Camera::Main()->Owner().Position();
    EXPECT_GT(eye.y, 10);
    EXPECT_LT(glm::distance(eye, FindOne<CorvaBranchSite>()->Origin()), 100);
}

// Its corner is needed for the name of the place.
TEST_F(FirstSight, OfABranchIsWithoutTheGuide) {
    Open(1);
    CorvaSim& sim = *CorvaSim::I;
    sim.S.branches = {{.id = "mlg"}};
    sim.S.tutorialDone = false;
    sim.S.tutorialStep = 4;
    FindOne<Overlay>()->CloseModal();
    for (const char* place : {"mlg", ""}) {
        CorvaSites::I->View(place);
        Frames(12, 0.05f);
        EXPECT_EQ(Probe("Skip tutorial").Found(), !*place);
    }
}

}  // namespace
