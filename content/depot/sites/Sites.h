#pragma once

#include "bus_company/depot/sites/CorvaSites.h"

// Five branches and five rest stops, far from home and from each other. `lights` is there only by
// night. What stands at each is made when somebody looks.
CorvaSites& PlaceSites(Object& environment, Object& lights);
