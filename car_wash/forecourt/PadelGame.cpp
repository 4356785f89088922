/*
 * Plays an endless rally without any physics. The share flown, from 0 to 1, drives it all: the
 * ball's place is computed from it, and so are the swings of hitter and receiver, which
 * PadelRacket turns into a pose of arm and racket. When it reaches 1, the receiver becomes the
 * hitter and a new flight begins.
 */
#include "car_wash/forecourt/PadelGame.h"

#include "engine/base/Random.h"

void PadelRacket::OnPose() {
    constexpr float AlongHand = 0.7f, Reach = 0.48f, Height = 1.05f;
    auto* figure = Get<Animator>();
    // Taken before ReachFor bends the arm, so the blend starts from the animated hand.
    const float3 wrist(figure->Place(Bone::RightHand)[3]),
        knuckle(figure->Place(Bone::RightMiddle)[3]);
    const float3 ready = Unit(Owner().Forward() + float3(0, 0.35f, 0));
    // From the right side round to the front, and on to the left.
    const quat turn = Owner().Rotation() * Euler(0, 15 - 75 * swing);
    const float3 out = turn * float3(0, 0, 1);
    const float share = SmoothStep(1, 0.5f, std::abs(swing));
    const float3 reached = Owner().Position() + out * Reach + float3(0, Height, 0);
    figure->ReachFor(Side::Right, reached, share);
    figure->Grip(Side::Right, 1);
    model->SetPose(glm::mix(glm::mix(wrist, knuckle, AlongHand), reached + out * 0.06f, share),
        LookAlong(Unit(glm::mix(ready, out, share))));
}

void PadelGame::OnStart() {
    // TargetFor scatters around these homes, so they must be known before the first target is
    // chosen.
    for (size_t i = 0; i < players.size(); ++i)
        homes[i] = players[i]->LocalPosition();
    from = Hand(hitter);
    to = TargetFor(receiver);
}

float3 PadelGame::Hand(int player) const {
    return players[size_t(player)]->LocalPosition() + float3(0, 1.1f, 0);
}

float3 PadelGame::TargetFor(int player) const {
    const float3 home = homes[size_t(player)];
    const float most = halfWidth - 0.6f;
    return {std::clamp(home.x + Random::Float(-1.8f, 1.8f), -most, most), home.y + 1,
        home.z + Random::Float(-1.2f, 1.2f)};
}

void PadelGame::OnFrame(float dt) {
    flown = Clamp01(flown + dt / flight);
    FlyBall();
    for (int i = 0; i < int(players.size()); ++i)
        MovePlayer(i, dt);
    for (int i = 0; i < int(players.size()); ++i) {
        constexpr float Swing = 0.35f;  // seconds before the ball comes, and after
        // Both count in swing times: 0.175 seconds before the ball comes, the receiver's swing is
        // -0.5. It reaches 0 with the ball, and as the next hitter he goes on from there without a
        // jump.
        const float after = flown * flight / Swing, before = (1 - flown) * flight / Swing;
        if (auto* racket = players[size_t(i)]->Get<PadelRacket>())
            racket->swing = i == hitter     ? std::min(after, 1.0f)
                            : i == receiver ? std::max(-before, -1.0f)
                                            : 1;
    }
    // Comes last, so that the ball is still shown at the end of its flight.
    if (flown >= 1) Hit();
}

void PadelGame::Hit() {
    hitter = receiver;
    receiver = (hitter < 2 ? 2 : 0) + Random::Int(0, 1);
    from = Hand(hitter);
    to = TargetFor(receiver);
    flight = Random::Float(1, 1.5f);
    flown = 0;
}

// A high arc up to the bounce, and a small hop after it.
void PadelGame::FlyBall() {
    constexpr float Bounce = 0.7f, Radius = 0.1f, Arc = 2.4f, Hop = 0.9f;
    constexpr float Pi = std::numbers::pi_v<float>;
    float3 place = glm::mix(from, to, flown);
    const float first = flown / Bounce, second = (flown - Bounce) / (1 - Bounce);
    // Both halves give just the radius at the bounce, so the height does not jump there. The
    // flight starts at the hitter's hand and ends at the target's height, each raised by the
    // radius.
    place.y = Radius + (flown < Bounce ? Arc * std::sin(Pi * first) + place.y * (1 - first)
                                       : Hop * std::sin(Pi * second) + place.y * second);
    ball->SetLocalPosition(place);
}

void PadelGame::MovePlayer(int player, float dt) {
    constexpr float RunSpeed = 3.2f, TurnSpeed = 6, Stands = 0.00001f, FadeSeconds = 0.15f;
    Object& object = *players[size_t(player)];
    const float3 here = object.LocalPosition();
    const float3 goal = player == receiver ? float3(to.x, here.y, to.z) : homes[size_t(player)];
    const float3 next = MoveTowards(here, goal, RunSpeed * dt), step = next - here;
    object.SetLocalPosition(next);
    const quat ahead = Euler(0, player < 2 ? 0 : 180);
    object.SetLocalRotation(glm::slerp(object.LocalRotation(), ahead, Clamp01(TurnSpeed * dt)));
    // Stands is compared with a squared length, so steps below about 3 mm count as standing.
    if (auto* animator = object.Get<Animator>())
        animator->CrossFade(glm::dot(step, step) > Stands ? "Walk" : "Idle", FadeSeconds);
}
