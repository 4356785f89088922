#pragma once

#include "engine/objects/Object.h"

// What lies below its object is there only while the camera is near: nobody sees it from afar, but
// each picture would have to pay for it.
class NearOnly : public Component {
public:
    explicit NearOnly(float reach) : reach(reach) {}

    void OnStart() override { Show(false); }
    void OnFrame(float) override;

private:
    void Show(bool on);

    float reach;  // metres
    bool shown = true;
};
