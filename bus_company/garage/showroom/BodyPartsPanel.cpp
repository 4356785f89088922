/*
 * Puts floating buttons at the part positions of the shown bus and turns the camera towards the
 * part chosen in the shop. Enter collects the positions, picks the view, lets PartPanel enter and
 * then hands the spots to Hotspots, whose presses come back through Choose. Leave hides the
 * buttons again.
 */
#include "bus_company/garage/showroom/BodyPartsPanel.h"

#include "bus_company/garage/showroom/HornPreview.h"
#include "bus_company/garage/showroom/Hotspots.h"
#include "bus_company/garage/showroom/PartSpots.h"
#include "bus_company/garage/showroom/TurntableCamera.h"
#include "bus_company/look/Words.h"
#include "vehicles/parts/VehicleKeys.h"

namespace {

constexpr std::string_view HaveTheirOwnPanel[] = {"Underglow", "LEDDepan", "StroboKaca"};

}  // namespace

void BodyPartsPanel::OnCreate() {
    PartPanel::OnCreate();
    Owner().Add<HornPreview>();
}

void BodyPartsPanel::Enter() {
    const Object* bus = garage->Shown();
    const auto places = bus ? PartSpots(*bus) : std::map<std::string, float3>();
    // A part without a place on this bus leaves seenBest and the camera as they were.
    if (const auto place = places.find(shop.Part()); place != places.end()) LookAt(place->second);
    PartPanel::Enter();

    std::vector<Hotspots::Spot> spots;
    // Without a shown bus the map is empty, so the loop body, which dereferences bus, does not
    // run.
    for (const auto& [key, place] : places) {
        if (std::ranges::find(HaveTheirOwnPanel, key) != std::end(HaveTheirOwnPanel)) continue;
        spots.push_back({key, PartName(*sim, key, 0), bus->ToWorld(place),
            VehicleKeys::Fitted(key, sim->BusVid(Bus())) > 0});
    }
    auto& hotspots = Owner().GetOrAdd<Hotspots>();
    hotspots.onPress = [this](const std::string& key) { Choose(key); };
    hotspots.Show(std::move(spots), shop.Part());
}

// From the end of the bus where the part is.
void BodyPartsPanel::LookAt(float3 place) {
    constexpr float Behind = 24, Middle = 1.5f;
    // Up to 1.5 either way along z counts as the middle and is seen from the side; z = 3 gives
    // InFront and z = -3 gives Behind.
    seenBest = place.z > Middle ? InFront : place.z < -Middle ? Behind : FromTheSide;
    if (auto* camera = FindOne<TurntableCamera>()) camera->LookFrom(seenBest);
}

void BodyPartsPanel::Leave() {
    PartPanel::Leave();
    Owner().GetOrAdd<Hotspots>().Hide();
}

void BodyPartsPanel::Extras(Box& panel) {
    Wide(panel, PartName(*sim, shop.Part(), 0), {16, 170, 4, 28},
        {.font = 18, .bold = true, .bestFitFrom = 11});
    const std::string price = "Rp " + CorvaSim::Rp(shop.priceOf(shop.Part()));
    T(panel, price,
        {.anchor = {1, 1},
            .pos = {-16, -4},
            .size = {150, 28},
            .font = 18,
            .color = Gold,
            .align = Align::TopRight,
            .bold = true,
            .bestFitFrom = 11});
}
