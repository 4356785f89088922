#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::Contains;
using testing::HasSubstr;

class Founding : public TestCompany {
protected:
    // What the next start of the game makes of this save.
    void Restart(const CorvaSave& save) {
        sim.S = {};
        Files::Write(CorvaSim::SavePath(), ToJson(save));
        sim.Start();
    }

    static bool HasOldFormatBackup() {
        return Files::Exists(Files::InData("corva_save_v11_backup.json"));
    }
};

TEST_F(Founding, StartsWithTheCataloguesMoney) {
    sim.NewGame("po jaya", false, 7, "mlg");
    EXPECT_EQ(sim.S.companyName, "PO JAYA");
    EXPECT_EQ(sim.S.homeBase, "mlg");
    EXPECT_EQ(sim.D->routes.size(), 2);
    EXPECT_EQ(sim.S.cash, 2'000'000'000);
    EXPECT_EQ(sim.LedgerCash(), sim.S.cash);
    EXPECT_EQ(sim.BookFor(0).cashStart, sim.S.cash);
    EXPECT_EQ(sim.S.competitors.size(), 2);
    EXPECT_TRUE(sim.S.buses.empty());
    EXPECT_EQ(sim.S.log.back(), "01/01 06:00  PO JAYA founded with capital Rp 2.000.000.000");
    EXPECT_EQ(CorvaSim::Peek()->seed, 7);

    sim.NewGame("", true, 0, "atlantis");
    EXPECT_EQ(sim.S.companyName, "PO Talvik TRANS");
    EXPECT_EQ(sim.S.homeBase, "sby");
    EXPECT_EQ(CorvaSim::Peek()->homeBase, "mlg");
}

TEST_F(Founding, DoesWhatTheTitleMenuAskedFor) {
    sim.Pause();
    Preferences::SetInt("corva_new", 1);
    Preferences::SetText("corva_name", "PO Baru");
    Preferences::SetText("corva_home", "jkt");
    {
        CorvaSim next;
        next.Start();
        EXPECT_EQ(next.S.companyName, "PO BARU");
        EXPECT_EQ(next.S.homeBase, "jkt");
        EXPECT_EQ(CorvaSim::I, &next);
    }
    EXPECT_EQ(CorvaSim::I, nullptr);
    EXPECT_TRUE(Files::Exists(CorvaSim::BakPath()));

    CorvaSim again;
    again.Start();
    EXPECT_EQ(again.S.companyName, "PO BARU");
}

TEST_F(Founding, FoundsACompanyInPlaceOfAnUnreadableOne) {
    Files::Write(CorvaSim::SavePath(), "this was a company once upon a time");
    sim.S = {};
    sim.Start();
    EXPECT_TRUE(sim.S.started);
    EXPECT_THAT(Files::List(Files::DataFolder(), "corva_save_failed_*.json"), testing::SizeIs(1));
    EXPECT_THAT(reports, Contains("save_load_fail: load_failed"));
}

TEST_F(Founding, BringsOlderSavesUpToDate) {
    struct Case {
        int version;
        bool bankrupt, keepsCopy, notice;
        int negativeCashDays;
        Rupiah openingCash;
    };
    for (const Case& c : {Case{1, false, true, true, 0, 500}, Case{2, false, true, true, 0, 300},
             Case{3, true, true, false, 0, 300}, Case{4, false, false, false, 10, 300}}) {
        SCOPED_TRACE(c.version);
        CorvaSave save;
        save.started = true;
        save.version = c.version;
        save.bankrupt = c.bankrupt;
        save.negativeCashDays = 10;
        save.cash = 500;
        save.openingCash = 300;
        save.modsPerBus = true;  // nothing to save, so that unsigned ones stay welcome
        Restart(save);
        EXPECT_EQ(sim.S.version, 4);
        EXPECT_EQ(sim.S.notice45, c.notice);
        EXPECT_EQ(sim.S.negativeCashDays, c.negativeCashDays);
        EXPECT_EQ(sim.S.openingCash, c.openingCash);
        EXPECT_EQ(HasOldFormatBackup(), c.keepsCopy);
        Files::Delete(Files::InData("corva_save_v11_backup.json"));
    }
}

TEST_F(Founding, ComesBackAsItWas) {
    AddBus().interior = InteriorSpec{.material = "velvet"};
    AddBus();
    sim.S.speed = 0;
    sim.S.minute = 12345.678;
    sim.S.competitors[0].fleet = 9;
    sim.S.competitors.pop_back();
    sim.Post("ticket", 500, 500, "leg", "leg:1:0");
    sim.Pause();
    const std::string before = ToJson(sim.S);

    Clock::Step(3600);
    CorvaSim next;
    next.Start();
    EXPECT_EQ(next.S.speed, 1) << "a company never starts paused";
    EXPECT_NEAR(next.PendingAwaySec, 3600, 0.1);
    EXPECT_EQ(next.S.competitors.size(), 2);
    EXPECT_EQ(next.S.competitors[0].fleet, 9);
    EXPECT_FALSE(next.Post("ticket", 500, 500, "leg", "leg:1:0"));
    EXPECT_FALSE(next.S.buses[1].interior);

    next.S.speed = 0;
    next.S.competitors.pop_back();
    EXPECT_EQ(ToJson(next.S), before);
}

TEST_F(Founding, KeepsTheSaveWhenAStepFails) {
    sim.Pause();
    CorvaSim::Ports.MigrateOldStrobo = [](CorvaSim&) { throw std::runtime_error("no lights"); };
    sim.S = {};
    sim.Start();
    EXPECT_EQ(sim.S.companyName, "PO JAYA");
    EXPECT_THAT(reports, Contains("save_load_step_fail: strobo: no lights"));
}

}  // namespace
