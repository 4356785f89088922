/*
 * Puts a company's choices on the model of a bus: first what is fitted to it, then the livery.
 * JoinCompany hands the simulation functions for its liveries and old lights, which it can call
 * through its ports.
 */
#include "bus_company/bodywork/BusDress.h"

#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/bodywork/CorvaSuspension.h"
#include "bus_company/bodywork/TruckLED.h"
#include "vehicles/parts/VehicleMod.h"

void DressBus(Object& model, const CorvaSim& sim, const BusState& bus) {
    ShowFittings(model, sim, bus);
    CorvaLivery::Apply(model, sim.S, bus);
}

void ShowFittings(Object& model, const CorvaSim& sim, const BusState& bus) {
    const int vehicle = sim.BusVid(bus);
    if (auto* mods = model.Below<VehicleMod>(Find::All)) {
        // Set before the loading calls, which are not told the vehicle in any other way.
        mods->VehicleID = vehicle;
        mods->LoadVariants();
        mods->LoadRimsColor();
    }
    CorvaSuspension::Load(model, vehicle);
}

void JoinCompany(CorvaPorts& ports) {
    ports.ModelLivery = [](const std::string& model) {
        return CorvaLivery::ModelLiveryFor(CorvaSim::I->S, model);
    };
    ports.MigrateOldStrobo = TruckLED::MigrateOldStrobo;
    ports.DeleteLivery = [](int uid) { CorvaLivery::DeleteCustom(CorvaLivery::CustomFor(uid)); };
}
