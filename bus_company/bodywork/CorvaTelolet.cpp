/*
 * Picks one of nine sounds by a seed and answers two separate questions about a Dunmar horn:
 * HasDunmar asks the stored keys of the vehicle, DunmarVisible the parts in the scene.
 */
#include "bus_company/bodywork/CorvaTelolet.h"

#include "engine/objects/Object.h"
#include "engine/sound/SoundSource.h"
#include "vehicles/parts/VehicleKeys.h"

#include <algorithm>

namespace {

constexpr const char* Sounds[CorvaTelolet::Tunes] = {"Corva/Audio/Telolet_1",
    "Corva/Audio/Telolet_2", "Corva/Audio/Telolet_3", "Corva/Audio/Telolet_4",
    "Corva/Audio/Telolet_5", "Corva/Audio/Telolet_6", "Corva/Audio/Telolet_7",
    "Corva/Audio/Telolet_8", "Corva/Audio/Telolet_9"};

}  // namespace

std::vector<Asset> CorvaTelolet::Assets() {
    std::vector<Asset> assets;
    for (const char* sound : Sounds)
        assets.push_back(SoundAsset(sound));
    return assets;
}

const char* CorvaTelolet::ClipFor(int seed) {
    // In C++ the remainder of a negative number is negative. A seed of -1 gives -1, then 8 after
    // adding Tunes, which is the last sound; the outer remainder brings 9 to 17 back into range.
    return Sounds[(Tunes + seed % Tunes) % Tunes];
}

bool CorvaTelolet::HasDunmar(const CorvaSim& sim, const BusState& bus) {
    const int vehicle = sim.BusVid(bus);
    return std::ranges::any_of(CorvaSim::BusModKeys(bus.model), [&](const std::string& part) {
        return IsDunmarKey(part) && VehicleKeys::Fitted(part, vehicle) > 0;
    });
}

bool CorvaTelolet::DunmarVisible(const Object& bus) {
    const Object* mods = bus.Below("Mods");
    // A bus without "Mods" shows none. Parts deeper than its direct children do not count.
    return mods && std::ranges::any_of(mods->Children(), [](const Object* part) {
        return part->ActiveInScene() && IsDunmarKey(part->name);
    });
}
