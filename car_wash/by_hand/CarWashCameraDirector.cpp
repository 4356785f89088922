#include "car_wash/by_hand/CarWashCameraDirector.h"

#include "engine/device/Device.h"

namespace {

constexpr float3 Up{0, 1, 0};
constexpr int Shots = 4;
constexpr float RackRoom = 2.8f;  // metres around it

}  // namespace

void CarWashCameraDirector::Focus(VehicleDirtController& newCar, Object& newWorker) {
    car = newCar;
    worker = newWorker;
    timer = 0;
    showcase = stays = false;
}

void CarWashCameraDirector::ShowcaseShot() {
    showcaseT = 0;
    showcase = true;
}

// In a tall window the car's ends would be cut off.
void CarWashCameraDirector::FitWindow() const {
    const float2 window = glm::max(float2(Device::Now().screen), 1.0f);
    const float half = std::tan(glm::radians(fieldOfView / 2)) *
                       std::max(window.y / window.x, 1.0f);
    cam->fieldOfView = glm::degrees(2 * std::atan(half));
}

CarWashCameraDirector::Shot CarWashCameraDirector::Chosen() const {
    constexpr float Near = 0.1f, FirstTurn = 25, TurnPerSecond = 18, AtEnd = 0.3f;
    const Object& body = car->Owner();
    const float3 c = body.ToWorld(car->bMin + car->bSize / 2.0f), ahead = body.Forward();
    if (showcase) {
        const quat turn = Euler(0, FirstTurn + TurnPerSecond * showcaseT);
        return {c + turn * ahead * 5.6f + Up, c + Up * 0.1f};
    }
    const float3 w = worker ? worker->Position() : c, away = (w - c) * float3(1, 0, 1);
    const float3 d = glm::length(away) > Near ? Unit(away) : body.Right(), s = glm::cross(Up, d);
    const Shot turns[Shots - 1] = {
        {w + d * 2.6f + s * 1.6f + Up * 1.4f, w + (c - w) * 0.55f + Up * 0.8f},
        {c + d * 5.6f + Up * 1.9f, c + Up * 0.2f},
        {w + d * 1.5f - s * 1.1f + Up * 0.9f, w + (c - w) * 0.8f + Up * 0.6f},
    };
    if (shot < Shots - 1 && FromRack(turns[shot].from) >= RackRoom) return turns[shot];
    // Before the nose, on the side where he is; from behind the car this would lead onto its roof.
    const float3 beside = d - ahead * glm::dot(d, ahead);
    const float3 side = glm::length(beside) > AtEnd ? Unit(beside) : body.Right();
    return {c + side * 3.0f + ahead * 4.6f + Up * 1.5f, c + Up * 0.3f};
}

float CarWashCameraDirector::FromRack(float3 place) const {
    const float3 way = rack ? place - rack->Position() : float3(RackRoom);
    return std::hypot(way.x, way.z);
}

float3 CarWashCameraDirector::OutOfCar(float3 place) const {
    constexpr float Around = 0.6f, OverRoof = 0.8f, LeastHeight = 0.5f;
    float3 local = car->Owner().ToLocal(place);
    const float3 low = car->bMin - Around, high = car->bMin + car->bSize + Around;
    const bool inside = local.x > low.x && local.x < high.x && local.z > low.z && local.z < high.z;
    if (inside) local.y = std::max(local.y, car->bMin.y + car->bSize.y + OverRoof);
    place = car->Owner().ToWorld(local);
    place.y = std::max(place.y, LeastHeight);
    return place;
}

CarWashCameraDirector::Orbit CarWashCameraDirector::Around(float3 centre, float3 place) {
    const float3 way = place - centre;
    return {glm::degrees(std::atan2(way.x, way.z)), std::hypot(way.x, way.z), way.y};
}

// How far it may be from the car: a post right before the lens would hide half the picture.
float CarWashCameraDirector::InsidePosts(float3 centre, const Orbit& at) const {
    constexpr float Room = 1, PastPost = 2.5f, Beside = 24;  // metres, metres, degrees
    float away = at.away;
    for (const float3 post : posts) {
        const Orbit there = Around(centre, post);
        const float aside = std::remainder(at.heading - there.heading, 360.0f) / Beside;
        if (std::abs(aside) < 1)
            away = std::min(away, there.away - Room + PastPost * aside * aside);
    }
    return away;
}

void CarWashCameraDirector::OnLate(float dt) {
    if (!cam || !car) return;
    if (showcase) {
        showcaseT += dt;
    } else if ((timer += dt) > shotSeconds) {
        timer = 0;
        shot = (shot + 1) % Shots;
    }
    FitWindow();
    const Shot now = Chosen();
    Object& eye = cam->Owner();
    const float3 wanted = stays ? eye.Position() : OutOfCar(now.from);
    if (std::exchange(cuts, false)) eye.SetPose(wanted, LookAlong(now.at - wanted));
    const auto lookFrom = [&](float3 place) {
        eye.SetPose(place,
            glm::slerp(eye.Rotation(), LookAlong(now.at - place), Clamp01(dt * smooth * 1.4f)));
    };
    if (stays) return lookFrom(eye.Position());
    // It goes round the car, not through it.
    const float3 centre = car->Owner().ToWorld(car->bMin + car->bSize / 2.0f);
    Orbit at = Around(centre, eye.Position());
    const Orbit to = Around(centre, wanted);
    const float before = at.heading;
    at.heading = DampAngle(at.heading, to.heading, speed.heading, 1 / smooth, dt);
    at.away = Damp(at.away, to.away, speed.away, 1 / smooth, dt);
    at.height = Damp(at.height, to.height, speed.height, 1 / smooth, dt);
    at.away = InsidePosts(centre, at);
    float3 place = centre + Euler(0, at.heading) * float3(0, at.height, at.away);
    // On its way from one side to the other it rises over the rack.
    constexpr float OverRack = 2.4f, Above = 1.2f;
    const float nearness = Clamp01((RackRoom - FromRack(place)) / (RackRoom - Above));
    place.y = std::max(place.y, OverRack * nearness);
    // The eye turns with its way round, or the car would slip out of the picture.
    eye.SetRotation(Euler(0, at.heading - before) * eye.Rotation());
    lookFrom(place);
}
