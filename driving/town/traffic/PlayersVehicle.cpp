/*
 * Collects the vehicle and the trailers whose truck it is, and hands out the same list until
 * another vehicle is asked for or a part has become null.
 */
#include "driving/town/traffic/PlayersVehicle.h"

#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Trailer.h"

// Every car asks in every frame, and a trailer is never changed on the way.
const std::vector<Ref<Object>>& PlayersVehicle::Parts(Object& vehicle) {
    static Ref<Object> known;
    static std::vector<Ref<Object>> parts;
    const bool allThere = std::ranges::count(parts, nullptr) == 0;
    if (known.Get() == &vehicle && allThere) return parts;
    known = vehicle;
    parts.clear();
    const auto add = [](Object& part) {
        // Both are required: WaitBeforeBend reads the body of each part without testing it.
        if (part.Get<BoxCollider>() && part.Get<RigidBody>()) parts.push_back(part);
    };
    add(vehicle);
    for (Trailer* trailer : FindAll<Trailer>(Find::All)) {
        if (trailer->Truck() && &trailer->Truck()->Owner() == &vehicle) add(trailer->Owner());
    }
    return parts;
}
