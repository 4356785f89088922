#pragma once

#include "vehicles/shops/PhotoStage.h"

#include <memory>

// Photographs of what can be fitted to a vehicle, each thing by itself.
class PartPhotos : public Component {
public:
    struct Sitter {
        std::string photo;              // the name of its texture
        Ref<Object> part;               // on the vehicle, shown or not
        float heading = 0, pitch = 12;  // the camera looks that way
    };
    void Take(std::vector<Sitter> sitters);  // one after another, but for those that are there
    void Cease();
    Event<> OnTaken;  // one more

protected:
    virtual bool Lit() const { return true; }  // they wait for it
    // Does what a copy needs to look like the part on the vehicle. True: it shines by itself.
    virtual bool Finish(Object& /*copy*/, const Object& /*part*/) const { return false; }

private:
    Routine TakeAll(std::vector<Sitter> sitters);

    std::unique_ptr<PhotoStage> stage;
};
