#include "bus_company/screens/TestOverlay.h"
#include "bus_company/sim/BusReturns.h"

namespace {

TEST_F(TestOverlay, OneMessageTellsOfAllBusesThatCameSinceTheLast) {
    SkipGuide();
    BusReturns::Tell("KUDA BESI arrived", 400'000);
    Pass(0.2f);
    EXPECT_EQ(ToastText(), "KUDA BESI arrived");
    for (int i = 0; i < 3; ++i) {
        BusReturns::Tell("SI GESIT arrived", 2'000'000);
        Pass(2);
    }
    EXPECT_FALSE(Probe("Toast").Found()) << "the company's name can be read meanwhile";

    Company().Toast("Not enough cash");
    Pass(0.2f);
    EXPECT_EQ(ToastText(), "Not enough cash") << "all else is told at once";
    Pass(14);
    EXPECT_EQ(ToastText(), "3 buses are back. Profit Rp 6 M");
}

}  // namespace
