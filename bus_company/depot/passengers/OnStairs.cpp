/*
 * Takes a figure between the yard and the aisle of a bus. Both directions hold a token that keeps
 * the door open and leave the movement to Pass, which plays timed stretches in the bus's own
 * space. ComeOut books its time on the stairs in the door's stairsTaken, and FreeToGoIn reads it,
 * so those who leave go first.
 */
#include "bus_company/depot/passengers/OnStairs.h"

#include "bus_company/bodywork/CorvaDoor.h"
#include "engine/base/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/Physics.h"
#include "people/Walker.h"

namespace {

constexpr float FromStairs = 1.4f;  // metres to where one stands before them

}  // namespace

bool OnStairs::InView(float3 place) {
    constexpr float3 Body{0.5f, 1.8f, 0.5f};
    const Camera* camera = Camera::Main();
    // Without a main camera nobody is looking, so the answer is no.
    if (!camera || !camera->Sees({place - Body, place + Body})) return false;
    const float3 eye = camera->Owner().Position(), way = place + float3(0, 1.3f, 0) - eye;
    // The ray ends 1.3 m above the ground, so low things do not hide a figure. Triggers are passed
    // through, since they cannot be seen.
    return !Physics::Ray(eye, Unit(way), glm::length(way), {.triggers = false});
}

Routine OnStairs::GoIn(Ref<Object> bus, bool hurries) {
    constexpr float UsualSpeed = 1.3f;
    CorvaDoor* door = CorvaDoor::Of(bus.Get());
    if (!door) co_return;
    std::shared_ptr<void> open = door->Keep();
    const float3 top = door->stairsTop;
    const float floor = door->cabinFloor, slow = hurries ? 0.8f : 1;
    const float3 foot{top.x - FromStairs, 0, top.z};
    const float away = glm::distance(Owner().Position(), bus->ToWorld(foot));
    // The first stretch takes as long as the distance asks for: 2.6 m at 1.3 m/s are 2 s, or 1.6 s
    // in a hurry. The lower limit keeps Pass from dividing by almost nothing when they already
    // stand there.
    co_await Pass(bus,
        {{foot, std::max(away / UsualSpeed, 0.3f) * slow, "Walk"}, {top, 1.7f * slow, "Climb"}});
    // From the top of the stairs on the door may close behind them, while they still walk down the
    // aisle.
    open.reset();
    co_await Pass(bus, {{{top.x + 0.1f, floor, top.z - 1.3f}, 0.85f * slow, "Climb"},
                           {{top.x + 0.1f, floor, top.z - 2.5f}, 0.7f * slow, "Walk"}});
}

bool OnStairs::FreeToGoIn(const Object& bus) {
    constexpr double UntilDown = 1;  // seconds
    const CorvaDoor* door = CorvaDoor::Of(&bus);
    return door && door->IsOpen() && door->FullyOpen() &&
           Clock::Time() > door->stairsTaken + UntilDown;
}

Routine OnStairs::ComeOut(Ref<Object> bus) {
    constexpr float Apart = 0.7f, ToTop = 1.1f;  // seconds
    CorvaDoor* door = CorvaDoor::Of(bus.Get());
    if (!door) co_return;
    const std::shared_ptr<void> open = door->Keep();
    const float3 top = door->stairsTop;
    Owner().SetPose(bus->ToWorld({top.x + 0.1f, door->cabinFloor, top.z - 1.9f}), bus->Rotation());

    const float opens = door->FullyOpen() ? 0 : CorvaDoor::OpenSec / CorvaDoor::SpeedMul;
    // Booked before the first wait, so that others who start in the same frame queue up behind.
    // With the door open at time 100, the first is at the top at 101.1 and books until 101.8; the
    // second is there at 101.8 and sets off 0.7 s later than the first.
    const double atTop = std::max(Clock::Time() + std::max(opens, ToTop), door->stairsTaken);
    door->stairsTaken = atTop + Apart;
    co_await Seconds(atTop - ToTop - Clock::Time());
    co_await Pass(bus, {{top, ToTop, "Descend"}});
    // The door is looked up anew each time, since the bus may be gone by now. A door that closes
    // again also ends the wait, or they would stand at the top for good.
    co_await Until([bus] {
        const CorvaDoor* leaf = CorvaDoor::Of(bus.Get());
        return !leaf || leaf->FullyOpen() || !leaf->IsOpen();
    });
    co_await Pass(bus, {{{top.x - FromStairs, 0, top.z}, 1.55f, "Descend"}});
}

// The walker is off meanwhile, so that it does not move the figure as well. If the bus disappears,
// the loops end early, but the lines after them still give the walker and the animation speed
// back.
Routine OnStairs::Pass(Ref<Object> bus, std::vector<Stretch> stretches) {
    auto* animator = Get<Animator>();
    auto* walker = Get<Walker>();
    walker->Halt();
    walker->SetEnabled(false);
    for (const Stretch& each : stretches) {
        if (!bus) break;
        const float3 from = bus->ToLocal(Owner().Position()), way = each.to - from;
        animator->CrossFade(each.plays, 0.2f, 0.06f);
        const float usual = animator->Playing() ? animator->Playing()->speed : 0;
        const float level = std::hypot(way.x, way.z) / each.seconds;
        // Steps should match the ground covered: a clip for 1.3 m/s, played over 1.3 m in 1 s,
        // runs at normal speed. The limits keep steep or very short stretches from looking frozen
        // or frantic.
        animator->speed = usual > 0 ? std::clamp(level / usual, 0.6f, 2.0f) : 1;
        float done = 0;
        for (; bus && done < each.seconds; done += Clock::FrameTime()) {
            Owner().SetPosition(bus->ToWorld(from + way * (done / each.seconds)));
            walker->Face(bus->Rotation() * way, 300);
            co_await NextFrame();
        }
        // The last frame seldom falls on the exact end, and the next stretch starts from wherever
        // this one stopped.
        if (bus) Owner().SetPosition(bus->ToWorld(each.to));
    }
    animator->speed = 1;
    walker->SetEnabled(true);
}
