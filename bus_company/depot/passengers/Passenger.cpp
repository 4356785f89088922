#include "bus_company/depot/passengers/Passenger.h"

#include "bus_company/bodywork/CorvaDoor.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "places/weather/CorvaRain.h"

namespace {

using Garage = CorvaGarage3D;

constexpr float Radius = 0.3f;
constexpr float GivesUpAfter = 10;  // seconds behind a bus that does not move
constexpr float RainToRunFrom = 0.25f;
constexpr float PatientFor = 12;  // seconds at the zebra; then only a bus on it counts

}  // namespace

void Passenger::Appear(float3 place, float3 facing) {
    busUid = -1;
    late = climbs = false;
    blocked = 0;
    Owner().SetPose(place, LookAlong(facing));
    Owner().SetActive(true);
    Get<Walker>()->SetEnabled(true);
    Get<Walker>()->Halt();
    Get<Animator>()->Play("Idle", Random::Float());
}

void Passenger::Leave() {
    Owner().SetActive(false);
}

void Passenger::GoTo(std::vector<float3> way, float newSpeed, std::string_view newGait) {
    auto* walker = Get<Walker>();
    gait = newGait;
    speed = newSpeed;
    walker->rest = "Idle";
    walker->Go(std::move(way));
}

void Passenger::Rest() {
    const float mood = Random::Float();
    Get<Walker>()->rest = mood < 0.3f ? "Phone" : mood < 0.55f ? "Look" : "Idle";
    if (Stands()) Get<Animator>()->CrossFade(Get<Walker>()->rest, 0.4f, Random::Float(0, 0.3f));
}

void Passenger::OnFrame(float dt) {
    if (dt <= 0 || climbs) return;
    auto* walker = Get<Walker>();
    const float3 place = Owner().Position();

    // Nobody strolls over the zebra in the rain.
    const bool wet = CorvaRain::Intensity > RainToRunFrom && gait == "Walk" &&
                     Garage::ZebraAt(place, 0.6f) >= 0;
    walker->gait = wet ? "Run" : gait;
    walker->speed = wet ? RunSpeed * 0.8f : speed;

    // A bus that comes too near pushes them aside.
    float3 wayOut;
    const bool inside = Garage::InsideBus(place, Radius, wayOut);
    if (inside) Owner().SetPosition(MoveTowards(place, place + wayOut, 0.01f + 1.2f * dt));
    if (walker->Way().empty()) return;

    // A step ahead, so that there is time to stop.
    const float3 ahead = place + Unit(walker->Way()[0] - place) * 0.6f;
    walker->held = !inside && Garage::InsideBus(ahead, Radius, wayOut);
    const int zebra = Garage::ZebraAt(ahead, 0.05f);
    if (zebra >= 0 && Garage::ZebraAt(place, 0.05f) != zebra)
        walker->held = walker->held || Garage::ZebraBusy(zebra, blocked > PatientFor);
    blocked = walker->held ? blocked + dt : 0;
    if (blocked > GivesUpAfter && zebra < 0) Leave();
}

bool Passenger::IsOn(int zebra) const {
    const auto* walker = Get<Walker>();
    const float3 place = Owner().Position();
    if (walker->Way().empty() || climbs) return false;
    if (Garage::ZebraAt(place, 0.05f) == zebra) return true;
    return Garage::ZebraAt(place, 1.2f) == zebra &&
           Garage::ZebraAt(place + Unit(walker->Way()[0] - place) * 1.2f, 0.05f) == zebra;
}

void Passenger::Do(Routine what) {
    StopAll();
    Start(std::move(what));
}

Routine Passenger::Walk(std::vector<float3> way, float newSpeed) {
    GoTo(std::move(way), newSpeed);
    co_await Until([this] { return Get<Walker>()->Arrived(); });
}

Routine Passenger::WalkOff(std::vector<float3> way, float newSpeed) {
    co_await Walk(std::move(way), newSpeed);
    Get<Animator>()->CrossFade("Look", 0.2f);
    co_await Seconds(Random::Float(0.6f, 2));
    Leave();
}

Routine Passenger::ClimbIn(Ref<Object> bus, bool hurries) {
    const CorvaDoor* door = CorvaDoor::Of(bus.Get());
    if (!door) co_return Leave();
    const float3 top = door->stairsTop;
    const float floor = door->cabinFloor, slow = hurries ? 0.8f : 1;
    const float3 foot{top.x - 1.4f, 0, top.z};
    const float away = glm::distance(Owner().Position(), bus->ToWorld(foot));
    climbs = true;
    co_await Pass(bus,
        {{foot, std::max(away / WalkSpeed, 0.3f) * slow, "Walk"}, {top, 1.7f * slow, "Climb"},
            {{top.x + 0.1f, floor, top.z - 1.3f}, 0.85f * slow, "Climb"},
            {{top.x + 0.1f, floor, top.z - 2.5f}, 0.7f * slow, "Walk"}},
        0);
    Leave();
}

Routine Passenger::StepDown(Ref<Object> bus, float done) {
    const CorvaDoor* door = CorvaDoor::Of(bus.Get());
    if (!door) co_return;
    const float3 top = door->stairsTop;
    const float3 aisle{top.x + 0.1f, door->cabinFloor, top.z - 1.9f};
    Owner().SetPosition(bus->ToWorld(aisle));
    climbs = true;
    co_await Pass(
        bus, {{top, 1.1f, "Descend"}, {{top.x - 1.4f, 0, top.z}, 1.55f, "Descend"}}, done);
    climbs = false;
}

Routine Passenger::Pass(Ref<Object> bus, std::vector<Stretch> stretches, float done) {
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
        animator->speed = usual > 0 ? std::clamp(level / usual, 0.6f, 2.0f) : 1;
        for (; bus && done < each.seconds; done += Clock::FrameTime()) {
            Owner().SetPosition(bus->ToWorld(from + way * (done / each.seconds)));
            TurnTo(bus->Rotation() * way, 300 * Clock::FrameTime());
            co_await NextFrame();
        }
        done = std::max(done - each.seconds, 0.0f);
        if (bus) Owner().SetPosition(bus->ToWorld(each.to));
    }
    animator->speed = 1;
    walker->SetEnabled(true);
}

void Passenger::TurnTo(float3 way, float degrees) {
    const float heading = glm::degrees(std::atan2(way.x, way.z)),
                now = EulerOf(Owner().Rotation()).y;
    Owner().SetRotation(Euler(0, MoveAngle(now, heading, degrees)));
}

// From standing with the back to the seat, until they stand there again.
Routine Passenger::SitFor(float seconds, float3 facing) {
    auto* animator = Get<Animator>();
    while (glm::dot(Owner().Forward(), facing) < 0.995f) {
        TurnTo(facing, 200 * Clock::FrameTime());
        co_await NextFrame();
    }
    animator->CrossFade("SitDown", 0.3f);
    co_await Seconds(seconds);
    animator->CrossFade("StandUp", 0.3f);
    co_await Until([animator] { return animator->State() == "Idle" && !animator->Fading(); });
}
