#include "bus_company/depot/CorvaLevelVariant.h"

#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Clock.h"

void CorvaLevelVariant::OnFrame(float) {
    t -= Clock::RealFrameTime();
    if (t > 0) return;
    t = 0.5f;

    if (!CorvaSim::I || !CorvaSim::I->S.started) return;
    const int level = CorvaSim::I->S.garageLevel;
    if (std::exchange(last, level) == level) return;
    for (Object* child : Owner().Children())
        child->SetActive(minLevel <= level && level <= maxLevel);
}
