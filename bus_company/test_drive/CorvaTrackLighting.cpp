#include "bus_company/test_drive/CorvaTrackLighting.h"

void CorvaTrackLighting::CopyFrom(const CarWashLighting& depot) {
    constexpr float FogShare = 0.86f;    // no white walls brighten it here,
    constexpr float NightShare = 0.45f;  // nor lamps: one is to need his own
    daySky = depot.daySky;
    nightSky = depot.nightSky;
    nightSky.intensity *= NightShare;
    Colour& fog = daySky.fogColour;
    fog = {fog.r * FogShare, fog.g * FogShare, fog.b * FogShare, 1};
}
