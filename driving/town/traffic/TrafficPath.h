#pragma once

#include "engine/base/Bounds.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"

// A lane of the town. While the player is near, it puts cars from the pool on its way; they go on
// by themselves, from lane to lane.
class TrafficPath : public Component {
public:
    std::vector<float3> waypoints;  // in driving order
    std::vector<Ref<TrafficPath>> nextPaths;
    bool autoNextPath = false;  // goes on in those of its name that begin where it ends

    // No car appears on the first and the last points, where lanes meet.
    bool skipEndpoints = true;
    int skipStartNodes = 1, skipEndNodes = 1;
    float spawnInterval = 10;  // seconds

    bool narrow = false;        // two buses can't pass each other there
    std::vector<int> busStops;  // points, in driving order
    Ref<Collider> signal;       // at its end: what cars stop at while it is red
    bool Red() const { return signal && signal->Working(); }
    bool LeadsIntoNarrow() const {
        return narrow || (nextPaths.size() == 1 && nextPaths[0]->narrow);
    }

    float3 DirectionAt(int index) const;
    float BendSpeedAt(int index) const { return bendSpeeds[index]; }  // m/s
    float LengthTo(int index) const { return lengths[index]; }        // metres
    float Length() const { return lengths.back(); }

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    Routine Begin();
    void AutoFindNextPaths();
    void MeasureBends();
    void InitialSpawn();
    void SpawnCarFromPool();
    void TrySpawnCar(int index);
    bool IsSpawnableIndex(int index) const;

    Ref<Object> player;
    Bounds pathBounds;
    std::vector<float> bendSpeeds, lengths;
    bool spawns = false;
    float sinceSpawn = 0;
};
