#pragma once

#include "car_wash/business/CarWashBills.h"
#include "car_wash/screens/WashKit.h"

// A phone goes dark when nobody touches it, and all stands still. A window stays open, so here the
// place comes to rest by itself: otherwise bills would grow all night. Any touch wakes it. It also
// rests behind an advert, so that no customer's wish runs out unseen. In a view that one only
// watches nothing stands still, and just the bills wait.
class Siesta : public Component {
public:
    static constexpr float Patience = 600;  // seconds

    std::function<bool()> onlyWatches = [] { return false; };

    static Siesta& Add();

    void OnFrame(float) override;
    void OnDestroy() override { Wake(); }

private:
    void Sleep();
    void Wake();

    Ref<Object> notice;
    Ref<CarWashBills> waiting;
    float alone = 0;
    float speed = -1;  // of the clock before it fell asleep; below 0 it is awake
};
