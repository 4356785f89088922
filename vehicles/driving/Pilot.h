#pragma once

#include "engine/physics/Vehicle.h"

#include <span>

// For tests and tools: somebody who drives along a line, no faster than its bends allow.
class Pilot {
public:
    float sideways = 1.4f, braking = 1.2f;  // m/s² that he likes
    float fastest = 12.5f;                  // m/s

    explicit Pilot(Vehicle& vehicle) : vehicle(vehicle) {}

    void Drive(std::span<const float3> line, float mostSpeed = INFINITY) {
        vehicle.steer = SteerTo(Ahead(line));
        HoldSpeed(std::min(SpeedOn(line.subspan(std::max<size_t>(at, 2) - 2)), mostSpeed));
    }

    // The point to which he steers.
    float3 Ahead(std::span<const float3> line) {
        constexpr size_t Seen = 10;
        for (size_t next = at; next < std::min(at + Seen, line.size()); ++next) {
            if (Away(line[next]) < Away(line[at])) at = next;
        }
        const float metres = 4 + 0.6f * std::abs(vehicle.Speed());
        size_t ahead = at;
        while (ahead + 1 < line.size() && Away(line[ahead]) < metres)
            ++ahead;
        return line[ahead];
    }

    // The wheels for the circle on which the vehicle meets that place.
    float SteerTo(float3 place) const {
        const auto axle = [this](const Ref<Wheel>& wheel) {
            return vehicle.Owner().ToLocal(wheel->Owner().Position()).z;
        };
        const float rear = axle(vehicle.Wheels().back()),
                    base = axle(vehicle.Wheels().front()) - rear;
        const float3 to = vehicle.Owner().ToLocal(place) - float3(0, 0, rear);
        const float angle = glm::degrees(std::atan(2 * base * to.x / (to.x * to.x + to.z * to.z)));
        return std::clamp(angle / vehicle.MostSteerNow(), -1.0f, 1.0f);
    }

    // Slow enough for the sharpest bend of the coming metres.
    float SpeedOn(std::span<const float3> line) const {
        float speed = fastest, away = 0;
        for (size_t i = 0; i + 2 < line.size(); ++i) {
            const float3 before = line[i + 1] - line[i], behind = line[i + 2] - line[i + 1];
            const float turn = std::acos(std::min(glm::dot(Unit(before), Unit(behind)), 1.0f));
            const float square = sideways * glm::length(behind) / std::max(turn, 1e-3f);
            speed = std::min(speed, std::sqrt(square + 2 * braking * away));
            if (i >= 2) away += glm::length(before);  // he has passed the first ones
        }
        return speed;
    }

    void HoldSpeed(float wanted) {
        const float speed = vehicle.Speed();
        vehicle.throttle = std::clamp(wanted - speed, 0.0f, 1.0f);
        vehicle.brake = wanted == 0 ? 1 : std::clamp((speed - wanted) * 0.4f - 0.1f, 0.0f, 1.0f);
    }

    size_t at = 0;  // of his line's points, the nearest

private:
    float Away(float3 place) const {
        const float3 to = place - vehicle.Owner().Position();
        return std::hypot(to.x, to.z);
    }

    Vehicle& vehicle;
};
