#include "tools/traffic/TrafficWatch.h"

#include "driving/town/traffic/Sight.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"

namespace {

constexpr float WideOfLane = 1.5f, StuckSeconds = 60;

std::string About(const Object& object, float3 place) {
    const auto* car = object.Get<CarAIController>();
    char text[200];
    std::snprintf(text, sizeof text, "%s (%s %d, at %.1f %.1f, heading %.0f)", object.name.c_str(),
        car ? car->Path()->Owner().name.c_str() : "", car ? car->Target() : 0, place.x, place.z,
        EulerOf(object.Rotation()).y);
    return text;
}

std::string About(const Object& object) {
    return About(object, object.Position());
}

class Feeler : public Component {
public:
    explicit Feeler(TrafficWatch& watch) : watch(watch) {}
    void OnContact(const Contact& contact) override {
        if (contact.when != Contact::Begins || !contact.other) return;
        const Object& other = contact.other->Whole();
        if (other.tag != "Car" && other.tag != "Player") return;
        // Both feel it, and one crash is many knocks.
        constexpr double Apart = 10;  // seconds
        if (other.tag != "Player" && &Owner() > &other) return;
        double& last = touched.try_emplace(Ref(other), -Apart).first->second;
        if (Clock::Time() - std::exchange(last, Clock::Time()) > Apart) {
            ++(other.tag == "Player" ? watch.withPlayer : watch.touches);
            Log::Info("[Traffic] " + About(Owner()) + " touches " + About(other) + " with " +
                      std::to_string(glm::length(contact.velocity)) + " m/s");
        }
    }

private:
    TrafficWatch& watch;
    std::map<Ref<const Object>, double> touched;  // when it last was
};

// Metres beside a lane, or beside the one before it.
float Away(const TrafficPath& before, const TrafficPath& lane, float3 place) {
    std::vector<float3> points = before.waypoints;
    if (&before != &lane) points.insert(points.end(), lane.waypoints.begin(), lane.waypoints.end());
    float least = 1e9f;
    for (size_t i = 1; i < points.size(); ++i) {
        const float3 way = points[i] - points[i - 1];
        const float share = Clamp01(glm::dot(place - points[i - 1], way) / glm::dot(way, way));
        const float3 off = place - (points[i - 1] + way * share);
        least = std::min(least, std::hypot(off.x, off.z));
    }
    return least;
}

// On his lane: who waits behind others is not to blame.
bool IsFirst(const CarAIController& car) {
    return std::ranges::none_of(
        CarAIController::activeCars, [&](const Ref<CarAIController>& other) {
            return other->Path() == car.Path() && other->ToNextLane() < car.ToNextLane();
        });
}

}  // namespace

void TrafficWatch::OnStart() {
    for (auto* car : Owner().AllBelow<CarAIController>(Find::All))
        car->Owner().Add<Feeler>(*this);
}

void TrafficWatch::OnFrame(float dt) {
    most = std::max(most, int(CarAIController::activeCars.size()));
    for (auto& [car, seen] : all) {
        if (!std::exchange(seen.drives, car->Owner().ActiveInScene()) || seen.drives) continue;
        if (!InSight(seen.place)) continue;
        ++vanished;
        Log::Info("[Traffic] " + About(car->Owner(), seen.place) + " vanishes");
    }
    const auto inMiddle = [](const Ref<CarAIController>& car) {
        return glm::length(car->Owner().Position()) < 11;
    };
    if (std::ranges::any_of(CarAIController::activeCars, inMiddle)) junctionBusy += dt;
    for (const Ref<CarAIController>& car : CarAIController::activeCars)
        Watch(*car, all[car], dt);
}

void TrafficWatch::Watch(CarAIController& car, Seen& seen, float dt) {
    const float3 place = car.Owner().Position();
    const float moved = glm::distance(place, seen.place);
    seen.place = place;
    if (!std::exchange(seen.drives, true) || moved > 5) {
        seen = {.place = place, .path = car.Path(), .before = car.Path(), .drives = true};
        return;
    }
    metres += moved;
    if (moved > 0.5f * dt) driven += dt;
    if (seen.path != car.Path()) {
        seen.before = seen.path;
        seen.path = car.Path();
    }
    float away = Away(*seen.before, *seen.path, place);
    if (car.Next()) away = std::min(away, Away(*seen.path, *car.Next(), place));
    const bool off = away > WideOfLane && !car.GoesRound();
    if (off && !std::exchange(seen.off, true)) {
        ++offLane;
        Log::Info("[Traffic] " + About(car.Owner()) + " is " + std::to_string(away) +
                  " m beside its lane");
    }
    seen.off = off;

    const float before = seen.stands;
    seen.stands = moved < 0.1f * dt ? seen.stands + dt : 0;
    longestStand = std::max(longestStand, seen.stands);
    if (before < StuckSeconds && seen.stands >= StuckSeconds && !car.AtRed() && IsFirst(car)) {
        ++stuck;
        Log::Info("[Traffic] " + About(car.Owner()) + " is stuck and waits for " + car.WaitsFor());
    }
}
