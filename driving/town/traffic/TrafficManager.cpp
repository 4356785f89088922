/*
 * Makes all copies of the traffic vehicles at the start and lends them out by name, so none has to
 * be made while driving. A copy is free as long as it isn't active: GetPooledObject looks for such
 * a one, and DespawnToPool makes it free again. Whoever takes a copy has to activate it, else it
 * can be handed out once more.
 */
#include "driving/town/traffic/TrafficManager.h"

#include "driving/town/traffic/CarAIController.h"
#include "engine/base/Random.h"

void TrafficManager::OnCreate() {
    // The first manager stays; a later one destroys its own object before it fills anything.
    if (Instance) return Owner().Destroy();
    Instance = this;
    Fill("Traffic/Car", carCount);
    Fill("Traffic/Bus", busesCount);
    Fill("Traffic/Truck", truckCount);
    Fill("Traffic/Pickup", pickupCount);
    Fill("Traffic/Sedan", sedanCount);
    Fill("Traffic/Trailer", trailerCount);
}

// Traffic stays round him, not round what he has parked.
float3 TrafficManager::PlayersPlace(const Object& vehicle) {
    return Instance && Instance->walker ? Instance->walker->Position() : vehicle.Position();
}

void TrafficManager::Fill(const std::string& folder, int count) {
    for (const std::string& path : TemplatesIn(folder)) {
        const std::string name = path.substr(path.rfind('/') + 1);
        // Pools go by the bare file name, so of two templates with the same name only the first is
        // used.
        if (pool.contains(name)) continue;
        names.push_back(name);
        for (int i = 0; i < count; ++i) {
            Object& car = *Place(path, {.parent = &Owner()});
            car.name = name + std::to_string(i);
            car.SetActive(false);
            pool[name].push_back(car);
            ++made;
        }
    }
}

// The first lanes to ask don't get them all.
bool TrafficManager::WantsMore() const {
    // With 40 made and a share of 0.5, lanes get cars only while fewer than 20 are active, and
    // then at about every second request.
    return float(CarAIController::activeCars.size()) < share * float(made) &&
           Random::Float() < share;
}

Object* TrafficManager::GetPooledObject(const std::string& name) {
    const auto found = pool.find(name);
    if (found == pool.end()) return nullptr;
    std::deque<Ref<Object>>& copies = found->second;
    for (size_t i = 0; i < copies.size(); ++i) {
        // Each copy looked at goes to the back, so the search ends after one round and the copies
        // take turns.
        const Ref<Object> car = copies.front();
        copies.pop_front();
        copies.push_back(car);
        if (car && !car->ActiveInScene()) return car.Get();
    }
    return nullptr;
}

void TrafficManager::DespawnToPool(Object& car) {
    car.SetParent(&Owner());
    car.SetLocalPosition(float3(0));
    car.SetLocalRotation(quat(1, 0, 0, 0));
    if (auto* body = car.Get<RigidBody>()) {
        // Otherwise its old speed could still be there when it is used again.
        body->SetVelocity(float3(0));
        body->SetTurnVelocity(float3(0));
    }
    car.SetActive(false);
}
