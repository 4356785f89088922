/*
 * Photographs the variants of a part one after another, each under a texture name of its own. Take
 * gathers those that have no picture yet and starts TakeAll, which puts a copy of each on a stage,
 * waits for the shot and announces it through OnTaken. The stage lives only as long as such a run;
 * Cease ends both early.
 */
#include "bus_company/garage/showroom/PartPhotos.h"

#include "bus_company/bodywork/led/BusRunningText.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/drawing/Graphics.h"

namespace {

constexpr int2 Size{285, 126};

// Some displays write the company's name.
std::string NameOf(const std::string& part, int variant) {
    // With the company's name in the key, a new name finds no old pictures and the parts are
    // photographed again.
    return "CorvaPartThumb/" + part + "_" + std::to_string(variant) + " of " +
           CorvaSim::I->S.companyName;
}

}  // namespace

Ref<Texture> PartPhotos::Of(const std::string& part, int variant) {
    return Texture::Named(NameOf(part, variant));
}

void PartPhotos::Take(const VehicleMod& vehicle, const std::string& part, float heading) {
    if (!Graphics::Opened()) return;
    std::vector<Sitter> sitters;
    for (const int variant : vehicle.Variants(part)) {
        if (variant > 0 && !Of(part, variant))
            sitters.push_back({NameOf(part, variant), vehicle.Variant(part, variant)});
    }
    if (sitters.empty()) return;
    Cease();  // somebody has opened another part meanwhile
    Start(TakeAll(std::move(sitters), heading));
}

void PartPhotos::Cease() {
    // The routine uses the stage, so it is stopped before the stage goes.
    StopAll();
    stage.reset();
}

// Displays show there what they would show on the bus, but for words that run: they stand still.
Object& PartPhotos::Copy(const Object& part) const {
    const auto& shown = *part.Get<MeshRenderer>();
    Object& copy = stage->Floor().Add(part.name);
    copy.Add<MeshRenderer>(shown.GetMesh(),
        std::vector<Ref<Material>>(shown.Materials().begin(), shown.Materials().end()));
    if (const auto* display = part.Get<BusRunningText>()) {
        BusRunningText::Settings look = display->Look();
        look.style = BusRunningText::Style::Still;
        auto& still = copy.Add<BusRunningText>(look);
        still.Write(display->Words());
        constexpr float AllAreLit = 0.35f;  // seconds after they begin to flash
        // One frame is played by hand, up to the moment when the lamps are lit; switched off after
        // that, the display stays so for the shot.
        still.OnFrame(AllAreLit);
        still.SetEnabled(false);
        // Lamps shine before something dark.
        const Ref<Material> night = Material::Shared("unlit", "Behind lamps");
        night->Set("_BaseColor", Hex(0x05080F));
        Object& board = copy.Add("Board");
        board.SetLocalPosition({0, 0, -0.2f});
        board.SetLocalScale({9, 9, 0.01f});
        board.Add<MeshRenderer>(UnitBox(), night);
    }
    stage->Light(copy);
    return copy;
}

// Takes the sitters by value, as they must last through the waiting between shots.
Routine PartPhotos::TakeAll(std::vector<Sitter> sitters, float heading) {
    stage = std::make_unique<PhotoStage>(Owner().GetScene(), Size);
    for (const auto& [photo, part] : sitters) {
        // Copy relies on a MeshRenderer, so a part without one is passed over.
        if (!part || !part->Get<MeshRenderer>()) continue;
        Object& copy = Copy(*part);
        const bool display = copy.Get<BusRunningText>();
        stage->Aim(copy.Get<MeshRenderer>()->GetMesh()->Box(), display ? 0 : 12, heading);
        co_await stage->Take(photo, display);
        copy.Destroy();
        OnTaken();
    }
    stage.reset();
}
