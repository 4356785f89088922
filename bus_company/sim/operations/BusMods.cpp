/*
 * Keeps track of the parts fitted to each bus, which live in the preferences under the bus's
 * vehicle number, and of the bonus they bring. ModBonusBus counts them once per uid and then
 * answers from modBonusCache, so whoever changes parts must clear that cache. MigrateModsPerBus
 * hands parts stored per model to the single buses, and SpendGarage pays for garage work.
 */
#include "bus_company/sim/CorvaSim.h"
#include "vehicles/parts/VehicleKeys.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <unordered_map>

namespace {

// By uid. Working one out asks for dozens of preferences, and forecasts want it for every route.
std::unordered_map<int, float> modBonusCache;

// Every entry that a garage may have made for the parts of this vehicle.
std::vector<std::string> PartEntries(const std::string& modelId, int vehicle) {
    std::vector<std::string> entries;
    // The order depends on the model alone. MigrateModsPerBus relies on it when it copies entry i
    // of one vehicle to entry i of another.
    for (const std::string& part : CorvaSim::BusModKeys(modelId)) {
        entries.push_back(VehicleKeys::Selected(part, vehicle));
        for (int variant = 0; variant < VehicleKeys::MaxVariant; variant++)
            entries.push_back(VehicleKeys::Variant(part, variant, vehicle));
    }
    return entries;
}

}  // namespace

std::vector<std::string> CorvaSim::BusModKeys(const std::string& modelId) {
    return Ports.ModKeys(modelId);
}

int CorvaSim::ModPartsBus(const BusState& bus) const {
    const int vehicle = BusVid(bus);
    return int(std::ranges::count_if(BusModKeys(bus.model), [vehicle](const std::string& part) {
        return VehicleKeys::Fitted(part, vehicle) > 0;
    }));
}

float CorvaSim::ModBonusBus(const BusState& bus) const {
    // A new entry starts at 0 and is filled below. A bonus of 0 is remembered too, so a bus
    // without parts is not counted again.
    const auto [bonus, isNew] = modBonusCache.try_emplace(bus.uid);
    if (isNew) {
        const GarageModsDef& mods = D->garageMods;
        // More parts stop helping once bonusMax is reached.
        bonus->second = std::min(mods.bonusMax, mods.bonusPerPart * float(ModPartsBus(bus)));
    }
    return bonus->second;
}

// Needed after a change of parts, and when another company begins, whose buses may have the same
// uids.
void CorvaSim::ClearModBonusCache() {
    modBonusCache.clear();
}

void CorvaSim::DeleteBusMods(const BusState& bus) {
    const int vehicle = BusVid(bus);
    for (const std::string& entry : PartEntries(bus.model, vehicle))
        Preferences::Delete(entry);
    for (const char* key : VehicleKeys::Suspension)
        Preferences::Delete(key + std::to_string(vehicle));
    Preferences::Delete(VehicleKeys::RimsColor(vehicle));
    Preferences::Save();

    Ports.DeleteLivery(bus.uid);
    // A later bus with this uid must not inherit the bonus.
    modBonusCache.erase(bus.uid);
}

// Parts once belonged to a model, under its index in the catalogue. Now each bus has its own, and
// begins with those of its model.
void CorvaSim::MigrateModsPerBus() {
    // Must come first, as the vehicle numbers used below contain the tag. It is done even for a
    // company whose parts are already stored per bus.
    if (S.modTag < 1) S.modTag = FreeModTag();
    if (S.modsPerBus) return;

    for (int index = 0; index < int(D->busModels.size()); index++) {
        const std::string& model = D->busModels[index].id;
        // Here the vehicle number is the index of the model: parts of model 1 are stored under
        // number 1.
        const std::vector<std::string> old = PartEntries(model, index);
        const std::string oldRims = VehicleKeys::RimsColor(index);

        for (const BusState& bus : S.buses) {
            if (bus.model != model) continue;
            const std::vector<std::string> own = PartEntries(model, BusVid(bus));
            for (size_t i = 0; i < old.size(); i++) {
                // An entry that was not set stays unset on the bus, rather than turning into a 0.
                if (Preferences::Has(old[i]))
                    Preferences::SetInt(own[i], Preferences::GetInt(old[i]));
            }
            if (Preferences::Has(oldRims)) {
                Preferences::SetText(
                    VehicleKeys::RimsColor(BusVid(bus)), Preferences::GetText(oldRims));
            }
        }
        // Deleted after the loop over the buses, or the second bus of a model would find nothing
        // to copy.
        for (const std::string& entry : old)
            Preferences::Delete(entry);
        Preferences::Delete(oldRims);
    }
    S.modsPerBus = true;
    // The copies are written before Save stores the flag. The other way round, a stop in between
    // could leave the flag set and the parts missing.
    Preferences::Save();
    ClearModBonusCache();
    Save();
}

bool CorvaSim::SpendGarage(Rupiah amount, const std::string& what) {
    if (amount <= 0) return false;
    if (S.cash < amount) return Refuse(TX::T("Not enough cash"));
    // The minute alone would give two equal purchases in quick succession the same key; the size
    // of the ledger tells them apart.
    Post("capex", amount, -amount,
        "garage_mod:" + what + ":" + std::to_string(int64_t(S.minute)) + ":" +
            std::to_string(S.ledger.size()));
    Save();
    OnChanged();
    return true;
}
