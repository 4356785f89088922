/*
 * Starts the advert network when the component is created and logs the state of each adapter. Only
 * a successful answer sets the flag that makes later components skip the start, so after a failure
 * the next one tries again.
 */
#include "app/adverts/AdsBootstrap.h"

#include "app/adverts/AdvertNetwork.h"
#include "engine/base/Log.h"
#include "engine/objects/World.h"

namespace {

bool isInitialized = false;
const Subscription clears = World::OnClear().Listen([] { isInitialized = false; });

}  // namespace

void AdsBootstrap::OnCreate() {
    if (isInitialized) return;
    Log::Info("[Adverts] The network starts");
    AdvertNetwork::Start([](const std::optional<AdvertNetwork::Adapters>& adapters) {
        if (!adapters) return Log::Error("[Adverts] The network does not start");
        for (const auto& [name, state] : *adapters)
            Log::Info("Adapter " + name + " is " + state);
        Log::Info("[Adverts] The network has started");
        isInitialized = true;
    });
}
