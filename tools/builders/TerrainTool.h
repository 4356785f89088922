#pragma once

#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/World.h"

struct TerrainSettings {
    float TerrainWidth = 1000, TerrainLength = 250;  // metres along x, and along z round the middle
    Ref<Material> GrassMaterial;
    bool CastShadow = false, ReceiveShadow = true;

    bool EnableRiver = false;  // along z, through the middle
    float RiverWidth = 90, RiverDepth = 3, WaterHeight = -1.5f;
    Ref<Material> WaterMaterial;

    // Pictures that stand on the edges and hide what is behind. Top is where z is largest.
    bool EnableBackground = true;
    bool EnableBackgroundLeft = false, EnableBackgroundRight = false, EnableBackgroundTop = false,
         EnableBackgroundBottom = false;
    Ref<Material> BackgroundMaterial;
    float BackgroundHeight = 8, BackgroundVerticalOffset = -1;
    float2 BackgroundUV{1, 50};  // repeats up their height, metres for one along them
};

// Makes level ground in squares of 25 m, with a river if there shall be one.
class TerrainTool : public Component, public TerrainSettings {
public:
    static constexpr float CellSize = 25;
    static inline Ref<Object> GlobalParentTarget;  // else it builds below itself

    Ref<Object> terrainParent, backgroundParent;  // of what was built last
    Ref<Mesh> grassMesh;

    void Generate();
    void Clear();
    void BuildTerrain();
    void GenerateRiver();
    void GenerateBackground();

private:
    Object& Root() const { return GlobalParentTarget ? *GlobalParentTarget : Owner(); }
    void CreateFolders();
    void GenerateRiverEndCaps(float centerX);
    void BuildLine(float3 from, float3 along, float length, const char* name, bool turned);
    void Show(Object& object, MeshData mesh, const Ref<Material>& material);
};
