#pragma once

#include "bus_company/sim/records/CorvaSave.h"
#include "engine/drawing/Texture.h"

#include <functional>

// The paint schemes of the company's buses. A save knows them by these numbers: from 0 on they are
// those that come with the game, from 1000 on pictures of the player's own.
class CorvaLivery {
public:
    static constexpr int FollowFleet = -2, Default = -1, Custom = 1000, CustomModel = 900'000;
    static constexpr int DefaultLivery = 29;  // what a new company wears

    // Filled in by whoever draws them. They are drawn when first needed, or come with the scene.
    struct Scheme {
        std::string name;
        Colour lettering;  // of the company's name on it
    };
    static inline std::vector<Scheme> Schemes;
    static inline std::function<PictureData(const std::string& name, int width)> Draw;

    static int Count() { return int(Schemes.size()); }
    static bool IsCustom(int livery) { return livery >= Custom; }
    static int Effective(const CorvaSave& save, const BusState& bus);
    static Ref<Texture> Full(int livery);

    // Paints a bus that has been placed, and writes the company's name on it.
    static void Apply(Object& bus, const CorvaSave& save, const BusState& record);
};
