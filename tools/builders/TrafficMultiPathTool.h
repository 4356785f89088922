#pragma once

#include "engine/objects/World.h"

class TrafficPath;

// Makes lanes for traffic, side by side along one line. Each is named by its side of that line, so
// that those of the next stretch of road find it.
class TrafficMultiPathTool : public Component {
public:
    int laneCount = 2;
    float laneSpacing = 4, nodeSpacing = 5;  // metres
    float globalOffset = 0;                  // of all lanes, to the right
    enum class LaneFlowMode { OneWay, TwoWay } laneFlow = LaneFlowMode::OneWay;
    bool rightSideGoesBackward = true;  // where traffic flows both ways; it keeps left then
    float tangentSmooth = 0.15f;        // how far lanes turn with the next piece in a bend
    std::vector<float3> controlPoints;  // in the tool's own space

    void RebuildAllLanes();
    void FinishAndRemoveSelf();  // the lanes stay
    void EnsureAutoNumber();     // "MultiTraffic 3" comes after "MultiTraffic 2"

    std::string GetLaneName(int lane) const;  // from the left

private:
    float FromMiddle(int lane) const { return float(lane) - float(laneCount - 1) / 2; }
    std::vector<float3> OffsetPolyline(const std::vector<float3>& center, float offset) const;
    TrafficPath& EnsureLane(int lane);
    void CleanupExtraLanes();
};
