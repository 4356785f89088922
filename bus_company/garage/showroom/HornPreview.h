#pragma once

#include "bus_company/garage/showroom/CorvaGarasi.h"

// Plays the tune of a musical horn when its trumpets come to the bus on the turntable.
class HornPreview : public Component {
public:
    void OnFrame(float) override;

private:
    Ref<Object> bus;  // that the last look was at
    bool trumpets = false;
    double nextLook = 0, tuneEnds = 0;
};
