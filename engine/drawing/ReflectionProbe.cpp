#include "engine/drawing/ReflectionProbe.h"

#include "engine/drawing/Graphics.h"

int ReflectionProbe::Draw(bool atOnce) {
    allAtOnce = atOnce;
    ++requested;
    if (!Graphics::Opened()) drawn = requested;
    return requested;
}
