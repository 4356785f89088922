#pragma once

#include "bus_company/garage/showroom/BuildPlan.h"
#include "engine/drawing/MeshRenderer.h"

// The seats of a bus that is being put together, in three dimensions.
class SeatPreview {
public:
    ~SeatPreview() { Clear(); }

    void OnChassis(Object& chassis, const BuildPlan& plan);
    void InBody(Object& bus, const BuildPlan& plan);
    void Recolour(const BuildPlan& plan);
    void Clear();

private:
    struct Room {
        float floor, front, back;
    };
    void Add(const BuildPlan& plan, const Room& room, int seats, bool cabins, bool withFloor);

    Ref<Object> place;  // in the bus, of all that is added
    std::vector<Ref<Mesh>> meshes;
    Ref<Material> cloth;
};
