#pragma once

#include "engine/animation/Animator.h"
#include "engine/sequences/Waits.h"

// Takes a figure through the door of a bus, which stays open meanwhile.
class OnStairs : public Component {
public:
    // From beside the bus into its aisle. Who hurries is a little faster.
    Routine GoIn(Ref<Object> bus, bool hurries);
    // From the aisle to the foot of the stairs, one after the other, once the door is open.
    Routine ComeOut(Ref<Object> bus);
    static bool FreeToGoIn(const Object& bus);  // the door is open, and nobody comes out

    // Whether the player would see somebody appear there, or vanish.
    static bool InView(float3 place);

private:
    // Places count from the bus, which may drive off meanwhile.
    struct Stretch {
        float3 to;
        float seconds;
        const char* plays;
    };
    Routine Pass(Ref<Object> bus, std::vector<Stretch> stretches);
};
