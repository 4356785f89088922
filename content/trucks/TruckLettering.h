#pragma once

#include "content/trucks/TruckShape.h"
#include "vehicles/parts/VehicleLettering.h"

// What is written on a truck: a saying on its tail, a name across the windscreen, and its number.
class TruckLettering : public VehicleLettering {
public:
    Ref<WorldText> plateFront, plateRear;

    void Build(const TruckShape& truck, Object* trailer);

private:
    void WriteFlaps(const TruckShape& truck);
    WorldText& Write(Object& on, const char* name, std::string_view words, const Place& place,
        const char* font, Colour colour);
};

// The banner across the top of the windscreen, which bears the name.
float BannerDepth(const TruckShape& truck);
float BannerTop(const TruckShape& truck);

// Where its number plates are, on the nose and on the tail of what it ends with.
constexpr float2 PlateSize{0.46f, 0.14f};
float3 FrontPlate(const TruckShape& truck);
float3 RearPlate(const TruckShape& truck);
