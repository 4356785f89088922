#pragma once

#include "engine/canvas/Box.h"

// There are coins and settings, but the disk does not give them. The player decides what happens,
// before anything is built on what is missing. The card goes when he has; until then nothing is saved.
class UnreadCard : public Component {
public:
    static UnreadCard& Make();

private:
    void Build();
    void TryAgain();
    void StartAfresh();
};
