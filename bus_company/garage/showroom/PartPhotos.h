#pragma once

#include "bus_company/garage/showroom/PhotoStage.h"
#include "vehicles/parts/VehicleMod.h"

#include <memory>

// Photographs of the variants of a part, each by itself.
class PartPhotos : public Component {
public:
    static Ref<Texture> Of(const std::string& part, int variant);  // none until it has been taken
    void Take(const VehicleMod& vehicle, const std::string& part, float heading);
    void Cease();
    Event<> OnTaken;  // all of the part

private:
    struct Sitter {
        std::string photo;
        Ref<Mesh> mesh;
        std::vector<Ref<Material>> materials;
    };
    Routine TakeAll(std::vector<Sitter> sitters, float heading);

    std::unique_ptr<PhotoStage> stage;
};
