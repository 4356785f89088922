#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

void CorvaSim::CompetitorsAct(int) {}
