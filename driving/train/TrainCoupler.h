#pragma once

#include "engine/objects/Object.h"

// Where a car of a train hangs on to its neighbours.
class TrainCoupler : public Component {
public:
    Ref<Object> frontCoupler, rearCoupler;

    bool Complete() const { return frontCoupler && rearCoupler; }
};
