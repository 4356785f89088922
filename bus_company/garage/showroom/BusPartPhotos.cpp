#include "bus_company/garage/showroom/BusPartPhotos.h"

#include "bus_company/bodywork/led/BusRunningText.h"
#include "bus_company/garage/showroom/HallLights.h"
#include "bus_company/sim/CorvaSim.h"

namespace {

// Some displays write the company's name.
std::string NameOf(const std::string& part, int variant) {
    return "CorvaPartThumb/" + part + "_" + std::to_string(variant) + " of " +
           CorvaSim::I->S.companyName;
}

}  // namespace

Ref<Texture> BusPartPhotos::Of(const std::string& part, int variant) {
    return Texture::Named(NameOf(part, variant));
}

void BusPartPhotos::Take(const VehicleMod& vehicle, const std::string& part, float heading) {
    std::vector<Sitter> sitters;
    for (const int variant : vehicle.Variants(part)) {
        if (variant > 0)
            sitters.push_back({NameOf(part, variant), vehicle.Variant(part, variant), heading});
    }
    PartPhotos::Take(std::move(sitters));
}

bool BusPartPhotos::Lit() const {
    return HallLights::Full;
}

// Displays show there what they would show on the bus, but for words that run: they stand still.
bool BusPartPhotos::Finish(Object& copy, const Object& part) const {
    const auto* display = part.Get<BusRunningText>();
    if (!display) return false;
    BusRunningText::Settings look = display->Look();
    look.style = BusRunningText::Style::Still;
    auto& still = copy.Add<BusRunningText>(look);
    still.Write(display->Words());
    constexpr float AllAreLit = 0.35f;  // seconds after they begin to flash
    still.OnFrame(AllAreLit);
    still.SetEnabled(false);
    // Lamps shine before something dark.
    const Ref<Material> night = Material::Shared("unlit", "Behind lamps");
    night->Set("_BaseColor", Hex(0x05080F));
    Object& board = copy.Add("Board");
    board.SetLocalPosition({0, 0, -0.2f});
    board.SetLocalScale({9, 9, 0.01f});
    board.Add<MeshRenderer>(UnitBox(), night);
    return true;
}
