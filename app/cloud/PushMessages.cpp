/*
 * Keeps the subscribed topics in a set, where a repeated one changes nothing, until the world is
 * cleared.
 */
#include "app/cloud/PushMessages.h"

#include "engine/device/Device.h"
#include "engine/objects/World.h"

namespace {

constexpr double AnswerSeconds = 0.3;
const Subscription clears = World::OnClear().Listen([] { PushMessages::topics.clear(); });

}  // namespace

Reply PushMessages::Subscribe(const std::string& topic) {
    // Returns before the insert, so a failed topic leaves no trace.
    if (Device::Now().network == Device::Network::None) return Reply(AnswerSeconds, "no network");
    topics.insert(topic);
    return Reply(AnswerSeconds);
}
