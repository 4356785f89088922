#pragma once

#include "car_wash/screens/Overlay.h"

// What the player can do with his own hands: rub off the spots that the brushes leave, and free a
// machine that has jammed.
class CarMarkers : public Component {
public:
    Ref<ForecourtManager> forecourt;
    Ref<PopText> pop;
    Ref<FirstHints> hints;
    Ref<Particles> spray;
    Ref<Box> overCars;  // below the player's own screen

    void TapSpot(int marker);
    void TapFaultAt(int bay);

    void OnStart() override;
    void OnFrame(float) override;

private:
    struct Marker {
        Ref<Box> button;
        Text* hits;
        Ref<WashSequenceController> bay;
        int spot = -1;
    };
    void ShowSpots();
    float2 RoomBeside(size_t next, float size) const;
    void ShowFaults();

    std::array<Marker, 12> spots;
    std::array<Ref<Box>, VehicleQueueManager::Bays> faults;
};
