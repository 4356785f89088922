#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

const BusModelDef& CorvaSim::Spec(const BusState&) const {
    return D->Model({});
}

std::string CorvaSim::SpecName(const BusState&) const {
    return {};
}

float CorvaSim::ClassRepFor(int, float) const {
    return 0;
}

int CorvaSim::ModelIndex(const std::string&) const {
    return 0;
}
