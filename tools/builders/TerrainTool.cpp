#include "tools/builders/TerrainTool.h"

#include "places/Layers.h"
#include "tools/builders/Built.h"

void TerrainTool::Generate() {
    Clear();
    CreateFolders();
    BuildTerrain();
    if (EnableRiver) GenerateRiver();
    GenerateBackground();
}

void TerrainTool::Clear() {
    for (const char* name : {"Terrain", "Background"}) {
        Object* folder = Root().Child(name);
        if (!folder) continue;
        ClearFolder(*folder);
        folder->DestroyNow();
    }
}

void TerrainTool::CreateFolders() {
    terrainParent = Root().Add("Terrain");
    backgroundParent = Root().Add("Background");
}

void TerrainTool::Show(Object& object, MeshData mesh, const Ref<Material>& material) {
    GiveMesh(object, std::move(mesh), material).SetShadows(CastShadow, ReceiveShadow);
}

// ---- Ground ----

void TerrainTool::BuildTerrain() {
    const int rows = int(std::ceil(TerrainLength / CellSize)),
              columns = int(std::ceil(TerrainWidth / CellSize));
    MeshData grass{.name = "GrassMesh"};
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            const float3 corner(
                CellSize * float(column), 0, CellSize * float(row) - TerrainLength / 2);
            const auto first = uint32_t(grass.positions.size());
            for (const float2 uv : {float2(0, 0), float2(1, 0), float2(0, 1), float2(1, 1)}) {
                grass.positions.push_back(corner + float3(uv.x, 0, uv.y) * CellSize);
                grass.uvs.push_back(uv);
            }
            for (const uint32_t corner : {0, 2, 1, 1, 2, 3})
                grass.indices.push_back(first + corner);
        }
    }
    Object& ground = terrainParent->Add("GrassMesh");
    ground.SetLayer(Layers::Terrain);
    Show(ground, std::move(grass), GrassMaterial);
    grassMesh = ground.Get<MeshRenderer>()->GetMesh();
}

// ---- River ----

// Whole columns of corners sink, so each bank is a square wide.
void TerrainTool::GenerateRiver() {
    if (!grassMesh) return;
    const float centerX = TerrainWidth / 2;
    MeshData carved = grassMesh->Data();
    for (float3& place : carved.positions) {
        if (std::abs(place.x - centerX) < RiverWidth / 2) place.y -= RiverDepth;
    }
    // Who drives into the river stands on its bed.
    Show(*terrainParent->Child("GrassMesh"), std::move(carved), GrassMaterial);

    Object& water = terrainParent->Add("RiverWater");
    water.SetLocalPosition({centerX, WaterHeight, 0});
    water.SetLocalRotation(Euler(90, 0));
    water.SetLocalScale({RiverWidth, TerrainLength, 1});
    water.Add<MeshRenderer>(UnitQuad()->Copy("RiverWater"), WaterMaterial)
        .SetShadows(CastShadow, ReceiveShadow);
    GenerateRiverEndCaps(centerX);
}

// Where the river leaves the ground it would be open from the side.
void TerrainTool::GenerateRiverEndCaps(float centerX) {
    constexpr float Inside = 0.05f;
    const Ref<Material> look = BackgroundMaterial ? BackgroundMaterial : GrassMaterial;
    if (!look) return;
    Object& parent = backgroundParent ? *backgroundParent : *terrainParent;
    for (const bool top : {true, false}) {
        const float half = RiverWidth / 2, deep = RiverDepth / 2, z = TerrainLength / 2 - Inside;
        MeshData wall{.name = "RiverCap"};
        wall.positions = {{-half, deep, 0}, {half, deep, 0}, {-half, -deep, 0}, {half, -deep, 0}};
        wall.uvs = {{0, 1}, {1, 1}, {0, 0}, {1, 0}};
        wall.indices = top ? std::vector<uint32_t>{0, 1, 2, 2, 1, 3}
                           : std::vector<uint32_t>{0, 2, 1, 1, 2, 3};
        Object& cap = parent.Add(top ? "RiverCapTop" : "RiverCapBottom");
        cap.SetLocalPosition({centerX, -deep, top ? z : -z});
        Show(cap, std::move(wall), look);
    }
}

// ---- Background ----

void TerrainTool::GenerateBackground() {
    if (!EnableBackground || !BackgroundMaterial) return;
    const float back = -TerrainLength / 2;
    const float3 east(1, 0, 0), north(0, 0, 1);
    if (EnableBackgroundBottom)
        BuildLine({0, 0, back}, east, TerrainWidth, "BackgroundBottom", false);
    if (EnableBackgroundTop) BuildLine({0, 0, -back}, east, TerrainWidth, "BackgroundTop", true);
    if (EnableBackgroundLeft) BuildLine({0, 0, back}, north, TerrainLength, "BackgroundLeft", true);
    if (EnableBackgroundRight)
        BuildLine({TerrainWidth, 0, back}, north, TerrainLength, "BackgroundRight", false);
}

void TerrainTool::BuildLine(
    float3 from, float3 along, float length, const char* name, bool turned) {
    std::vector<float3> line;
    for (int i = 0; i <= int(std::ceil(length / CellSize)); ++i)
        line.push_back(from + along * (CellSize * float(i)));
    MeshData wall = MakeWall(
        line, {BackgroundVerticalOffset, BackgroundHeight, BackgroundUV, turned});
    wall.name = name;
    Show(backgroundParent->Add(name), std::move(wall), BackgroundMaterial);
}
