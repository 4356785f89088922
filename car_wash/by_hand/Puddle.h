#pragma once

#include "car_wash/by_hand/CarWashJobManager.h"

// The water below the car in the bay. It spreads while the car is wet, and dries when that is gone.
class Puddle : public Component {
public:
    Ref<CarWashJobManager> jobs;
    float2 most{2.85f, 4.15f};  // metres to each side, as far as the drains

    float4 Area() const;  // west, south, east and north of what is wet, in the world

    void OnFrame(float dt) override;

private:
    float full = 0;  // a share of the most
};
