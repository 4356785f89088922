#include "app/graphics/CorvaGraphics.h"
#include "engine/base/Clock.h"
#include "engine/device/Device.h"

void CorvaGraphicsGuard::OnFrame(float) {
    constexpr float Hitch = 0.5f;  // a load, or the return from another program
    const float frame = Clock::RealFrameTime();
    since += frame;
    if (since < StartDelaySec) return;
    if (frame > Hitch || Device::Now().drawEvery > 1) {
        sum = 0;
        n = 0;
        return;
    }
    sum += frame;
    n++;
    if (sum < WindowSec) return;
    const float average = sum / static_cast<float>(n);
    sum = 0;
    n = 0;
    if (average * 1000 > SlowFrameMs && CorvaGraphics::StepDown()) since = 0;
}
