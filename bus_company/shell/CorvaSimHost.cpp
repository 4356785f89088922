#include "bus_company/shell/CorvaSimHost.h"

#include "engine/base/Clock.h"

void CorvaSimHost::OnCreate() {
    sim = std::make_unique<CorvaSim>();
    sim->Start();
}

// The engine's clock may stand still while the company goes on.
void CorvaSimHost::OnFrame(float) {
    sim->Frame(Clock::RealFrameTime());
}
