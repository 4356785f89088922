#pragma once

#include "car_wash/screens/Overlay.h"
#include "engine/drawing/Camera.h"

// Shows for each car that is paid how it came and how it leaves, and what that was worth. It also
// keeps the history.
class ResultCard : public Component {
public:
    Ref<Object> business;
    Ref<ForecourtManager> forecourt;
    Ref<Particles> sparkle;

    void OnStart() override;
    void OnFrame(float dt) override;
    void OnDestroy() override;

private:
    using Car = CustomerVehicleController;
    // A picture of a car, which is drawn once with the next frame.
    struct Photo {
        Ref<Camera> eye;
        Ref<Texture> film;
        Sequence taking;
    };
    Photo AddPhoto();
    void Take(Photo& photo, const Car& car);
    static Routine Expose(Ref<Camera> eye);

    void OnPaid(Car& car, int price, float satisfaction);
    void Fill(const Car& car, int price, float satisfaction);
    void AddHistory(const Car& car, int price);

    std::array<Photo, VehicleQueueManager::Bays> before, after;  // one of each for every bay
    Ref<RawImage> beforeImage, afterImage;
    Text *title = nullptr, *amount = nullptr, *detail = nullptr;
    std::vector<Graphic*> stars;
    Ref<Box> card;
    Ref<Group> group;
    float shown = -1;
    std::vector<Subscription> listeners;
};
