#include "bus_company/test_drive/TestBusLamps.h"

#include "bus_company/bodywork/CorvaTelolet.h"
#include "bus_company/bodywork/CorvaUnderglowNight.h"
#include "bus_company/bodywork/TruckLED.h"
#include "bus_company/depot/BusSignals.h"
#include "engine/physics/BoxCollider.h"
#include "vehicles/driving/DrivingLamps.h"

VehicleLamp& FitLamps(Object& bus, const CorvaSim& sim, const BusState& record) {
    // In the depot others decide when it signals.
    if (auto* signals = bus.Get<BusSignals>()) bus.Remove(*signals);
    CorvaUnderglowNight::SetParked(bus, false);
    TruckLED::SetParked(bus, false);

    const auto* hull = bus.Get<BoxCollider>();
    const float middle = hull ? hull->centre.z : 0, half = hull ? hull->size.z / 2 : 6;
    VehicleLamp& lamp = AddDrivingLamps(bus, middle + half, middle - half);
    const std::string horn = "Corva/Audio/Horn" + std::to_string(1 + std::abs(record.uid) % 3);
    lamp.hornClip = Sound::Packaged(
        CorvaTelolet::HasDunmar(sim, record) ? CorvaTelolet::ClipFor(record.uid) : horn);
    return lamp;
}
