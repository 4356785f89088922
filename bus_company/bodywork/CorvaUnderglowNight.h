#pragma once

#include "engine/base/Event.h"
#include "engine/drawing/MeshRenderer.h"

// The light under a bus's sills. It is on by night, but not while the bus is parked, and can blink,
// breathe or run through the rainbow. In the garage it always shines.
class CorvaUnderglowNight : public Component {
public:
    enum Mode { Steady, Blink, Smooth, Rgb };
    static constexpr int Modes = 4;

    static Colour OwnColour(const MeshRenderer& light);  // in which it is sold
    // All lights of a bus, also those that are not fitted.
    static void SetMode(Object& bus, int mode);
    static void SetParked(Object& bus, bool parked);

    void OnEnable() override;
    void OnFrame(float) override;
    void OnDisable() override { nightChanges.reset(); }

private:
    void ShowIfLit();
    Colour Tint(double time) const;

    int mode = Steady;
    bool parked = false, inGarage = false;
    double phase = 0;  // seconds, so that buses do not blink in step
    Subscription nightChanges;
};
