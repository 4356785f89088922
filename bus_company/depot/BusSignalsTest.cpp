#include "bus_company/depot/BusSignals.h"

#include "engine/base/TestWorld.h"
#include "engine/objects/World.h"

namespace {

using Side = BusSignals::Side;

TEST(BusSignals, BlinkOnTheSideOfTheTurn) {
    // A way that bends by so many degrees after ten metres.
    const auto bending = [](float degrees) {
        const float3 corner{0, 0, 10};
        Mover bus;
        Leg& leg = bus.legs.emplace_back();
        static_cast<DepotYard::Phase&>(leg) = DepotYard::MakePhase(
            {{0, 0, -20}, corner, corner + Euler(0, degrees) * float3(0, 0, 30)}, 1, false, 8);
        leg.s = 20;
        return bus;
    };
    struct Case {
        const char* what;
        float degrees;
        Side before, now;
    };
    for (const Case& c : {
             Case{"right", 90, Side::None, Side::Right},
             Case{"left", -90, Side::None, Side::Left},
             Case{"a gentle bend is no turn", 10, Side::None, Side::None},
             Case{"the end of a turn", 10, Side::Right, Side::Right},
             Case{"straight on again", 3, Side::Right, Side::None},
             Case{"after reversing", 10, Side::Both, Side::None},
         }) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(BusSignals::BlinkingSide(bending(c.degrees), c.before), c.now);
    }
    Mover bus = bending(90);
    bus.legs[0].reverse = true;
    EXPECT_EQ(BusSignals::BlinkingSide(bus, Side::None), Side::Both);
    bus.legs.clear();
    EXPECT_EQ(BusSignals::BlinkingSide(bus, Side::Both), Side::None);
    bus.atPlatform = true;
    EXPECT_EQ(BusSignals::BlinkingSide(bus, Side::None), Side::Both);
}

class LampsOfABus : public TestWorld {
protected:
    void TearDown() override { World::Clear(); }
};

// With or without CarLights, which knows how they look by night.
TEST_F(LampsOfABus, AreAsBeforeOnceItHasStopped) {
    for (const bool withLights : {true, false}) {
        SCOPED_TRACE(withLights);
        const Ref<Material> own = Material::Make("solid", {.name = "Lamp"});
        Object& model = World::ActiveScene().Add("Bus");
        auto& lamp = model.Add("RearLamp").Add<MeshRenderer>(Ref<Mesh>(), own);
        if (withLights) model.Add<CarLights>();
        auto& signals = model.Add<BusSignals>();

        Mover bus;
        bus.legs.emplace_back();  // standing on its way
        signals.Show(bus);
        EXPECT_NE(lamp.Materials()[0], own);
        bus.legs.clear();
        signals.Show(bus);
        EXPECT_EQ(lamp.Materials()[0], own);
    }
}

}  // namespace
