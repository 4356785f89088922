#pragma once

#include "engine/drawing/MeshRenderer.h"
#include "engine/scenes/Scenes.h"

#include <span>

// Locomotives, and the cars behind them. AddTrainTemplates makes them known by these names; those
// of the cars begin with "Wagon/".
class Object;

constexpr const char *DieselLocomotive = "Locomotive/Diesel", *SteamLocomotive = "Locomotive/Steam",
                     *ExpressLocomotive = "Locomotive/Express";
constexpr const char *Coach = "Wagon/Coach", *DiningCar = "Wagon/Dining car",
                     *TankCar = "Wagon/Tank", *ContainerCar = "Wagon/Container",
                     *CoalCar = "Wagon/Coal", *LuggageVan = "Wagon/Luggage",
                     *GoodsVan = "Wagon/Goods", *TimberCar = "Wagon/Timber";

struct ForSale {
    const char *thing, *name;
    int price = 0;
    float pays = 1;  // times the first locomotive's fee
};
// In the order in which saves count them, so new ones come at the end.
std::span<const ForSale> AllLocomotives();
std::span<const ForSale> AllWagons();
// What a station on the way is worth to who drives the whole line. There a minute in the first cab
// pays twice as much as one in the truck that costs the same, from the first station to the second
// half more: but only to who keeps to signals, limits and stops.
constexpr int CoinsPerStation = 370'000;

std::vector<Asset> TrainAssets();                               // of all of them
std::vector<Asset> LooksOf(std::span<const char* const> cars);  // for DressCar
void AddTrainTemplates();

float3 EyesIn(std::string_view locomotive);  // of who drives it

// What it pulls: as many of the chosen wagon as it is strong enough for. The preference "WagonID"
// says which; below 0 it runs alone.
void HitchOnChosen(Object& locomotive, std::string_view name);
// The same with any cars.
void HitchOn(Object& locomotive, std::initializer_list<std::pair<const char*, int>> cars);

// Only the looks of one, for a train that nobody drives.
void DressCar(Object& root, std::string_view name);
float LengthOf(std::string_view name);  // over the couplers
bool CarriesPassengers(std::string_view name);
std::string_view WholeName(std::string_view last);  // objects have only its last part, "Coach"

// ---- Diesel.cpp ----
constexpr float DieselLength = 15.2f;              // over the couplers
constexpr float3 DieselExhaust{0, 3.35f, 0.4f};    // where it smokes
constexpr float3 DieselEyes{0.72f, 2.86f, 3.55f};  // of who drives it
MeshData MakeDiesel(bool near);
MeshData MakeDieselGlass();
std::vector<Ref<MeshRenderer>> AddDieselDesk(Object& model);

// ---- Express.cpp ----
constexpr float ExpressLength = 17.6f;
constexpr float3 ExpressExhaust{0, 3.95f, -0.8f}, ExpressEyes{0.72f, 2.86f, 6.75f};
MeshData MakeExpress(bool near);
MeshData MakeExpressGlass();
std::vector<Ref<MeshRenderer>> AddExpressDesk(Object& model);

// ---- Steam.cpp ----
constexpr float SteamLength = 10.6f;
constexpr float3 SteamChimney{0, 3.75f, 3.25f}, SteamEyes{0.82f, 2.86f, -2.5f};
MeshData MakeSteam(bool near);
MeshData MakeSteamWheels();  // of one axle
MeshData MakeRod(bool coupling);
MeshData MakePiston();
// Wheels and rods, which turn as the locomotive runs, and the levers of its cab.
std::vector<Ref<MeshRenderer>> AddSteamRods(Object& model);

// ---- Coaches.cpp ----
constexpr float CoachLength = 20.9f;
MeshData MakeCoach(bool near);
MeshData MakeDiningCar(bool near);
MeshData MakeLuggageVan(bool near);

// ---- Freight.cpp ----
constexpr float TankLength = 13.2f, ContainerLength = 14.6f, CoalLength = 14.2f,
                GoodsLength = 13.4f, TimberLength = 14;
MeshData MakeTank(bool near);
MeshData MakeContainerCar(bool near);
MeshData MakeCoalCar(bool near);
MeshData MakeGoodsVan(bool near);
MeshData MakeTimberCar(bool near);
