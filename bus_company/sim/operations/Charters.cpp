#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

const Records<CharterOffer>& CorvaSim::Charters() {
    return S.charterOffers;
}

void CorvaSim::RefreshCharters(bool) {}

std::string CorvaSim::CharterTitle(const CharterOffer&) const {
    return {};
}

bool CorvaSim::SameLandmass(const std::string&, const std::string&) {
    return false;
}

float CorvaSim::CityKm(const std::string&, const std::string&) const {
    return 0;
}

Rupiah CorvaSim::CharterPrice(const CharterOffer&, const BusState&) const {
    return 0;
}

Rupiah CorvaSim::CharterCost(const CharterOffer&, const BusState&) const {
    return 0;
}

std::string CorvaSim::CharterBlock(const CharterOffer&, const BusState&) const {
    return {};
}

bool CorvaSim::AcceptCharter(int, int) {
    return false;
}

void CorvaSim::FinishCharter(BusState&) {}

void CorvaSim::SetRole(int, BusRole) {}
