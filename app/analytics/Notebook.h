#pragma once

#include "app/analytics/GameAnalytics.h"

// For tests: a service that writes down what arrives, such as "screen_open screen=home".
class Notebook : public AnalyticsService {
public:
    std::vector<std::string> events;
    std::string error;

    std::string Report(
        const std::string& event, const std::vector<EventParameter>& parameters) override {
        events.push_back(EventText(event, parameters));
        return error;
    }
    std::string SetUserProperty(const std::string& name, const std::string& value) override {
        events.push_back(name + ":=" + value);
        return "no such property";
    }
};
