#include "people/SitVariety.h"

#include <numeric>

namespace {

constexpr SitVariety::Weights WithBackrest{0, 75, 25, 0}, Upright{100, 0, 0, 0};

}  // namespace

void SitVariety::Choose(uint32_t person, bool backrest) {
    if (!movesWith) return;
    const size_t pose = Pick(person, backrest ? WithBackrest : Upright);
    Component::Get<Animator>()->Change(movesWith(Poses[pose]));
}

size_t SitVariety::Pick(uint32_t person, const Weights& weights) {
    const int sum = std::accumulate(weights.begin(), weights.end(), 0);
    if (sum <= 0) return 0;
    const uint32_t mixed = person * 7919 + 13;
    // As if it had a sign, and without it.
    int left = int((mixed > INT32_MAX ? 0u - mixed : mixed) % uint32_t(sum));
    for (size_t i = 0; i < weights.size(); i++) {
        if (left < weights[i]) return i;
        left -= weights[i];
    }
    return 0;
}
