#include "bus_company/depot/Mechanic.h"

#include "bus_company/depot/passengers/OnStairs.h"
#include "engine/base/Clock.h"
#include "people/Walker.h"

void Mechanic::Repair(Object& bus) {
    done = false;
    if (Owner().Active()) return;
    Owner().SetActive(true);
    Start(RepairAt(bus));
}

Routine Mechanic::RepairAt(Ref<Object> bus) {
    constexpr float Beside = 1.9f;  // metres from the middle of the bus
    auto* walker = Get<Walker>();
    auto* animator = Get<Animator>();
    const float3 place = bus->ToWorld({0.6f, 0, 6.9f}), behind = bus->ToWorld({Beside, 0, -7.2f}),
                 corner = bus->ToWorld({Beside, 0, 7.5f}), toBus = -bus->Forward();
    walker->Halt();
    animator->Play("Idle");
    if (OnStairs::InView(place)) {
        Owner().SetPose(behind, bus->Rotation());
        walker->Go({corner, place});
        co_await Until([walker] { return walker->Arrived(); });
    } else {
        Owner().SetPosition(place);
    }
    co_await Until([walker, toBus] { return walker->Face(toBus); });
    animator->CrossFade("Repair", 0.5f);
    co_await Until([this] { return done; });

    animator->CrossFade("Idle", 0.4f);
    co_await Seconds(0.5f);
    walker->Go({corner, behind});
    co_await Until(
        [this, walker] { return walker->Arrived() || !OnStairs::InView(Owner().Position()); });
    Owner().SetActive(false);
}
