#include "bus_company/depot/SharedRoads.h"

#include "bus_company/depot/yard/YardWatch.h"
#include "bus_company/sim/TestCatalogue.h"
#include "bus_company/sim/TestFleet.h"
#include "places/traffic/CarWashTraffic.h"
#include "places/traffic/CorvaRoadTraffic.h"

namespace {

class Roads : public CatalogueWorld {
protected:
    CorvaSim sim;
    YardTraffic yard{sim};
    YardWatch watch{sim, yard};
    SharedRoads roads;
    CarWashTraffic& front = World::ActiveScene().Add("Front").Add<CarWashTraffic>();

    Roads() {
        sim.NewGame("PO Jaya", true, 0, "sby");
        Scene& scene = World::ActiveScene();
        front.maxX = 210;
        for (int i = 0; i < 14; ++i)
            front.cars.push_back(scene.Add("Car"));
        auto& back = scene.Add("Back").Add<CorvaRoadTraffic>();
        constexpr float Z = DepotYard::BackRoadZ;
        back.lanes = {{{300, 0, Z}, {-300, 0, Z}}, {{-300, 0, Z + 3.6f}, {300, 0, Z + 3.6f}}};
        for (int i = 0; i < 6; ++i)
            back.cars.push_back({scene.Add("Car"), i % 2});
    }
    void TearDown() override { World::Clear(); }

    // Somewhere along its middle line.
    bool HitByCar(const Mover& bus) const {
        for (float along = -0.5f; along <= 0.5f; along += 0.1f) {
            const float3 point = bus.place + bus.ahead * (along * bus.length);
            if (front.BodyAt(point, 0, 0) || CorvaRoadTraffic::BodyAt(point, 0, 0)) return true;
        }
        return false;
    }
};

TEST_F(Roads, NoCarDrivesThroughABusAndNobodyWaitsForEver) {
    for (int i = 0; i < 40; ++i) {
        BusState& bus = AddBusOn(sim, sim.D->routes[0].id);
        bus.slot = sim.FreeSlot();
        bus.departHour = 6 + i % 12;
    }
    roads.Open(yard);
    yard.Open();
    constexpr float InSight = -300;                   // farther west buses come out of nowhere
    std::map<int, int> hits;                          // frames, by bus
    std::map<Object*, std::pair<float3, int>> waits;  // frames for which a car has stood there
    int longestWait = 0;
    watch.afterFrame = [&] {
        for (StaffState& person : sim.S.staff)
            person.fatigue = 0;
        roads.Share(yard.Buses(), sim.S.speed);
        World::Step(1 / 30.0f);
        for (const auto& car : CorvaRoadTraffic::Instance->cars) {
            auto& [place, frames] = waits[car.model.Get()];
            const bool stands = glm::distance(place, car.model->Position()) < 0.001f;
            frames = stands ? frames + 1 : 0;
            place = car.model->Position();
            longestWait = std::max(longestWait, frames);
        }
        for (const auto& [uid, bus] : yard.Buses())
            hits[uid] += bus.shown && bus.place.x > InSight && HitByCar(bus);
    };
    watch.Play(900);
    sim.S.speed = 4;
    watch.Play(600);
    EXPECT_GE(watch.departures, 12);
    EXPECT_GT(watch.arrivals, 0);
    EXPECT_LT(longestWait, 30 * 30) << "a car behind the depot waits for ever";
    for (const auto& [uid, frames] : hits)
        EXPECT_EQ(frames, 0) << "bus " << uid;
}

}  // namespace
