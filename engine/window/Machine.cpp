/*
 * Writes what can be learnt about the machine into Device: memory, graphics card, language and
 * network. Each call looks at the network afresh, while the graphics card is looked for once.
 */
#include "engine/window/Machine.h"

#include "engine/device/Device.h"

#include <SDL2/SDL_cpuinfo.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <unicode/locid.h>

#include <algorithm>
#include <filesystem>

namespace {

bool HasNetwork() {
    ifaddrs* addresses = nullptr;
    if (getifaddrs(&addresses)) return true;  // unknown; a request will tell
    bool found = false;
    for (const ifaddrs* each = addresses; each; each = each->ifa_next) {
        // An interface may have no address at all, so the pointer is checked before the family.
        // One without an internet address, not running or only looping back to this machine does
        // not count.
        const bool internet = each->ifa_addr && (each->ifa_addr->sa_family == AF_INET ||
                                                    each->ifa_addr->sa_family == AF_INET6);
        found |= internet && (each->ifa_flags & IFF_RUNNING) && !(each->ifa_flags & IFF_LOOPBACK);
    }
    freeifaddrs(addresses);
    return found;
}

bool HasGraphicsCard() {
    constexpr const char* Devices[] = {"/dev/dri/renderD128", "/dev/nvidia0"};
    // One of these device files is enough.
    static const bool has = std::ranges::any_of(
        Devices, [](const char* device) { return std::filesystem::exists(device); });
    return has;
}

}  // namespace

void LookAtMachine() {
    Device& device = Device::Now();
    device.memoryMb = SDL_GetSystemRAM();
    device.graphicsCard = HasGraphicsCard();
    device.language = icu::Locale::getDefault().getLanguage();
    device.network = HasNetwork() ? Device::Network::Local : Device::Network::None;
}
