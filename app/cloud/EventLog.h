#pragma once

#include "app/analytics/GameAnalytics.h"
#include "app/cloud/Reply.h"

// Stands in for the service that counts events. They go into a file beside the saves and to nobody
// else. "events.log" holds one run of the game, "events.old.log" the one before.
class EventLog : public AnalyticsService {
public:
    Reply Open();

    std::string Report(
        const std::string& event, const std::vector<EventParameter>& parameters) override;
    std::string SetUserProperty(const std::string& name, const std::string& value) override;
};
