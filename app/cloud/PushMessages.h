#pragma once

#include "app/cloud/Reply.h"
#include "engine/base/Event.h"

#include <set>

// Messages from the game's maker to everybody who has subscribed to a topic. No service brings them
// to this platform: topics are only written down, and nothing is ever received.
class PushMessages {
public:
    static Reply Subscribe(const std::string& topic);
    static inline std::set<std::string> topics;
    static inline Event<> OnReceived;
};
