#pragma once

#include "engine/drawing/MeshRenderer.h"
#include "engine/scenes/Scenes.h"

// Locomotives, and the cars behind them. AddTrainTemplates makes them known by these names; those
// of the cars begin with "Wagon/".
class Object;

std::vector<Asset> TrainAssets();
void AddTrainTemplates();

constexpr const char *DieselLocomotive = "Locomotive/Diesel", *SteamLocomotive = "Locomotive/Steam",
                     *Coach = "Wagon/Coach", *LastCoach = "Wagon/Coach with tail lamps",
                     *DiningCar = "Wagon/Dining car", *TankCar = "Wagon/Tank",
                     *ContainerCar = "Wagon/Container", *CoalCar = "Wagon/Coal";

// Only the looks of one, for a train that nobody drives.
void DressCar(Object& root, std::string_view name);
float LengthOf(std::string_view name);  // over the couplers

// ---- Diesel.cpp ----
constexpr float DieselLength = 15.2f;              // over the couplers
constexpr float3 DieselExhaust{0, 3.35f, 0.4f};    // where it smokes
constexpr float3 DieselEyes{0.72f, 2.86f, 3.55f};  // of who drives it
MeshData MakeDiesel(bool near);
MeshData MakeDieselGlass();
MeshData MakeCabNeedle();
MeshData MakeCabLever();
std::vector<Ref<MeshRenderer>> AddCabDesk(Object& model);  // its levers and dials work

// ---- Steam.cpp ----
constexpr float SteamLength = 10.6f;
constexpr float3 SteamChimney{0, 3.75f, 3.25f}, SteamEyes{0.82f, 2.86f, -2.75f};
MeshData MakeSteam(bool near);
MeshData MakeSteamWheels();  // of one axle
MeshData MakeRod(bool coupling);
MeshData MakePiston();
// Wheels and rods, which turn as the locomotive runs.
std::vector<Ref<MeshRenderer>> AddSteamRods(Object& model);

// ---- Coaches.cpp ----
constexpr float CoachLength = 20.9f;
MeshData MakeCoach(bool near);
MeshData MakeDiningCar(bool near);

// ---- Freight.cpp ----
constexpr float TankLength = 13.2f, ContainerLength = 14.6f, CoalLength = 14.2f;
MeshData MakeTank(bool near);
MeshData MakeContainerCar(bool near);
MeshData MakeCoalCar(bool near);
