/*
 * Checks that a company's save outlives edits, damage, failed writes and a killed process. The
 * tests save through a real CorvaSim, spoil or remove files in the data folder, and let
 * CorvaSim::Peek load what is left. The cash tells which file was loaded, while reports, toasts
 * and quarantined copies show how the trouble was handled. Peek can itself repair files and send
 * reports, so the order of the calls matters.
 */
#include "bus_company/sim/CorvaSaveGuard.h"
#include "bus_company/sim/TestCompany.h"
#include "engine/base/Platform.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/wait.h>

namespace {

using testing::AllOf;
using testing::AnyOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

class SaveFile : public TestCompany {
protected:
    // The tests count on Pause to return with the save on the disk, so that the files can be
    // touched straight afterwards.
    void SaveNow(Rupiah cash) {
        // Opening cash moves by the same difference, which must be taken before cash is
        // overwritten. From 100 to 200, both rise by 100.
        sim.S.openingCash += cash - sim.S.cash;
        sim.S.cash = cash;
        sim.Pause();
    }

    static std::string Text(const std::string& path) {
        std::string text;
        Files::Read(path, text);
        return text;
    }

    // Gives -1 when nothing could be loaded.
    static Rupiah SavedCash() {
        const std::optional<CorvaSave> save = CorvaSim::Peek();
        return save ? save->cash : -1;
    }

    static std::vector<std::string> Copies(const std::string& pattern) {
        return Files::List(Files::DataFolder(), pattern);
    }
};

TEST_F(SaveFile, IsSigned) {
    SaveNow(100);
    const std::string text = Text(CorvaSim::SavePath());
    const size_t end = text.rfind("\n#talvik:");
    ASSERT_NE(end, text.npos);
    // The marker takes 9 characters with its line break, and the signature the other 64.
    EXPECT_EQ(text.size() - end, 9 + 64);
    EXPECT_EQ(text.substr(end + 9), CorvaSaveGuard::Sig(text.substr(0, end)));

    // White space behind the signature must not spoil it.
    Files::Append(CorvaSim::SavePath(), " \n");
    EXPECT_EQ(SavedCash(), 100);
    EXPECT_THAT(reports, IsEmpty());
}

TEST_F(SaveFile, GivesWayToItsBackupWhenEditedOrBroken) {
    struct Case {
        const char* what;
        std::function<std::string(std::string)> spoil;
        const char* report;
        size_t failedCopies;
    };
    // The first two still read as a company, so the wrong or missing signature is what gets
    // reported. The next two no longer parse, and the last is properly signed but holds no
    // company; these count as damage.
    const Case cases[] = {
        {"edited",
            [](std::string text) { return ReplaceAll(text, "\"cash\":200", "\"cash\":999"); },
            "save_tamper_restore: corva_save.json.bak", 1},
        {"unsigned", [](std::string text) { return text.substr(0, text.rfind('\n')); },
            "save_tamper_restore: corva_save.json.bak", 1},
        {"cut", [](std::string text) { return text.substr(0, text.size() / 2); },
            "save_recover: corva_save.json.bak", 1},
        {"empty", [](std::string) { return ""; }, "save_recover: corva_save.json.bak", 1},
        {"of another game",
            [](std::string) { return CorvaSaveGuard::Wrap(R"({"level": 5, "lives": 3})"); },
            "save_recover: corva_save.json.bak", 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        reports.clear();
        SaveNow(100);
        // The second save pushes the first into the backup: now 200 is in the save and 100 behind
        // it.
        SaveNow(200);
        Files::Write(CorvaSim::SavePath(), c.spoil(Text(CorvaSim::SavePath())));
        EXPECT_EQ(SavedCash(), 100);
        EXPECT_THAT(reports, Contains(c.report));
        // Loading has also put the backup in the place of the spoilt save.
        EXPECT_EQ(Text(CorvaSim::SavePath()), Text(CorvaSim::BakPath()));
        // Copies are named by the second and the test does not move the clock, so five rounds
        // still leave one file.
        EXPECT_THAT(Copies("corva_save_failed_*.json"), SizeIs(1));
    }
}

TEST_F(SaveFile, PrefersTheUnfinishedSaveToTheBackup) {
    SaveNow(100);
    SaveNow(200);
    // A stop between the two moves in PutOnDisk leaves the same picture: 200 in the temporary
    // file, 100 in the backup and no save.
    Files::Move(CorvaSim::SavePath(), CorvaSim::TmpPath());
    EXPECT_EQ(SavedCash(), 200);
}

TEST_F(SaveFile, UsesAnEditedOneAsTheLastResortWithoutItsRiches) {
    SaveNow(100);
    Files::Delete(CorvaSim::BakPath());
    const std::string edited = ReplaceAll(
        Text(CorvaSim::SavePath()), "\"cash\":100", "\"cash\":999");
    Files::Write(CorvaSim::SavePath(), edited);
    // The 100 comes from the shadow cash, stored when the save was written.
    EXPECT_EQ(SavedCash(), 100);
    EXPECT_THAT(reports, ElementsAre("save_tamper: Invalid", "save_tamper_cash: 100"));

    // Without a shadow cash that holds up, the file's own 999 stands.
    Preferences::SetText("corva_cg_corva_save.json", "5:forged");
    EXPECT_EQ(SavedCash(), 999);
}

TEST_F(SaveFile, AcceptsAnUnsignedOneUntilTheFirstSignedOne) {
    Files::Write(CorvaSim::SavePath(), ToJson(sim.S));
    EXPECT_EQ(SavedCash(), sim.S.cash);
    EXPECT_THAT(reports, IsEmpty());
    // SaveWriter does this after each write that succeeds. From then on a missing signature is
    // reported.
    CorvaSaveGuard::Arm(CorvaSim::SaveFile);
    SavedCash();
    EXPECT_THAT(reports, ElementsAre("save_tamper: Legacy"));
}

TEST_F(SaveFile, AnswersOnceTheDiskHas) {
    std::vector<bool> answers;
    auto answer = [&](bool written) { answers.push_back(written); };
    sim.Save(answer);
    sim.Save(answer);
    sim.Save(answer);
    EXPECT_THAT(answers, IsEmpty());
    sim.Pause();
    EXPECT_THAT(answers, ElementsAre(true, true, true));

    Files::Delete(CorvaSim::TmpPath());
    std::filesystem::create_directory(CorvaSim::TmpPath());  // now nothing can be written there
    const std::string before = Text(CorvaSim::SavePath());
    // The temporary file is written first, so this fails before the old save has been moved.
    sim.Save(answer);
    sim.Pause();
    EXPECT_FALSE(answers.back());
    EXPECT_EQ(Text(CorvaSim::SavePath()), before);

    // The player hears of it once, and of its end.
    sim.Pause();
    Files::Delete(CorvaSim::TmpPath());
    sim.Pause();
    sim.Pause();
    EXPECT_THAT(toasts, ElementsAre("Your company cannot be saved! Is the disk full?",
                            "Your company is saved again"));
}

TEST_F(SaveFile, KeepsAFewCopies) {
    SaveNow(100);
    // Seconds 0 to 4 and versions 1.0 to 1.4 go by, of which the newest three failed copies and
    // two version copies remain. The repeated backup for one version adds nothing.
    for (int i = 0; i < 5; i++) {
        CorvaSim::Quarantine("tamper");
        Platform::Version = "1." + std::to_string(i);
        CorvaSim::BackupOnVersionChange();
        CorvaSim::BackupOnVersionChange();
        Clock::Step(1);
    }
    Platform::Version = "1.0.0";
    EXPECT_THAT(Copies("corva_save_failed_*.json"),
        ElementsAre(Files::InData("corva_save_failed_20270101_120002.json"),
            Files::InData("corva_save_failed_20270101_120003.json"),
            Files::InData("corva_save_failed_20270101_120004.json")));
    EXPECT_THAT(Copies("corva_save_before_v*.json"),
        ElementsAre(Files::InData("corva_save_before_v1.3.json"),
            Files::InData("corva_save_before_v1.4.json")));

    // 7300 days back from 1 January 2027 is 6 January 2007. By its name the new copy is now the
    // oldest, yet it must not be the one cleared away.
    Clock::Step(-20 * 365 * 86400.0);  // the computer forgot the date
    CorvaSim::Quarantine("tamper");
    EXPECT_THAT(
        Copies("corva_save_failed_*.json"), AllOf(SizeIs(3), Contains(HasSubstr("failed_2007"))));
}

// The player pulls the plug while the game saves and saves.
TEST_F(SaveFile, SurvivesAKillAtAnyMoment) {
    // A fork carries over just the calling thread, so no write may be under way when it happens.
    SaveNow(0);
    for (int round = 0; round < 12; round++) {
        int pipes[2];
        ASSERT_EQ(pipe(pipes), 0);
        const Rupiah before = SavedCash();
        const pid_t child = fork();
        if (child == 0) {
            for (Rupiah cash = before + 1;; cash++) {
                SaveNow(cash);
                if (write(pipes[1], &cash, sizeof(cash)) < 0) _exit(1);
            }
        }
        // While the parent held this end open, the reading loop below would never see the end of
        // the pipe.
        close(pipes[1]);

        Rupiah last = 0;  // that the player saw saved
        // Waits for the child's first finished save. The kill then comes 0 to 8.8 milliseconds
        // later, a little later in each round.
        ASSERT_EQ(read(pipes[0], &last, sizeof(last)), sizeof(last));
        usleep(800 * round);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        while (read(pipes[0], &last, sizeof(last)) == sizeof(last)) {
        }
        close(pipes[0]);
        // The child may have died after a save reached the disk but before it wrote the number to
        // the pipe, hence the one extra.
        EXPECT_THAT(SavedCash(), AnyOf(last, last + 1));
    }
    EXPECT_THAT(Copies("corva_save_failed_*.json"), IsEmpty());
}

}  // namespace
