#pragma once

#include "content/trucks/TruckShape.h"
#include "engine/pictures/Picture.h"

// Wheels are made once, for a radius of one metre, and shown as large as a truck needs them. They
// stand on the left side, with their middle at the origin; on the right they are turned round.
std::vector<MeshData> TruckWheels();
const std::vector<std::string>& RimsForSale();  // new ones come at the end: saves count them
MeshData MakeRim(const std::string& forSale);
PictureData DrawRim(const MeshData& rim);  // for whoever has to choose one

constexpr const char *TyreMesh = "Truck tyre", *TwinTyresMesh = "Truck tyres",
                     *RimMesh = "Truck rim", *DeepRimMesh = "Truck rim, deep";

void AddPlainWheels(Shape& shape, const Axles& axles, int segments);  // for when they are far away
