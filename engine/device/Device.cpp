/*
 * Holds the program's one Device and passes web addresses and copied text on to listeners.
 */
#include "engine/device/Device.h"

#include "engine/base/Text.h"
#include "engine/objects/World.h"

namespace {

// Resets the fields only: the events and Clipboard are static and keep what was set.
const Subscription clear = World::OnClear().Listen([] { Device::Now() = {}; });

}  // namespace

Device& Device::Now() {
    static Device device;
    return device;
}

void Device::OpenWebPage(const std::string& address) {
    if (StartsWithNoCase(address, "https://") || StartsWithNoCase(address, "http://"))
        OnWebPage(address);
}

void Device::Copy(const std::string& text) {
    Now().copied = text;
    OnCopy(text);
}

std::string Device::Paste() {
    return Clipboard ? Clipboard() : Now().copied;
}
