/*
 * Walks, runs and jumps a character by one displacement a frame. OnFrame reads the input, turns
 * him, eases the speed, adds gravity and leaves it to Move to settle his place and the grounded
 * flag. Animation and step sounds then use the speed he really made, so he doesn't stride against
 * a wall. The grounded flag that Move leaves behind decides whether he can jump in the next frame.
 */
#include "driving/on_foot/CharacterMotor.h"

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "people/Steps.h"
#include "vehicles/driving/controls/GameInput.h"

namespace {

constexpr float3 Up{0, 1, 0};
constexpr float Noticed = 0.08f;  // of the stick
constexpr float RunsFrom = 0.75f;
constexpr float Slowest = 0.4f;  // share of a walk
constexpr float Pressed = -2;    // m/s: keeps him on the ground

}  // namespace

void CharacterMotor::OnEnable() {
    verticalVelocity = Pressed;
    jumpQueued = JumpButton = false;
}

// Ends a jump and takes away his speed, but leaves a queued jump and the grounded flag as they
// are.
void CharacterMotor::ResetMotion() {
    airSpeed = currentSpeed = 0;
    airborneJump = false;
    verticalVelocity = Pressed;
}

float2 CharacterMotor::ReadStick() const {
    float2 pushed{0};
    if (joystick) {
        joystick->TakeAny();
        pushed = {joystick->Axis(axisX), joystick->Axis(axisY)};
    }
    // A key alone counts as a push of RunsFrom, for which TargetSpeed gives exactly walkSpeed.
    return Farther(pushed, PushOfKeys(RunsFrom));
}

void CharacterMotor::OnFrame(float dt) {
    // Move's result is divided by dt further down.
    if (dt <= 0) return;
    const bool asked = std::exchange(GameInput::Jump, false) || Input::Down(Key::Space);
    // Both flags are cleared in the same frame, whichever was set, so one press can't cause a
    // second jump later.
    if (std::exchange(JumpButton, false) || asked) jumpQueued = true;
    const float2 stick = ReadStick();
    const float pushed = glm::length(stick);
    // Neither gravity nor Move runs meanwhile. A held stick keeps walking speed ready, so he walks
    // on at once afterwards.
    if (busy) {
        jumpQueued = false;
        currentSpeed = pushed > Noticed ? walkSpeed : 0;
        return;
    }
    if (pushed > Noticed || facesView) Turn(pushed > Noticed ? stick : float2(0, 1), dt);
    currentSpeed = MoveTowards(currentSpeed, TargetSpeed(pushed), acceleration * dt);

    // The request is used up even in the air, so a press before landing is lost and not saved.
    const bool jumps = std::exchange(jumpQueued, false) && grounded;
    // Without this, gravity would add up while he stands, and he would drop off an edge at great
    // speed.
    if (grounded && verticalVelocity < 0) verticalVelocity = Pressed;
    if (jumps) LeapUp();
    verticalVelocity += gravity * dt;

    float speed = currentSpeed;
    // At take-off grounded is still true from the last frame; the upward velocity tells that he
    // hasn't landed.
    if (airborneJump && (!grounded || verticalVelocity > 0))
        speed = airSpeed = std::max(airSpeed, currentSpeed);
    else if (airborneJump)
        Land();

    const float3 moved = Move(Owner().Forward() * speed * dt + Up * verticalVelocity * dt, dt);
    const float actual = std::min(std::hypot(moved.x, moved.z) / dt, currentSpeed);
    // Held back by a wall, he loses his run but keeps 0.4 * 1.4 = 0.56 m/s, and has to gather
    // speed again once the way is free.
    if (actual < currentSpeed - 0.5f) currentSpeed = std::max(actual, Slowest * walkSpeed);
    Animate(actual);
    StepSounds(actual, dt);
}

void CharacterMotor::Turn(float2 stick, float dt) {
    const Object& eye = cameraTransform  ? *cameraTransform
                        : Camera::Main() ? Camera::Main()->Owner()
                                         : Owner();
    TurnTo(Owner(), WayOf(stick, eye.Rotation()), turnSpeed * dt);
}

// A light push walks, a full one runs.
float CharacterMotor::TargetSpeed(float pushed) const {
    // Both slopes meet at walkSpeed. A push of 0.375 gives 1.4 * 0.7 = 0.98 m/s, 0.75 gives 1.4
    // and 0.875 gives 3.
    if (pushed <= Noticed) return 0;
    if (pushed >= RunsFrom)
        return std::lerp(walkSpeed, runSpeed, Clamp01((pushed - RunsFrom) / (1 - RunsFrom)));
    return walkSpeed * std::lerp(Slowest, 1.0f, pushed / RunsFrom);
}

void CharacterMotor::LeapUp() {
    airborneJump = true;
    airSpeed = std::max(jumpForwardMin, currentSpeed * jumpMomentum);
    // Gravity is negative, hence the minus: sqrt(2 * 1 * 20) is about 6.3 m/s. Move clears
    // grounded when it sees him rise.
    verticalVelocity = std::sqrt(-2 * jumpHeight * gravity);
    if (!animator) return;
    if (currentSpeed >= runJumpSpeed) {
        animator->CrossFade("JumpRun", 0.08f);
    } else if (const Moves::State* jump = animator->moves->Find("Jump")) {
        animator->CrossFade("Jump", 0.06f, jumpClipStart / jump->motion->seconds);
    }
}

void CharacterMotor::Land() {
    airborneJump = false;
    currentSpeed = std::min(currentSpeed, runSpeed);
    // Another state, such as a dance, isn't cut short by the landing.
    if (animator && animator->State().starts_with("Jump")) animator->CrossFade("Locomotion", 0.15f);
}

// On the ground he goes over kerbs, and falls where it ends. In the air walls stop him.
float3 CharacterMotor::Move(float3 by, float dt) {
    const float3 from = Owner().Position();
    float3 to = from;
    if (grounded && verticalVelocity <= 0) {
        to = body.Walk(from, by * float3(1, 0, 1));
        // A drop deeper than a step starts a fall: he keeps his height for this frame and begins
        // from almost no downward speed, not from Pressed.
        if (from.y - to.y > body.highestStep) {
            to.y = from.y;
            grounded = false;
            verticalVelocity = gravity * dt;
        }
    } else {
        const float3 ahead = by * float3(1, 0, 1), chest = from + Up * (body.height / 2);
        // One sphere at half his height looks ahead. If it hits, he loses the whole way forward
        // but goes on rising or falling.
        const bool blocked = glm::length(ahead) > 0 &&
                             Physics::Sweep(Physics::Sphere{chest, body.radius}, Unit(ahead),
                                 glm::length(ahead) + 0.02f, body.among);
        if (!blocked) to += ahead;
        to.y += by.y;
        const float ground = body.GroundAt({to.x, std::min(from.y, to.y), to.z});
        // While he rises he can't land, even where the ground ahead is higher.
        grounded = verticalVelocity <= 0 && to.y <= ground;
        if (grounded) to.y = ground;
    }
    Owner().SetPosition(to);
    return to - from;
}

void CharacterMotor::Carry(float3 by) {
    if (grounded) Owner().SetPosition(body.Walk(Owner().Position(), by));
}

void CharacterMotor::Animate(float speed) {
    if (!animator) return;
    // Walking fills 0 to 0.5 and running 0.5 to 1, so 3 m/s gives 0.75.
    const float share = speed <= walkSpeed
                            ? speed * 0.5f / walkSpeed
                            : 0.5f + (speed - walkSpeed) * 0.5f / (runSpeed - walkSpeed);
    animator->Set("Speed", share, 0.1f);
    animator->Set("Grounded", grounded);
    const bool walks = animator->State() == "Walk" || animator->State() == "Run";
    KeepPace(*animator, walks ? speed : 0);
}

void CharacterMotor::StepSounds(float speed, float dt) {
    constexpr float Walking = 0.5f, Running = 0.3f, First = 0.25f;  // seconds
    if (grounded && speed > 0.3f) {
        stepTimer += dt;
        if (stepTimer >= (speed > walkSpeed + 0.2f ? Running : Walking)) {
            stepTimer = 0;
            PlayFootstep();
        }
    } else {
        // Standing sets the timer ahead, so the first step of a walk sounds after 0.25 seconds and
        // not after 0.5.
        stepTimer = First;
    }
    if (grounded && !std::exchange(wasGrounded, grounded)) PlayFootstep();
    wasGrounded = grounded;
}

void CharacterMotor::PlayFootstep() {
    auto* source = Get<SoundSource>();
    if (!source || footsteps.empty()) return;
    const int count = int(footsteps.size());
    int step = Random::Int(0, count - 1);
    // The same sound doesn't come twice running: of four, a repeated 3 becomes 0.
    if (count > 1 && step == lastFootstep) step = (step + 1) % count;
    lastFootstep = step;
    source->pitch = Random::Float(0.92f, 1.08f);
    source->PlayOnce(footsteps[step]);
}
