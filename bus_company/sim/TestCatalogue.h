#pragma once

#include "bus_company/sim/CorvaData.h"
#include "engine/base/TestWorld.h"

// A little of everything. The numbers are round, so that a test can be worked out by hand.
inline CorvaData TestCatalogue() {
    CorvaData data;
    data.startCash = 2'000'000'000;
    data.solarPrice = 10'000;
    data.minutesPerRealSecond = 4;
    data.depreciationPerYear = 0.1f;
    data.taxRateOnRevenue = 0.01f;
    data.loanAnnualRate = 0.12f;
    data.officeCostPerDay = {500'000, 1'000'000, 2'000'000};
    data.garageUpgradeCost = {0, 500'000'000, 1'500'000'000};
    data.garageCapacity = {6, 9, 14};
    data.classTicketMul = {1, 1.25f, 1.5f, 2, 3, 2.5f};

    // Class, seats, price, km per litre, service, comfort, reputation.
    data.busModels = {
        {"micro", "Microbus", "", 0, 16, 400'000'000, 8, 2'000'000, 0.4f, 0.1f},
        {"medium", "Medium bus", "", 1, 30, 800'000'000, 5, 4'000'000, 0.5f, 0.2f},
        {"exec", "Executive bus", "", 3, 32, 1'600'000'000, 4, 8'000'000, 0.8f, 0.4f},
        {"sleeper", "Sleeper bus", "", 4, 20, 2'400'000'000, 4, 10'000'000, 0.9f, 0.5f},
        {"zt5dd", "Double decker", "", 5, 60, 3'200'000'000, 2.5f, 16'000'000, 0.8f, 0.5f},
    };

    // Km, hours, toll, usual fare, passengers a day. The last two need a second driver.
    data.routes = {
        {"sby-mlg", "Surabaya", "Malang", 100, 2, 50'000, 40'000, 600},
        {"sby-slo", "Surabaya", "Solo", 250, 4, 200'000, 100'000, 450},
        {"sby-jkt", "Surabaya", "Jakarta", 800, 11, 700'000, 300'000, 900},
        {"sby-dps", "Surabaya", "Denpasar", 400, 10, 100'000, 200'000, 300},
    };
    data.routes.back().notReal = true;
    *data.homeBases = {
        {"sby", "Surabaya", "Jawa Timur", {"L"}},
        {"mlg", "Malang", "Jawa Timur", {"N"},
            {
                {"mlg-sby", "Malang", "Surabaya", 100, 2, 50'000, 40'000, 500},
                {"mlg-kdr", "Malang", "Kediri", 100, 3, 0, 50'000, 200},
            }},
        {"jkt", "Jakarta", "DKI Jakarta", {"B"},
            {{"jkt-bdg", "Jakarta", "Bandung", 150, 3, 100'000, 80'000, 900}}},
    };

    // Fleet, prices, reputation, quality.
    data.competitors = {
        {"PO Melati", {"sby-mlg", "sby-jkt"}, 4, 1, 3, 0.5f},
        {"PO Kenanga Jaya", {"sby-slo"}, 3, 0.9f, 2.5f, 0.4f},
    };

    data.staff.driverSalary = {3'000'000, 3'600'000, 4'200'000, 4'800'000, 5'400'000};
    data.staff.mechanicSalary = 3'600'000;
    data.staff.adminSalary = 3'000'000;
    data.staff.driverTripAllowance = 100'000;
    data.staff.crewPerLeg = 50'000;
    data.staff.driverPerKm = 100;
    data.charter.dayRate = {2'000'000, 2'500'000, 3'000'000, 4'000'000, 5'000'000, 6'000'000};
    data.charter.kinds = {"Pilgrimage to {0}", "School trip to {0}"};
    data.charter.spots = {{"Yogyakarta", "Borobudur"}, {"Denpasar", "Kuta"}, {"Malang", "Batu"}};
    data.garageMods.parts = {{"LEDDepan", "Front LED board", 3'000'000}};
    return data;
}

// A world in which that catalogue is packaged, or another one that the test packs.
class CatalogueWorld : public TestWorld {
protected:
    CatalogueWorld() { Pack(TestCatalogue()); }
    ~CatalogueWorld() override { CorvaData::Forget(); }

    static void Pack(const CorvaData& data) {
        Resources::Replace("Corva/CorvaData", ToJson(data));
        CorvaData::Forget();
    }
};
