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
    Event<> OnTaken;  // one more

private:
    struct Sitter {
        std::string photo;
        Ref<Object> part;  // on the vehicle
    };
    Object& Copy(const Object& part) const;
    Routine TakeAll(std::vector<Sitter> sitters, float heading);

    std::unique_ptr<PhotoStage> stage;
};
