#include "engine/device/Device.h"

#include "engine/objects/World.h"

namespace {

const Subscription clear = World::OnClear().Listen([] { Device::Now() = {}; });

}  // namespace

Device& Device::Now() {
    static Device device;
    return device;
}
