#pragma once

#include "engine/physics/OnFoot.h"
#include "engine/sound/SoundSource.h"
#include "people/Joystick.h"

class Animator;

// Walks, runs and jumps as the stick or the keys say, ahead being where the camera looks. Its
// object is where the feet are.
class CharacterMotor : public Component {
public:
    float walkSpeed = 1.4f, runSpeed = 4.6f;  // metres a second
    float turnSpeed = 720;                    // degrees a second
    float acceleration = 10;
    float jumpHeight = 1, gravity = -20;
    // On the way a jump carries farther than on the spot.
    float jumpForwardMin = 2.2f, jumpMomentum = 1.1f, runJumpSpeed = 2.8f;
    float jumpClipStart = 0.19f;  // seconds: by then he has crouched
    std::string axisX = "Horizontal", axisY = "Vertical";

    // What the scene sets.
    std::vector<Ref<Sound>> footsteps;
    Ref<Animator> animator;
    Ref<Object> cameraTransform;
    Ref<Joystick> joystick;
    OnFoot body{.radius = 0.28f, .height = 1.77f, .highestStep = 0.35f};

    bool facesView = false;  // who looks through his own eyes turns with them
    bool busy = false;       // with something else: he stays where he is until that is done

    static inline bool JumpButton = false;
    void Jump() { jumpQueued = true; }
    void ResetMotion();
    void Carry(float3 by);  // something else moves him, as far as nothing is in the way

    float Speed() const { return currentSpeed; }
    bool Grounded() const { return grounded; }

    void OnEnable() override;
    void OnFrame(float dt) override;

private:
    float2 ReadStick() const;
    void Turn(float2 stick, float dt);
    float TargetSpeed(float pushed) const;
    void LeapUp();
    void Land();
    float3 Move(float3 by, float dt);
    void Animate(float speed);
    void StepSounds(float speed, float dt);
    void PlayFootstep();

    float verticalVelocity = 0, currentSpeed = 0, airSpeed = 0;
    bool grounded = true, wasGrounded = true;
    bool jumpQueued = false, airborneJump = false;
    float stepTimer = 0;
    int lastFootstep = -1;
};
