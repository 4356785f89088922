#include "driving/town/traffic/CarAIController.h"
#include "driving/town/traffic/PlayersVehicle.h"
#include "driving/town/traffic/TrafficManager.h"

// In a hairpin bend a lorry needs both lanes. Of two who come from
// different sides the nearer one drives through, and the other one waits before the bend.

namespace {

using NarrowBend = TrafficManager::NarrowBend;

// Above 0 for who drives round it clockwise.
float Sense(const NarrowBend& bend, float3 place, float3 ahead) {
    return glm::cross(place - bend.middle, ahead).y;
}

}  // namespace

std::optional<CarAIController::IntoBend> CarAIController::WayInto(const NarrowBend& bend) const {
    constexpr float Seen = 60, Step = 5;  // metres
    float3 before = Owner().Position();
    float away = glm::distance(before, bend.middle) - bend.reach;
    if (away < 0) return IntoBend{0, Sense(bend, before, Owner().Forward())};
    if (away > Seen) return {};
    for (float metres = Step; metres < Seen; metres += Step) {
        const float3 place = PointAhead(metres);
        const float left = glm::distance(place, bend.middle) - bend.reach;
        if (left < 0) {
            const float there = metres + Step * left / (away - left);
            return IntoBend{there, Sense(bend, place, place - before)};
        }
        before = place;
        away = left;
    }
    return {};
}

void CarAIController::WaitBeforeBend() {
    constexpr float Stands = 1;  // m/s
    // Who lets somebody pass doesn't change his mind when he is a little nearer after all.
    constexpr float Sticks = 15;  // metres
    const float nearer = std::exchange(trip.letsPass, false) ? Sticks : 0;
    if (!TrafficManager::Instance) return;
    for (const NarrowBend& bend : TrafficManager::Instance->narrowBends) {
        const auto mine = WayInto(bend);
        if (!mine || mine->metres == 0) continue;
        const auto comes = [&](const Ref<CarAIController>& other) {
            if (other == this || !other->trafficPath || !(isBigVehicle || other->isBigVehicle))
                return false;
            const auto its = other->WayInto(bend);
            return its && its->sense * mine->sense < 0 && !other->trip.letsPass &&
                   its->metres < mine->metres + nearer;
        };
        // A player who stands lets him pass.
        const auto drivesThere = [&](const Ref<Object>& part) {
            return isBigVehicle && bend.Has(part->Position()) &&
                   glm::length(part->Get<RigidBody>()->Velocity()) > Stands &&
                   Sense(bend, part->Position(), part->Forward()) * mine->sense < 0;
        };
        if (std::ranges::none_of(activeCars, comes) &&
            std::ranges::none_of(PlayersVehicle::Parts(*player), drivesThere))
            continue;
        trip.letsPass = true;
        StopBefore(mine->metres - car->Size().high.z, 0, "who comes round the bend");
    }
}
