#include "bus_company/look/TestRoom.h"
#include "bus_company/screens/CrewDialog.h"
#include "bus_company/screens/Guide.h"
#include "bus_company/screens/PoolPickers.h"
#include "bus_company/screens/RewardsHub.h"
#include "bus_company/screens/RoutePicker.h"
#include "bus_company/screens/RoutesScreen.h"
#include "bus_company/screens/SchedulePanel.h"
#include "bus_company/screens/Settings.h"
#include "bus_company/screens/StaffScreen.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/screens/TopBar.h"
#include "bus_company/shell/AdOffers.h"
#include "bus_company/shell/Popups.h"
#include "bus_company/sim/TestFleet.h"

namespace {

// With something to say on each screen.
class Texts : public TestOverlay, protected TestRoom {
protected:
    Texts() {
        Open();
        SkipGuide();
        Company().S.branches = {{"jkt", 1, 0}, {"mlg", 0, 0}};
        for (const char* route : {"sby-jkt", "sby-mlg", "sby-dps"})
            AddBusOn(Company(), route, "exec");
    }

    void LookAtSchedules() {
        for (const BusState& bus : Company().S.buses) {
            Ui().Part<RoutesScreen>().selBus = Ui().Part<SchedulePanel>().editFor = bus.uid;
            Ui().Part<SchedulePanel>().edit.route = bus.routeId;
            Ui().Part<SchedulePanel>().edit.price = 100'000;
            for (int days : {CorvaSim::EveryDay, CorvaSim::Weekdays, 1, 3}) {
                Ui().Part<SchedulePanel>().edit.days = days;
                Ui().Open("Routes");
                Look();
            }
            for (const char* island : {"", "Java"}) {
                Overlay::rpIsland = island;
                Ui().Part<RoutePicker>().Open(bus.uid);
                Look();
                Ui().CloseModal();
            }
        }
    }

    void LookAtPeople() {
        for (const char* tab : {"", "duty", "hire"}) {
            Ui().Part<StaffScreen>().hireFilter = *tab ? int(StaffRole::Mechanic)
                                                       : StaffScreen::Everybody;
            Ui().Open("Staff", tab);
            Look();
        }
        for (const BusState& bus : Company().S.buses) {
            Ui().Part<CrewDialog>().CrewModal(bus.uid);
            Look();
            for (int place = 0; place < int(Overlay::CrewSlotName.size()); ++place) {
                Ui().Part<CrewDialog>().CrewPicker(bus.uid, CorvaSim::Place(place));
                Look();
            }
        }
        Ui().CloseModal();
    }

    void LookAtGuide() {
        Ui().Part<Guide>().ShowIntro();
        for (const char* next : {"Btn_NEXT", "Btn_NEXT", "Btn_START MY PO"}) {
            Look();
            FindObject(next)->Get<Button>()->Press();
        }
        Company().S.tutorialDone = false;
        for (int step = 1; step < int(Overlay::TutText.size()); ++step) {
            Company().S.tutorialStep = step;
            Ui().Close();
            Ui().Part<Guide>().UpdateTutorial(0);
            Look();
            Ui().Open("Menu");
            Ui().Part<Guide>().UpdateTutorial(0);
            Look();
        }
        Company().S.tutorialDone = true;
    }

    void LookAtFleet() {
        for (const char* tab : {"", "market"}) {
            Ui().Open("Fleet", tab);
            Look();
        }
        Ui().Part<PoolPickers>().BuyPoolModal("Rangkong High Deck (2019)", 1'255'000'000, [] {});
        Look();
        Ui().Part<PoolPickers>().PoolPicker(Company().S.buses.begin()->uid);
        Look();
        Ui().CloseModal();
    }

    void LookAtOffers() {
        BusState& bus = *Company().S.buses.begin();
        Ui().Close();
        Ui().Part<TopBar>().Refresh();
        Ui().Part<AdOffers>().RefreshFloats();
        Look();
        Ui().Part<RewardsHub>().Show();
        Look();
        Ui().Part<AdOffers>().ShowCashbackOffer(bus.uid);
        Look();
        bus.condition = 50;
        Ui().Part<AdOffers>().ServiceChoice(bus.uid);
        Look();
        Ui().CloseModal();
        Company().S.health = 0;
        Ui().Part<AdOffers>().CheckInvestorOffer();
        Company().S.health = 3;
        Ui().Part<AdOffers>().CheckInvestorOffer();
        Look();
        Ui().CloseModal();
    }

    void LookAtDialogs() {
        Ui().Part<SettingsScreen>().RenameModal();
        Look();
        Ui().CloseModal();
        Ui().Part<Popups>().ShowEvent({.title = "Passenger Complaint Went Viral",
            .desc = "Reputation dropped. Keep buses in good condition",
            .endDay = 3,
            .demandMul = 0.9f});
        Look();
        Ui().Part<Popups>().ShowNotice45();
        Look();
        Ui().Part<Popups>().ShowBankrupt();
        Look();
        Ui().CloseModal();
    }
};

TEST_F(Texts, HaveRoomOnTheSchedule) {
    InAllLanguagesAndSizes([this] { LookAtSchedules(); });
}

TEST_F(Texts, HaveRoomAmongStaffAndInTheWorkshop) {
    Records<BusState>& buses = Company().S.buses;
    buses.begin()->status = BusStatus::OnTrip;
    buses.begin()->tripEnd = 100'000;
    AddBus(Company(), "exec").status = BusStatus::Workshop;
    for (StaffRole role : {StaffRole::Driver, StaffRole::Mechanic, StaffRole::Conductor})
        AddStaff(Company(), role).name = "Dimas Firmansyah";
    InAllLanguagesAndSizes([this] {
        LookAtPeople();
        Ui().Open("Workshop");
        Look();
    });
}

TEST_F(Texts, HaveRoomInTheFleetAndOnOffers) {
    Company().S.buses.begin()->status = BusStatus::Broken;
    Company().S.cash = 300'000'000;  // not enough for most buses
    InAllLanguagesAndSizes([this] {
        LookAtFleet();
        LookAtOffers();
    });
}

TEST_F(Texts, HaveRoomInTheGuideAndTheDialogs) {
    InAllLanguagesAndSizes([this] {
        LookAtGuide();
        LookAtDialogs();
        Ui().Open("Dashboard");
        Look();
    });
}

}  // namespace
