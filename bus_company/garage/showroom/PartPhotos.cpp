#include "bus_company/garage/showroom/PartPhotos.h"

#include "engine/drawing/Graphics.h"

namespace {

constexpr int2 Size{285, 126};

std::string NameOf(const std::string& part, int variant) {
    return "CorvaPartThumb/" + part + "_" + std::to_string(variant);
}

}  // namespace

Ref<Texture> PartPhotos::Of(const std::string& part, int variant) {
    return Texture::Named(NameOf(part, variant));
}

void PartPhotos::Take(const VehicleMod& vehicle, const std::string& part, float heading) {
    if (!Graphics::Opened()) return;
    std::vector<Sitter> sitters;
    for (const int variant : vehicle.Variants(part)) {
        const auto* shown = vehicle.Variant(part, variant)->Get<MeshRenderer>();
        if (variant == 0 || !shown || !shown->GetMesh() || Of(part, variant)) continue;
        sitters.push_back({NameOf(part, variant), shown->GetMesh(),
            {shown->Materials().begin(), shown->Materials().end()}});
    }
    if (sitters.empty()) return;
    Cease();  // somebody has opened another part meanwhile
    Start(TakeAll(std::move(sitters), heading));
}

void PartPhotos::Cease() {
    StopAll();
    stage.reset();
}

Routine PartPhotos::TakeAll(std::vector<Sitter> sitters, float heading) {
    constexpr float Pitch = 12;
    stage = std::make_unique<PhotoStage>(Owner().GetScene(), Size);
    for (const Sitter& each : sitters) {
        Object& thing = stage->Floor().Add("Part");
        thing.Add<MeshRenderer>(each.mesh, each.materials);
        stage->Light(thing);
        stage->Aim(each.mesh->Box(), Pitch, heading);
        co_await stage->Take(each.photo);
        thing.Destroy();
    }
    stage.reset();
    OnTaken();
}
