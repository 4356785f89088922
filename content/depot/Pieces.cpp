#include "content/depot/Pieces.h"

#include "content/depot/Greenery.h"
#include "content/grounds/Country.h"
#include "content/shapes/Piece.h"
#include "engine/drawing/Mesh.h"

namespace {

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
    {"TopWashBrush", MakeTopWashBrush},
    {"Workshop", MakeWorkshop},
    {"BuildingSite", MakeBuildingSite},
    {"ShedPosts", MakeShedPosts},
    {"ShedBeams", MakeShedBeams},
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
    {"TallGrass", MakeTallGrass, Shading::None},
    {"Thicket", MakeThicket, Shading::None},
};

}  // namespace

std::vector<Asset> PieceAssets() {
    std::vector<Asset> assets = CountryAssets();
    for (const Piece& piece : Pieces)
        assets.push_back(PieceAsset(piece,
            {"depot", {300, 130}, {MakeWalls, MakeCityTerminal, MakePlatform, MakeFuelStop}}));
    return assets;
}
