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
    PartPanel::Enter();
    const Object* bus = garage->Shown();
    if (!bus) return;
    std::vector<Hotspots::Spot> spots;
    for (const auto& [key, place] : PartSpots(*bus)) {
        if (key == shop.Part()) LookAt(place);
        if (std::ranges::find(HaveTheirOwnPanel, key) != std::end(HaveTheirOwnPanel)) continue;
        spots.push_back({key, PartName(*sim, key, 0), bus->ToWorld(place),
            VehicleKeys::Fitted(key, sim->BusVid(Bus())) > 0});
    }
    auto& hotspots = Owner().GetOrAdd<Hotspots>();
    hotspots.onPress = [this](const std::string& key) { Choose(key); };
    hotspots.Show(std::move(spots), shop.Part());
}

// The camera turns to the end of the bus where the part is.
void BodyPartsPanel::LookAt(float3 place) {
    constexpr float Behind = 24, Middle = 1.5f;
    auto* camera = FindOne<TurntableCamera>();
    if (!camera) return;
    camera->LookFrom(place.z > Middle ? InFront : place.z < -Middle ? Behind : FromTheSide);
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
