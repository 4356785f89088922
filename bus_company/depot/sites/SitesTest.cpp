#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/depot/sites/CorvaSites.h"
#include "bus_company/sim/TestCompany.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"
#include "places/traffic/CarWashTraffic.h"

namespace {

class Sites : public TestCompany {
protected:
    Scene& scene = World::ActiveScene();
    CorvaSites* sites;
    CorvaRestSite* restaurant;
    CorvaBranchSite* branch;

    void SetUp() override {
        scene.Add("Eye").Add<Camera>();
        FindOne<Camera>()->Owner().Add<CorvaCamera>();
        scene.Add("Depot").Add<CorvaGarage3D>();
        Object& root = scene.Add("Sites");
        sites = &root.Add<CorvaSites>();
        sites->road = root.Add("Road").Add<CarWashTraffic>();
        restaurant = &root.Add("Restaurant").Add<CorvaRestSite>();
        restaurant->stopId = "ngw";
        for (int i = 0; i < 10; ++i)
            restaurant->slots.push_back({{i * 4.4f, 0, 0}});
        branch = &root.Add("Branch").Add<CorvaBranchSite>();
        World::Step();
    }
    void TearDown() override { World::Clear(); }

    int BusesShown() const { return int(sites->road->Owner().Children().size()); }
};

TEST_F(Sites, ShowTheBusesThatStopForAMeal) {
    const auto catalogue = std::make_shared<CorvaData>(*sim.D);
    RouteDef& route = catalogue->routes.front();
    route.via = {"Ngawi"};
    sim.D = catalogue;
    for (int i = 0; i < 6; ++i)
        AddBusOn(route.id).status = BusStatus::OnTrip;
    sites->View("rm:ngw");
    EXPECT_EQ(BusesShown(), 4);
    EXPECT_EQ(sites->info, "4 of your buses are stopping here");
    EXPECT_TRUE(restaurant->Owner().Active());

    for (const char* unknown : {"rm:nowhere", "nowhere", ""}) {
        SCOPED_TRACE(unknown);
        sites->View("rm:ngw");
        sites->View(unknown);
        World::Step();
        EXPECT_EQ(sites->Current(), "");
        EXPECT_EQ(BusesShown(), 0);
        EXPECT_FALSE(restaurant->Owner().Active());
    }
}

TEST_F(Sites, ShowEachPlaceOfABranchInAnyWindow) {
    sim.S.branches.push_back({.id = "mlg"});
    auto& eye = *FindOne<Camera>();
    eye.fieldOfView = 38;
    for (const int2 window : {int2{1280, 720}, {1024, 768}, {2340, 1080}}) {
        Device::Now().screen = window;
        sites->View("mlg");
        for (int slot = 0; slot < 40; ++slot) {
            const float3 seen = eye.ToScreen(branch->Origin() + CorvaBranchSite::SlotPlace(slot));
            EXPECT_TRUE(
                seen.x > 0 && seen.x < float(window.x) && seen.y > 0 && seen.y < float(window.y))
                << "place " << slot << " in a window " << window.x << " wide";
        }
    }
    Device::Now() = {};
}

TEST_F(Sites, BusesOfABranchDriveOutAndBackIntoTheirPlaces) {
    sim.S.branches.push_back({.id = "mlg"});
    sim.S.speed = 1;
    BusState &goes = AddBus(), &stays = AddBus(), &comes = AddBus();
    int slot = 3;
    for (BusState* bus : {&goes, &stays, &comes}) {
        bus->pool = "mlg";
        bus->slot = slot += 4;
    }
    comes.status = BusStatus::OnTrip;
    sites->View("mlg");
    ASSERT_EQ(BusesShown(), 2);

    goes.status = BusStatus::OnTrip;
    comes.status = BusStatus::Parked;
    for (int i = 0; i < 1800 && (i < 60 || BusesShown() > 2); ++i)
        World::Step(0.1f);
    EXPECT_EQ(BusesShown(), 2);
    const Object* back = sites->road->Owner().Child("Bus_" + std::to_string(comes.uid));
    ASSERT_TRUE(back);
    for (int i = 0; i < 600; ++i)
        World::Step(0.1f);
    EXPECT_LT(glm::distance(back->LocalPosition(), CorvaBranchSite::SlotPlace(comes.slot)), 0.1f);
}

TEST_F(Sites, ABusThatIsSentOffWhileItDrivesInGoesOnFromThere) {
    sim.S.branches.push_back({.id = "mlg"});
    sim.S.speed = 1;
    BusState& bus = AddBus();
    bus.pool = "mlg";
    bus.slot = 7;
    bus.status = BusStatus::OnTrip;
    sites->View("mlg");
    bus.status = BusStatus::Parked;
    for (int i = 0; i < 120; ++i)
        World::Step(0.1f);
    const Ref<Object> model = *sites->road->Owner().Child("Bus_" + std::to_string(bus.uid));
    bus.status = BusStatus::OnTrip;
    float farthest = 0;  // between two frames
    for (int i = 0; i < 3000 && model; ++i) {
        const float3 before = model->LocalPosition();
        World::Step(0.1f);
        if (model) farthest = std::max(farthest, glm::distance(model->LocalPosition(), before));
    }
    EXPECT_FALSE(model) << "it is on the road";
    EXPECT_LT(farthest, 2);
}

}  // namespace
