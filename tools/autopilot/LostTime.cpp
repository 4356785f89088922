#include "tools/autopilot/LostTime.h"

#include "engine/physics/Physics.h"

namespace {

// Who stands in a queue may wait for its light.
bool LightAhead(const Object& vehicle) {
    constexpr float Reach = 90, Radius = 2;
    const auto hits = Physics::SweepAll(
        Physics::Sphere{vehicle.ToWorld({0, 1, 2}), Radius}, vehicle.Forward(), Reach, {});
    return std::ranges::any_of(hits, [&](const Hit& hit) {
        const Object& object = hit.collider->Owner();
        return object.tag == "TrafficLight" && glm::dot(object.Forward(), vehicle.Forward()) > 0.5f;
    });
}

const char* Reason(const DemoAutoDriver& driver) {
    constexpr float Yard = 45, Standing = 5, Pulls = 0.25f;
    const Obstacles& ahead = driver.eyes.ahead;
    if (driver.recovery.Runs()) return "backing up";
    if (ahead.redLight < INFINITY) return "red lights";
    if (driver.pace.following && ahead.vehicle < driver.pace.followGap + 10) {
        if (ahead.vehicleSpeed > Standing) return "who drives ahead";
        return LightAhead(driver.Owner()) ? "red lights" : "who stands ahead";
    }
    if (ahead.yield < INFINITY) return "giving way";
    if (!driver.route.ready || driver.route.Left(driver.Place()) < Yard) return "yards";
    return driver.controls.throttle > Pulls ? "speeding up" : "bends";
}

}  // namespace

void LostTime::Add(const DemoAutoDriver& driver, bool loading, float dt) {
    const float lost = dt * (1 - std::min(driver.Kmh() / driver.TopKmh(), 1.0f));
    seconds[loading ? "loading" : Reason(driver)] += lost;
    seconds["driving"] += dt - lost;
}

std::string LostTime::Text() const {
    std::vector<std::pair<int, std::string>> all;
    for (const auto& [reason, lost] : seconds)
        all.emplace_back(int(lost), reason);
    std::ranges::sort(all, std::greater());
    std::string text;
    for (const auto& [lost, reason] : all)
        if (lost) text += (text.empty() ? "" : ", ") + reason + " " + std::to_string(lost);
    return text;
}
