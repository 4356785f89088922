#pragma once

#include "engine/objects/Object.h"
#include "engine/sequences/Waits.h"

// Comes from behind a bus that is to be repaired, works at its open front, and goes again.
class Mechanic : public Component {
public:
    void Repair(Object& bus);  // from now on, if he does not yet
    void Leave() { done = true; }

private:
    Routine RepairAt(Ref<Object> bus);

    bool done = false;
};
