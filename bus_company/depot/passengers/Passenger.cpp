#include "bus_company/depot/passengers/Passenger.h"

#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/depot/passengers/OnStairs.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "people/CorvaPaxProps.h"
#include "people/SitVariety.h"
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
    Get<Walker>()->findsGround = true;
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
    const auto* luggage = Get<CorvaPaxProps>();
    const bool handFree = !luggage || !luggage->HandFull();
    Get<Walker>()->rest = mood < 0.3f && handFree ? "Phone" : mood < 0.55f ? "Look" : "Idle";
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
    climbs = true;
    co_await Get<OnStairs>()->GoIn(bus, hurries);
    Leave();
}

Routine Passenger::StepDown(Ref<Object> bus) {
    climbs = true;
    co_await Get<OnStairs>()->ComeOut(bus);
    climbs = false;
}

// From standing with the back to the seat, until they stand there again.
Routine Passenger::SitFor(float seconds, float3 facing) {
    auto* animator = Get<Animator>();
    if (auto* variety = Get<SitVariety>()) variety->Choose(uint32_t(Owner().Id()), true);
    while (glm::dot(Owner().Forward(), facing) < 0.995f) {
        Get<OnStairs>()->TurnTo(facing, 200 * Clock::FrameTime());
        co_await NextFrame();
    }
    // On the seat the ground is not what lies below.
    Get<Walker>()->findsGround = false;
    animator->CrossFade("SitDown", 0.3f);
    co_await Seconds(seconds);
    animator->CrossFade("StandUp", 0.3f);
    co_await Until([animator] { return animator->State() == "Idle" && !animator->Fading(); });
    Get<Walker>()->findsGround = true;
}
