/*
 * Carries out orders a little in each frame. MoveTo, SetBrushTargets and SetTool only set targets
 * and switch effects; OnFrame then rolls the carriage, slides and spins the brushes, and fits the
 * motor's sound to the speed. Whoever gives the orders asks Arrived and BrushesParked whether a
 * movement is done. The tool's number picks its jets as well as its entry in Looks, so both lists
 * must keep the order of the enum.
 */
#include "car_wash/forecourt/RolloverWashController.h"

#include "engine/base/Clock.h"

namespace {

constexpr float SlideSpeed = 0.9f;
constexpr float LeastSide = 0.55f, LeastTop = 0.9f;

struct ToolLook {
    bool wet;  // water splashes off the floor
    Colour led;
};
constexpr ToolLook Looks[] = {
    {false, {0.25f, 0.6f, 1}},
    {true, {0.1f, 0.6f, 1}},
    {true, {1, 0.25f, 0.75f}},
    {true, {0.2f, 0.4f, 1}},
    {true, {0.1f, 0.6f, 1}},
    {false, {1, 0.75f, 0.1f}},
};

// Acts only on a change, so a sound that is playing does not start afresh when the same tool is
// set again.
void Switch(const Ref<SoundSource>& sound, bool on) {
    if (!sound || sound->Playing() == on) return;
    on ? sound->Play() : sound->Stop();
}

void Glow(const Ref<MeshRenderer>& lamp, float4 colour) {
    if (lamp) lamp->Override("_EmissionColor", colour);
}

}  // namespace

// The emission rates must be remembered before SetTool(None) sets them to 0, or no jet would ever
// come on again. The brushes are put straight at their parking place instead of sliding there.
void RolloverWashController::OnCreate() {
    const auto remember = [this](const std::vector<Ref<Particles>>& jets) {
        for (const Ref<Particles>& jet : jets)
            rates.emplace_back(jet, jet->perSecond);
    };
    for (const auto& jets : effects)
        remember(jets);
    remember(floorSplash);

    target = homeZ;
    topSpeed = maxSpeed;
    carriage->SetLocalPosition({0, 0, homeZ});
    ParkBrushes();
    side = sideTarget;
    top = topTarget;
    PlaceBrushes();
    SpreadBrushes(0);
    SetTool(Tool::None);
    SetSignal(false);
}

void RolloverWashController::MoveTo(float z, float speed) {
    target = std::clamp(z, railMinZ, railMaxZ);
    // The lower limit keeps the carriage moving even if somebody asks for a speed of 0; otherwise
    // it would never arrive.
    topSpeed = std::max(speed, 0.05f);
}

bool RolloverWashController::Arrived() const {
    // The speed counts too, so that merely passing over the target is no arrival. The 0.01 m is
    // wider than the distance at which RollOn snaps to the target.
    return std::abs(target - CarriageZ()) < 0.01f && std::abs(velocity) < 0.02f;
}

void RolloverWashController::SetTool(Tool tool) {
    activeTool = tool;
    const auto& emitting = effects[size_t(tool)];
    const ToolLook& look = Looks[size_t(tool)];
    for (const auto& [jet, perSecond] : rates) {
        // Depends only on the jet and the tool, so a jet that was remembered twice gets the same
        // answer both times.
        const bool on = std::ranges::count(emitting, jet) ||
                        (look.wet && std::ranges::count(floorSplash, jet));
        if (jet) jet->perSecond = on ? perSecond : 0;  // what flies already comes down
    }
    // Brushing is wet and splashes, but is heard through its own sound.
    Switch(waterAudio, look.wet && tool != Tool::Brush);
    Switch(brushAudio, tool == Tool::Brush);
    Switch(blowerAudio, tool == Tool::Dry);
    SetLed(look.led, tool != Tool::None);
}

bool RolloverWashController::Sprays() const {
    return Looks[size_t(activeTool)].wet;
}

void RolloverWashController::SetBrushTargets(float newSide, float newTop) {
    sideTarget = std::clamp(newSide, LeastSide, sideParkX);
    topTarget = std::clamp(newTop, LeastTop, topParkY);
}

bool RolloverWashController::BrushesParked() const {
    // Asks where the brushes are, not where they shall go: right after ParkBrushes this is still
    // false if they were closed. From 0.55 m out to 1.45 m the sides need one second.
    return std::abs(side - sideParkX) < 0.02f && std::abs(top - topParkY) < 0.02f;
}

void RolloverWashController::SetSignal(bool go) {
    Glow(goSign, go ? float4(0.1f, 2.2f, 0.4f, 1) : float4(0.02f, 0.06f, 0.03f, 1));
    Glow(stopSign, go ? float4(0.08f, 0.01f, 0.01f, 1) : float4(2.4f, 0.12f, 0.08f, 1));
}

void RolloverWashController::SetLed(Colour colour, bool pulse) {
    led = colour;
    pulses = pulse;
    ShineLeds();
}

void RolloverWashController::OnFrame(float dt) {
    RollOn(dt);
    MoveBrushes(dt);
    HumOn(dt);
    if (pulses) ShineLeds();
}

void RolloverWashController::RollOn(float dt) {
    constexpr float There = 0.004f;
    const float z = CarriageZ(), left = target - z;
    if (std::abs(left) < There) {
        velocity = 0;
        if (left != 0) carriage->SetLocalPosition({0, 0, target});
        return;
    }
    // Brakes once the distance left is no more than the way to a standstill: at 0.9 m/s and 0.9
    // m/s² that is 0.45 m. The extra 0.002 m is less than There, so a carriage that stands too
    // early does not count as braking and sets off again.
    const bool brakes = std::abs(left) <= velocity * velocity / (2 * accel) + 0.002f;
    velocity = MoveTowards(velocity, brakes ? 0 : std::copysign(topSpeed, left), accel * dt);
    const float step = velocity * dt;
    // The last step would pass the target, so it ends right on it.
    const bool arrives = std::abs(left) < std::abs(step);
    if (arrives) velocity = 0;
    carriage->SetLocalPosition({0, 0, arrives ? target : z + step});
}

void RolloverWashController::MoveBrushes(float dt) {
    if (side != sideTarget || top != topTarget) {
        side = MoveTowards(side, sideTarget, SlideSpeed * dt);
        top = MoveTowards(top, topTarget, SlideSpeed * dt);
        PlaceBrushes();
    }
    // Turns a minute into degrees a second: 140 become 840. Getting up to full speed, or down from
    // it, takes 1.25 seconds.
    const float fullSpin = brushRpm * 6;
    const float before = spin;
    spin = MoveTowards(spin, activeTool == Tool::Brush ? fullSpin : 0, fullSpin * 0.8f * dt);
    if (spin != before) SpreadBrushes(spin / fullSpin);
    if (spin < 0.1f) return;
    const auto turn = [&](const Ref<Object>& brush, quat by) {
        if (brush) brush->SetLocalRotation(brush->LocalRotation() * by);
    };
    turn(leftSpin, Euler(0, spin * dt));
    turn(rightSpin, Euler(0, -spin * dt));
    turn(topSpin, Euler(spin * dt, 0));
}

// At rest their strips hang limp, and the faster they turn, the further they reach.
void RolloverWashController::SpreadBrushes(float speed) {
    // The root lets them open early: at a quarter of full speed they are already at 0.87, half of
    // the way from 0.74 to 1. Only the directions across the axle are scaled, so their length
    // stays.
    const float wide = std::lerp(0.74f, 1.0f, std::sqrt(speed));
    for (const Ref<Object>& brush : {leftSpin, rightSpin})
        if (brush) brush->SetLocalScale({wide, 1, wide});
    if (topSpin) topSpin->SetLocalScale({1, wide, wide});
}

void RolloverWashController::PlaceBrushes() {
    const auto place = [](const Ref<Object>& slide, int axis, float value) {
        if (!slide) return;
        float3 at = slide->LocalPosition();
        at[axis] = value;
        slide->SetLocalPosition(at);
    };
    place(leftSlide, 0, -side);
    place(rightSlide, 0, side);
    place(topSlide, 1, top);
}

void RolloverWashController::HumOn(float dt) {
    constexpr float Silent = 0.02f;
    if (!motorAudio) return;
    const float effort = Clamp01(std::abs(velocity) / std::max(maxSpeed, 0.1f));
    if (effort > Silent) Switch(motorAudio, true);
    motorAudio->volume += Clamp01(6 * dt) * (0.55f * effort - motorAudio->volume);
    motorAudio->pitch = 0.85f + 0.3f * effort;
    // Stops only when the volume has faded as well, so the hum does not break off when the
    // carriage halts.
    if (effort <= Silent && motorAudio->volume < Silent) Switch(motorAudio, false);
}

// A light runs along them while the machine works.
void RolloverWashController::ShineLeds() {
    const auto now = float(Clock::Time());
    for (size_t i = 0; i < ledRenderers.size(); ++i) {
        // Each lamp lags 0.9 radians behind the one before it, which makes the light run. The
        // power stays between 0.08 and 2; without pulsing it is a steady 1.4, which SetLed writes
        // once.
        const float power = pulses ? (1.2f + 0.8f * std::sin(6 * now)) *
                                         (0.6f + 0.4f * std::sin(8 * now - 0.9f * float(i)))
                                   : 1.4f;
        Glow(ledRenderers[i], float4(led.r, led.g, led.b, 1) * power);
    }
}
