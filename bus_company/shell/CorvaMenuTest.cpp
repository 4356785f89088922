#include "bus_company/shell/CorvaMenu.h"

#include "bus_company/bodywork/BusLettering.h"
#include "bus_company/look/TestRoom.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/TestCatalogue.h"
#include "engine/canvas/Probe.h"
#include "engine/device/FullScreen.h"
#include "engine/device/Input.h"
#include "engine/scenes/Scenes.h"

namespace {

class Menu : public CatalogueWorld {
protected:
    Menu() {
        Scenes::SetTable({{"Menu", "Menu",
                              [](Scene& scene) {
                                  auto& sign = scene.Add("Sign").Add<WorldText>();
                                  auto& menu = Canvas::Make("Menu").Owner().Add<CorvaMenu>();
                                  menu.officeSigns = {sign};
                                  menu.bus = scene.Add("Coach");
                                  menu.bus->Add<BusLettering>();
                              }},
            {"Play", "Play", [](Scene&) {}}});
    }
    void TearDown() override {
        World::Clear();
        Input::Clear();
    }

    static void Save(const std::string& name, bool bankrupt = false) {
        CorvaSim sim;
        sim.NewGame(name, true, 0, "mlg");
        sim.S.bankrupt = bankrupt;
        sim.Quit();
    }
    static void Open() {
        Scenes::LoadNow("Menu");
        World::Step();
    }
    static bool Left() {
        World::Step();
        return World::ActiveScene().name == "Play";
    }
    static std::string Sign() { return FindOne<WorldText>()->Words(); }
    static std::string Plate() {
        return FindObject("Coach/Label_FrontPlate")->Get<WorldText>()->Words();
    }
    static std::string NameToFound() {
        return Preferences::GetInt("corva_new") ? Preferences::GetText("corva_name") : "";
    }
};

TEST_F(Menu, GivesEveryCompanyItsPrefix) {
    struct Case {
        const char *typed, *name;
    };
    for (const Case& c : {Case{"Merapi Jaya", "PO MERAPI JAYA"}, Case{"po jaya", "PO JAYA"},
             Case{"Pojok", "PO POJOK"}, Case{"  ", "PO TALVIK TRANS"},
             Case{"A name of thirty letters at least", "PO A NAME OF THIRTY LETTE"}}) {
        SCOPED_TRACE(c.typed);
        Open();
        FindOne<InputField>()->Set("");
        Probe("Name").Type(c.typed);
        EXPECT_EQ(Sign(), c.name);
        Probe("Btn_FOUND A NEW PO").Press();
        EXPECT_EQ(NameToFound(), c.name);
        EXPECT_TRUE(Left());
    }
}

TEST_F(Menu, StepsThroughTheCitiesAndKeepsTheTypedName) {
    Preferences::SetText("corva_home", "mlg");
    Open();
    Probe("Name").Type(" Baru");
    for (const char* city : {"SURABAYA", "JAKARTA"}) {
        Probe("Btn_<").Press();
        EXPECT_TRUE(Probe("City").Words().starts_with(city)) << Probe("City").Words();
    }
    Probe("Btn_>").Press();
    Probe("Btn_<").Press();
    EXPECT_EQ(Sign(), "PO TALVIK TRANS BARU");
    Probe("Btn_FOUND A NEW PO").Press();
    EXPECT_EQ(Preferences::GetText("corva_home"), "jkt");
    EXPECT_EQ(NameToFound(), "PO TALVIK TRANS BARU");
}

TEST_F(Menu, ItsCoachIsRegisteredInTheCompanysCity) {
    Open();
    EXPECT_EQ(Plate(), "L 7000 AB");
    Probe("Btn_>").Press();
    EXPECT_EQ(Plate(), "N 7000 AB");
    Save("PO Lama");  // in Malang
    Open();
    EXPECT_EQ(Plate(), "N 7000 AB");
}

TEST_F(Menu, AsksBeforeItClosesARunningCompanyAndBringsItBack) {
    Save("PO Lama");
    Open();
    EXPECT_EQ(Sign(), "PO LAMA");
    Probe("Btn_FOUND A NEW PO").Press();
    Probe("Name").Type("Baru");

    Probe("Btn_FOUND").Press();
    FindObject("Btn_FOUND")->Get<Button>()->Press();  // which lies behind the question now
    EXPECT_EQ(NameToFound(), "");
    EXPECT_EQ(Probe("Question").Words(),
        "Close PO LAMA and found PO BARU? PO LAMA will wait for you in this menu.");
    FindObject("Question")->Below("Btn_CANCEL")->Get<Button>()->Press();
    EXPECT_FALSE(Left());

    for (int i = 0; i < 2; ++i) {  // who ends the name with Enter may do it twice
        for (const bool down : {true, false}) {
            Input::PressKey(Key::Enter, down);
            World::Step();
        }
    }
    EXPECT_EQ(NameToFound(), "");
    Probe("Btn_YES").Press();
    EXPECT_EQ(NameToFound(), "PO BARU");
    EXPECT_TRUE(Left());

    Save("PO Baru");
    Open();
    for (const char* company : {"PO BARU", "PO LAMA", "PO BARU"}) {
        EXPECT_EQ(Sign(), company);
        Probe("Btn_Waiting").Press();
    }
}

// The game may have ended after FOUND and before the company's scene.
TEST_F(Menu, OpensTheSavedCompanyWhateverWasFoundedBefore) {
    Save("PO Lama");
    Preferences::SetInt("corva_new", 1);
    Open();
    Probe("Btn_OPEN THE GARAGE").Press();
    EXPECT_EQ(NameToFound(), "");
    EXPECT_TRUE(Left());
}

TEST_F(Menu, TellsInItsSettingsWhetherTheWindowFillsTheScreen) {
    bool full = false;
    FullScreen::On = [&full] { return full; };
    FullScreen::Toggle = [&full] { full = !full; };
    const auto rowsOn = [] {
        World::Step();
        return std::ranges::count_if(FindAll<Button>(),
            [](const Button* each) { return each->Owner().name == "Btn_ON"; });
    };
    Open();
    Probe("Btn_Settings").Press();
    const auto before = rowsOn();
    full = true;  // with the key
    FullScreen::Changed();
    EXPECT_EQ(rowsOn(), before + 1);
    FullScreen::On = nullptr;
    FullScreen::Toggle = nullptr;
}

TEST_F(Menu, ShowsTheEndOfABankruptCompanyAndFoundsWithoutAsking) {
    Save("PO Lama", true);
    Open();
    EXPECT_TRUE(Probe("PO LAMA is closed (bankrupt). Start again with a new PO.").Found());
    Probe("Btn_VIEW FINAL REPORT").Press();
    EXPECT_EQ(NameToFound(), "");
    EXPECT_TRUE(Left());

    Open();
    Probe("Btn_FOUND").Press();
    EXPECT_EQ(NameToFound(), "PO TALVIK TRANS");
    EXPECT_TRUE(Left());
}

// A folder in place of the file reads as badly as a disk that is away.
TEST_F(Menu, OpensTheCompanyOnceTheDiskGivesIt) {
    Save("PO Lama");
    const std::string save = CorvaSim::SavePath(), away = save + ".away";
    std::filesystem::rename(save, away);
    std::filesystem::create_directory(save);
    Open();
    EXPECT_TRUE(Probe("Your company cannot be opened").Found());
    Probe("Btn_FOUND A NEW PO").Press();
    Probe("Btn_CANCEL").Press();

    std::filesystem::remove(save);
    std::filesystem::rename(away, save);
    Probe("Btn_TRY AGAIN").Press();
    EXPECT_EQ(Sign(), "PO LAMA");
    Probe("Btn_OPEN THE GARAGE").Press();
    EXPECT_TRUE(Left());
}

class MenuTexts : public Menu, protected TestRoom {
protected:
    void TearDown() override {
        Menu::TearDown();
        Device::Now() = {};
    }
};

TEST_F(MenuTexts, HaveRoomForEveryCity) {
    InAllLanguagesAndSizes([this] {
        Open();
        for (size_t i = 0; i < CorvaData::Load()->homeBases->size(); ++i) {
            Look();
            Probe("Btn_>").Press();
        }
    });
}

TEST_F(MenuTexts, HaveRoomForABadDisk) {
    std::filesystem::create_directory(CorvaSim::SavePath());
    InAllLanguagesAndSizes([this] {
        Open();
        Look();
    });
}

TEST_F(MenuTexts, HaveRoomForLongNames) {
    const std::string longest = "WWWWWWWWWWWWWWWWWWWWWW";
    InAllLanguagesAndSizes([&] {
        for (bool bankrupt : {true, false}) {
            Save("PO " + longest, bankrupt);
            Open();
            Look();
        }
        Probe("Btn_FOUND A NEW PO").Press();
        Look();
        Probe("Name").Type(longest);
        Probe("Btn_FOUND").Press();
        Look();
    });
}

}  // namespace
