/*
 * Four times a second this looks who comes to each line, and steers the TrafficLightController
 * through two values. The wanted flag of each light decides which turn NextTurn picks, and
 * greenDuration decides when the present green ends. A light whose blocker is disabled counts as
 * green.
 */
#include "driving/town/traffic/SignalSensors.h"

#include "driving/town/traffic/CarAIController.h"
#include "engine/physics/BoxCollider.h"

namespace {

// Within so many metres before a line.
bool SomebodyComes(const Collider& line, const Object* player, float metres) {
    const Object& at = line.Owner();
    if (player && glm::dot(player->Forward(), at.Forward()) > 0.5f) {
        // In the line's own space, negative z lies before it, so who has crossed it no longer
        // counts.
        const float3 place = at.ToLocal(player->Position());
        const float half = line.Get<BoxCollider>()->size.x / 2;
        if (std::abs(place.x) < half && place.z < 0 && place.z > -metres) return true;
    }
    return std::ranges::any_of(CarAIController::activeCars, [&](const Ref<CarAIController>& car) {
        const TrafficPath* lane = car->Path();
        return lane && lane->signal.Get() == &line && car->ToNextLane() < metres;
    });
}

}  // namespace

void SignalSensors::OnStart() {
    // Has to be read before OnFrame writes its own values over it.
    forPeople = Get<TrafficLightController>()->greenDuration;
}

void SignalSensors::OnFrame(float dt) {
    constexpr float LooksApart = 0.25f, LeastGreen = 5, LongestGreen = 16;  // seconds
    constexpr float Comes = 60, Follows = 24;                               // metres
    toNextLook -= dt;
    if (toNextLook > 0) return;
    toNextLook = LooksApart;
    auto& signals = *Get<TrafficLightController>();
    const Object* player = FirstTagged("Player");
    bool green = false, used = false, othersWait = false;
    for (TrafficLightGroup& light : signals.lights) {
        const Collider* line = light.trafficBlocker.Get();
        const bool drives = line && !line->Enabled();
        if (line) light.wanted = SomebodyComes(*line, player, drives ? Follows : Comes);
        green |= drives;
        (drives ? used : othersWait) |= light.wanted;
    }
    // The timer runs on during an endless green: if that has lasted 30 s when somebody comes from
    // the side, 16 or 5 s are already over and yellow follows at once.
    signals.greenDuration = !green        ? forPeople
                            : !othersWait ? INFINITY
                            : used        ? LongestGreen
                                          : LeastGreen;
}
