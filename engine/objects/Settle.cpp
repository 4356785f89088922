#include "engine/objects/Settle.h"

void Settle(Object& object, float3 place, quat turn) {
    constexpr float Longest = 20;  // metres, of what may turn
    // Kilometres away the numbers themselves are no finer.
    const float hair = 2e-4f + 2.5e-7f * glm::length(place);
    const quat now = object.Rotation(), apart = glm::dot(now, turn) < 0 ? now + turn : now - turn;
    if (glm::distance(object.Position(), place) > hair || glm::length(apart) * Longest > hair)
        object.SetPose(place, turn);
}
