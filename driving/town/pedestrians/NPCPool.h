#pragma once

#include "driving/town/pedestrians/NPCAgent.h"

// Where somebody may be, and what he does there. All in the space of its set.
struct NPCSpot : NPCHabits {
    int figure = 0;  // one of the pool's templates
    float3 localPos{0};
    quat localRot{1, 0, 0, 0};
    float3 anchorLocal{0};  // he comes when the camera is near this
};

class NPCSpotSet : public Component {
public:
    std::vector<NPCSpot> spots;
};

// Fills the spots around the camera with people, and takes back those behind it for others.
class NPCPool : public Component {
public:
    std::vector<std::string> templates;
    float activateDistance = 105, releaseDistance = 130;  // metres; height does not count
    float checkInterval = 0.3f;
    int maxActive = 80, spawnPerCheck = 3;
    float share = 1;  // of all spots, at this hour

    int SpotCount() const { return int(spots.size()); }
    int LiveCount() const { return int(live.size()); }
    int CreatedCount() const { return created; }

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    struct SpotRef {
        const NPCSpot* spot;
        Ref<Object> group;  // its set
        float3 anchor;
        float early;  // somebody comes here when the share is above that
        bool taken = false;
    };
    struct Live {
        SpotRef* at;
        Ref<Object> figure;
    };
    bool GoesHome(const Live& each, float3 eye) const;
    void Release(float3 eye);
    void Fill(float3 eye);
    void Spawn(SpotRef& at);

    std::vector<SpotRef> spots;
    std::vector<Live> live;
    std::vector<std::vector<Ref<Object>>> free;  // of each template
    Ref<Object> holder;
    float timer = 0;
    bool first = true, lhd = false;
    int created = 0;
};
