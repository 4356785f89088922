#pragma once

#include "bus_company/sim/CorvaSim.h"
#include "engine/scenes/Scenes.h"

class Sound;

// The horn that plays a tune. Each bus always plays the same one.
class CorvaTelolet {
public:
    static constexpr int Tunes = 9;

    static std::vector<Asset> Assets();
    static const char* ClipFor(int seed);  // the name of its sound
    static bool IsDunmarKey(std::string_view part) { return part.starts_with("Dunmar"); }
    static bool HasDunmar(const CorvaSim& sim, const BusState& bus);  // bought and chosen
    static bool DunmarVisible(const Object& bus);                     // its trumpets are shown
};
