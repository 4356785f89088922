/*
 * Drives cars round and round along lanes given as lists of points. At the start the lanes are
 * measured and the cars spread over them; from then on a car's place is a number of metres along
 * its lane. In each frame the room ahead decides how far it drives, and the new place on the lane
 * gives the model its pose. Outside callers use static functions that share one hold and find the
 * cars through `Instance`.
 */
#include "places/traffic/CorvaRoadTraffic.h"

#include "engine/base/Random.h"

namespace {

constexpr float HalfWidth = 1.05f;

float3 Level(float3 v) {
    return Unit({v.x, 0, v.z});
}

}  // namespace

void CorvaRoadTraffic::OnStart() {
    for (const Lane& lane : lanes) {
        // A running sum with one entry for each point: points at x -100, 0 and 100 give 0, 100 and
        // 200. The last entry is the lane's length.
        std::vector<float>& length = lengths.emplace_back();
        for (size_t i = 0; i < lane.size(); ++i)
            length.push_back(i ? length.back() + glm::distance(lane[i - 1], lane[i]) : 0);
    }
    std::vector<int> onLane(lanes.size()), placed(lanes.size());
    for (const Car& car : cars)
        ++onLane[car.lane];
    for (const Car& car : cars) {
        if (!car.model) continue;
        Driving& added = driving.emplace_back(
            *car.model, car.lane, speed * Random::Float(0.8f, 1.15f));
        // Each car gets a slot and some chance within it: four cars on 200 m have 50 m each, so
        // the second starts between 55 and 80 m.
        added.at = Length(car.lane) * (float(placed[car.lane]++) + Random::Float(0.1f, 0.6f)) /
                   float(onLane[car.lane]);
        Place(added);
    }
}

void CorvaRoadTraffic::OnFrame(float dt) {
    std::erase_if(driving, [](const Driving& car) { return !car.model; });
    for (Driving& car : driving) {
        car.at += car.Drive(RoomAhead(car), gap, dt);
        if (car.at > Length(car.lane)) car.at -= Length(car.lane);
        Place(car);
    }
}

float3 CorvaRoadTraffic::Point(int lane, float at) const {
    const Lane& path = lanes[lane];
    const std::vector<float>& length = lengths[lane];
    if (path.empty()) return float3(0);
    // The first point beyond `at`, so the two lengths below differ and the division holds even
    // where points coincide. With lengths 0, 100 and 200, 150 lies halfway between the last two
    // points.
    const auto next = std::ranges::upper_bound(length, at);
    if (next == length.begin()) return path.front();
    if (next == length.end()) return path.back();
    const size_t i = next - length.begin();
    return Blend(path[i - 1], path[i], (at - length[i - 1]) / (length[i] - length[i - 1]));
}

void CorvaRoadTraffic::Place(Driving& car) const {
    const float3 ahead = Point(car.lane, car.at + 2) - Point(car.lane, car.at - 2);
    const quat turn = glm::length(ahead) > 0.01f ? LookAlong(ahead) : car.model->Rotation();
    car.model->SetPose(Point(car.lane, car.at), turn);
}

// Below zero once the bumper is past. World z and y tell whether the gate is on this car's lane.
float CorvaRoadTraffic::ToGate(const Driving& car, float3 gate) const {
    const float3 away = gate - car.model->Position();
    if (std::abs(away.z) >= 3 || std::abs(away.y) >= 1.5f) return PassingCar::FreeRoad;
    return glm::dot(away, Level(car.model->Forward())) - car.halfLength;
}

float CorvaRoadTraffic::RoomAhead(const Driving& car) const {
    float room = PassingCar::FreeRoad;
    for (const Driving& other : driving) {
        if (&other == &car || other.lane != car.lane) continue;
        const float ahead = other.at - car.at;
        // Who is behind is also ahead, round the loop: from 190 to 10 on a lane of 200 m it is
        // -180 + 200 = 20 m.
        room = std::min(room, ahead < 0 ? ahead + Length(car.lane) : ahead);
    }
    const float3 along = Level(car.model->Forward());
    for (const float3& body : Extra) {
        const float3 away = body - car.model->Position();
        const float ahead = glm::dot(away, along);
        const float aside = std::abs(glm::cross(along, away).y);
        if (std::abs(away.y) <= 1.5f && ahead > 0 && ahead <= 40 && aside <= 2.8f)
            room = std::min(room, std::max(0.0f, ahead - car.halfLength - 7));
    }
    if (hold.Held()) room = std::min(room, car.RoomBeforeGate(ToGate(car, heldPlace), gap));
    return room;
}

void CorvaRoadTraffic::RequestGateHold(float3 place) {
    heldPlace = place;
    hold.Renew();
}

bool CorvaRoadTraffic::GateClear(float3 place) {
    return !Instance || std::ranges::none_of(Instance->driving, [&](const Driving& car) {
        return car.model && BlocksGate(Instance->ToGate(car, place), car.halfLength);
    });
}

bool CorvaRoadTraffic::BodyAt(float3 place, float moreWidth, float moreLength) {
    return Instance && std::ranges::any_of(Instance->driving, [&](const Driving& car) {
        if (!car.model || !car.model->ActiveInScene()) return false;
        const float3 away = place - car.model->Position();
        if (std::abs(away.x) > 8 || std::abs(away.z) > 8) return false;
        const float3 local = glm::abs(car.model->ToLocal(place));
        return local.x < HalfWidth + moreWidth && local.z < car.halfLength + moreLength &&
               local.y < 2;
    });
}
