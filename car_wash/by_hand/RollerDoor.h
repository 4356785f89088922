#pragma once

#include "car_wash/by_hand/CarWashJobManager.h"

// The door of a garage, which lies towards z. It goes up for the car of the bay.
class RollerDoor : public Component {
public:
    Ref<CarWashJobManager> jobs;
    Ref<Object> leaf;                              // hangs from its upper edge
    float opensBefore = 5.2f, staysBehind = 2.9f;  // metres from the door to the car's middle

    void OnFrame(float dt) override;

private:
    float open = 0;
};
