#include "bus_company/depot/GateArm.h"

namespace {

constexpr float RaiseSeconds = 1.3f, RaisedBy = 82;  // degrees
constexpr float Notices = 9, LetsGoAfter = 2;        // metres before and behind a bus

}  // namespace

void GateArm::Show(const Movers& buses, float dt) {
    open = MoveTowards(open, SomebodyComes(buses, dt) ? 1 : 0, dt / RaiseSeconds);
    Owner().SetLocalRotation(Euler(0, 0, RaisedBy * SmoothStep(open)));
}

// Soon enough for those who drive at the pace of a fast clock, too.
bool GateArm::SomebodyComes(const Movers& buses, float dt) const {
    const float3 gate = Owner().Position();
    return std::ranges::any_of(buses, [&](const auto& each) {
        const Mover& bus = each.second;
        if (!bus.shown || !bus.Driving()) return false;
        if (exit == Leg::Exit::None ? !bus.legs[0].arrival : bus.legs.back().exit != exit)
            return false;
        const float pace = dt > 0 ? std::abs(bus.rolled) / dt : 0;
        const bool ahead = glm::dot(gate - bus.place, bus.ahead) > 0;
        const float room = ahead ? Notices + pace * RaiseSeconds : LetsGoAfter;
        return Flat(gate - bus.place) < bus.length / 2 + room;
    });
}
