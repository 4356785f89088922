#pragma once

#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/World.h"

// How a road shall look. The widths, heights and lengths are metres.
struct RoadSettings {
    float roadWidth = 10, dirtWidth = 0.5f;  // of the road, and of the shoulder on each side
    float roadRaiseHeight = 0.2f;            // over the line through its nodes
    Ref<Material> roadMaterial, dirtMaterial, terrainMaterial, backgroundMaterial;
    // The tag by which wheels know what they run on, such as "Mud".
    std::string dirtPhysicMaterial, terrainPhysicMaterial;
    // Metres for one repeat of the picture, across and along. For the background: repeats up its
    // height, and metres along it.
    float2 uvScaleRoad{10, 4}, uvScaleDirt{10, 10}, uvScaleTerrain{200, 200},
        uvScaleBackground{1, 5};

    float maxIncline = 5;  // degrees
    int splineSamplesPerSegment = 20;
    float splineResampleStep = 2;  // 0 keeps the samples

    // The land on both sides. Its outer edges rise and fall, softly.
    bool generateTerrain = true;
    float terrainWidth = 200;
    float variationAmplitude = 100;
    float variationAlongScale = 300, variationLateralScale = 80;  // of a hill
    float terrainEdgeFalloff = 8;                                 // narrower land is flatter
    int noiseSeed = 3242;
    float layer2Weight = 0.369f;  // of smaller hills upon the large ones
    bool flatPad = true;          // a level strip beside the shoulders
    float padWidth = 6, padOffset = 0;
    bool useFlatEndcaps = true;  // both ends are level, to fit what comes next
    float flatLength = 30, flatEase = 15;

    bool generateBackground = true;
    float backgroundHeight = 20, backgroundVerticalOffset = -5;
    bool backgroundEdgePad = true;  // land beyond the edge, before the wall
    float backgroundPadWidth = 8;
};

// Makes a country road of a chain of nodes, with all that one sees from it. Whoever builds a place
// calls it; what it leaves are plain things below "Mesh", and its nodes below "Node".
class RoadTool : public Component, public RoadSettings {
public:
    static inline Ref<Object> GlobalParentTarget;  // else each tool builds beside itself

    std::vector<Ref<Object>> controlPoints;
    float roadLength = 0;

    // The sides of the land that was built last, with a point for each of the centre line.
    std::vector<float3> terrainInnerLeft, terrainInnerRight, terrainOuterLeft, terrainOuterRight,
        terrainBgOuterLeft, terrainBgOuterRight;

    void GenerateRoad();
    void ReloadNodesFromFolderTarget(bool regenerate);  // after nodes came or went in "Node"
    void ClearMesh();                                   // and the nodes

    // As long as no node moves it stays, whatever the settings say.
    const std::vector<float3>& GetSampledCenterLine();

    float EndcapFactor(float along, float totalLength) const;  // 0 where the ends are level
    float TerrainYOffset(float along, float lateral, bool isLeft) const;

private:
    struct Section;
    std::vector<Section> Sections();
    void BuildRoad(const std::vector<Section>& sections);
    void BuildTerrain(const std::vector<Section>& sections);
    void BuildBackground();

    Object& Folder(const char* name);
    Object& Show(const char* name, MeshData mesh, const Ref<Material>& material);
    void ForgetSides();

    std::vector<float3> cachedNodes, cachedLine;
};
