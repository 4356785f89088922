#pragma once

#include "bus_company/depot/passengers/OnStairs.h"

// Gets off when the door of his bus opens, stands beside it while people get on and off, and is the
// last one to climb in again.
class Conductor : public Component {
public:
    void Serve(Object& ownBus);  // from now on, if he does not yet
    void GetIn() { done = true; }

private:
    Routine ServeAt(Ref<Object> bus);

    bool done = false;
};
