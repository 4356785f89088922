#include "tools/traffic/Wanderer.h"

#include "driving/town/traffic/CarAIController.h"
#include "engine/base/Random.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "places/Layers.h"

Wanderer& Wanderer::Begin() {
    while (Object* before = FirstTagged("Player"))
        before->DestroyNow();
    Object& player = World::ActiveScene().Add("Player");
    player.tag = "Player";
    player.SetLayer(Layers::Player);
    auto& box = player.Add<BoxCollider>();
    box.centre = {0, 1.5f, 0};
    box.size = {2.4f, 2.4f, 8};
    player.Add<RigidBody>().kinematic = true;
    auto& wanderer = player.Add<Wanderer>();
    wanderer.lane = FindOne<TrafficPath>();
    player.SetPosition(wanderer.lane->waypoints[0]);
    return wanderer;
}

void Wanderer::ParkAt(const TrafficPath& path, int point) {
    Owner().SetPose(path.waypoints[point], LookAlong(path.DirectionAt(point)));
    waits = INFINITY;
}

void Wanderer::OnFrame(float dt) {
    constexpr float Patience = 20;
    waits -= dt;
    if (waits > 0) return;
    blocked = SomebodyAhead() ? blocked + dt : 0;
    if (blocked > Patience) {
        // As if he had himself towed, but not to where all is new, nor into somebody.
        constexpr float Near = 250, Room = 12;
        const auto isTaken = [](float3 place) {
            return std::ranges::any_of(
                CarAIController::activeCars, [&](const Ref<CarAIController>& car) {
                    return glm::distance(car->Owner().Position(), place) < Room;
                });
        };
        auto lanes = FindAll<TrafficPath>();
        std::erase_if(lanes, [&](const TrafficPath* each) {
            return glm::distance(each->waypoints[0], Owner().Position()) > Near ||
                   isTaken(each->waypoints[0]);
        });
        if (lanes.empty()) return;
        lane = lanes[Random::Int(0, int(lanes.size()) - 1)];
        at = 1;
        blocked = 0;
        Owner().SetPosition(lane->waypoints[0]);
    }
    if (blocked > 0) return;
    if (Random::Float() < dt / 40) waits = Random::Float(5, 15);
    const float3 way = lane->waypoints[at] - Owner().Position();
    if (glm::length(way) < 1 && ++at == lane->waypoints.size()) {
        lane = lane->nextPaths[Random::Int(0, int(lane->nextPaths.size()) - 1)];
        at = 0;
    }
    Owner().SetPose(Owner().Position() + Unit(way) * 9.0f * dt, LookAlong(way));
}

bool Wanderer::SomebodyAhead() const {
    const Physics::Sphere eye{Owner().Position() + float3(0, 1, 0), 1};
    for (const Hit& hit : Physics::SweepAll(eye, Owner().Forward(), 13,
             {.layers = MaskOf(Layers::Traffic, Layers::Player), .without = &Owner()})) {
        // Past a signal that has just turned red he drives on.
        const bool facesHim = glm::dot(hit.object->Forward(), Owner().Forward()) > 0;
        if (hit.object->tag == "Car" || (hit.distance > 5 && facesHim)) return true;
    }
    return false;
}
