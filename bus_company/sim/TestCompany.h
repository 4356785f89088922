#pragma once

#include "bus_company/sim/TestCatalogue.h"
#include "bus_company/sim/TestFleet.h"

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

    BusState& AddBus(const std::string& model = "medium") { return ::AddBus(sim, model); }
    StaffState& AddStaff(StaffRole role = StaffRole::Driver, int skill = 3) {
        return ::AddStaff(sim, role, skill);
    }
    BusState& AddBusOn(const std::string& routeId, const std::string& model = "medium") {
        return ::AddBusOn(sim, routeId, model);
    }

    // What the player has yet to hear of his property.
    std::vector<std::string> Concerns() const {
        std::vector<std::string> texts;
        for (const Concern each : sim.S.concerns)
            texts.push_back(sim.Words(each));
        return texts;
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
