/*
 * Turns the records of chassis and coachbuilders into the lines that the dealer's screens show.
 * The functions keep nothing between calls: each builds its text from what it is given and from
 * the rules in CorvaKaroseri. Translation goes through TX, while numbers pass through shared
 * helpers that format them.
 */
#include "bus_company/garage/showroom/ChassisTexts.h"

#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "bus_company/look/Words.h"
#include "engine/base/Percent.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

std::string Percent(float change) {
    // The sign is written separately, so the number is made positive first: 0.15 gives a plus and
    // 15, -0.08 a minus and 8. No change at all counts as a plus.
    const int percent = int(std::nearbyint(std::abs(change) * 100));
    return (change >= 0 ? "+" : "-") + PercentText(percent);
}

// "2,200", written as this language does it.
std::string Turns(std::string perMinute) {
    // The catalogue keeps these as text with commas. "2,200" becomes 2200 and is then grouped
    // again by NumberText; text that holds no number ends as 0.
    std::erase(perMinute, ',');
    return TX::F("{0} rpm", NumberText(ReadNumber<int>(perMinute).value_or(0), "N0"));
}

}  // namespace

std::string Ticked(bool on, const std::string& label) {
    return (on ? "[x] " : "[ ] ") + label;
}

std::string TermsOf(const CoachbuilderDef& builder) {
    // priceMul is a factor and comfortAdd already a difference, hence the -1 for the first alone:
    // a factor of 1.1 shows as +10 percent, an addition of 0.05 as +5.
    return TX::F("Price {0}", Percent(builder.priceMul - 1)) + Dot +
           TX::F("Queue {0} days", builder.queueDays) + Dot +
           TX::F("Finish quality {0}", Percent(builder.comfortAdd));
}

std::string BodyName(const std::string& model) {
    return TX::T("Bus") + " " + Digits(CorvaKaroseri::BodyNumber(model));
}

std::string ChassisSummary(const ChassisDef& chassis) {
    return TX::F("{0} axles", chassis.axles) + Dot + TX::T(chassis.suspension) + Dot +
           TX::T(chassis.engine) + Dot + Digits(chassis.hp) + " PS / " + Digits(chassis.torque) +
           " Nm" + Dot + TX::F("{0} km/L", NumberText(chassis.kmPerL, "0.0"));
}

std::vector<ChassisFact> ChassisTechnology(const ChassisDef& chassis) {
    // Keeps the sign of the share, so the comfort row below adds just the plus. Service cost is
    // shown as a share of the normal: 1.2 gives 120 percent.
    const auto percent = [](float share) { return PercentText(int(std::nearbyint(share * 100))); };
    const bool three = chassis.axles == 3;
    // The order here is the order on screen, because ChassisSale::Tables splits the rows by their
    // last value without sorting them. Rows that leave it out fall to the frame's side.
    return {
        {TX::T("Engine"), TX::F("{0}, turbo intercooler", TX::T(chassis.engine)), true},
        {TX::T("Power"), Digits(chassis.hp) + " PS @ " + Turns(chassis.rpmPower), true},
        {TX::T("Torque"), Digits(chassis.torque) + " Nm @ " + Turns(chassis.rpmTorque), true},
        {TX::T("Gearbox"), TX::T(chassis.gearbox), true},
        {TX::T("Emission"), chassis.emission, true},
        {TX::T("Axles"), Digits(chassis.axles) + (three ? " (6x2)" : " (4x2)")},
        {TX::T("Wheelbase"), NumberText(chassis.wheelbase, "N0") + " mm"},
        {TX::T("Gross vehicle weight"), NumberText(chassis.gvw, "N0") + " kg"},
        {TX::T("Tyres"), TX::T(chassis.tyres)},
        {TX::T("Brakes"), TX::T(chassis.brakes)},
        {TX::T("Retarder"), TX::T(chassis.retarder), true},
        {TX::T("Front suspension"), TX::T(chassis.frontSusp)},
        {TX::T("Rear suspension"), TX::T(chassis.rearSusp)},
        {TX::T("Fuel tank"), Digits(chassis.tank) + " L", true},
        {TX::T("Fuel use (full bus)"), TX::F("{0} km/L", NumberText(chassis.kmPerL, "0.0")), true},
        {TX::T("Comfort"), (chassis.comfortMod >= 0 ? "+" : "") + percent(chassis.comfortMod)},
        {TX::T("Service cost"), percent(chassis.serviceMul), true},
    };
}

std::string BodiesFor(const std::string& chassis, const CorvaData& catalogue) {
    std::vector<int> numbers;
    for (const BusModelDef& model : catalogue.busModels) {
        if (CorvaKaroseri::Orderable(model.id, chassis))
            numbers.push_back(CorvaKaroseri::BodyNumber(model.id));
    }
    // Sorted as numbers, before they become text, so that 10 comes after 9 and not after 1.
    std::ranges::sort(numbers);
    std::string text;
    // The comma goes before each entry but the first; a chassis that no body fits gives an empty
    // text.
    for (const int number : numbers)
        text += (text.empty() ? "" : ", ") + TX::T("Bus") + " " + Digits(number);
    return text;
}
