#pragma once

#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/TestCatalogue.h"

#include <algorithm>
#include <string>
#include <vector>

// A company in Surabaya that has just been founded, with a full till and nothing else. Around it
// is neither depot nor bodywork, unless a test puts its own answers into CorvaSim::Ports.
class TestCompany : public CatalogueWorld {
protected:
    CorvaSim sim;
    std::vector<std::string> toasts;
    std::vector<std::string> reports;  // "event: detail"

    TestCompany() {
        CorvaSim::Ports.Report = [this](const std::string& event, const std::string& detail,
                                     const std::string&) {
            reports.push_back(event + ": " + detail);
        };
        sim.NewGame("PO Jaya", true, 0, "sby");
    }
    ~TestCompany() override { CorvaSim::Ports = {}; }

    // Parked and as good as new.
    BusState& AddBus(const std::string& model = "medium") {
        BusState& bus = sim.S.buses.Add();
        bus.uid = sim.S.nextUid++;
        bus.model = model;
        bus.plate = "L 1234 AB";
        bus.year = 2027;
        bus.condition = 100;
        bus.bookValue = bus.purchasePrice = 500'000'000;
        return bus;
    }

    StaffState& AddStaff(StaffRole role = StaffRole::Driver, int skill = 3) {
        StaffState& person = sim.S.staff.Add();
        person.uid = sim.S.nextUid++;
        person.name = "Budi " + std::to_string(person.uid);
        person.role = role;
        person.skill = skill;
        person.salary = 3'000'000;
        return person;
    }

    // With a driver of its own, leaving every day at 07:00.
    BusState& AddBusOn(const std::string& routeId, const std::string& model = "medium") {
        BusState& bus = AddBus(model);
        StaffState& driver = AddStaff();
        bus.driverUid = driver.uid;
        driver.busUid = bus.uid;
        bus.routeId = routeId;
        bus.ticketPrice = sim.D->BaseTicket(*sim.D->Route(routeId), sim.D->Model(model).cls);
        return bus;
    }

    // Plays on at full speed, in long frames of eight game minutes.
    void Play(double hours) {
        sim.S.speed = 4;
        const double minutesPerSecond = sim.ClockRate() * sim.D->minutesPerRealSecond;
        for (double left = hours * 60 / minutesPerSecond; left > 0; left -= 0.5) {
            sim.Frame(std::min(left, 0.5));
        }
    }

private:
    Subscription hearToasts = sim.OnToast.Listen(
        [this](const std::string& text) { toasts.push_back(text); });
};
