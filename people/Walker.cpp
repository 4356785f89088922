#include "people/Walker.h"

#include "engine/base/Clock.h"
#include "engine/physics/Physics.h"
#include "people/Nearby.h"

namespace {

// Shares of a gait's cycle. In each half of it the feet pass each other once, and there the fade
// between standing and walking has its middle.
constexpr float FeetPass = 0.25f, FadeShare = 0.38f, FadeFrom = FeetPass - FadeShare / 2;

constexpr float CutsCorners = 0.4f;  // metres

float Flat(float3 way) {
    return std::hypot(way.x, way.z);
}

}  // namespace

void Walker::Go(std::vector<float3> newWay) {
    way = std::move(newWay);
    next = 0;
}

void Walker::MoveEnd(float3 place) {
    if (next < way.size()) way.back() = place;
}

void Walker::Halt() {
    way.clear();
    next = 0;
    walks = held = false;
    hurry = 1;
    turning = rising = sharp = aside = 0;
    Get<Animator>()->speed = 1;
}

bool Walker::Face(float3 direction, float degreesPerSecond) {
    const float heading = glm::degrees(std::atan2(direction.x, direction.z)),
                now = EulerOf(Owner().Rotation()).y;
    const float next = MoveAngle(now, heading, degreesPerSecond * Clock::FrameTime());
    Owner().SetRotation(Euler(0, next));
    return std::abs(AngleBetween(next, heading)) < 1;
}

void Walker::OnFrame(float dt) {
    auto* animator = Get<Animator>();
    if (dt <= 0 || !animator->Playing()) return;

    while (next + 1 < way.size() && Flat(way[next] - Owner().Position()) < CutsCorners)
        ++next;
    if (walks) {
        if (animator->State() != gait) animator->CrossFade(gait, 0.25f, animator->Share());
        animator->speed = Pace();
        const float3 to = Way().empty() ? float3(0) : Way()[0] - Owner().Position();
        if (!Way().empty() && !held) Turn(to, dt);
        // Between the corners of its way it does not stop.
        const bool ends = held || Way().size() < 2;
        if (ends && StopsNow(held ? 0 : Flat(to), dt * animator->speed)) Stop();
    } else if (!Way().empty() && !held && !animator->Fading()) {
        SetOff();
    } else if (!animator->Fading()) {
        animator->speed = 1;
    }
    Owner().SetPosition(Owner().Position() + animator->Carried(dt * hurry));
    if (findsGround && (walks || animator->Fading())) StepOnGround(dt);
}

// Who has to turn round first does it on the spot.
float Walker::Pace() const {
    constexpr float Least = 0.6f, Most = 1.6f, OnTheSpot = 0.35f;
    const Motion* motion = Get<Animator>()->Playing();
    const float usual = speed > 0 && motion->speed > 0
                            ? std::clamp(speed / motion->speed, Least, Most)
                            : 1;
    return usual * std::lerp(1.0f, OnTheSpot, SmoothStep(35, 100, sharp));
}

void Walker::SetOff() {
    auto* animator = Get<Animator>();
    const Moves::State* state = animator->moves->Find(gait);
    if (!state) return;
    walks = animator->CrossFade(gait, FadeShare * state->motion->seconds, FadeFrom);
    steps = Side::Right;
    hurry = 1;
}

void Walker::Stop() {
    auto* animator = Get<Animator>();
    steps = animator->Share() < 0.5f ? Side::Right : Side::Left;
    animator->CrossFade(rest, FadeShare * animator->Playing()->seconds);
    walks = false;
    if (!held) next = way.size();
}

// Between two movements a foot would brush over the ground.
void Walker::OnPose() {
    constexpr float Lift = 0.05f;
    auto* animator = Get<Animator>();
    const float faded = animator->Faded();
    if (faded == 1) return;
    const float3 ankle(animator->Place(On(steps, Bone::LeftFoot))[3]);
    animator->PutFoot(
        steps, ankle + float3(0, Lift * std::sin(std::numbers::pi_v<float> * faded), 0));
}

// Degrees to turn aside. Everybody keeps left, as on the road.
float Walker::PastOthers(float3 to) const {
    constexpr float SeesFrom = 2, Room = 0.62f, Beside = 0.5f;  // metres
    constexpr float StepAside = 14;                             // degrees
    const auto* own = Get<Animator>();
    const float3 ahead = Unit(float3(to.x, 0, to.z)), right = glm::cross(float3(0, 1, 0), ahead);
    float nearest = Way().size() > 1 ? SeesFrom : std::min(Flat(to) - 0.35f, SeesFrom);
    float turn = 0;
    ForPeopleWithin(SeesFrom, Owner().Position(), [&](const Animator& other, float3 way) {
        const float far = glm::dot(way, ahead), side = glm::dot(way, right);
        if (&other == own || std::abs(side) >= Room) return;
        if (std::abs(far) < Beside && turn == 0) turn = side < 0 ? StepAside : -StepAside;
        if (far <= 0 || far >= nearest) return;
        // Who walks ahead as fast is not in the way.
        const float away = other.GroundSpeed() * glm::dot(other.Owner().Forward(), ahead);
        if (away > own->GroundSpeed() - 0.1f) return;
        nearest = far;
        const float past = side < -0.2f ? side + Room : side - Room;
        turn = glm::degrees(std::atan2(past, std::max(far, 0.5f)));
    });
    return turn;
}

void Walker::Turn(float3 to, float dt) {
    constexpr float SecondsBetweenLooks = 0.15f;
    if ((toNextLook -= dt) <= 0) {
        toNextLook = SecondsBetweenLooks;
        aside = PastOthers(to);
    }
    const float heading = glm::degrees(std::atan2(to.x, to.z)) + aside,
                now = EulerOf(Owner().Rotation()).y;
    sharp = std::abs(AngleBetween(now, heading));
    Owner().SetRotation(Euler(0, DampAngle(now, heading, turning, 0.3f, dt, 260)));
}

bool Walker::StopsNow(float distance, float step) {
    const auto* animator = Get<Animator>();
    if (animator->Fading()) return false;
    const Motion& motion = *animator->Playing();

    // The moments at which a fade may begin come once in each step.
    const float halfCycle = motion.seconds / 2, share = 2 * (FadeFrom - animator->Share());
    const float untilNext = (share - std::floor(share)) * halfCycle;
    const float left = distance - motion.speed * FadeShare * motion.seconds / 2;
    const float more = std::max(std::round((left / motion.speed - untilNext) / halfCycle), 0.0f);
    const float seconds = untilNext + more * halfCycle;
    if (seconds <= step) return true;
    constexpr float Most = 0.15f;
    hurry = std::clamp(left / (motion.speed * seconds), 1 - Most, 1 + Most);
    return false;
}

void Walker::StepOnGround(float dt) {
    constexpr float Waist = 1, Seconds = 0.12f;
    const float3 place = Owner().Position();
    const auto ground = Physics::Ray(place + float3(0, Waist, 0), {0, -1, 0}, 2 * Waist,
        {.triggers = false, .without = &Owner()});
    const float height = ground ? ground->point.y : 0;
    Owner().SetPosition({place.x, Damp(place.y, height, rising, Seconds, dt), place.z});
}
