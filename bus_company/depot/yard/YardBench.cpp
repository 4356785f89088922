#include "bus_company/depot/yard/YardTraffic.h"
#include "bus_company/sim/GrownCompany.h"

#include <benchmark/benchmark.h>

namespace {

// All buses come home at once, the worst hour of the day. 40 of them should take at most 0.5 ms,
// and twice as many at most three times as long.
void AFrameWhileAllDrive(benchmark::State& state) {
    GrownCompany company(int(state.range(0)));
    CorvaSim& sim = company.sim;
    sim.S.speed = 0;
    for (int slot = 0; BusState & bus : sim.S.buses) {
        bus.slot = slot++;
        bus.status = BusStatus::OnTrip;
    }
    YardTraffic yard(sim);
    yard.inView = [](float3, float3) { return true; };
    yard.Open();
    const auto allComeHome = [&] {
        for (BusState& bus : sim.S.buses) {
            bus.status = BusStatus::Parked;
            sim.OnBusArrived(bus);
        }
    };
    allComeHome();
    for (int frame = 0; frame < 60 * 30; ++frame)
        yard.Frame(1 / 30.0f);
    for (auto _ : state)
        yard.Frame(1 / 1000.0f);
}
BENCHMARK(AFrameWhileAllDrive)->Arg(40)->Arg(80)->Unit(benchmark::kMicrosecond);

}  // namespace
