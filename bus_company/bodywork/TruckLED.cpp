/*
 * Names the variants of the light displays, puts text on the front ones and rests the ones on the
 * glass while a bus is parked. Displays are told apart by how their objects' names begin. It also
 * moves old strobe parts over to the glass display, once per company.
 */
#include "bus_company/bodywork/TruckLED.h"

#include "bus_company/bodywork/led/BusRunningText.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Log.h"
#include "engine/base/TX.h"
#include "vehicles/parts/VehicleKeys.h"

#include <algorithm>

namespace {

const char* const FrontNames[] = {
    // TX
    "Running text red", "Running text yellow", "Running text white", "Running text green",
    "Running text blue", "Eyes: eagle", "Eyes: angry", "Eyes: anime", "Eyes: dragon", "Eyes: cat",
    "Eyes: love", "Text + eyes", "Strobe: police", "Strobe: sweep", "Strobe: rainbow",
    "Eyes: red angry", "Eyes: light blue calm", "Eyes: orange glance", "Eyes: green sleepy",
    "Eyes: yellow smirk", "Eyes: pink wink", "Eyes: solid red", "Eyes: solid blue",
    "Eyes: solid green", "Eyes: yellow wide", "Eyes: big pink", "Eyes: blue snake",
    "Eyes: green red", "Eyes: red rainbow"};
const char* const GlassNames[] = {
    // TX
    "Police red-blue", "Amber-white flash", "Red sweep", "Blue meteor", "White lightning",
    "Rainbow", "Red-blue chase"};

constexpr const char* OldStroboKeys[] = {"Strobo1", "Strobo2", "Strobo3", "StroboAtas1",
    "StroboAtas2", "StroboAtas3", "StroboBelakang", "Rotator"};

}  // namespace

std::string TruckLED::VariantName(std::string_view key, int variant) {
    // An unknown key leaves the list empty, so whatever its variant, the name is empty. Variants
    // count from 1: the first glass one is "Police red-blue", and the eighth does not exist.
    std::span<const char* const> names;
    if (key == FrontKey) names = FrontNames;
    if (key == GlassKey) names = GlassNames;
    return variant < 1 || variant > std::ssize(names) ? "" : TX::T(names[variant - 1]);
}

std::string TruckLED::TextFor(const CorvaSave& save, const BusState& bus) {
    constexpr int MostLetters = 40;
    std::string text = Upper(CorvaSim::TradeName(save.companyName));
    if (text.empty()) text = "Talvik TRANS";
    // What counts here is the nickname somebody has entered, so a bus without one shows the
    // company alone. "JAYA" and " si kuat " give "JAYA   SI KUAT", and a nickname equal to the
    // company's name is not repeated.
    const std::string nickname = Upper(Trim(bus.nick));
    if (!nickname.empty() && nickname != text) text += "   " + nickname;
    return FirstChars(text, MostLetters);
}

void TruckLED::Apply(Object& bus, const CorvaSave& save, const BusState& record) {
    const std::string text = TextFor(save, record);
    for (BusRunningText* display : bus.AllBelow<BusRunningText>(Find::All)) {
        if (display->Owner().name.starts_with(FrontKey)) display->Write(text);
    }
}

void TruckLED::SetParked(Object& bus, bool parked) {
    for (BusRunningText* display : bus.AllBelow<BusRunningText>(Find::All)) {
        if (display->Owner().name.starts_with(GlassKey)) display->Rest(parked);
    }
}

void TruckLED::MigrateOldStrobo(CorvaSim& sim) {
    // The tag keeps companies apart: one that is done does not hold back another.
    const std::string done = "corva_strobo_v18_" + std::to_string(sim.S.modTag);
    if (Preferences::GetInt(done) == 1) return;
    int converted = 0;
    for (const BusState& bus : sim.S.buses) {
        const int vehicle = sim.BusVid(bus);
        const std::string chosen = VehicleKeys::Selected(GlassKey, vehicle);
        const bool had = std::ranges::any_of(
            OldStroboKeys, [vehicle](const char* part) { return VehicleKeys::Fitted(part, vehicle) > 0; });
        // A glass display that is already chosen stays as it is, and a bus without old parts gets
        // nothing.
        if (!had || Preferences::GetInt(chosen, -1) > 0) continue;
        // The first variant is marked as bought as well as chosen, so the choice refers to
        // something the vehicle owns.
        Preferences::SetInt(VehicleKeys::Variant(GlassKey, 1, vehicle), VehicleKeys::Bought);
        Preferences::SetInt(chosen, 1);
        ++converted;
    }
    // The mark is set even if no bus was converted, so old parts fitted later are left alone. It
    // is written after the loop, when the buses have been dealt with.
    Preferences::SetInt(done, 1);
    Preferences::Save();
    if (converted > 0)
        Log::Info("[Corva] strobo lama -> strobo kaca: " + std::to_string(converted) + " bus");
}
