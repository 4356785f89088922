#include "bus_company/test_drive/CorvaTrackLighting.h"

void CorvaTrackLighting::CopyFrom(const CarWashLighting& depot) {
    constexpr float FogShare = 0.86f;    // no white walls brighten it here,
    constexpr float NightShare = 0.45f;  // nor lamps: one is to need his own
    daySky = depot.daySky;
    nightSky = depot.nightSky;
    nightSky.intensity *= NightShare;
    Colour& fog = daySky.fogColour;
    fog = {fog.r * FogShare, fog.g * FogShare, fog.b * FogShare, 1};
    if (!sun || !depot.sun) return;
    // The eye is set for this sun: another one would bleach or darken everything.
    sun->Owner().SetRotation(depot.sun->Owner().Rotation());
    sun->colour = depot.sun->colour;
    sun->intensity = depot.sun->intensity;
}
