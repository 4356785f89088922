/*
 * Works out what a bus is: the catalogue's model for one bought as it is, or a model altered by
 * layout, chassis, seats and interior for a coachbuilt one. Spec decides which and keeps built
 * results in specCache by uid. BuiltSpec does the work, and SpecName puts the result into the
 * player's language.
 */
#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <tuple>

namespace {

// All that decides what a coachbuilt bus is.
auto BuildOf(const BusState& bus) {
    // References, so comparing copies nothing. A field that BuiltSpec starts to read must be added
    // here, or Spec goes on returning the old result after it changes.
    return std::tie(bus.model, bus.chassis, bus.layout, bus.seatsOpt, bus.toilet, bus.smoking,
        bus.interior, bus.purchasePrice);
}

float ComfortOf(const BusState& bus, const LayoutDef& layout, const ChassisDef* chassis) {
    const std::vector<int> options = CorvaKaroseri::SeatOptions(bus.model, &layout);
    // A number of seats that is not among the options counts as the first option.
    const auto chosen = std::ranges::find(options, bus.seatsOpt);
    const int index = chosen == options.end() ? 0 : int(chosen - options.begin());

    const float comfort = CorvaKaroseri::Comfort(&layout, index, int(options.size()), chassis,
                              bus.toilet, bus.smoking) +
                          CorvaKaroseri::InteriorComfort(bus.interior, &layout, bus.model);
    return std::clamp(comfort, 0.2f, 0.98f);
}

}  // namespace

const BusModelDef& CorvaSim::Spec(const BusState& bus) const {
    const BusModelDef& model = D->Model(bus.model);
    const LayoutDef* layout = CorvaKaroseri::LayoutOf(bus.layout);
    if (!layout) return model;  // bought as it is

    // The result refers to this entry, so the next call after a refit overwrites what an earlier
    // reference shows.
    BuiltBus& built = specCache[bus.uid];
    if (BuildOf(built.bus) != BuildOf(bus)) built = {bus, BuiltSpec(bus, model, *layout)};
    return built.spec;
}

BusModelDef CorvaSim::BuiltSpec(
    const BusState& bus, const BusModelDef& model, const LayoutDef& layout) const {
    BusModelDef spec = model;
    spec.cls = layout.cls;
    // Within its own class the bus keeps the name of the model.
    if (spec.cls != model.cls) {
        spec.name = "Bus " + std::to_string(CorvaKaroseri::BodyNumber(bus.model)) + " " +
                    CorvaKaroseri::ClassNames[layout.cls];
    }
    // 0 seats means those of the model. Toilet and smoking room are taken off afterwards: 28 with
    // a toilet leave 26.
    spec.seats = CorvaKaroseri::FinalSeats(
        bus.seatsOpt > 0 ? bus.seatsOpt : model.seats, bus.toilet, bus.smoking);
    if (bus.purchasePrice > 0) spec.priceNew = bus.purchasePrice;

    const ChassisDef* chassis = CorvaKaroseri::ChassisOf(bus.chassis);
    // With no known chassis, consumption and service cost stay those of the model.
    if (chassis) {
        spec.kmPerL = CorvaKaroseri::FuelMul(bus.model) * chassis->kmPerL;
        spec.serviceBase = Money(double(chassis->serviceMul) * double(model.serviceBase));
    }
    spec.comfort = ComfortOf(bus, layout, chassis);
    // Reputation follows the new class, not the model that the body came from.
    spec.classRep = ClassRepFor(layout.cls, model.classRep);
    spec.assumption = false;
    return spec;
}

std::string CorvaSim::SpecName(const BusState& bus) const {
    const BusModelDef& model = D->Model(bus.model);
    const int cls = Spec(bus).cls;
    // Decided by class, as in BuiltSpec, but built from texts that can be translated.
    if (cls == model.cls) return TX::T(model.name);
    return OrderedName(bus.model, cls);
}

std::string CorvaSim::OrderedName(const std::string& model, int cls) {
    return TX::F("Bus {0} {1}", CorvaKaroseri::BodyNumber(model),
        TX::T(ClampedAt(CorvaKaroseri::ClassNames, cls)));
}

// The first model of that class in the catalogue speaks for it; fallback serves a class that has
// none.
float CorvaSim::ClassRepFor(int cls, float fallback) const {
    const auto found = std::ranges::find(D->busModels, cls, &BusModelDef::cls);
    return found == D->busModels.end() ? fallback : found->classRep;
}

// An unknown id gives 0, the same as the first model, so the caller cannot tell them apart.
int CorvaSim::ModelIndex(const std::string& modelId) const {
    const auto found = std::ranges::find(D->busModels, modelId, &BusModelDef::id);
    return found == D->busModels.end() ? 0 : int(found - D->busModels.begin());
}
