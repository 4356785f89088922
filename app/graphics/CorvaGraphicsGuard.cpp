#include "app/graphics/CorvaGraphics.h"
#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/drawing/Graphics.h"

#include <utility>

void CorvaGraphicsGuard::OnFrame(float) {
    constexpr float Hitch = 0.5f;  // a load, or the return from another program
    const float frame = Clock::RealFrameTime();
    // A slow machine leaves pictures out, so frames alone would always look quick.
    const int pictures = Graphics::Drawn() - std::exchange(drawn, Graphics::Drawn());
    since += frame;
    if (since < StartDelaySec) return;
    if (frame > Hitch || Device::Now().drawEvery > 1 || Graphics::Covered()) {
        sum = 0;
        n = 0;
        return;
    }
    sum += frame;
    n += pictures;
    if (sum < WindowSec || n == 0) return;
    const float average = sum / static_cast<float>(n);
    sum = 0;
    n = 0;
    if (average * 1000 > SlowFrameMs && CorvaGraphics::StepDown()) since = 0;
}
