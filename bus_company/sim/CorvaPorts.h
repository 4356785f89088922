#pragma once

#include <functional>
#include <string>
#include <vector>

class CorvaSim;

// What the company asks of the world around it. Whoever can answer puts itself in and takes itself
// out again when it goes; until then the answers below hold, so the company runs without depot,
// liveries and adverts.
struct CorvaPorts {
    // The depot: its bus has not left the yard yet, or is still driving in.
    std::function<bool(int busUid)> InPool = [](int) { return false; };
    std::function<bool(int busUid)> Arriving = [](int) { return false; };

    // The bodywork: what can be fitted to a model, and the liveries of its buses.
    std::function<std::vector<std::string>(const std::string& model)> ModKeys =
        [](const std::string&) { return std::vector<std::string>(); };
    std::function<int(const std::string& model)> ModelLivery = [](const std::string&) {
        return -2;
    };
    std::function<void(int busUid)> DeleteLivery = [](int) {};
    std::function<void(CorvaSim&)> MigrateOldStrobo = [](CorvaSim&) {};

    // Everything in the scene that shows the company's name.
    std::function<void(const std::string& old, const std::string& now)> Renamed =
        [](const std::string&, const std::string&) {};

    // Counts an event for the analytics, with two texts.
    std::function<void(
        const std::string& event, const std::string& detail, const std::string& appVersion)>
        Report = [](const std::string&, const std::string&, const std::string&) {};
};
