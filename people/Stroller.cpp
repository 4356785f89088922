#include "people/Stroller.h"

void Stroller::OnFrame(float dt) {
    auto* walker = Get<Walker>();
    if (ways.empty() || !walker->Arrived() || (waited += dt) < waitSeconds) return;
    walker->Go(ways[next]);
    next = (next + 1) % ways.size();
    waited = 0;
}
