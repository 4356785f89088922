#include "content/depot/Pieces.h"

#include "content/depot/Greenery.h"
#include "content/nature/Land.h"
#include "content/shapes/Shade.h"
#include "engine/drawing/Mesh.h"

namespace {

enum class Shading {
    None,
    Own,     // from the piece itself
    Ground,  // from what stands on it
};
struct Piece {
    const char* name;
    MeshData (*make)();
    Shading shading = Shading::Own;
};
constexpr Piece Pieces[] = {
    {"OldYard", MakeOldYard, Shading::Ground},
    {"NewYard", MakeNewYard, Shading::Ground},
    {"OldAnnex", MakeOldAnnex, Shading::Ground},
    {"NewAnnex", MakeNewAnnex, Shading::Ground},
    {"Paths", MakePaths, Shading::Ground},
    {"Fence", MakeFence},
    {"Walls", MakeWalls},
    {"Markings", MakeMarkings, Shading::None},
    {"Bay", MakeBay},
    {"FirstOffice", MakeFirstOffice},
    {"CityTerminal", MakeCityTerminal},
    {"GrandTerminal", MakeGrandTerminal},
    {"Lounge", MakeLounge},
    {"DoorLeaf", MakeDoorLeaf},
    {"Showcase", MakeShowcase},
    {"Office", MakeOffice},
    {"Platform", MakePlatform},
    {"Shelters", MakeShelters},
    {"Canopy", MakeCanopy},
    {"FuelStop", MakeFuelStop},
    {"WashFrame", MakeWashFrame},
    {"WashBrush", MakeWashBrush},
    {"Workshop", MakeWorkshop},
    {"BuildingSite", MakeBuildingSite},
    {"ShedFrame", MakeShedFrame},
    {"ShedRoof", MakeShedRoof, Shading::None},
    {"Gate", MakeGate},
    {"Clutter", MakeClutter},
    {"Warung", MakeWarung},
    {"Banners", MakeBanners, Shading::None},
    {"LampPost", MakeLampPost},
    {"Barrier", MakeBarrier},
    {"GateArm", MakeGateArm},
    {"GatePost", MakeGatePost},
    {"GuardPost", MakeGuardPost},
    {"Parked", MakeParked},
    {"RedLamp", MakeRedLamp, Shading::None},
    {"GreenLamp", MakeGreenLamp, Shading::None},
    {"Gardens", MakeGardens, Shading::None},
    {"Park", MakePark, Shading::None},
    {"NearCountry", MakeNearCountry, Shading::None},
    {"FarCountry", MakeFarCountry, Shading::None},
    {"Houses", MakeHouses},
};

MeshData Make(const Piece& piece) {
    MeshData mesh = piece.make();
    mesh.name = piece.name;
    if (piece.shading == Shading::None) return mesh;

    Shade shade;
    if (piece.shading == Shading::Ground) {
        for (MeshData (*standing)() : {MakeWalls, MakeCityTerminal, MakePlatform, MakeFuelStop})
            shade.Add(standing());
    } else {
        shade.Add(mesh);
        shade.AddGround(300, 130);
    }
    shade.BakeOnce("depot_" + mesh.name, {&mesh, 1}, {.reach = 3.2f, .rays = 24, .least = 0.25f});
    return mesh;
}

MeshData MakeHills(int part) {
    return MakeLand({.from = 100,
        .length = 600,
        // One over the platform, and one over the row of buses that looks into the aisle.
        .volcanoes = {{1700, 2900}, {3350, 620}},
        .begins = float(part) / HillParts,
        .ends = float(part + 1) / HillParts});
}

}  // namespace

std::string HillPart(int part) {
    return "Hills " + std::to_string(part);
}

std::vector<Asset> PieceAssets() {
    std::vector<Asset> assets;
    for (const Piece& piece : Pieces)
        assets.push_back(MeshAsset(piece.name, [&piece] { return Make(piece); }));
    for (int part = 0; part < HillParts; ++part)
        assets.push_back(MeshAsset(HillPart(part), [part] { return MakeHills(part); }));
    return assets;
}
