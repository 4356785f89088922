#include "app/graphics/CorvaGraphics.h"
#include "app/localisation/Localization.h"
#include "bus_company/look/CorvaFont.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/shell/CorvaMenu.h"
#include "bus_company/shell/PowerSaver.h"

namespace {

class Settings : public TestOverlay {
protected:
    Settings() {
        SkipGuide();
        Ui().Open("Menu");
    }
    static void Press(const char* button, const char* box) {
        FindObject(box)->Below(button)->Get<Button>()->Press();
    }
};

TEST_F(Settings, AreTheSameInTheCompanyAndOnTheTitleMenu) {
    for (const char* name : {"Btn_Deutsch", "Btn_Extra large", "Btn_Keep screen on: OFF",
             "Btn_Battery saver: ON", "Btn_Graphics: Auto (Medium)"})
        EXPECT_TRUE(Probe(name).Press()) << name;
    Press("Btn_-", "Vol_corva_vol_music");
    EXPECT_FALSE(Device::Now().sleepAllowed);

    FindOne<Overlay>()->Owner().DestroyNow();
    Canvas::Make("Menu").Owner().Add<CorvaMenu>();
    Probe("Btn_Settings").Press();
    for (const char* value : {"Deutsch", "Extra large", "ON", "OFF", "Low", "90%"})
        EXPECT_TRUE(Probe(value).Found()) << value;

    for (const char* value : {"Deutsch", "Extra large", "OFF", "Low"})
        EXPECT_TRUE(Probe(value).Press()) << value;
    Press("Btn_+", "Page");
    EXPECT_EQ(Localization::Current(), Localization::Polish);
    EXPECT_EQ(CorvaFont::Index(), 0);
    EXPECT_TRUE(PowerSaver::BatterySaver());
    EXPECT_EQ(CorvaGraphics::Choice(), 1);
}

TEST_F(Settings, SayWhetherTheGameWasSaved) {
    struct Case {
        const char* what;
        bool writable;
        const char* told;
    };
    for (const Case& c :
        {Case{"yes", true, "Game saved"}, Case{"no room", false, "The game could not be saved"}}) {
        SCOPED_TRACE(c.what);
        if (!c.writable) {
            Files::Delete(CorvaSim::TmpPath());
            std::filesystem::create_directory(CorvaSim::TmpPath());
        }
        Probe("Btn_Save game").Press();
        Company().Pause();  // waits for the disk
        Pass(0.2f);
        EXPECT_EQ(ToastText(), c.told);
    }
}

TEST_F(Settings, RenameTheCompany) {
    struct Case {
        const char *typed, *preview, *name, *told;
    };
    for (const Case& c : {
             Case{"  ", "Type the name of your PO", "PO Talvik TRANS", "Name is too short"},
             Case{"P.O.", "Type the name of your PO", "PO Talvik TRANS", "Name is too short"},
             Case{"merapi  jaya", "Company: PO MERAPI JAYA\nWritten on the bus body: MERAPI JAYA",
                 "PO MERAPI JAYA", "PO name changed to PO MERAPI JAYA"},
         }) {
        SCOPED_TRACE(c.typed);
        Probe("Btn_Change PO name").Press();
        FindOne<InputField>()->Set("");
        Probe("Name").Type(c.typed);
        EXPECT_TRUE(Probe(c.preview).Found());
        Probe("Btn_SAVE").Press();
        Pass(0.2f);
        EXPECT_EQ(ToastText(), c.told);
        EXPECT_EQ(Company().S.companyName, c.name);
        Ui().CloseModal();
    }
}

TEST_F(Settings, AreAllThereWhileTheGuideIsOn) {
    Company().S.tutorialDone = false;
    Company().S.tutorialStep = 2;
    Ui().Open("Fleet");
    Pass(0.5f);
    EXPECT_TRUE(Probe("Skip").Found());
    Ui().Open("Menu");
    EXPECT_FALSE(Probe("Skip").Found()) << "the guide would lie over them";
    for (const char* name : {"Btn_QUIT", "Btn_Constant rain: OFF"})
        EXPECT_TRUE(Probe(name).Found()) << name;
}

TEST_F(Settings, ShrinkToFitALowWindow) {
    Device::Now().screen = {2560, 1080};
    World::Step();
    Ui().Render();
    EXPECT_GE(Probe("Vol_corva_vol_amb").Place().bottom, Probe("Body").Place().bottom);
}

}  // namespace
