#include "bus_company/depot/sites/SiteTraffic.h"

#include "engine/base/Random.h"
#include "places/traffic/CarWashTraffic.h"

namespace {

constexpr int Cars = 14;
constexpr float Speed = 10, Gap = 7;  // m/s, metres
constexpr float HalfSpan = 185;       // of the road that is used
constexpr float HalfWidth = 1.05f, LaneWidth = 3.4f;

}  // namespace

void SiteTraffic::Show(float3 origin) {
    Owner().SetPosition(origin);
    Owner().SetActive(true);
    if (cars.empty() && makeCar) {
        for (int i = 0; i < Cars; ++i)
            cars.emplace_back(makeCar(Owner(), i), i % 2, Speed * Random::Float(0.75f, 1.15f));
    }
    constexpr float Room = 2 * HalfSpan / ((Cars + 1) / 2);
    for (int i = 0; i < std::ssize(cars); ++i) {
        PassingCar& car = cars[i];
        const float x = (i / 2 + Random::Float(0.1f, 0.6f)) * Room - HalfSpan;
        car.model->SetLocalPosition({x, 0, LaneOf(car)});
        car.model->SetLocalRotation(LookAlong({DirOf(car), 0, 0}));
        car.speed = car.cruise;
    }
}

void SiteTraffic::OnFrame(float dt) {
    const float seconds = dt * std::max(CarWashTraffic::SpeedMul, 0.1f);
    for (PassingCar& car : cars) {
        const float dir = DirOf(car);
        float x = car.model->LocalPosition().x + dir * car.Drive(RoomAhead(car), Gap, seconds);
        if (dir * x > HalfSpan) {
            x = -dir * HalfSpan;
            car.speed = 0.6f * car.cruise;
        }
        car.model->SetLocalPosition({x, 0, LaneOf(car)});
    }
}

float SiteTraffic::RoomAhead(const PassingCar& car) const {
    const float x = car.model->LocalPosition().x;
    float room = PassingCar::FreeRoad;
    const auto mind = [&](float otherX, float halfLengths, float behind) {
        const float ahead = DirOf(car) * (otherX - x) - halfLengths;
        if (ahead > -behind) room = std::min(room, std::max(0.0f, ahead));
    };
    for (const PassingCar& other : cars) {
        if (&other != &car && other.lane == car.lane)
            mind(other.model->LocalPosition().x, car.halfLength + other.halfLength, 1);
    }
    constexpr float HalfBus = 7;
    for (const float3& bus : buses) {
        if (std::abs(bus.z - LaneOf(car)) < LaneWidth) mind(bus.x, car.halfLength + HalfBus, 3);
    }
    return room;
}

bool SiteTraffic::BodyAt(float3 place, float moreWidth, float moreLength) const {
    return std::ranges::any_of(cars, [&](const PassingCar& car) {
        const float3 apart = glm::abs(place - car.model->LocalPosition());
        return apart.x < car.halfLength + moreLength && apart.z < HalfWidth + moreWidth;
    });
}
