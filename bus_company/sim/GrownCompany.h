/*
 * Builds a company as large as benchmarks need, without playing for years. The test catalogue is
 * first widened with routes to real cities and with rivals, and then put in place of the packaged
 * one. A new game is founded on it and filled with buses, staff, postings and log lines until the
 * lists reach the limits that the journal keeps. Postings go through the usual methods, so ledger,
 * day books and cash agree.
 */
#pragma once

#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/TestCatalogue.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/RunFolder.h"

// What benchmarks are run with.

inline std::vector<RouteDef> RoutesFrom(const HomeBaseDef& home, size_t most) {
    std::vector<RouteDef> routes;
    for (const Geography::City& city : Geography::Cities()) {
        const float km = Geography::RoadKm(home.city, city.name);
        // Near places are left out. Once there are enough routes, the remaining cities are passed
        // over.
        if (km < 50 || routes.size() == most) continue;
        RouteDef& route = routes.emplace_back();
        route.id = home.id + "-" + std::string(city.name);
        route.from = home.city;
        route.to = city.name;
        route.km = km;
        route.hours = km / 60;
        // The distance is cut to whole kilometres before it is multiplied: 120.7 km gives a toll
        // of 60,000 and a ticket of 48,000.
        route.toll = Rupiah(km) * 500;
        route.ticketEco = Rupiah(km) * 400;
        route.dailyDemand = 600;
    }
    return routes;
}

inline CorvaData LargeCatalogue(size_t routes) {
    CorvaData data = TestCatalogue();
    data.homeBases->push_back({"dps", "Denpasar", "Bali", {"DK"}});
    for (HomeBaseDef& home : *data.homeBases)
        home.routes = RoutesFrom(home, routes);
    // The routes of the first home base belong in the catalogue's own list, so they are moved
    // there and its own list is left empty.
    data.routes = std::exchange(data.homeBases->front().routes, {});

    data.competitors.clear();
    for (int i = 0; i < 12; i++) {
        CompetitorDef& rival = data.competitors.emplace_back(
            CompetitorDef{"PO Melati " + std::string(i, 'I'), {}, 5, 1, 3, 0.5f});
        // Rivals start five routes apart and take four, so no two share one. The last index is 11
        // * 5 + 3 = 58, so the first home base needs at least 59 routes.
        for (int route = 0; route < 4; route++)
            rival.routes.push_back(data.routes[i * 5 + route].id);
    }
    return data;
}

struct Packaged {
    explicit Packaged(size_t routes) {
        Files::SetDataFolder(RunFolder());
        Resources::Replace("Corva/CorvaData", ToJson(LargeCatalogue(routes)));
    }
};

// A company after some years: its buses run on all routes, and every list is as long as it gets.
struct GrownCompany : Packaged {
    // A real city has 75 routes.
    explicit GrownCompany(int buses, size_t routes = 75) : Packaged(routes) {
        sim.NewGame("PO Besar", true, 0, "sby");
        sim.S.garageLevel = 5;
        // Both are set, since CashCheck compares the cash with the opening cash plus the postings
        // and would take back a rise in cash alone.
        sim.S.cash = sim.S.openingCash = 50'000'000'000;
        for (int i = 0; i < buses; i++) {
            BusState& bus = sim.S.buses.Add();
            bus.uid = sim.S.nextUid++;
            bus.model = sim.D->busModels[i % 5].id;
            bus.plate = "L 7" + std::to_string(i) + " UZ";
            bus.year = 2024;
            bus.condition = 90;
            bus.bookValue = 600'000'000;
            // Steps of 11 spread the buses: with 75 routes, the first 75 buses run on 75 different
            // ones.
            bus.routeId = sim.D->routes[i * 11 % sim.D->routes.size()].id;
            bus.ticketPrice = 100'000;
            bus.departHour = 5 + i % 15;
            bus.driverUid = AddStaff(StaffRole::Driver);
            bus.conductorUid = AddStaff(StaffRole::Conductor);
            // Every second bus brings a spare driver who is not assigned to it, so 100 buses make
            // 250 people.
            if (i % 2) AddStaff(StaffRole::Driver);
        }
        // As many as the ledger keeps. The sources differ, so as keys none is refused, and the
        // last 3000 of them stay.
        for (int i = 0; i < 4000; i++) {
            const std::string src = "leg:" + std::to_string(i % 100) + ":" +
                                    std::to_string(i * 1440) + ":0";
            sim.Post("ticket", 3'250'000, 3'250'000, src, src);
        }
        // These are 400 days, as many as there are day books. Day 0 has its book from the tickets
        // already, and the 400 new entries push the oldest ones out of the ledger.
        for (int day = -399; day <= 0; day++)
            sim.PostOn(day, "fuel", 1'250'000, -1'250'000, "fuel");
        for (int i = 0; i < 120; i++)
            sim.Log("Medium bus (L 1234 UZ) back from Surabaya, profit Rp 4.250.000");
    }

    // Numbers come from the same counter as those of the buses, so a person and a bus do not share
    // one.
    int AddStaff(StaffRole role) {
        StaffState& person = sim.S.staff.Add();
        person.uid = sim.S.nextUid++;
        person.name = "Hendra Kurniawan";
        person.role = role;
        person.skill = 3;
        person.salary = 4'200'000;
        return person.uid;
    }

    // Built after the base Packaged, so the data folder and the large catalogue are in place
    // before it.
    CorvaSim sim;
};
