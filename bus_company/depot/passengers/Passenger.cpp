/*
 * Gives one figure its behaviour around the depot as routines that Do runs one at a time. Walking
 * goes through GoTo, which sets gait and speed on the Pedestrian, and that passes them on to the
 * Walker. Leave only switches the object off, so that Appear can use it again.
 */
#include "bus_company/depot/passengers/Passenger.h"

#include "bus_company/depot/passengers/OnStairs.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "people/CorvaPaxProps.h"
#include "people/SitVariety.h"

// Undoes what the last use may have left behind: ClimbIn leaves with the Pedestrian switched off
// and climbs set, and a SitFor that was cut short leaves findsGround off.
void Passenger::Appear(float3 place, float3 facing) {
    busUid = -1;
    late = climbs = goesHome = false;
    Owner().SetPose(place, LookAlong(facing));
    Owner().SetActive(true);
    Get<Pedestrian>()->SetEnabled(true);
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
    // Set here and not on the walker, whose gait and speed Pedestrian::OnFrame overwrites each
    // frame.
    Get<Pedestrian>()->gait = newGait;
    Get<Pedestrian>()->speed = newSpeed;
    walker->rest = "Idle";
    walker->Go(std::move(way));
}

void Passenger::Rest() {
    const float mood = Random::Float();
    const auto* luggage = Get<CorvaPaxProps>();
    const bool handFree = !luggage || !luggage->HandFull();
    // With a free hand 30% take the phone, 25% look around and 45% stand idle. With a full hand
    // the phone's share goes to looking around, which makes 55%. Who still walks only has it noted
    // for the end of the way.
    Get<Walker>()->rest = mood < 0.3f && handFree ? "Phone" : mood < 0.55f ? "Look" : "Idle";
    if (Stands()) Get<Animator>()->CrossFade(Get<Walker>()->rest, 0.4f, Random::Float(0, 0.3f));
}

void Passenger::OnFrame(float) {
    // Who is stuck behind a bus disappears, but not before the player's eyes.
    if (Get<Pedestrian>()->Stuck() && !OnStairs::InView(Owner().Position())) Leave();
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
    goesHome = true;
    co_await Walk(std::move(way), newSpeed);
    Get<Animator>()->CrossFade("Look", 0.2f);
    co_await Seconds(Random::Float(0.6f, 2));
    // Rather while nobody looks there.
    constexpr double Longest = 12;
    const double latest = Clock::Time() + Longest;
    // After 12 s they go even if somebody watches, so that a camera that stays there does not keep
    // them forever.
    co_await Until(
        [this, latest] { return Clock::Time() > latest || !OnStairs::InView(Owner().Position()); });
    Leave();
}

// On its stairs they don't mind the bus.
void Passenger::SetClimbing(bool on) {
    climbs = on;
    // The stairs lie within the bus, where the Pedestrian would push them out again.
    Get<Pedestrian>()->SetEnabled(!on);
}

Routine Passenger::ClimbIn(Ref<Object> bus, bool hurries) {
    SetClimbing(true);
    co_await Get<OnStairs>()->GoIn(bus, hurries);
    Leave();
}

Routine Passenger::StepDown(Ref<Object> bus) {
    SetClimbing(true);
    co_await Get<OnStairs>()->ComeOut(bus);
    SetClimbing(false);
}

// From standing with the back to the seat, until they stand there again.
Routine Passenger::SitFor(float seconds, float3 facing) {
    auto* animator = Get<Animator>();
    if (auto* variety = Get<SitVariety>()) variety->Choose(uint32_t(Owner().Id()), true);
    auto* walker = Get<Walker>();
    co_await Until([walker, facing] { return walker->Face(facing); });
    // On the seat the ground is not what lies below.
    walker->findsGround = false;
    animator->CrossFade("SitDown", 0.3f);
    // The time counts from the beginning of sitting down, so that movement is part of it.
    co_await Seconds(seconds);
    animator->CrossFade("StandUp", 0.3f);
    // Only when the fade is over do they really stand, and only then may the walker look for the
    // ground again.
    co_await Until([animator] { return animator->State() == "Idle" && !animator->Fading(); });
    walker->findsGround = true;
}
