#include "bus_company/bodywork/CorvaCabinSet.h"

const CorvaCabinSet* CorvaCabinSet::Of(const Object& steer, float within) {
    const CorvaCabinSet* best = nullptr;
    for (const CorvaCabinSet& each : CabinSets) {
        const float away = glm::distance(each.steerLocal, steer.LocalPosition());
        if (!steer.Parent() || each.model != steer.Parent()->name || away >= within) continue;
        best = &each;
        within = away;
    }
    return best;
}
