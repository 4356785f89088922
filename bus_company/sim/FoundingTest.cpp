/*
 * Tries out how a company is founded, saved and found again at the next start. The tests prepare
 * the disk and the preferences, then either empty the fixture's simulation and start it again or
 * start a second one, and look at its state, the files and the reports. Files carry the result
 * from one start to the next, so a test has to save before it starts anew. Several tests put
 * damaged files, or folders, where the save belongs, to see that a company is not lost by it.
 */
#include "bus_company/sim/TestCompany.h"
#include "engine/base/Random.h"

#include <gmock/gmock.h>

namespace {

using testing::Contains;
using testing::HasSubstr;

class Founding : public TestCompany {
protected:
    // What the next start of the game makes of this save.
    void Restart(const CorvaSave& save) {
        // Emptied first, so that what is in it afterwards comes from the start and not from the
        // company before.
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
    // The opening cash has to match as well, or CashCheck would take the starting capital for
    // money that nobody posted.
    EXPECT_EQ(sim.LedgerCash(), sim.S.cash);
    EXPECT_EQ(sim.BookFor(0).cashStart, sim.S.cash);
    EXPECT_EQ(sim.S.competitors.size(), 2);
    EXPECT_TRUE(sim.S.buses.empty());
    EXPECT_EQ(sim.S.log.back(), "01/01 06:00  PO JAYA founded with capital Rp 2.000.000.000");
    // Peek reads the files, so this shows that founding has already saved the company.
    EXPECT_EQ(CorvaSim::Peek()->seed, 7);

    // An empty name and an unknown home fall back to defaults.
    sim.NewGame("", true, 0, "atlantis");
    EXPECT_EQ(sim.S.companyName, "PO Talvik TRANS");
    EXPECT_EQ(sim.S.homeBase, "sby");
    // The disk still holds the first company: this second founding has not been written.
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
    // The pointer is cleared and does not go back to the fixture's simulation, which is still
    // alive.
    EXPECT_EQ(CorvaSim::I, nullptr);
    EXPECT_TRUE(Files::Exists(CorvaSim::BakPath()));

    CorvaSim again;
    again.Start();
    EXPECT_EQ(again.S.companyName, "PO BARU");
}

// Or its buses would wear what was paid for by the other, and sell it.
TEST_F(Founding, NeverSharesItsTagWithACompanyThatWaits) {
    // The same seed gives the same first draw, so two foundings would get the same tag if
    // FreeModTag did not draw again for one that is taken.
    const auto found = [this] {
        Random::Seed(1);
        sim.NewGame("", false, 0, "sby");
        return sim.S.modTag;
    };
    const int first = found();
    // An empty text means success. The save has moved into the row of waiting companies, where
    // FreeModTag looks for taken tags.
    ASSERT_EQ(CorvaSim::LetWait(), "");
    EXPECT_NE(found(), first);
}

TEST_F(Founding, FoundsACompanyInPlaceOfAnUnreadableOne) {
    // With 35 characters it is longer than ShortestSave, so it is not turned down for its length
    // but because no company can be parsed from it.
    Files::Write(CorvaSim::SavePath(), "this was a company once upon a time");
    sim.S = {};
    sim.Start();
    EXPECT_TRUE(sim.S.started);
    EXPECT_THAT(Files::List(Files::DataFolder(), "corva_save_failed_*.json"), testing::SizeIs(1));
    EXPECT_THAT(reports, Contains("save_load_fail: load_failed"));
}

// The disk may be away, or somebody else's. A folder in place of a file reads as badly.
TEST_F(Founding, NeverReplacesACompanyThatTheDiskDoesNotGive) {
    // The paths in refused become folders before the next start, and opens tells whether that
    // start still finds the company in another file.
    struct Case {
        const char* what;
        std::vector<std::string> refused;
        bool opens;
    };
    const std::string save = CorvaSim::SavePath(), unfinished = CorvaSim::TmpPath(),
                      backup = CorvaSim::BakPath();
    const Case cases[] = {
        {"the save", {save}, true},
        {"an unfinished save as well", {save, unfinished}, true},
        {"the save and its backup", {save, backup}, false},
        {"all that there is", {save, unfinished, backup}, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        // The case before may have left folders and files ending in .away, so whole trees are
        // removed.
        for (const std::string& path : Files::List(Files::DataFolder(), "corva_save*"))
            std::filesystem::remove_all(path);
        sim.NewGame("PO Jaya", true, 0, "sby");
        sim.Pause();
        // The second save leaves a backup beside the first, and that is what opens the company
        // when the save and the unfinished one are both refused.
        sim.Pause();
        for (const std::string& path : c.refused) {
            if (Files::Exists(path)) std::filesystem::rename(path, path + ".away");
            // The folder inside keeps the outer one from being empty, so a plain remove fails, and
            // it shows later that nobody has touched it.
            std::filesystem::create_directories(path + "/refused");
        }
        {
            CorvaSim next;
            next.Start();
            EXPECT_EQ(next.S.started, c.opens);
            // ResolveSave clears Unread once a copy has been restored. Otherwise the fault stays
            // and tells a disk that refuses from one that has no company.
            EXPECT_EQ(CorvaSim::Unread.empty(), c.opens);
            EXPECT_EQ(next.S.companyName == "PO JAYA", c.opens);
            // Quitting without a company must not write over the paths either, which is checked
            // below.
            next.Quit();
        }
        // Here the copy has been restored and the folder in its way set aside, so there is nothing
        // to bring back.
        if (c.opens) continue;

        // The disk is back.
        for (const std::string& path : c.refused) {
            EXPECT_TRUE(Files::Exists(path + "/refused"));
            std::filesystem::remove_all(path);
            if (Files::Exists(path + ".away")) std::filesystem::rename(path + ".away", path);
        }
        EXPECT_EQ(CorvaSim::Peek()->companyName, "PO JAYA");
        // Looked at after Peek, since that is what reads the disk again and sets Unread.
        EXPECT_EQ(CorvaSim::Unread, "");
    }
}

TEST_F(Founding, KeepsWhatNobodyCanReadWhenThePlayerFoundsAnew) {
    std::filesystem::create_directories(CorvaSim::SavePath() + "/refused");
    Preferences::SetInt("corva_new", 1);
    sim.S = {};
    sim.Start();
    sim.Pause();
    // The new company could only be saved at this path because the folder had been moved out of
    // the way.
    EXPECT_TRUE(CorvaSim::Peek());
    const std::vector<std::string> kept = Files::List(
        Files::DataFolder(), "corva_save_failed_*.json");
    ASSERT_EQ(kept.size(), 1);
    // The folder itself was moved with its contents, as SetAside does when a copy fails.
    EXPECT_TRUE(Files::Exists(kept[0] + "/refused"));
}

TEST_F(Founding, BringsOlderSavesUpToDate) {
    struct Case {
        int version;
        bool bankrupt, keepsCopy, notice;
        int negativeCashDays;
        Rupiah openingCash;
    };
    // Version 1 takes its opening cash from the cash, so 300 becomes 500, while later versions
    // keep their 300. The days of negative cash go from 10 to 0 for versions below 4, and a save
    // of version 4 keeps them and gets no copy.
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
        // Or the copy of this case would answer for the next one.
        Files::Delete(Files::InData("corva_save_v11_backup.json"));
    }
}

TEST_F(Founding, ComesBackAsItWas) {
    AddBus().interior = InteriorSpec{.material = "velvet"};
    // A second bus without an interior, to see that an absent one is still absent after loading.
    AddBus();
    sim.S.speed = 0;
    sim.S.minute = 12345.678;
    sim.S.competitors[0].fleet = 9;
    sim.S.competitors.pop_back();
    // The key has to survive in the save, so that the same leg is refused after the restart.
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

    // The start has changed two things on purpose: the speed and the missing competitor. With both
    // undone, the whole text must be the same again.
    next.S.speed = 0;
    next.S.competitors.pop_back();
    EXPECT_EQ(ToJson(next.S), before);
}

TEST_F(Founding, LivesWithAnEditedSave) {
    // Copied before the bus below is added, so the save holds just the five edited ones.
    CorvaSave save = sim.S;
    BusState& bus = AddBusOn("sby-mlg");
    const StaffState driver = sim.S.staff[0];
    // An ordinary number, a negative one, one close to the limit of int, and the same one twice.
    for (const int uid : {9, -3, 2'000'000'000, 4, 4}) {
        BusState edited = bus;
        edited.uid = edited.driver2Uid = edited.conductorUid = uid;
        edited.departHour = edited.pendHour = uid;
        save.buses.Add(edited);
        StaffState person = driver;
        person.uid = uid;
        save.staff.Add(person);
    }
    save.nextUid = -7;
    save.lastClosedDay = 5000;
    save.companyName = "PO" + std::string(50'000, ' ') + "x";
    // The second is far beyond what fits an int once it is turned into a day.
    for (const double minute : {-1e12, 1e300}) {
        save.minute = minute;
        Restart(save);
        sim.RunAway(3600);
        Play(30);
        EXPECT_EQ(sim.S.buses.size(), 5);
        // Each number leads back to its own bus, so the two that shared number 4 no longer do.
        for (const BusState& each : sim.S.buses)
            EXPECT_EQ(sim.Bus(each.uid), &each);
        EXPECT_EQ(sim.S.lastClosedDay, sim.S.Day() - 1);
    }
}

TEST_F(Founding, KeepsTheSaveWhenAStepFails) {
    sim.Pause();
    // One step of loading throws. The company must still open, and the report names the step and
    // the error.
    CorvaSim::Ports.MigrateOldStrobo = [](CorvaSim&) { throw std::runtime_error("no lights"); };
    sim.S = {};
    sim.Start();
    EXPECT_EQ(sim.S.companyName, "PO JAYA");
    EXPECT_THAT(reports, Contains("save_load_step_fail: strobo: no lights"));
}

}  // namespace
