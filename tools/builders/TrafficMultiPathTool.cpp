#include "tools/builders/TrafficMultiPathTool.h"

#include "driving/town/streets/Flat.h"
#include "driving/town/traffic/TrafficPath.h"
#include "tools/builders/Built.h"
#include "tools/builders/NodeLine.h"
#include "tools/builders/SceneMarkers.h"

#include <regex>

namespace {

constexpr float OnLine = 0.001f;  // so near to the line a lane belongs to neither side

// From one direction (0) to another (1), along the arc between them.
float3 Turn(float3 from, float3 to, float share) {
    const float angle = std::acos(std::clamp(glm::dot(from, to), -1.0f, 1.0f));
    if (std::sin(angle) < 1e-3f) return Unit(Blend(from, to, share));
    return (from * std::sin((1 - share) * angle) + to * std::sin(share * angle)) / std::sin(angle);
}

void BuildTrafficPath(TrafficPath& lane, const std::vector<float3>& points, quat turn) {
    Object& object = lane.Owner();
    ClearFolder(object);
    object.SetPose(points.front(), turn);
    lane.waypoints = points;
    for (size_t i = 0; i < points.size(); ++i) {
        Object& node = object.Add("Node" + Digits(i + 1));
        node.SetPosition(points[i]);
        node.Add<TrafficNode>();
    }
}

}  // namespace

void TrafficMultiPathTool::RebuildAllLanes() {
    if (controlPoints.size() < 2) return;
    std::vector<float3> center;
    for (const float3 point : controlPoints)
        center.push_back(Owner().ToWorld(point));
    constexpr float SamePoint = 0.01f;
    center = EveryStep(center, nodeSpacing, SamePoint);
    for (int lane = 0; lane < laneCount; ++lane) {
        const float side = FromMiddle(lane) * laneSpacing;
        std::vector<float3> points = OffsetPolyline(center, side + globalOffset);
        if (laneFlow == LaneFlowMode::TwoWay && std::abs(side) > OnLine &&
            (side > 0) == rightSideGoesBackward)
            std::ranges::reverse(points);
        BuildTrafficPath(EnsureLane(lane), points, Owner().Rotation());
    }
    CleanupExtraLanes();
}

std::vector<float3> TrafficMultiPathTool::OffsetPolyline(
    const std::vector<float3>& center, float offset) const {
    std::vector<float3> line;
    for (size_t i = 0; i < center.size(); ++i) {
        const float3 in = i ? Unit(center[i] - center[i - 1]) : float3(0),
                     out = i + 1 < center.size() ? Unit(center[i + 1] - center[i]) : float3(0);
        const float3 ahead = i == 0                   ? out
                             : i + 1 == center.size() ? in
                                                      : Turn(in, out, Clamp01(tangentSmooth));
        line.push_back(center[i] + RightOf(ahead) * offset);
    }
    return line;
}

std::string TrafficMultiPathTool::GetLaneName(int lane) const {
    const float side = FromMiddle(lane);
    if (std::abs(side) < OnLine) return "Traffic";
    const std::string name = side < 0 ? "TrafficLeft" : "TrafficRight";
    return laneCount == 2 ? name : name + Digits(int(std::ceil(std::abs(side))));
}

TrafficPath& TrafficMultiPathTool::EnsureLane(int lane) {
    return FolderOf(Owner(), GetLaneName(lane)).GetOrAdd<TrafficPath>();
}

void TrafficMultiPathTool::CleanupExtraLanes() {
    std::vector<std::string> names;
    for (int lane = 0; lane < laneCount; ++lane)
        names.push_back(GetLaneName(lane));
    const std::vector<Object*> children(Owner().Children().begin(), Owner().Children().end());
    for (Object* child : children) {
        if (!std::ranges::count(names, child->name)) child->DestroyNow();
    }
}

void TrafficMultiPathTool::FinishAndRemoveSelf() {
    RebuildAllLanes();
    Owner().Remove(*this);
}

void TrafficMultiPathTool::EnsureAutoNumber() {
    static const std::regex Numbered(R"(^MultiTraffic\s+(\d+)$)"),
        Unnumbered(R"(^MultiTraffic(\s*\(\d+\))?$)");
    const Object* parent = Owner().Parent();
    const bool numbered = std::regex_match(Owner().name, Numbered);
    if (!parent || (!numbered && !std::regex_match(Owner().name, Unnumbered))) return;
    if (numbered && parent->AllBelow<TrafficMultiPathTool>(Find::All).size() == 1) return;
    int next = 1;
    for (const Object* child : parent->Children()) {
        std::smatch number;
        if (std::regex_match(child->name, number, Numbered))
            next = std::max(next, ReadNumber<int>(number[1].str()).value_or(0) + 1);
    }
    Owner().name = "MultiTraffic " + Digits(next);
}
