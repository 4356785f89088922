#pragma once

#include "bus_company/test_drive/CorvaTrackLighting.h"

// What the scene of the test track tells whoever comes to drive there.
class CorvaTestTrackRefs : public Component {
public:
    Ref<Object> driveStart;  // where the bus stands, and which way it looks
    Ref<CorvaTrackLighting> lighting;
};
