#pragma once

#include "engine/animation/Animator.h"

// Lets each of those who sit do it in a way of their own: leaning back, or with the legs stretched
// out where there is something to lean on.
class SitVariety : public Component {
public:
    static constexpr std::array<std::string_view, 4> Poses{
        "Chair_Sit_Idle_M", "Sit_LeanBack", "Sit_Selonjor", "Sit_Phone"};
    using Weights = std::array<int, Poses.size()>;

    // All that the figure can do, with that clip for sitting. Whoever made the figure knows it.
    std::function<std::shared_ptr<const Moves>(std::string_view clip)> movesWith;

    // The same person always sits in the same way. The figure goes on where it is.
    void Choose(uint32_t person, bool backrest);
    static size_t Pick(uint32_t person, const Weights& weights);
};
