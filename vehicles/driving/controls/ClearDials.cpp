#include "vehicles/driving/controls/ClearDials.h"

void ClearDials::OnFrame(float) {
    const bool inCabin = eye && eye->mode == DriveCamera::Mode::Driver;
    if (dashboard->Owner().Active() != inCabin) return;
    dashboard->Owner().SetActive(!inCabin);
    constexpr float Below = 14, BesideWheel = 250, Smaller = 0.85f;
    lamps->SetAnchors(float2(inCabin ? 0 : 0.5f, 0), float2(inCabin ? 0 : 0.5f, 0));
    lamps->SetPivot({inCabin ? 0 : 0.5f, 0});
    lamps->SetPos(inCabin ? float2(BesideWheel, Below) : float2(0, overDashboard));
    lamps->SetScale(inCabin ? Smaller : 1);
}
