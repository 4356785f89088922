/*
 * Compares the spec of a bus with the catalogue, before and after coachbuilding. The second test
 * changes one bus step by step, which also proves that the cached spec is renewed.
 */
#include "bus_company/sim/TestCompany.h"

namespace {

class BusSpec : public TestCompany {};

TEST_F(BusSpec, IsTheCataloguesForAUsedBus) {
    const BusState& bus = AddBus("exec");
    // Compares addresses: a used bus gets the catalogue's own entry, not a copy.
    EXPECT_EQ(&sim.Spec(bus), &sim.D->Model("exec"));
    EXPECT_EQ(sim.BusName(bus), "Executive bus (L 1234 AB)");
}

TEST_F(BusSpec, FollowsWhatTheCoachbuilderHasMade) {
    BusState& bus = AddBus("exec");
    bus.chassis = "Sasis_02_Medium_Udara";
    bus.layout = "sleeper21";
    bus.seatsOpt = 28;
    bus.toilet = true;

    const BusModelDef& spec = sim.Spec(bus);
    EXPECT_EQ(sim.SpecName(bus), "Bus 7 Sleeper");
    EXPECT_EQ(spec.cls, 4);
    // 28 ordered, less 2 for the toilet.
    EXPECT_EQ(spec.seats, 26);
    EXPECT_EQ(spec.priceNew, 500'000'000);
    EXPECT_FLOAT_EQ(spec.kmPerL, 3.6f);
    EXPECT_EQ(spec.serviceBase, 7'600'000);
    EXPECT_FLOAT_EQ(spec.comfort, 0.97f);
    EXPECT_FLOAT_EQ(spec.classRep, 0.5f) << "as the catalogue's sleeper";

    // A refit counts at once.
    bus.layout = "eks22";
    // Back to the seats of the model, from which the toilet is still taken off.
    bus.seatsOpt = 0;
    bus.interior = InteriorSpec{.builder = "wira", .usb = true};
    EXPECT_EQ(sim.SpecName(bus), "Executive bus");
    EXPECT_EQ(sim.Spec(bus).seats, 30);
    EXPECT_FLOAT_EQ(sim.Spec(bus).comfort, 0.74f);

    // No such layout exists, so the bus falls back to the catalogue, comfort included.
    bus.layout = "hammocks";
    EXPECT_EQ(sim.Spec(bus).comfort, 0.8f);
}

TEST_F(BusSpec, NeedsMoreFuelForABigBody) {
    BusState& bus = AddBus("zt5dd");
    bus.chassis = "Sasis_04_Tronton_A";
    bus.layout = "dd";
    // The factor of the body times the consumption of the chassis.
    EXPECT_FLOAT_EQ(sim.Spec(bus).kmPerL, 0.82f * 3.1f);
}

}  // namespace
