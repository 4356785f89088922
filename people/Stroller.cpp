#include "people/Stroller.h"

void Stroller::OnFrame(float dt) {
    auto* walker = Get<Walker>();
    if (places.empty() || !walker->Arrived() || (waited += dt) < waitSeconds) return;
    walker->Go({places[next]});
    next = (next + 1) % places.size();
    waited = 0;
}
