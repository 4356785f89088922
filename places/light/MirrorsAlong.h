#pragma once

#include "engine/drawing/ReflectionProbe.h"

// Keeps what glossy paint mirrors up to date while somebody drives past it: the street, as seen
// from over his vehicle.
class MirrorsAlong : public Component {
public:
    Ref<Object> vehicle;

    void OnFrame(float) override;

private:
    Ref<ReflectionProbe> probe;
    double again = 0;  // not before then
};
