#pragma once

#include "bus_company/sim/CorvaSim.h"

#include <string>

// What tests put into a company.

// Parked and as good as new.
inline BusState& AddBus(CorvaSim& sim, const std::string& model = "medium") {
    BusState& bus = sim.S.buses.Add();
    bus.uid = sim.S.nextUid++;
    bus.model = model;
    bus.plate = "L 1234 AB";
    bus.year = 2027;
    bus.condition = 100;
    bus.bookValue = bus.purchasePrice = 500'000'000;
    return bus;
}

inline StaffState& AddStaff(CorvaSim& sim, StaffRole role = StaffRole::Driver, int skill = 3) {
    StaffState& person = sim.S.staff.Add();
    person.uid = sim.S.nextUid++;
    person.name = "Budi " + std::to_string(person.uid);
    person.role = role;
    person.skill = skill;
    person.salary = 3'000'000;
    return person;
}

// With a driver of its own, leaving every day at 07:00.
inline BusState& AddBusOn(
    CorvaSim& sim, const std::string& routeId, const std::string& model = "medium") {
    BusState& bus = AddBus(sim, model);
    StaffState& driver = AddStaff(sim);
    bus.driverUid = driver.uid;
    driver.busUid = bus.uid;
    bus.routeId = routeId;
    bus.ticketPrice = sim.D->BaseTicket(*sim.D->Route(routeId), sim.D->Model(model).cls);
    return bus;
}

// A saved company with so many buses, some of every model. They leave only when they are sent.
inline void SaveFleet(int buses) {
    CorvaSim sim;
    sim.NewGame("PO Melati", true, 0, "sby");
    for (int i = 0; i < buses; ++i) {
        const auto& models = sim.D->busModels;
        AddBus(sim, models[i % models.size()].id).slot = i;
    }
    sim.Quit();  // saves
}
