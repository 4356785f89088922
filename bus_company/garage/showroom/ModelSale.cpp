/*
 * Offers one bus model at a time and leads the player to order it, look for it used or modify one
 * already owned. Enter must come first: it fills and sorts the models and picks the starting
 * place, which Model reads without a check. Step moves along that list, and Show puts the current
 * model on display. Now and Press both ask whether the model is in production, so the button's
 * words agree with where it leads.
 */
#include "bus_company/garage/showroom/ModelSale.h"

#include "app/sound/SoundManager.h"
#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "bus_company/look/Words.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

using Rules = CorvaKaroseri;

namespace {

// The first seats that fit, but rather those that the body is known for.
const LayoutDef* UsualLayout(const BusModelDef& model, const std::string& chassis) {
    const LayoutDef* usual = nullptr;
    for (const LayoutDef& each : Rules::Layouts()) {
        if (!Rules::LayoutFits(model.id, &each) || !Rules::LayoutOnChassis(&each, chassis))
            continue;
        // The first layout that fits is replaced only by one of the model's own class. Once such a
        // layout is held, later ones no longer displace it.
        if (!usual || (each.cls == model.cls && usual->cls != model.cls)) usual = &each;
    }
    return usual;
}

}  // namespace

Rupiah ModelSale::CheapestBuild(const BusModelDef& model) {
    // Zero means that no build has been found yet. If no chassis gives one, the model's own new
    // price is returned.
    Rupiah least = 0;
    for (const ChassisDef& chassis : Rules::Chassis()) {
        const LayoutDef* layout = UsualLayout(model, chassis.id);
        if (!layout || !Rules::Orderable(model.id, chassis.id)) continue;
        const std::vector<int> options = Rules::SeatOptions(model.id, layout);
        // The price is worked out for the first seat option, or for the model's standard seats
        // when there are no options.
        const int seats = options.empty() ? model.seats : options.front();
        const Rupiah price = chassis.price +
                             Rules::OrderPrice(model.id, layout, seats, false, false);
        if (least == 0 || price < least) least = price;
    }
    return least > 0 ? least : model.priceNew;
}

void ModelSale::Enter() {
    models.clear();
    for (const BusModelDef& model : sim->D->busModels)
        models.push_back(&model);
    // The stable sort keeps models of the same class in the order of the game's data.
    std::ranges::stable_sort(models, {}, &BusModelDef::cls);
    const std::string& first = garage->firstId.empty() ? sim->D->busModels.front().id
                                                       : garage->firstId;
    const auto found = std::ranges::find(models, first, &BusModelDef::id);
    // A starting id that is not in the list leads to the first model after sorting.
    at = found == models.end() ? 0 : int(found - models.begin());
    Show();
}

void ModelSale::Show() {
    ShowModel(Model().id);
    Look({.pitch = 6, .distance = 15, .yaw = {}, .aside = 2, .circles = true});
}

// What is no longer built can only be had used.
Sale::Offer ModelSale::Now() {
    // The arrows stop at the ends: with five models, at runs from 0 to 4, and at 4 there is
    // nothing after.
    Offer offer{.before = at > 0, .after = at + 1 < int(models.size())};
    if (Rules::InProduction(Model().id)) {
        offer.button = TX::T("ORDER");
        offer.price = TX::F("From Rp {0}", CorvaSim::RpShort(CheapestBuild(Model())));
        return offer;
    }
    Rupiah least = 0;
    for (const BusState& used : sim->Market()) {
        if (used.model == Model().id && (least == 0 || used.purchasePrice < least))
            least = used.purchasePrice;
    }
    offer.button = Upper(TX::T("Used buses"), Culture::Game);
    offer.price = least > 0 ? TX::F("From Rp {0}", CorvaSim::RpShort(least))
                            : TX::T("None for sale today");
    return offer;
}

void ModelSale::Fill(Box& room) {
    const BusModelDef& model = Model();
    const int buses = int(sim->S.buses.size()), places = sim->TotalCapacity();
    Box& card = Card(room, {{1, 0.5f}, {1, 0.5f}, {-360, -110}, {0, 150}}, Navy.WithAlpha(0.88f));
    Wide(card, TX::T(model.name), {18, 18, 14, 32},
        {.font = 22, .color = Gold, .bold = true, .bestFitFrom = 12});
    T(card,
        TX::F("{0} seats", model.seats) + "\n" +
            TX::F("Fuel {0} km/L", NumberText(model.kmPerL, "0.0")) + "\n" +
            TX::F("Comfort {0}%", int(std::nearbyint(model.comfort * 100))) + "\n" +
            TX::F("Garage {0}/{1}", buses, places) + "\n\n" +
            TX::F("In your fleet: {0} units",
                std::ranges::count(sim->S.buses, model.id, &BusState::model)) +
            (buses < places
                    ? ""
                    : "\n" + Ink(BadInk,
                                 TX::F("Garage is full ({0} buses). Upgrade your garage", places))),
        {{0, 0}, {1, 1}, {18, 12}, {-18, -54}}, {.font = 18, .bestFitFrom = 11});
    Btn(room, TX::T("MODIFY"),
        {.name = "VehicleSelectButton",
            .anchor = {0, 0},
            .pos = {110, 32},
            .size = {220, 64},
            .font = 20,
            .color = Gold},
        [this] {
            SoundManager::playClick();
            Modify();
        });
}

void ModelSale::Modify() {
    const auto& buses = sim->S.buses;
    // Walks from the back, so the bus nearest the end of the list wins. The step down comes before
    // the comparison because end() is not a bus.
    for (auto bus = buses.end(); bus != buses.begin();) {
        if ((--bus)->model == Model().id) return garage->ShowBus(bus->uid);
    }
    sim->Toast(TX::T("Buy this bus first"));
}

void ModelSale::Step(int direction) {
    at = std::clamp(at + direction, 0, int(models.size()) - 1);
    Show();
}

void ModelSale::Press() {
    const std::string model = Model().id;
    const bool built = Rules::InProduction(model);
    // Only the handler that this model needs is checked, and before closing, so the garage stays
    // open if there is no screen to go to.
    if (built ? !CorvaGarasi::OrderModel : !CorvaGarasi::ShowUsed) return;
    CorvaGarasi::Close();
    built ? CorvaGarasi::OrderModel(model) : CorvaGarasi::ShowUsed();
}
