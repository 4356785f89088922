#include "places/traffic/CarWashTraffic.h"

#include "engine/base/Random.h"

namespace {

constexpr float HalfWidth = 1.05f, LaneWidth = 3.2f;
constexpr float Middle = 4.7f;  // from a car's middle to its bumpers and back, as gaps are measured

}  // namespace

void CarWashTraffic::OnStart() {
    std::erase(cars, nullptr);
    const int count = int(cars.size());
    for (int i = 0; i < count; ++i) {
        const int lane = i % int(lanes.size());
        const float share = Clamp01(float(i) / float(count) + Random::Float(-0.03f, 0.03f));
        cars[i]->SetLocalPosition({std::lerp(minX, maxX, share), 0, lanes[lane].z});
        cars[i]->SetLocalRotation(LookAlong({lanes[lane].dir, 0, 0}));
        driving.emplace_back(*cars[i], lane, speed * Random::Float(0.75f, 1.15f));
    }
}

void CarWashTraffic::OnFrame(float dt) {
    const float seconds = dt * std::max(SpeedMul, 0.1f);
    std::erase_if(driving, [](const PassingCar& car) { return !car.model; });
    for (PassingCar& car : driving) {
        const float dir = lanes[car.lane].dir;
        const float3 place = car.model->LocalPosition();
        const float x = place.x + dir * car.Drive(RoomAhead(car), gap, seconds);
        if (dir > 0 ? x > maxX : x < minX)
            ComeRoundAgain(car, dir > 0 ? minX : maxX);
        else
            car.model->SetLocalPosition({x, place.y, place.z});
    }
}

float CarWashTraffic::Along(const PassingCar& car, float x) const {
    return (x - car.model->LocalPosition().x) * lanes[car.lane].dir;
}

float CarWashTraffic::RoomAhead(const PassingCar& car) const {
    float room = PassingCar::FreeRoad;
    for (const PassingCar& other : driving) {
        if (&other == &car || other.lane != car.lane) continue;
        const float ahead = Along(car, other.model->LocalPosition().x);
        if (ahead > 0) room = std::min(room, ahead - car.halfLength - other.halfLength + Middle);
    }
    for (const float3& body : Extra) {
        const float ahead = Along(car, body.x) - 4;
        const bool onLane = std::abs(body.z - lanes[car.lane].z) < LaneWidth;
        if (onLane && ahead > -2) room = std::min(room, std::max(0.0f, ahead));
    }
    if (hold.Held())
        room = std::min(room, car.RoomBeforeGate(Along(car, heldX) - car.halfLength, gap));
    return room;
}

// Behind whoever is there already, or it would appear inside him.
void CarWashTraffic::ComeRoundAgain(PassingCar& car, float x) {
    constexpr int MostPasses = 60;
    const auto [z, dir] = lanes[car.lane];
    bool moved = true;
    const auto giveWay = [&](float otherX, float room, float distance) {
        if (std::abs(x - otherX) >= room) return;
        x = otherX - distance * dir;
        moved = true;
    };
    for (int pass = 0; moved && pass < MostPasses; ++pass) {
        moved = false;
        for (const float3& body : Extra) {
            if (std::abs(body.z - z) < LaneWidth)
                giveWay(body.x, car.halfLength + 11, car.halfLength + 12);
        }
        for (const PassingCar& other : driving) {
            if (&other == &car || other.lane != car.lane) continue;
            // Rounding must not put it back where it was.
            const float room = car.halfLength + other.halfLength + gap;
            giveWay(other.model->LocalPosition().x, room, room + 0.01f);
        }
    }
    car.speed = std::min(car.speed, 0.6f * car.cruise);
    car.model->SetLocalPosition({x, 0, z});
}

void CarWashTraffic::RequestGateHold(float x) {
    heldX = x;
    hold.Renew();
}

bool CarWashTraffic::GateClear(float x, float laneZ) const {
    return std::ranges::none_of(driving, [&](const PassingCar& car) {
        return car.model && std::abs(lanes[car.lane].z - laneZ) < 8 &&
               BlocksGate(Along(car, x) - car.halfLength, car.halfLength);
    });
}

bool CarWashTraffic::BodyAt(float3 place, float moreWidth, float moreLength) const {
    // Most of those who ask are nowhere near the road.
    const bool nearRoad = std::ranges::any_of(lanes,
        [&](const Lane& lane) { return std::abs(place.z - lane.z) < HalfWidth + moreWidth; });
    return nearRoad && std::ranges::any_of(driving, [&](const PassingCar& car) {
        if (!car.model || !car.model->ActiveInScene()) return false;
        const float3 apart = glm::abs(place - car.model->LocalPosition());
        return apart.x < car.halfLength + moreLength && apart.z < HalfWidth + moreWidth;
    });
}
