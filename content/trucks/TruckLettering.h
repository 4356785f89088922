#pragma once

#include "content/trucks/TruckShape.h"
#include "engine/canvas/WorldText.h"

// What is written on a truck: a saying on its tail, a name across the windscreen, and its number.
class TruckLettering : public Component {
public:
    Ref<MeshRenderer> shownWith;  // the near body; from afar nobody could read it
    Ref<WorldText> plateFront, plateRear;

    void Build(const TruckShape& truck, Object* trailer);
    void OnFrame(float) override;

private:
    void WriteFlaps(const TruckShape& truck);
    struct Place {
        float3 middle, outwards;
        float2 size;  // metres
    };
    WorldText& Write(Object& on, const char* name, std::string_view words, const Place& place,
        const char* font, Colour colour);

    std::vector<Ref<Object>> all;
    bool shown = true;
};

// Where its number plates are, on the nose and on the tail of what it ends with.
constexpr float2 PlateSize{0.46f, 0.14f};
float3 FrontPlate(const TruckShape& truck);
float3 RearPlate(const TruckShape& truck);
