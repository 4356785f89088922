#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/sim/GrownCompany.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "places/traffic/CarWashTraffic.h"
#include "places/traffic/CorvaRoadTraffic.h"

#include <benchmark/benchmark.h>

namespace {

void BuildBus(Object& bus) {
    bus.Add<BoxCollider>().size = {2.5f, 3.6f, 12.4f};
    for (const char* part :
        {"TurnSignalLeft", "TurnSignalLeft2", "TurnSignalRight", "TurnSignalRight2", "RearLamp",
            "ReverseLamp", "WheelFL", "WheelFR", "WheelRL", "WheelRR"})
        bus.Add(part).Add<MeshRenderer>(UnitBox(), Material::Shared("solid", "Solid"));
}

void AddRoads(Scene& scene) {
    constexpr float Z = DepotYard::BackRoadZ;
    auto& front = scene.Add("Front").Add<CarWashTraffic>();
    for (int i = 0; i < 14; ++i)
        front.cars.push_back(scene.Add("Car"));
    auto& back = scene.Add("Back").Add<CorvaRoadTraffic>();
    back.lanes = {{{300, 0, Z}, {-300, 0, Z}}, {{-300, 0, Z + 3.6f}, {300, 0, Z + 3.6f}}};
    for (int i = 0; i < 6; ++i)
        back.cars.push_back({scene.Add("Car"), i % 2});
}

// All that a frame of the depot does but drawing, while all buses come home at once: their ways,
// wheels and lamps, and the cars on both roads. At most 0.5 ms with 40 buses, and with twice as
// many at most three times as long.
void AFrameOfTheDepot(benchmark::State& state) {
    GrownCompany company(int(state.range(0)));
    CorvaSim& sim = company.sim;
    sim.S.speed = 0;
    for (int slot = 0; BusState & bus : sim.S.buses) {
        bus.slot = slot++;
        bus.status = BusStatus::OnTrip;
        AddTemplate("Corva/Buses/" + bus.model, BuildBus);
    }
    AddRoads(World::ActiveScene());
    Object& eye = World::ActiveScene().Add("Eye");
    eye.tag = "MainCamera";
    eye.Add<Camera>();
    World::ActiveScene().Add("Depot").Add<CorvaGarage3D>();
    World::Step();
    for (BusState& bus : sim.S.buses) {
        bus.status = BusStatus::Parked;
        sim.OnBusArrived(bus);
    }
    for (int frame = 0; frame < 60 * 30; ++frame)
        World::Step(1 / 30.0f);
    for (auto _ : state)
        World::Step(1 / 1000.0f);
    World::Clear();
}
BENCHMARK(AFrameOfTheDepot)->Arg(40)->Arg(80)->Unit(benchmark::kMicrosecond);

}  // namespace
