/*
 * Checks that fitted parts earn a bonus, vanish with a sold bus, pass from model to bus and are
 * paid for. The fixture replaces the ports for part names and liveries, and Fit writes preferences
 * as the garage would. Entries are spelled out by hand, so a change in their naming breaks these
 * tests.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

class BusMods : public TestCompany {
protected:
    BusMods() {
        CorvaSim::Ports.ModKeys = [](const std::string&) {
            return std::vector<std::string>{"LEDDepan", "StroboKaca", "Spion"};
        };
        CorvaSim::Ports.DeleteLivery = [this](int uid) { deletedLivery = uid; };
        // With tag 37 the vehicle number of a bus is 38,000,000 plus its uid, as the first test
        // spells out.
        sim.S.modTag = 37;
    }

    // Two entries make a fitted part: the variant selected, and a 3 for that variant. With a 1 in
    // its place the part does not count.
    static void Fit(const std::string& part, int variant, int vehicle) {
        const std::string number = std::to_string(vehicle);
        Preferences::SetInt(part + "_Selected_" + number, variant);
        Preferences::SetInt(part + "_v" + std::to_string(variant) + "_" + number, 3);
    }

    int deletedLivery = 0;
};

TEST_F(BusMods, PleasePassengersWhenBoughtAndFitted) {
    const BusState& bus = AddBus();
    const int vehicle = 38'000'000 + bus.uid;
    // Also puts a 0 into the cache, which the check before ClearModBonusCache relies on.
    EXPECT_EQ(sim.ModBonusBus(bus), 0);

    Fit("LEDDepan", 2, vehicle);
    Fit("StroboKaca", 0, vehicle);  // as it was built
    Fit("Spion", 1, vehicle);
    Preferences::SetInt("Spion_v1_" + std::to_string(vehicle), 1);  // only tried on
    EXPECT_EQ(sim.ModPartsBus(bus), 1);
    EXPECT_EQ(sim.ModBonusBus(bus), 0) << "until the garage says so";
    CorvaSim::ClearModBonusCache();
    EXPECT_FLOAT_EQ(sim.ModBonusBus(bus), 0.01f);

    // The next company's first bus has the same uid.
    sim.NewGame("PO Baru", true, 0, "sby");
    // Another tag gives another vehicle number, so the parts of the first company are not found.
    // The cached bonus for the uid must be gone as well.
    sim.S.modTag = 38;
    EXPECT_EQ(sim.ModBonusBus(AddBus()), 0);
}

TEST_F(BusMods, GoWithTheBus) {
    const BusState& bus = AddBus();
    // Copied, like the number below, because the sale ends the life of the bus.
    const int uid = bus.uid;
    const std::string number = std::to_string(sim.BusVid(bus));
    Fit("Spion", 15, sim.BusVid(bus));
    Preferences::SetText("RimsColor" + number, "#FF0000");
    Preferences::SetFloat("CamberRear" + number, 2);
    // Belongs to another vehicle and has to survive.
    Preferences::SetInt("Spion_Selected_7", 1);
    CorvaSim::Ports.DeleteLivery = [this](int sold) {
        EXPECT_TRUE(CorvaSim::Peek()->buses.empty()) << "a crash now would bring it back bare";
        deletedLivery = sold;
    };
    // Puts the bus into the save, so that finding none there later proves that the sale was saved
    // before the livery went.
    sim.Save();
    sim.Sell(uid);
    // The sale alone leaves the parts in place; they are deleted by the time Pause returns.
    EXPECT_TRUE(Preferences::Has("RimsColor" + number));
    sim.Pause();

    for (const char* key : {"Spion_Selected_", "Spion_v15_", "RimsColor", "CamberRear"})
        EXPECT_FALSE(Preferences::Has(key + number)) << key;
    EXPECT_TRUE(Preferences::Has("Spion_Selected_7"));
    EXPECT_EQ(deletedLivery, uid);
}

TEST_F(BusMods, PassFromTheModelToEachOfItsBuses) {
    const BusState& first = AddBus("medium");
    const BusState& second = AddBus("medium");
    const BusState& other = AddBus("exec");
    Fit("LEDDepan", 3, 1);  // the medium bus is number 1 in the catalogue
    Preferences::SetText("RimsColor1", "#FF0000");
    // Makes the company look like one whose parts are still stored per model.
    sim.S.modsPerBus = false;

    // The second round must change nothing, as the flag is set by then.
    for (int times = 0; times < 2; times++) {
        sim.MigrateModsPerBus();
        EXPECT_EQ(sim.ModPartsBus(first), 1);
        EXPECT_EQ(sim.ModPartsBus(second), 1);
        EXPECT_EQ(sim.ModPartsBus(other), 0);
        EXPECT_EQ(
            Preferences::GetText("RimsColor" + std::to_string(sim.BusVid(second))), "#FF0000");
        EXPECT_FALSE(Preferences::Has("LEDDepan_Selected_1"));
        EXPECT_FALSE(Preferences::Has("RimsColor1"));
    }
}

TEST_F(BusMods, ArePaidFromTheCompanysCash) {
    EXPECT_FALSE(sim.SpendGarage(0, "rims"));
    // More than the 2,000,000,000 that the company starts with. The refusal of 0 above gives no
    // toast.
    EXPECT_FALSE(sim.SpendGarage(3'000'000'000, "rims"));
    EXPECT_THAT(toasts, testing::ElementsAre("Not enough cash"));
    EXPECT_TRUE(sim.SpendGarage(5'000'000, "rims"));
    EXPECT_TRUE(sim.SpendGarage(5'000'000, "rims")) << "twice in a minute is no mistake";
    EXPECT_EQ(sim.S.cash, 1'990'000'000);
    EXPECT_EQ(sim.Book().capex, 10'000'000);
}

}  // namespace
