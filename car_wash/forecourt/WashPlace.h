#pragma once

#include "engine/objects/Object.h"

// Shows what the owner has built, and fences where he has not. The office looks at the same place
// as the bays do.
class WashPlace : public Component {
public:
    Ref<Object> business;
    // The children have the ids of what can be bought. Each has one child "Built", and another
    // "Construction" for the time before.
    Ref<Object> assets;
    std::vector<Ref<Object>> facility;  // one more with each level

    void Show() const;
    void OnStart() override { Show(); }
};
