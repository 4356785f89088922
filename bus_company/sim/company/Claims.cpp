#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

bool CorvaSim::UseClaim(const std::string&) {
    return false;
}

bool CorvaSim::AdIncome(Rupiah, const std::string&, const std::string&) {
    return false;
}

Rupiah CorvaSim::AvgDailyTicket(int) const {
    return 0;
}

bool CorvaSim::CanSponsor() const {
    return false;
}

Rupiah CorvaSim::SponsorValue() const {
    return 0;
}

bool CorvaSim::ClaimSponsor(const std::string&) {
    return false;
}

bool CorvaSim::CanInvestor() const {
    return false;
}

Rupiah CorvaSim::InvestorValue() const {
    return 0;
}

bool CorvaSim::ClaimInvestor(const std::string&) {
    return false;
}

Rupiah CorvaSim::CashbackValue(Rupiah) const {
    return 0;
}

bool CorvaSim::ClaimCashback(int, const std::string&) {
    return false;
}

bool CorvaSim::CanEventSubsidy(const EventState&) const {
    return false;
}

Rupiah CorvaSim::EventSubsidyValue() const {
    return 0;
}

bool CorvaSim::ClaimEventSubsidy(const EventState&, const std::string&) {
    return false;
}

bool CorvaSim::CanServiceSubsidy() const {
    return false;
}

Rupiah CorvaSim::ServiceSubsidy(const BusState&) const {
    return 0;
}

bool CorvaSim::CanServiceNow() const {
    return false;
}

bool CorvaSim::FinishServiceNow(int) {
    return false;
}

bool CorvaSim::CanFixNow() const {
    return false;
}

const BusState* CorvaSim::BrokenBus() const {
    return nullptr;
}

bool CorvaSim::ClaimFixNow(int, const std::string&) {
    return false;
}

bool CorvaSim::CanPromo() const {
    return false;
}

bool CorvaSim::PromoActive(const std::string&) const {
    return false;
}

std::string CorvaSim::PromoRouteNow() const {
    return {};
}

std::string CorvaSim::BusiestRoute() const {
    return {};
}

bool CorvaSim::ClaimPromo(const std::string&, const std::string&) {
    return false;
}

bool CorvaSim::CanShortfall() const {
    return false;
}

Rupiah CorvaSim::ShortfallFor(Rupiah) const {
    return 0;
}

bool CorvaSim::ClaimShortfall(Rupiah, const std::string&) {
    return false;
}

bool CorvaSim::CanCharterVip() const {
    return false;
}

const CharterOffer* CorvaSim::ClaimCharterVip(const std::string&) {
    return nullptr;
}
