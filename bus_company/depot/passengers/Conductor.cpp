/*
 * Runs the conductor's stay outside the bus as one routine, from stepping out to climbing in. His
 * object is active just as long as the routine lasts, which is how Serve knows that he is already
 * out. GetIn only sets a flag, and the routine goes on when it sees that.
 */
#include "bus_company/depot/passengers/Conductor.h"

#include "bus_company/bodywork/CorvaDoor.h"
#include "people/Walker.h"

void Conductor::Serve(Object& ownBus) {
    done = false;
    if (Owner().Active()) return;
    Owner().SetActive(true);
    Start(ServeAt(ownBus));
}

Routine Conductor::ServeAt(Ref<Object> bus) {
    constexpr float BesideStairs = 0.75f, AheadOfStairs = 1.15f;  // metres
    constexpr float3 AwayFromBus{-1, 0, 0.45f};
    auto* walker = Get<Walker>();
    auto* stairs = Get<OnStairs>();
    walker->SetEnabled(true);
    walker->Halt();
    Get<Animator>()->Play("Idle");

    CorvaDoor* door = CorvaDoor::Of(bus.Get());
    if (!door) co_return Owner().SetActive(false);
    // Held during the whole wait and let go before he climbs in.
    std::shared_ptr<void> open = door->Keep();
    const float3 foot = door->stairsTop - float3(1.4f + BesideStairs, door->stairsTop.y, 0);
    const float3 post = bus->ToWorld(foot + float3(0, 0, AheadOfStairs)),
                 facing = bus->Rotation() * AwayFromBus;
    if (OnStairs::InView(post)) {
        co_await stairs->ComeOut(bus);
        walker->Go({post});
        co_await Until([walker] { return walker->Arrived(); });
    } else {
        Owner().SetPosition(post);
    }
    co_await Until([walker, facing] { return walker->Face(facing); });
    co_await Until([this] { return done; });

    // Nobody runs after a bus that has gone.
    constexpr float Length = 10;
    // The bus may be gone or have driven off during the waits, so it is checked again here before
    // use.
    const bool there = bus && glm::distance(bus->Position(), post) < Length;
    open.reset();
    if (there && OnStairs::InView(Owner().Position())) co_await stairs->GoIn(bus, true);
    Owner().SetActive(false);
}
