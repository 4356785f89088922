#include "places/light/MirrorsAlong.h"

#include "engine/base/Clock.h"

void MirrorsAlong::OnFrame(float) {
    constexpr float OverRoof = 5, Away = 20;
    constexpr double Pause = 1;
    if (!vehicle || Clock::RealTime() < again) return;
    const float3 place = vehicle->Position() + float3(0, OverRoof, 0);
    if (probe && glm::distance(Owner().Position(), place) < Away) return;
    again = Clock::RealTime() + Pause;
    Owner().SetPosition(place);
    if (probe)
        probe->DrawAgain();
    else
        probe = Owner().Add<ReflectionProbe>();
}
