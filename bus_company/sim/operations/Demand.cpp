#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

float CorvaSim::WantedPassengers(
    const BusState&, const RouteDef&, const BusModelDef&, int, int, double) const {
    return 0;
}

float CorvaSim::WantedNoNoise(const RouteDef&, const BusModelDef&, float, int, double) const {
    return 0;
}

float CorvaSim::MarketShare(const BusState&, const RouteDef&, const BusModelDef&) const {
    return 0;
}

float CorvaSim::ShareWithUnits(const BusState&, const RouteDef&, const BusModelDef&, int) const {
    return 0;
}

int CorvaSim::OwnUnitsNear(const BusState&, const std::string&, int) const {
    return 0;
}

float CorvaSim::Attract(float, float, float, float) {
    return 0;
}

float CorvaSim::OthersOn(const RouteDef&) const {
    return 0;
}

float CorvaSim::CompetitorRouteStrength(const CompetitorState&) const {
    return 0;
}

int CorvaSim::MarketPOs(const RouteDef&) const {
    return 0;
}

int CorvaSim::CompetitorsOnRoute(const std::string&) const {
    return 0;
}

int CorvaSim::RivalsOn(const RouteDef&) const {
    return 0;
}

float CorvaSim::AdminBonus() const {
    return 0;
}

float CorvaSim::PriceFactor(const RouteDef&, int, Rupiah) const {
    return 0;
}

float CorvaSim::Elasticity(const RouteDef&, int) const {
    return 0;
}

float CorvaSim::ClassDemand(int, const RouteDef&) const {
    return 0;
}

float CorvaSim::SegmentShare(int) const {
    return 0;
}

float CorvaSim::RouteClassMul(int, float) const {
    return 0;
}

float CorvaSim::SeasonMul(const std::string&) const {
    return 0;
}

float CorvaSim::HourMul(int) const {
    return 0;
}

float CorvaSim::HourWeightSum() const {
    return 0;
}

float CorvaSim::WeekdayMul(int) {
    return 0;
}

float CorvaSim::MaskDemandMul(int) {
    return 0;
}
