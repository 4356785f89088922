/*
 * Sorts the machine into one of three tiers by its memory when the component is created, then
 * applies that tier's quality preset, if set, and its frame rate. While debugMode is on, the
 * result is logged once and drawn on the screen.
 */
#include "app/graphics/DeviceOptimizer.h"

#include "engine/base/Log.h"
#include "engine/base/Round.h"
#include "engine/base/Text.h"
#include "engine/canvas/DebugBoxes.h"
#include "engine/device/Device.h"

namespace {

struct Look {
    const char* name;
    int frameRate;
    Colour colour;
};
// In the order of Tier, whose value is the index here and in presets.
constexpr Look Looks[] = {
    {"LOW", 30, {1, 0, 0}}, {"MID", 30, {1, 0.5f, 0}}, {"HIGH", 60, {0, 1, 0}}};

}  // namespace

void DeviceOptimizer::OnCreate() {
    const int memory = Device::Now().memoryMb;
    // Each limit belongs to the lower tier: with 3500 and 6000, 3500 MB is LOW, 6000 is MID and
    // 6001 is HIGH.
    currentTier = memory <= lowRam ? Tier::LOW : memory > midRam ? Tier::HIGH : Tier::MID;
    const std::optional<Quality>* const presets[] = {&low, &mid, &high};
    const int tier = static_cast<int>(currentTier);
    if (*presets[tier]) Quality::Now() = **presets[tier];
    Device::Now().frameRate = Looks[tier].frameRate;
    if (debugMode) {
        Log::Info(*Format("[DeviceOptimizer] {0} MB, {1}, {2} FPS", memory, Looks[tier].name,
            Looks[tier].frameRate));
    }
}

void DeviceOptimizer::OnDebugDraw() {
    if (!debugMode) return;
    const Look& look = Looks[static_cast<int>(currentTier)];
    const float height = static_cast<float>(Device::Now().screen.y);
    const Rect place{10, 10, 460, 10 + 0.18f * height};
    DebugBoxes::Box(place, look.colour.WithAlpha(0.5f));
    DebugBoxes::Text(place,
        *Format("TIER: {0}\nTARGET FPS: {1}\nQUALITY: {2}\nRAM: {3} MB", look.name, look.frameRate,
            Quality::LevelNames[Quality::Level()], Device::Now().memoryMb),
        HalfEven<int>(0.02f * height));
}
