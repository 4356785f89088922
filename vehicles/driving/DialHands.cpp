#include "vehicles/driving/DialHands.h"

#include "engine/physics/Vehicle.h"

void DialHands::OnStart() {
    for (auto& [hand, name] : {std::pair(&speed, "HandSpeed"), std::pair(&rpm, "HandRpm")}) {
        hand->shown = Owner().Below(name);
        if (hand->shown) hand->built = EulerOf(hand->shown->LocalRotation());
    }
}

void DialHands::OnFrame(float dt) {
    const Vehicle& vehicle = *Get<Vehicle>();
    Turn(speed, std::abs(vehicle.ShownSpeed()) / mostSpeed, dt);
    Turn(rpm, vehicle.Rpm() / (vehicle.MostRpm() * OverTheRed), dt);
}

void DialHands::Turn(Hand& hand, float to, float dt) {
    constexpr float PerSecond = 9;
    if (!hand.shown) return;
    hand.share = Blend(hand.share, Clamp01(to), std::min(1.0f, PerSecond * dt));
    hand.shown->SetLocalRotation(
        Euler(hand.built.x, hand.built.y, -std::lerp(From, To, hand.share)));
}
