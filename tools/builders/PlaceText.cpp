#include "tools/builders/PlaceText.h"

#include "driving/town/traffic/TrafficPath.h"
#include "engine/base/Text.h"
#include "tools/builders/Built.h"
#include "tools/builders/CityGrid.h"
#include "tools/builders/POITool.h"
#include "tools/builders/RoadTool.h"
#include "tools/builders/TerrainTool.h"
#include "tools/builders/TrafficMultiPathTool.h"
#include "tools/builders/TrafficTool.h"

#include <map>
#include <stdexcept>
#include <variant>

namespace {

using Words = std::vector<std::string>;

[[noreturn]] void Refuse(const std::string& why) {
    throw std::runtime_error(why);
}

float NumberAt(const Words& words, size_t place) {
    const auto number = place < words.size() ? ReadNumber<float>(words[place]) : std::nullopt;
    if (!number) Refuse(words[0] + " needs a number in place " + Digits(place));
    return *number;
}
float3 PlaceAt(const Words& words, size_t first) {
    return {NumberAt(words, first), NumberAt(words, first + 1), NumberAt(words, first + 2)};
}

// ---- Settings by their names ----

template <class T>
using Field = std::variant<bool T::*, int T::*, float T::*, float2 T::*, std::string T::*,
    Ref<Material> T::*>;
template <class T> using Fields = std::map<std::string_view, Field<T>>;

#define FIELD(name)                                                                                \
    { #name, &T::name }

template <class T> const Fields<T> FieldsOf = {};

template <>
const Fields<RoadSettings> FieldsOf<RoadSettings> = [] {
    using T = RoadSettings;
    return Fields<T>{FIELD(roadWidth), FIELD(dirtWidth), FIELD(roadRaiseHeight),
        FIELD(roadMaterial), FIELD(dirtMaterial), FIELD(terrainMaterial), FIELD(backgroundMaterial),
        FIELD(dirtPhysicMaterial), FIELD(terrainPhysicMaterial), FIELD(uvScaleRoad),
        FIELD(uvScaleDirt), FIELD(uvScaleTerrain), FIELD(uvScaleBackground), FIELD(maxIncline),
        FIELD(splineSamplesPerSegment), FIELD(splineResampleStep), FIELD(generateTerrain),
        FIELD(terrainWidth), FIELD(variationAmplitude), FIELD(variationAlongScale),
        FIELD(variationLateralScale), FIELD(terrainEdgeFalloff), FIELD(noiseSeed),
        FIELD(layer2Weight), FIELD(flatPad), FIELD(padWidth), FIELD(padOffset),
        FIELD(useFlatEndcaps), FIELD(flatLength), FIELD(flatEase), FIELD(generateBackground),
        FIELD(backgroundHeight), FIELD(backgroundVerticalOffset), FIELD(backgroundEdgePad),
        FIELD(backgroundPadWidth)};
}();

template <>
const Fields<TerrainSettings> FieldsOf<TerrainSettings> = [] {
    using T = TerrainSettings;
    return Fields<T>{FIELD(TerrainWidth), FIELD(TerrainLength), FIELD(GrassMaterial),
        FIELD(CastShadow), FIELD(ReceiveShadow), FIELD(EnableRiver), FIELD(RiverWidth),
        FIELD(RiverDepth), FIELD(WaterHeight), FIELD(WaterMaterial), FIELD(EnableBackground),
        FIELD(EnableBackgroundLeft), FIELD(EnableBackgroundRight), FIELD(EnableBackgroundTop),
        FIELD(EnableBackgroundBottom), FIELD(BackgroundMaterial), FIELD(BackgroundHeight),
        FIELD(BackgroundVerticalOffset), FIELD(BackgroundUV)};
}();

template <>
const Fields<POITool> FieldsOf<POITool> = [] {
    using T = POITool;
    return Fields<T>{FIELD(material), FIELD(groundOffset), FIELD(useFence), FIELD(fenceTemplate)};
}();

template <>
const Fields<TrafficMultiPathTool> FieldsOf<TrafficMultiPathTool> = [] {
    using T = TrafficMultiPathTool;
    return Fields<T>{FIELD(laneCount), FIELD(laneSpacing), FIELD(nodeSpacing), FIELD(globalOffset),
        FIELD(rightSideGoesBackward), FIELD(tangentSmooth)};
}();

template <>
const Fields<TrafficTool> FieldsOf<TrafficTool> = [] {
    using T = TrafficTool;
    return Fields<T>{FIELD(trafficCount)};
}();

#undef FIELD

void Read(const Words& words, bool& value) {
    if (words.size() != 2 || (words[1] != "yes" && words[1] != "no"))
        Refuse(words[0] + " is yes or no");
    value = words[1] == "yes";
}
void Read(const Words& words, int& value) {
    value = int(NumberAt(words, 1));
}
void Read(const Words& words, float& value) {
    value = NumberAt(words, 1);
}
void Read(const Words& words, float2& value) {
    value = {NumberAt(words, 1), NumberAt(words, 2)};
}
void Read(const Words& words, std::string& value) {
    value = words.size() > 1 ? words[1] : "";
}
void Read(const Words& words, Ref<Material>& value) {
    value = words.size() > 1 ? Material::Named(words[1]) : nullptr;
    if (!value) Refuse("There is no such material for " + words[0]);
}

template <class Settings> void Set(Settings& settings, const Words& words) {
    const auto found = FieldsOf<Settings>.find(words[0]);
    if (found == FieldsOf<Settings>.end()) Refuse("There is no setting " + words[0]);
    std::visit([&](auto field) { Read(words, settings.*field); }, found->second);
}

// ---- One tool each ----

// What is being read, until the next line at the margin: then it is built.
struct Part {
    std::function<void(const Words&)> set = [](const Words& words) {
        Refuse(words[0] + " belongs to nothing that has settings");
    };
    std::function<void()> build = [] {};
};

Part BeginRoad(Object& folder) {
    auto& road = folder.Add("RoadTool").Add<RoadTool>();
    Object& nodes = FolderOf(folder, "Node");
    return {[&](const Words& words) {
                if (words[0] != "node") return Set<RoadSettings>(road, words);
                nodes.Add("Node " + Digits(nodes.Children().size() + 1))
                    .SetLocalPosition(PlaceAt(words, 1));
            },
        [&] { road.ReloadNodesFromFolderTarget(true); }};
}

Part BeginTerrain(Object& folder, float3 place) {
    folder.SetLocalPosition(glm::round(place / CityGrid::SnapStep) * CityGrid::SnapStep);
    auto& terrain = folder.Add<TerrainTool>();
    return {[&](const Words& words) { Set<TerrainSettings>(terrain, words); },
        [&] { terrain.Generate(); }};
}

// All plots lie in one folder of the root.
Part BeginPlot(Object& root, const std::string& name, float3 place) {
    auto& plot = root.Add(name).Add<POITool>();
    POITool::GlobalParentTarget = root;
    plot.currentPOI = plot.GetOrCreateCategoryFolder().Add(
        "POI_" + Digits(plot.FindFirstFreeIndex()));
    plot.currentPOI->SetLocalPosition(place);
    return {[&](const Words& words) {
                if (words[0] == "point") return plot.controlPoints.push_back(PlaceAt(words, 1));
                if (words[0] == "gate")
                    return plot.gateEdges.push_back({NumberAt(words, 1), NumberAt(words, 2)});
                Set(plot, words);
            },
        [&] {
            plot.UpdateMesh();
            Object& fence = *plot.currentPOI->Child("Fence");
            plot.GenerateFence(fence);
            plot.CombineFence(fence);
            if (Object* pieces = fence.Child("Pieces")) pieces->DestroyNow();
        }};
}

Part BeginLanes(Object* folder) {
    auto* road = folder ? folder->Below<RoadTool>(Find::All) : nullptr;
    if (!road) Refuse("There is no road of that name above");
    Object& object = folder->Add("MultiTraffic");
    auto& lanes = object.Add<TrafficMultiPathTool>();
    lanes.EnsureAutoNumber();
    for (const float3 point : road->GetSampledCenterLine())
        lanes.controlPoints.push_back(object.ToLocal(point + float3(0, road->roadRaiseHeight, 0)));
    return {[&](const Words& words) {
                using Flow = TrafficMultiPathTool::LaneFlowMode;
                if (words[0] != "laneFlow") return Set(lanes, words);
                lanes.laneFlow = words.back() == "TwoWay" ? Flow::TwoWay : Flow::OneWay;
            },
        [&] {
            lanes.FinishAndRemoveSelf();
            for (TrafficPath* lane : object.AllBelow<TrafficPath>(Find::All))
                lane->autoNextPath = true;
        }};
}

Part BeginTraffic(Object& folder) {
    auto& traffic = folder.Add<TrafficTool>();
    return {[&](const Words& words) { Set(traffic, words); }};
}

Part Begin(const Words& words, Object& root, std::vector<PlacedThing>& things) {
    const std::string& kind = words[0];
    const std::string name = words.size() > 1 ? words[1] : kind;
    if (kind == "RoadTool") return BeginRoad(root.Add(name));
    if (kind == "TerrainTool") return BeginTerrain(root.Add(name), PlaceAt(words, 2));
    if (kind == "POITool") return BeginPlot(root, name, PlaceAt(words, 2));
    if (kind == "TrafficMultiPathTool") return BeginLanes(root.Child(name));
    if (kind == "TrafficTool") return BeginTraffic(root.Add(name));
    things.push_back({kind, PlaceAt(words, 1), words.size() > 4 ? NumberAt(words, 4) : 0});
    return {};
}

Words WordsOf(const std::string& line) {
    Words words = Split(ReplaceAll(line.substr(0, line.find('#')), "\t", " "), ' ');
    std::erase_if(words, [](const std::string& word) { return Trim(word).empty(); });
    for (std::string& word : words)
        word = Trim(word);
    return words;
}

}  // namespace

PlaceText PlaceText::Build(std::string_view text, Object& root) {
    PlaceText place;
    Part part;
    int number = 0;
    try {
        for (const std::string& line : Split(text, '\n')) {
            ++number;
            const Words words = WordsOf(line);
            if (words.empty()) continue;
            if (line[0] == ' ' || line[0] == '\t') {
                part.set(words);
                continue;
            }
            part.build();
            part = {};  // it is not built again, whatever comes
            part = Begin(words, root, place.things);
        }
        part.build();
    } catch (const std::runtime_error& fault) {
        place.error = "Line " + Digits(number) + ": " + fault.what();
    }
    return place;
}
