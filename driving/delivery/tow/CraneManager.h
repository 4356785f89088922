#pragma once

#include "driving/delivery/StandStill.h"
#include "driving/town/traffic/TrafficPath.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"

#include <functional>
#include <optional>

class Vehicle;

// Puts a vehicle that is stuck or lost back on the road, in return for an advert: on a free spot of
// the nearest lane that leads where the navigation does.
class CraneManager : public Component {
public:
    static inline Ref<CraneManager> Instance;

    Ref<Button> craneButton;
    Ref<Object> cranePanel;
    Ref<Image> screenFade;
    std::function<void(float3 place)> onBrought;  // to who walks

    float spawnUpOffset = 0.6f;  // metres over the ground
    float stepAlongLane = 8;
    int maxSearchSteps = 12;
    float oppositeLanePenalty = 4;
    float routeDirMinDot = 0.3f;  // of a lane that leads the same way
    float maxLaneDistance = 30;
    float fadeInTime = 0.35f, holdTime = 0.25f, fadeOutTime = 0.5f;  // seconds

    void OpenPanel();
    void ClosePanel();
    void WatchAdButton();
    bool DoCrane();  // false if there is nowhere to put it

    void OnCreate() override { Instance = this; }
    void OnStart() override;
    void OnFrame(float) override;

private:
    struct LanePosition {
        TrafficPath* lane;
        size_t segment;
        float share;  // of the way along it
    };
    struct Spot {
        float3 place, ahead;
    };
    struct Way {
        std::vector<float3> points;
        size_t segment = 0;
        float share = 0;
        float3 ahead{0};
    };

    Routine Tow();
    Routine Fade(float from, float to, float seconds);
    Vehicle* FindPlayer() const;
    std::optional<Way> GetRouteDirection(float3 place) const;
    std::optional<LanePosition> FindNearestLane(float3 place, float3 heading, bool strict) const;
    static Spot GetLanePoint(const LanePosition& at);
    static bool Advance(LanePosition& at, float metres);
    std::optional<Spot> FindSpotFor(const Vehicle& vehicle, float3 walker, float3 heading) const;
    bool PlaceOnRoute(Vehicle& vehicle, const Way& way);
    bool IsFree(const Vehicle& vehicle, const Spot& spot) const;
    void Place(Vehicle& vehicle, const Spot& spot, float higher);

    std::vector<TrafficPath*> paths;
    StandStill still;
    bool busy = false, pendingCrane = false, lastCraneTest = false;
};
