#pragma once

#include "bus_company/sim/records/CorvaSave.h"
#include "engine/objects/Object.h"

class CorvaSim;

// The display on a bus's front and the lamps behind its windscreen: what they are called, what the
// company writes on them, and what became of the lamps of earlier versions.
class TruckLED {
public:
    static constexpr const char *FrontKey = "LEDDepan", *GlassKey = "StroboKaca";

    static std::string VariantName(std::string_view key, int variant);  // translated; "" if unknown
    static std::string TextFor(const CorvaSave& save, const BusState& bus);
    static void Apply(Object& bus, const CorvaSave& save, const BusState& record);
    static void SetParked(Object& bus, bool parked);  // then nothing flashes behind the glass
    static void MigrateOldStrobo(CorvaSim& sim);  // once for each company
};
