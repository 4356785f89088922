#include "tools/autopilot/Pace.h"

namespace {

constexpr float Ms = 1 / 3.6f;  // of a km/h
constexpr float HardBrake = 0.85f, NormalBrake = 0.25f;
constexpr float Standing = 3;  // slower vehicles queue
constexpr float Creeps = 15;   // up to the end of a queue
constexpr float QueueBraking = 5.5f, QueueReaction = 1.05f, FullStopWithin = 8;

struct Step {
    float at, value;
};
// Straight from step to step.
float Steps(std::span<const Step> steps, float at) {
    for (size_t i = 1; i < steps.size(); ++i) {
        if (at > steps[i].at) continue;
        const Step from = steps[i - 1], to = steps[i];
        return Blend(from.value, to.value, (at - from.at) / (to.at - from.at));
    }
    return steps.back().value;
}

float RedLightSpeed(float away) {
    constexpr Step Limits[] = {{3.5f, 3}, {7, 8}, {14, 18}, {26, 30}};
    return away <= 3.5f ? 0 : away > 26 ? INFINITY : Steps(Limits, away);
}

}  // namespace

// ---- The road ----

float Pace::ScanLength(float speed) {
    speed *= Ms;
    return std::clamp(1.1f * speed + speed * speed / 5.2f + 20, 55.0f, 140.0f);
}

float Pace::CornerSpeed(float top, float speed, std::span<const Route::Bend> bends) {
    constexpr float Braking = 2.6f;                                                   // m/s²
    constexpr Step Shares[] = {{15, 0.78f}, {35, 0.32f}, {60, 0.18f}, {180, 0.18f}};  // of the top
    constexpr Step Limits[] = {{60, 18}, {75, 13}, {100, 12}, {180, 12}};
    const float reaction = 1.1f * speed * Ms + 10;
    float least = top;
    for (const auto& [away, turn] : bends) {
        const float degrees = std::abs(turn);
        if (degrees < 15) continue;
        const float corner = std::min(top * Steps(Shares, degrees),
            degrees < Limits[0].at ? INFINITY : Steps(Limits, degrees));
        const float room = std::max(away - reaction, 0.0f), ms = corner * Ms;
        least = std::min(least, std::sqrt(2 * Braking * room + ms * ms) / Ms);
        const bool near = (degrees >= 35 && away <= 12) ||
                          (degrees >= 75 && away <= std::max(12.0f, reaction + 4));
        if (near) least = std::min(least, corner);
    }
    return least;
}

float Pace::FinishSpeed(float top, float away) {
    constexpr Step Limits[] = {{13, 9}, {25, 18}, {45, 28}};
    return away >= 45 ? top : std::min(top, Steps(Limits, std::max(away, 13.0f)));
}

// ---- What is on it ----

float Pace::Target(float limit, float speed, const Obstacles& ahead, bool closesIn) {
    following = ahead.vehicle < INFINITY;
    emergency = false;
    followGap = BaseGap;
    float target = limit;
    const float ms = speed * Ms;
    if (following) {
        const float closing = ms - ahead.vehicleSpeed * Ms;
        const float meets = closing > 0.1f ? ahead.vehicle / closing : INFINITY;  // seconds
        followGap = 1.1f * ms + BaseGap;
        if (closesIn) followGap = std::min(followGap, 0.3f * ms + 4);
        if (ahead.vehicleSpeed < Standing) {
            const float stops = ms * ms / (2 * QueueBraking) + QueueReaction * ms + BaseGap;
            const float room = std::max(ahead.vehicle - BaseGap, 0.0f);
            const bool fast = speed > Creeps;
            emergency = ahead.vehicle <= FullStopWithin || meets < 1.1f ||
                        (fast && ahead.vehicle / std::max(stops, 32.0f) < 0.72f);
            target = std::min(target, std::sqrt(2 * QueueBraking * room) / Ms);
            if (ahead.vehicle <= FullStopWithin) target = 0;
        } else if (ahead.vehicle < 2.8f || meets < 0.75f) {
            emergency = true;
            target = 0;
        } else {
            const float front = ahead.vehicleSpeed;
            const float follow = front +
                                 std::clamp(1.6f * (ahead.vehicle - followGap), -12.0f, 18.0f);
            target = std::min(target, std::max(follow, front < 20 ? front : 0));
        }
    }
    if (ahead.StopLine() < INFINITY)
        target = std::min(target, RedLightSpeed(ahead.StopLine()));
    else if (ahead.crosswalk < INFINITY)
        target = std::min(target, 28 - 10 * Clamp01((18 - ahead.crosswalk) / 8));
    if (ahead.building < 2.5f) return 0;
    return ahead.building < 6 ? std::min(target, 8.0f) : target;
}

// ---- The pedals ----

void Pace::Press(Controls& controls, float speed, float target, const Obstacles& ahead,
    bool closesIn, float dt) {
    Controls wanted;
    float throttlePerSecond = 0.9f, brakePerSecond = 1;
    const float line = ahead.StopLine();
    if (line < INFINITY) {
        throttlePerSecond = 1.8f;
        brakePerSecond = 2.2f;
        const float close = 1 - Clamp01((line - 3.5f) / 16.5f),
                    tooFast = Clamp01((speed - target - 2) / 23);
        if (line <= 3.5f)
            wanted.brake = HardBrake;
        else if (speed > target + 2)
            wanted.brake = 0.16f + 0.69f * std::max(close, tooFast);
    } else if (following) {
        wanted = Follow(speed, ahead, closesIn, dt);
        throttlePerSecond = wanted.throttle > controls.throttle ? 0.28f : 0.8f;
        brakePerSecond = emergency ? 3 : 0.85f;
    } else {
        holds = false;
        sinceFree = 0;
        const float missing = target - speed;
        if (target <= 0.5f)
            wanted.brake = HardBrake;
        else if (missing >= -3)
            wanted.throttle = missing > 15 ? 1 : missing > 7 ? 0.6f : missing > 2 ? 0.3f : 0.18f;
        else if (missing <= -22)
            wanted.brake = NormalBrake + 0.6f * Clamp01((-22 - missing) / 30);
        else if (missing <= -12)
            wanted.brake = 0.05f + 0.2f * Clamp01((-12 - missing) / 10);
    }
    // A corner waits neither for who lets it roll nor for who drives ahead.
    const float tooFast = speed - target - 3;
    if (line == INFINITY && ahead.bend < (following ? 32 : 20) && tooFast > 0) {
        wanted.throttle = 0;
        wanted.brake = std::max(wanted.brake, 0.15f + 0.5f * Clamp01(tooFast / 12));
        brakePerSecond = 2.2f;
    }
    controls.throttle = MoveTowards(controls.throttle, wanted.throttle, throttlePerSecond * dt);
    controls.brake = MoveTowards(controls.brake, wanted.brake, brakePerSecond * dt);
}

Controls Pace::Follow(float speed, const Obstacles& ahead, bool closesIn, float dt) {
    const float gap = std::max(followGap, BaseGap), away = ahead.vehicle,
                front = ahead.vehicleSpeed, closing = speed - front;
    const auto brake = [&](float amount) {
        holds = true;
        sinceFree = 0;
        return Controls{.brake = amount};
    };
    if (emergency) {
        const bool queue = front < Standing && away < 12;
        return brake(queue ? HardBrake : 0.45f + 0.4f * Clamp01((speed - 10) / 35));
    }
    if (front < 2) {
        if (away <= FullStopWithin) return brake(HardBrake);
        const float ms = speed * Ms, room = away - BaseGap,
                    needed = QueueReaction * ms + ms * ms / (2 * QueueBraking);
        if (room > needed + 2 && speed < Creeps) return {.throttle = 0.25f};
        return brake(room <= needed ? NormalBrake + 0.6f * (1 - Clamp01(room / needed)) : 0);
    }
    if (closesIn && away > gap + 2) {
        holds = false;
        sinceFree = 0;
    }
    const bool brakes = closing > 2 && away <= gap + 2;
    if (brakes || holds) {
        const float hard = std::max(1 - Clamp01((away - gap) / 2), Clamp01((closing - 2) / 16));
        if (brakes) brake(0);
        const bool free = closing <= 1 && away >= gap + 5.5f;
        sinceFree = free ? sinceFree + dt : 0;
        if (sinceFree >= 0.75f) {
            holds = false;
            sinceFree = 0;
        }
        return {.brake = brakes ? 0.1f + 0.24f * hard : 0};
    }
    if (away <= gap + 5 && closing > 0.5f) return {};
    const float hurry = closesIn ? std::clamp(1.5f * (away - gap), 0.0f, 25.0f) : 0;
    const float missing = front + hurry - speed;
    if (hurry > 0.5f && missing > 0) return {.throttle = 0.3f + 0.5f * Clamp01(missing / 20)};
    if (missing > 2.5f) return {.throttle = 0.11f + 0.13f * Clamp01((missing - 2.5f) / 12.5f)};
    return {.throttle = missing >= -1 ? 0.07f + 0.1f * Clamp01((front - 5) / 40) : 0};
}
