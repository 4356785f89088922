#include "bus_company/look/TestRoom.h"
#include "bus_company/screens/TestOverlay.h"

namespace {

class TopBar : public TestOverlay {
protected:
    TopBar() { SkipGuide(); }
};
class TopBarTexts : public TestOverlay, protected TestRoom {};

TEST_F(TopBar, FollowsTheCompany) {
    struct Case {
        Rupiah cash;
        int health;
        const char* shown;
        Colour money, chip;
    };
    for (const Case& c : {Case{0, 0, "Rp 0", Overlay::Gold, Overlay::Green},
             Case{-1, 2, "-Rp 1", Overlay::Red, Overlay::Gold},
             Case{1'500'000, 3, "Rp 1.500.000", Overlay::Gold, Overlay::Red},
             Case{90'000'000, 3, "Rp 90.000.000", Overlay::Gold, Overlay::Green}}) {
        Company().S.cash = c.cash;
        Company().S.health = c.health;
        Pass(0.3f);
        EXPECT_EQ(Probe(c.shown).Color(), c.money) << c.shown;
        EXPECT_EQ(Probe("Health").Color(), c.chip) << c.shown;
    }
}

TEST_F(TopBar, StopsTheTime) {
    Probe("Btn_II").Press();
    const double minute = Company().S.minute;
    Pass(1);
    EXPECT_EQ(Company().S.minute, minute);
    EXPECT_EQ(Probe("Btn_II").Color(), Overlay::Gold);
}

TEST_F(TopBarTexts, HaveRoomForABigCompany) {
    Open();
    SkipGuide();
    CorvaSave& save = Company().S;
    save.companyName = "PO NUSANTARA SEJAHTERA ABA";
    save.cash = -1'234'567'890'123;
    save.garageLevel = 2;
    for (int stage = 0; stage <= 6; ++stage) {
        save.health = stage;
        save.successTier = std::min(stage, 4);
        InAllLanguagesAndSizes([this] {
            Pass(0.3f);
            Look();
        });
    }
}

}  // namespace
