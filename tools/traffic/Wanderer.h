#pragma once

#include "driving/town/traffic/TrafficPath.h"

// A player who drives along the lanes, and now and then stands in the way for a while.
class Wanderer : public Component {
public:
    static Wanderer& Begin();  // instead of whoever is the player in the scene
    void ParkAt(const TrafficPath& path, int point);

    void OnFrame(float dt) override;

private:
    bool SomebodyAhead() const;

    Ref<TrafficPath> lane;
    size_t at = 1;
    float waits = 0, blocked = 0;  // seconds
};
