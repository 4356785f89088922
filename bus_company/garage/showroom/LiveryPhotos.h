#pragma once

#include "bus_company/sim/CorvaSim.h"
#include "vehicles/shops/PhotoStage.h"

#include <memory>

// Photographs of a bus in each of the liveries, for whoever has to choose one. They are taken one
// after another, from the liveries' small pictures.
class LiveryPhotos : public Component {
public:
    std::string model;  // of the bus, as its template is called; set before it starts

    Ref<Texture> Of(int livery) const;  // none until it has been taken
    Event<int> OnTaken;                 // with the livery

    void OnStart() override;
    void OnDestroy() override;

private:
    std::string NameOf(int livery) const;
    Routine TakeAll();
    void BuildStage();
    void Dress(int livery, PictureData painting);

    std::unique_ptr<PhotoStage> stage;
    Ref<Object> bus;
    Ref<Texture> paint;
};
