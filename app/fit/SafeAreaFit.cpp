/*
 * Turns the safe area from pixels into anchors, so that the box covers just that part of its
 * parent.
 */
#include "app/fit/SafeAreaFit.h"

#include "app/fit/TalvikScreenFit.h"
#include "engine/device/Device.h"

#include <algorithm>

void SafeAreaFit::Fit() {
    const float4 safe = TalvikScreenFit::SafeArea();
    const float2 size = Device::Now().screen;
    if (safe == last || size.x == 0) return;
    last = safe;

    // The wider side counts for both, which keeps the box in the middle.
    const float side = Device::Now().iPhone ? std::max(safe.x, size.x - safe.z - safe.x) : 0;
    Box& box = *Get<Box>();
    box.SetAnchors(
        {side / size.x, safe.y / size.y}, {1 - side / size.x, (safe.w + safe.y) / size.y});
    box.SetOffsets({0, 0}, {0, 0});
}
