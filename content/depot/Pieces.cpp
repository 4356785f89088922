#include "content/depot/Pieces.h"

#include "content/depot/Greenery.h"
#include "content/grounds/Country.h"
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
    {"Banners", MakeBanners, Shading::None},
    {"Barrier", MakeBarrier},
    {"GateArm", MakeGateArm},
    {"GatePost", MakeGatePost},
    {"GuardPost", MakeGuardPost},
    {"Parked", MakeParked},
    {"RedLamp", MakeRedLamp, Shading::None},
    {"GreenLamp", MakeGreenLamp, Shading::None},
    {"Gardens", MakeGardens, Shading::None},
    {"Park", MakePark, Shading::None},
};

MeshData Make(const Piece& piece) {
    if (piece.shading == Shading::Own) return ShadedByItself(piece.name, piece.make());
    MeshData mesh = piece.make();
    mesh.name = piece.name;
    if (piece.shading == Shading::None) return mesh;

    Shade shade;
    for (MeshData (*standing)() : {MakeWalls, MakeCityTerminal, MakePlatform, MakeFuelStop})
        shade.Add(standing());
    shade.BakeOnce("depot_" + mesh.name, {&mesh, 1}, {.reach = 3.2f, .rays = 24, .least = 0.25f});
    return mesh;
}

}  // namespace

std::vector<Asset> PieceAssets() {
    std::vector<Asset> assets = CountryAssets();
    for (const Piece& piece : Pieces)
        assets.push_back(MeshAsset(piece.name, [&piece] { return Make(piece); }));
    return assets;
}
