#pragma once

#include "engine/objects/Object.h"

#include <deque>
#include <optional>

// Keeps only the scenery near the player. It hangs below one object in groups, chunks and pieces;
// the pieces are what is switched. So one may drive on for hours, and each picture costs the same.
class ChunkActivator : public Component {
public:
    Ref<Object> contentRoot;  // else the object named "Content"
    float onRadius = 600, offRadius = 700;
    float teleportDistance = 300;  // a leap so wide brings all that is near at once
    float checkInterval = 0.5f;
    int maxTogglePerFrame = 3;
    // What roads, lanes and the like hang on stays.
    std::vector<std::string> keepPrefixes{
        "Road", "GPS", "Traffic", "SpawnPoint", "Cinematic", "POI", "Perlintasan"};

    void SetPlayer(Object& followed);
    void SeeAsFarAs(float metres);  // the player's choice: 1000 unless he made one
    int ChunkCount() const { return int(chunks.size()); }
    int ActiveCount() const;

    void OnCreate() override { Collect(); }
    void OnFrame(float dt) override;

private:
    struct Chunk {
        std::string name;
        float3 centre{0};
        std::vector<Ref<Object>> visuals;
        bool on = true, queued = false;
    };
    void Collect();
    void FullPass();
    void Check(float3 place);
    void ProcessQueue(float3 place);
    static void Set(Chunk& chunk, bool on);
    bool IsKeep(std::string_view name) const;

    std::vector<Chunk> chunks;
    std::deque<Chunk*> toOn, toOff;
    Ref<Object> player;
    std::optional<float3> lastPos;
    float timer = 0;
};
