#pragma once

#include "engine/objects/Component.h"

// Puts a picture from the web on the billboards of the world, once in a run. They share the
// material "ads", which shows a packaged picture until then.
class AdsManager : public Component {
public:
    void OnStart() override;

private:
    Routine LoadBillboard();
};
