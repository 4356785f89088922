#include "people/Stroller.h"

namespace {

constexpr float FadeSeconds = 0.4f;
constexpr float FeetPass = 0.25f;  // in each half of a step's cycle, the one foot under the body

// From here on a fade has its middle where the feet pass.
float FadeFrom(const Motion& gait) {
    return FeetPass - FadeSeconds / 2 / gait.seconds;
}

}  // namespace

void Stroller::OnFrame(float dt) {
    auto* animator = Get<Animator>();
    if (places.empty() || dt <= 0 || !animator->Playing()) return;
    const float3 way = places[next] - Owner().Position();
    const float distance = glm::length(float2(way.x, way.z));
    if (walks) {
        Turn(way, dt);
        if (StopsNow(distance, dt)) {
            steps = animator->Share() < 0.5f ? Side::Right : Side::Left;
            animator->CrossFade(wait, FadeSeconds);
            walks = false;
            waited = 0;
            next = (next + 1) % places.size();
        }
    } else if ((waited += dt) > waitSeconds) {
        const Moves::State* gait = animator->moves->Find(walk);
        walks = gait && animator->CrossFade(walk, FadeSeconds, FadeFrom(*gait->motion));
        steps = Side::Right;
        hurry = 1;
    }
    Owner().SetPosition(Owner().Position() + animator->Carried(dt * hurry));
}

// Between two movements a foot would brush over the ground.
void Stroller::OnPose() {
    constexpr float Lift = 0.05f;
    auto* animator = Get<Animator>();
    const float faded = animator->Faded();
    if (faded == 1) return;
    const float3 ankle(animator->Place(On(steps, Bone::LeftFoot))[3]);
    animator->PutFoot(
        steps, ankle + float3(0, Lift * std::sin(std::numbers::pi_v<float> * faded), 0));
}

void Stroller::Turn(float3 way, float dt) {
    const float heading = glm::degrees(std::atan2(way.x, way.z)),
                now = EulerOf(Owner().Rotation()).y;
    Owner().SetRotation(Euler(0, DampAngle(now, heading, turning, 0.3f, dt, 260)));
}

bool Stroller::StopsNow(float distance, float dt) {
    const auto* animator = Get<Animator>();
    if (animator->Fading()) return false;
    const Motion& gait = *animator->Playing();
    const float step = gait.seconds / 2;

    // The moments at which a fade may begin come once in each step.
    const float share = 2 * (FadeFrom(gait) - animator->Share());
    const float untilNext = (share - std::floor(share)) * step;
    const float left = distance - gait.speed * FadeSeconds / 2;
    const float steps = std::max(std::round((left / gait.speed - untilNext) / step), 0.0f);
    const float seconds = untilNext + steps * step;
    if (seconds <= dt) return true;
    constexpr float Most = 0.15f;
    hurry = std::clamp(left / (gait.speed * seconds), 1 - Most, 1 + Most);
    return false;
}
