#pragma once

#include "vehicles/parts/VehicleMod.h"
#include "vehicles/shops/PartPhotos.h"

// Photographs of the variants of a bus's part, in the light of the hall.
class BusPartPhotos : public PartPhotos {
public:
    static Ref<Texture> Of(const std::string& part, int variant);  // none until it has been taken
    void Take(const VehicleMod& vehicle, const std::string& part, float heading);

private:
    bool Lit() const override;
    bool Finish(Object& copy, const Object& part) const override;
};
