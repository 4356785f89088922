#include "bus_company/look/TestRoom.h"
#include "bus_company/screens/RoutePicker.h"
#include "bus_company/shell/TestOverlay.h"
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
            Ui().selBus = Ui().editFor = bus.uid;
            Ui().editRoute = bus.routeId;
            Ui().editPrice = 100'000;
            for (int days : {CorvaSim::EveryDay, CorvaSim::Weekdays, 1, 3}) {
                Ui().editDays = days;
                Ui().Open("Routes");
                Look();
            }
            for (const char* island : {"", "Java"}) {
                CorvaUI::rpIsland = island;
                Ui().Owner().GetOrAdd<RoutePicker>().Open(bus.uid);
                Look();
                Ui().CloseModal();
            }
        }
    }

    void LookAtPeople() {
        for (const char* tab : {"", "duty", "hire"}) {
            Ui().hireFilter = *tab ? int(StaffRole::Mechanic) : CorvaUI::Everybody;
            Ui().Open("Staff");
            Ui().sub = tab;
            Ui().Render();
            Look();
        }
        for (const BusState& bus : Company().S.buses) {
            Ui().CrewModal(bus.uid);
            Look();
            for (int place = 0; place < int(CorvaUI::CrewSlotName.size()); ++place) {
                Ui().CrewPicker(bus.uid, CorvaSim::Place(place));
                Look();
            }
        }
        Ui().CloseModal();
    }

    void LookAtGuide() {
        Ui().ShowIntro();
        for (const char* next : {"Btn_NEXT", "Btn_NEXT", "Btn_START MY PO"}) {
            Look();
            FindObject(next)->Get<Button>()->Press();
        }
        Company().S.tutorialDone = false;
        for (int step = 1; step < int(CorvaUI::TutText.size()); ++step) {
            Company().S.tutorialStep = step;
            Ui().Close();
            Ui().UpdateTutorial();
            Look();
            Ui().Open("Menu");
            Ui().UpdateTutorial();
            Look();
        }
        Company().S.tutorialDone = true;
    }

    void LookAtFleet() {
        for (const char* tab : {"", "market"}) {
            Ui().Open("Fleet");
            Ui().sub = tab;
            Ui().Render();
            Look();
        }
        Ui().BuyPoolModal("Bus 8 Rangkong High Deck (2019)", 1'255'000'000, [] {});
        Look();
        Ui().PoolPicker(Company().S.buses.begin()->uid);
        Look();
        Ui().CloseModal();
    }

    void LookAtOffers() {
        BusState& bus = *Company().S.buses.begin();
        Ui().Close();
        Ui().RefreshGift();
        Ui().RefreshFloats();
        Look();
        Ui().ShowRewardsHub();
        Look();
        Ui().ShowCashbackOffer(bus.uid);
        Look();
        bus.condition = 50;
        Ui().ServiceChoice(bus.uid);
        Look();
        Ui().CloseModal();
        Company().S.health = 0;
        Ui().CheckInvestorOffer();
        Company().S.health = 3;
        Ui().CheckInvestorOffer();
        Look();
        Ui().CloseModal();
    }

    void LookAtDialogs() {
        Ui().RenameModal();
        Look();
        Ui().CloseModal();
        Ui().ShowEvent({.title = "Passenger Complaint Went Viral",
            .desc = "Reputation dropped. Keep buses in good condition",
            .endDay = 3,
            .demandMul = 0.9f});
        Look();
        Ui().ShowNotice45();
        Look();
        Ui().ShowBankrupt();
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
