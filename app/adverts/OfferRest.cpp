/*
 * Remembers for each offer the real time at which it is ready again; a new Begin replaces the old
 * end. Begun at 100 for 180 seconds, an offer has 30 left at 250.
 */
#include "app/adverts/OfferRest.h"

#include "engine/base/Clock.h"
#include "engine/objects/World.h"

#include <algorithm>
#include <map>
#include <string>

namespace {

std::map<std::string, double, std::less<>> readyAt;  // real time
const Subscription clears = World::OnClear().Listen([] { readyAt.clear(); });

}  // namespace

void OfferRest::Begin(std::string_view offer, float seconds) {
    readyAt[std::string(offer)] = Clock::RealTime() + seconds;
}

float OfferRest::Left(std::string_view offer) {
    const auto found = readyAt.find(offer);
    return found == readyAt.end() ? 0 : std::max(0.0f, float(found->second - Clock::RealTime()));
}
