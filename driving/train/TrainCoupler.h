#pragma once

#include "engine/objects/Object.h"

class TrainController;

// Where a car of a train hangs on to its neighbours.
class TrainCoupler : public Component {
public:
    Ref<Object> frontCoupler, rearCoupler;
    Ref<TrainController> train;  // that pulls this car

    bool Complete() const { return frontCoupler && rearCoupler; }
};
