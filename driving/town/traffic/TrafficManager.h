#pragma once

#include "engine/objects/World.h"

#include <deque>
#include <map>

// All cars that may drive about the town. They are made when the scene loads; a lane wakes one that
// rests, and whoever is far from the player rests again.
class TrafficManager : public Component {
public:
    static inline Ref<TrafficManager> Instance;

    // Copies of each template in "Traffic/Car", "Traffic/Bus" and so on.
    int carCount = 3, busesCount = 1, pickupCount = 1, truckCount = 1, sedanCount = 2,
        trailerCount = 1;
    float share = 1;  // of all cars that may drive at this hour
    Ref<Object> walker;  // the player, while he is on foot
    static float3 PlayersPlace(const Object& vehicle);

    // Where a lorry needs both lanes.
    struct NarrowBend {
        float3 middle;  // round which one drives
        float reach;    // metres from there
        bool Has(float3 place) const { return glm::distance(place, middle) < reach; }
    };
    std::vector<NarrowBend> narrowBends;

    // In the order in which they were made. A name that two folders have counts once.
    const std::vector<std::string>& GetAllTags() const { return names; }
    bool WantsMore() const;
    Object* GetPooledObject(const std::string& name);  // none while all of them drive
    void DespawnToPool(Object& car);

    void OnCreate() override;

private:
    void Fill(const std::string& folder, int count);

    int made = 0;
    std::vector<std::string> names;
    std::map<std::string, std::deque<Ref<Object>>> pool;
};
