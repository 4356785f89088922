#include "tools/builders/RoadTool.h"

#include "driving/town/streets/Flat.h"
#include "engine/base/Log.h"
#include "engine/base/Spline.h"
#include "places/Layers.h"
#include "tools/builders/Built.h"
#include "tools/builders/NodeLine.h"

// Across the road at one point of its line.
struct RoadTool::Section {
    float3 line, road;  // the point itself, and above it the middle of the road
    float3 right;       // banks with the slope
    float along;        // metres from the beginning
};

// ---- From nodes to a line ----

Object& RoadTool::Folder(const char* name) {
    Object* root = GlobalParentTarget ? GlobalParentTarget.Get() : Owner().Parent();
    return FolderOf(root ? *root : Owner(), name);
}

void RoadTool::ReloadNodesFromFolderTarget(bool regenerate) {
    controlPoints.clear();
    for (Object* node : Folder("Node").Children())
        controlPoints.push_back(node);
    cachedLine.clear();
    if (!regenerate) return;
    try {
        GenerateRoad();
    } catch (...) {
        Log::Thrown("[Road]");
    }
}

void RoadTool::ClearMesh() {
    ClearFolder(Folder("Mesh"));
    ClearFolder(Folder("Node"));
    controlPoints.clear();
    cachedLine.clear();
    ForgetSides();
}

const std::vector<float3>& RoadTool::GetSampledCenterLine() {
    std::vector<float3> nodes;
    for (const Ref<Object>& node : controlPoints) {
        if (node) nodes.push_back(node->Position());
    }
    if (!cachedLine.empty() && nodes == cachedNodes) return cachedLine;
    cachedLine = SmoothThrough(nodes, std::max(splineSamplesPerSegment, 2));
    if (splineResampleStep > 0.001f) cachedLine = EveryStep(cachedLine, splineResampleStep);
    LimitIncline(cachedLine, maxIncline);
    cachedNodes = std::move(nodes);
    return cachedLine;
}

std::vector<RoadTool::Section> RoadTool::Sections() {
    const std::vector<float3>& line = GetSampledCenterLine();
    std::vector<Section> sections;
    float along = 0;
    for (size_t i = 0; i < line.size(); ++i) {
        if (i) along += glm::distance(line[i - 1], line[i]);
        float3 ahead = Unit(line[std::min(i + 1, line.size() - 1)] - line[i ? i - 1 : 0]);
        if (ahead == float3(0)) ahead = {0, 0, 1};
        sections.push_back({line[i], line[i] + float3(0, roadRaiseHeight, 0),
            {ahead.z, ahead.y, -ahead.x}, along});
    }
    return sections;
}

// ---- From the line to meshes ----

void RoadTool::GenerateRoad() {
    if (controlPoints.size() < 2) return;
    ClearFolder(Folder("Mesh"));
    Object& nodes = Folder("Node");
    for (const Ref<Object>& node : controlPoints) {
        if (node && node->Parent() != &nodes) node->SetParent(&nodes);
    }
    const std::vector<Section> sections = Sections();
    if (sections.size() < 2) return;
    roadLength = LengthOf(GetSampledCenterLine());
    // The meshes count from a little before the road.
    constexpr float Before = 10;
    Folder("Mesh").SetPosition(
        sections[0].line - Unit(sections[1].line - sections[0].line) * Before);
    BuildRoad(sections);
    if (generateTerrain) BuildTerrain(sections);
    if (generateBackground) BuildBackground();
}

// The mesh comes with places in the world.
Object& RoadTool::Show(const char* name, MeshData mesh, const Ref<Material>& material) {
    Object& folder = Folder("Mesh");
    for (float3& place : mesh.positions)
        place -= folder.Position();
    Object& object = folder.Add(name);
    GiveMesh(object, std::move(mesh), material);
    return object;
}

void RoadTool::BuildRoad(const std::vector<Section>& sections) {
    const float half = roadWidth / 2, outer = half + dirtWidth;
    MeshData dirt{.name = "Road_DirtMesh"}, road{.name = "Road_RoadMesh"};
    for (const Section& at : sections) {
        const float3 down(0, roadRaiseHeight, 0);
        const float3 left = at.road - at.right * half, right = at.road + at.right * half;
        dirt.positions.insert(dirt.positions.end(),
            {at.road - at.right * outer - down, left, right, at.road + at.right * outer - down});
        road.positions.insert(road.positions.end(), {left, right});

        const float across = dirtWidth / Repeat(uvScaleDirt.x),
                    along = at.along / Repeat(uvScaleDirt.y);
        for (const float u : {0.0f, across, 0.0f, across})
            dirt.uvs.emplace_back(u, along);
        for (const float u : {0.0f, roadWidth / Repeat(uvScaleRoad.x)})
            road.uvs.emplace_back(u, at.along / Repeat(uvScaleRoad.y));
    }
    JoinRows(dirt, 4, 1);
    JoinRows(road, 2);
    Object& shoulders = Show("RoadMesh_Dirt", std::move(dirt), dirtMaterial);
    shoulders.SetLayer(Layers::Terrain);
    shoulders.tag = dirtPhysicMaterial;
    Object& surface = Show("RoadMesh_Road", std::move(road), roadMaterial);
    surface.SetLayer(Layers::Road);
    for (Object* each : {&shoulders, &surface})
        each->Get<MeshRenderer>()->SetShadows(false, true);
}

void RoadTool::BuildTerrain(const std::vector<Section>& sections) {
    const float inner = roadWidth / 2 + dirtWidth, outer = inner + terrainWidth;
    const float pad = flatPad ? std::max(padOffset + padWidth, 0.0f) : 0;
    const bool edged = backgroundEdgePad && backgroundPadWidth > 0.001f;
    const float edge = edged ? backgroundPadWidth : 0;
    const float fade = terrainEdgeFalloff > 1e-4f ? SmoothStep(terrainWidth / terrainEdgeFalloff)
                                                  : 1;
    ForgetSides();
    MeshData land{.name = "TerrainSides"};
    for (const Section& at : sections) {
        const bool atEnd = useFlatEndcaps &&
                           (at.along <= flatLength ||
                               at.along >= std::max(roadLength - flatLength, 0.0f));
        // From the shoulder outwards.
        struct Side {
            float3 shoulder, pad, outer, edge;
        };
        const auto sideOf = [&](float side) {
            const float3 out = at.right * side, level(out.x, 0, out.z);
            const float hills = variationAmplitude > 0 || layer2Weight > 0
                                    ? EndcapFactor(at.along, roadLength) * fade *
                                          TerrainYOffset(at.along, terrainWidth, side < 0)
                                    : 0;
            const float3 shoulder = at.line + out * inner;
            float3 far = at.line + out * outer + float3(0, hills, 0);
            if (atEnd) far.y = shoulder.y;
            return Side{shoulder, shoulder + level * pad, far, far + level * edge};
        };
        const Side left = sideOf(-1), right = sideOf(1);
        terrainInnerLeft.push_back(left.shoulder);
        terrainInnerRight.push_back(right.shoulder);
        terrainOuterLeft.push_back(left.outer);
        terrainOuterRight.push_back(right.outer);
        terrainBgOuterLeft.push_back(left.edge);
        terrainBgOuterRight.push_back(right.edge);

        const float v = at.along / Repeat(uvScaleTerrain.y);
        const auto add = [&](float3 place, float across) {
            land.positions.push_back(place);
            land.uvs.emplace_back(across / Repeat(uvScaleTerrain.x), v);
        };
        const float middle = edge + terrainWidth;
        if (edged) add(left.edge, 0);
        add(left.outer, edge);
        add(left.pad, edge + std::max(terrainWidth - pad, 0.0f));
        add(left.shoulder, middle);
        add(right.shoulder, middle);
        add(right.pad, middle + pad);
        add(right.outer, middle + terrainWidth);
        if (edged) add(right.edge, middle + terrainWidth + edge);
    }
    JoinRows(land, edged ? 8 : 6, edged ? 3 : 2);  // the road lies in the gap
    Object& sides = Show("TerrainMesh", std::move(land), terrainMaterial);
    sides.SetLayer(Layers::Terrain);
    sides.tag = terrainPhysicMaterial;
    sides.Get<MeshRenderer>()->SetShadows(false, true);
}

void RoadTool::BuildBackground() {
    for (const bool left : {true, false}) {
        MeshData wall = MakeWall(left ? terrainBgOuterLeft : terrainBgOuterRight,
            {backgroundVerticalOffset, backgroundHeight, uvScaleBackground, left});
        wall.name = left ? "BackgroundLeftMesh" : "BackgroundRightMesh";
        Show(left ? "BackgroundLeft" : "BackgroundRight", std::move(wall), backgroundMaterial);
    }
}

void RoadTool::ForgetSides() {
    for (auto* side : {&terrainInnerLeft, &terrainInnerRight, &terrainOuterLeft, &terrainOuterRight,
             &terrainBgOuterLeft, &terrainBgOuterRight})
        side->clear();
}

// ---- Hills ----

float RoadTool::EndcapFactor(float along, float totalLength) const {
    if (!useFlatEndcaps) return 1;
    const float ease = Repeat(flatEase);
    const float fromEnd = std::max(totalLength - flatLength, 0.0f) - along;
    return std::min(SmoothStep((along - flatLength) / ease), SmoothStep(fromEnd / ease));
}

float RoadTool::TerrainYOffset(float along, float lateral, bool isLeft) const {
    const float2 place(
        along / Repeat(variationAlongScale), std::abs(lateral) / Repeat(variationLateralScale));
    const int seed = isLeft ? noiseSeed : noiseSeed + 97;
    const auto hills = [&](float times, int of) {
        const float2 from(
            std::fmod(float(of) * 0.12345f, 10000.0f), std::fmod(float(of) * 0.54321f, 10000.0f));
        return Noise(place * times + from);
    };
    const float large = hills(1, seed), small = hills(3, seed + 197);
    const float mixed = large + (small - large) * 0.5f * Clamp01(layer2Weight);
    return variationAmplitude * 2 * (mixed - 0.5f);
}
