#include "content/car_wash/Pieces.h"

#include "content/shapes/Piece.h"
#include "engine/drawing/MeshRenderer.h"

namespace {

constexpr Piece Pieces[] = {
    {"Wash ground", MakeWashGround, Shading::None},
    {"Wash paths", MakeWashPaths, Shading::Ground},
    {"Wash marks", MakeWashMarks, Shading::None},
    {"Bay floor", MakeBayFloor, Shading::None},
    {"Bay frame", MakeBayFrame, Shading::None},
    {"Bay glass", MakeBayGlass, Shading::None},
    {"Gantry", MakeGantry},
    {"Led", MakeLed, Shading::None},
    {"Side brush", MakeSideBrush, Shading::None},
    {"Top brush", MakeTopBrush, Shading::None},
    {"Brush arms", MakeBrushArms, Shading::None},
    {"Signal head", MakeSignalHead},
    {"Stop lamp", MakeStopLamp, Shading::None},
    {"Go lamp", MakeGoLamp, Shading::None},
    {"Guest lounge", MakeGuestLounge},
    {"Cafe", MakeCafe},
    {"Vacuums", MakeVacuums},
    {"Padel court", MakePadelCourt, Shading::None},
    {"Padel glass", MakePadelGlass, Shading::None},
    {"Padel ball", MakePadelBall, Shading::None},
    {"Padel racket", MakePadelRacket, Shading::None},
    {"Fountain", MakeFountain},
    {"Fountain beds", MakeFountainBeds, Shading::None},
    {"Barber shop", MakeBarberShop},
    {"Service shop", MakeServiceShop},
    {"Detailing shop", MakeDetailingShop},
    {"Plot to build", MakePlotToBuild},
    {"Shop row", MakeShopRow},
    {"Wash walls", MakeWashWalls},
    {"Sign frame", MakeSignFrame, Shading::None},
    {SignBulbs[0], [] { return MakeSignBulbs(0); }, Shading::None},
    {SignBulbs[1], [] { return MakeSignBulbs(1); }, Shading::None},
    {SignBulbs[2], [] { return MakeSignBulbs(2); }, Shading::None},
    {"Pylon", MakePylon},
    {"Power line", MakePowerLine, Shading::None},
    {"Wash fields", MakeWashFields, Shading::None},
    {"Wash gardens", MakeWashGardens, Shading::None},
    {"Wash office", MakeWashOffice},
    {"Pennants", MakePennants, Shading::None},
    {"Feather flags", MakeFeatherFlags, Shading::None},
    {"String lights", MakeStringLights, Shading::None},
    {"Giant bubbles", MakeGiantBubbles, Shading::None},
    {"Giant duck", MakeGiantDuck},
    {"Upgrade station", MakeUpgradeStation},
};

}  // namespace

std::vector<Asset> WashPieceAssets() {
    std::vector<Asset> assets;
    for (const Piece& piece : Pieces)
        assets.push_back(
            PieceAsset(piece, {"wash", {80, 80}, {MakeGuestLounge, MakeCafe, MakeWashWalls}}));
    return assets;
}

MeshRenderer& ShowPiece(Object& parent, const std::string& piece) {
    return parent.Add(piece).Add<MeshRenderer>(
        Mesh::Named(piece), Material::Shared("solid", "Solid"));
}
