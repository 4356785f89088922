#include "app/localisation/Localization.h"
#include "bus_company/shell/TestOverlay.h"
#include "bus_company/sim/TestFleet.h"

#include <gmock/gmock.h>

#include <set>

namespace {

// With the game's own names, and something to say on each screen.
class Texts : public TestOverlay {
protected:
    Texts() {
        TX::SetLookUp(Localization::T);
        Resources::PutBack();
        CorvaData::Forget();
        Open();
        SkipGuide();
        Company().S.branches = {{"jkt", 1, 0}, {"mlg", 0, 0}};
        for (const char* route : {"sby-jkt", "sby-mlg", "sby-dps"})
            AddBusOn(Company(), route, "exec");
    }

    void Look() {
        World::Step();
        for (const std::string& text : CutTexts())
            cut.insert(Localization::Name(Localization::Current()) + ": " + text);
    }

    void LookAtSchedules() {
        for (const BusState& bus : Company().S.buses) {
            Ui().selBus = Ui().editFor = bus.uid;
            Ui().editRoute = bus.routeId;
            Ui().editPrice = 100'000;
            for (int days : {CorvaSim::EveryDay, CorvaSim::Weekdays, 1, 3}) {
                Ui().editDays = days;
                Ui().Open("Routes");
                Look();
            }
            Ui().RoutePicker(bus.uid);
            Look();
            Ui().CloseModal();
        }
    }

    std::set<std::string> cut;
};

TEST_F(Texts, HaveRoomInAllLanguagesAndSizes) {
    for (const int2 window : {int2(1280, 720), int2(2340, 1080)}) {
        Device::Now().screen = window;
        for (int language = 0; language < Localization::Count; ++language) {
            Localization::Set(language);
            for (int size : {1, 3}) {
                CorvaFont::Set(size);
                LookAtSchedules();
            }
        }
    }
    EXPECT_THAT(cut, testing::IsEmpty());
}

}  // namespace
