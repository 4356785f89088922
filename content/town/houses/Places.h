#pragma once

#include "content/town/houses/Houses.h"

// The buildings of AllPremises(): each fills its plot, with the yard for the truck in front.

// ---- Homes.cpp ----
void AddEstate(Block& block, uint32_t seed);
void AddVillage(Block& block, uint32_t seed);

// ---- Shops.cpp ----
void AddMarket(Block& block, uint32_t seed);
void AddMinimarket(Block& block, uint32_t seed);
void AddBakery(Block& block, uint32_t seed);
void AddElectronics(Block& block, uint32_t seed);
void AddGrocery(Block& block, uint32_t seed);
void AddPharmacy(Block& block, uint32_t seed);
void AddFurniture(Block& block, uint32_t seed);
void AddRestaurant(Block& block, uint32_t seed);

// ---- Works.cpp ----
void AddBuildingSupplier(Block& block, uint32_t seed);
void AddWorkshop(Block& block, uint32_t seed);
void AddWarehouse(Block& block, uint32_t seed);
void AddTextileWorks(Block& block, uint32_t seed);
void AddRiceDepot(Block& block, uint32_t seed);
void AddFillingStation(Block& block, uint32_t seed);

// ---- Public.cpp ----
void AddSchool(Block& block, uint32_t seed);
void AddHospital(Block& block, uint32_t seed);
void AddMosque(Block& block, uint32_t seed);
void AddPostOffice(Block& block, uint32_t seed);
void AddTerminal(Block& block, uint32_t seed);
void AddOffice(Block& block, uint32_t seed);
void AddVillageHall(Block& block, uint32_t seed);
