/*
 * Shows the dealer's chassis one at a time on the turntable and sells the one in view. The index
 * `number` ties the methods together: Enter sets it, Step moves it, and the picture, the offer,
 * the tables and the purchase all read the chassis at that place. After a purchase the garage
 * closes and the new chassis is handed on to whoever takes the order for its body.
 */
#include "bus_company/garage/showroom/ChassisSale.h"

#include "app/sound/SoundManager.h"
#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "bus_company/garage/showroom/ChassisTexts.h"
#include "bus_company/garage/showroom/FactTable.h"
#include "bus_company/look/Words.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

const std::vector<ChassisDef>& All() {
    return CorvaKaroseri::Chassis();
}

}  // namespace

void ChassisSale::Enter() {
    const auto first = std::ranges::find(All(), garage->firstId, &ChassisDef::id);
    // An id that is not in the list starts the visit at the first chassis.
    number = first == All().end() ? 0 : int(first - All().begin());
    Show();
}

void ChassisSale::Show() {
    garage->Stand("Corva/Sasis/" + All()[number].id);
    Look({.pitch = 14, .distance = 17, .yaw = {}, .aside = -0.8f});
}

Sale::Offer ChassisSale::Now() {
    // The two comparisons mirror the ends at which Step stops: with five chassis the first is
    // false at number 0, the second at number 4.
    return {TX::T("BUY CHASSIS"), ShortRp(All()[number].price), number > 0,
        number + 1 < int(All().size()), true};
}

void ChassisSale::Fill(Box& room) {
    Tables(room, All()[number], *sim);
}

void ChassisSale::Step(int direction) {
    // Stops at either end instead of going round. The list must hold at least one chassis, since
    // std::clamp needs an upper bound that is not below 0.
    number = std::clamp(number + direction, 0, int(All().size()) - 1);
    Show();
}

void ChassisSale::Press() {
    if (!sim->BuyChassis(All()[number].id)) return SoundManager::playLowMoney();
    SoundManager::playEarnMoney();
    // Relies on BuyChassis putting the new unit at the end of the stock. The uid is kept in a
    // local, so nothing of this sale is needed once the garage closes.
    const int bought = sim->S.chassisStock.back().uid;
    CorvaGarasi::Close();
    if (CorvaGarasi::OrderBody) CorvaGarasi::OrderBody(bought);
}

void ChassisSale::Tables(Box& room, const ChassisDef& chassis, const CorvaSim& sim) {
    constexpr float Width = 380, Bottom = 82, Top = -62;
    FactTable::Facts drive, frame;
    for (const ChassisFact& fact : ChassisTechnology(chassis))
        (fact.drives ? drive : frame).emplace_back(fact.label, fact.value);
    drive.insert(drive.end(),
        {{TX::T("Best for"), TX::T(chassis.bestFor)}, {TX::T("Strengths"), TX::T(chassis.pros)},
            {TX::T("Weaknesses"), TX::T(chassis.cons)}});
    frame.emplace_back(TX::T("Bodies"), BodiesFor(chassis.id, *sim.D));

    const auto table = [&](bool left, std::string title, const FactTable::Facts& facts) {
        // Both cards stretch with the height of the room. The left one reaches from 0 to 380 at
        // the left edge, the right one from -380 to 0 at the right edge.
        Box& card = Card(room,
            left ? Span{{0, 0}, {0, 1}, {0, Bottom}, {Width, Top}}
                 : Span{{1, 0}, {1, 1}, {-Width, Bottom}, {0, Top}},
            Navy.WithAlpha(0.88f));
        Wide(card, std::move(title), {16, 16, 10, 28},
            {.font = 20, .color = Gold, .bestFitFrom = 12});
        Box& place = Area(card, left ? "Drive" : "Frame", {{0, 0}, {1, 1}, {8, 8}, {-8, 0}});
        FactTable::Add(Scroll(place, 44), facts);
    };
    const auto inStock = std::ranges::count(sim.S.chassisStock, chassis.id, &ChassisUnit::id);
    table(true, TX::T(chassis.name) + Aside(TX::F("in stock: {0}", inStock), 14, GoodInk), drive);
    table(false, TX::T("Technical data"), frame);
}
