#include "content/trucks/TruckMods.h"

#include "vehicles/lamps/RunningLightController.h"
#include "vehicles/lamps/Strobes.h"

namespace {

void Flash(Object& part, int variant) {
    part.Add<VehicleStrobo>();
    if (variant > 3) {
        // They colour the material itself, and all other strobes are made from theirs.
        part.Get<MeshRenderer>()->SetMaterial(0, Material::Shared("unlit", "Police light"));
        part.Add<StroboPolisi>();
    }
    if (variant == 1) part.Add<StroboRotator>();
    if (variant == 2) part.Add<StroboAtas>();
    if (variant == 3) part.Add<StroboDepan>();
}

// From the tail forwards, each kind at its own pace and in its own colour.
void Run(Object& part, int variant) {
    constexpr Colour Colours[] = {{1, 0.62f, 0.12f, 1}, {0.3f, 0.95f, 1, 1}, {1, 0.35f, 0.6f, 1}};
    auto& running = part.Add<RunningLightController>();
    running.speed = 0.5f + 0.35f * float(variant);
    running.isActive = true;
    const Ref<Material> light = part.Get<MeshRenderer>()->OwnMaterial();
    light->Set("_BaseMap", Texture::Named("Strobo/Running"));
    light->Set("_BaseColor", Colours[variant - 1]);
}

bool HasOpenBed(const TruckShape& truck) {
    return truck.trailer || truck.bed.kind != BedKind::Box;
}

}  // namespace

const std::vector<TruckMod>& TruckMods() {
    constexpr auto Any = [](const TruckShape&) { return true; };
    using enum TruckMod::On;
    static const std::vector<TruckMod> mods{
        {"BumperGuard", BumperGuard},
        {"RoofLamps", RoofLamps},
        {"AirHorns", AirHorns},
        {"Tarpaulin", Tarpaulin, Bed, HasOpenBed},
        {"SideSkirts", SideSkirts, Frame},
        {"MudFlaps", MudFlaps, Frame},
        {"StrobeLights", Strobes, Cab, Any, Flash, 5},
        {"RunningLights", RunningLights, Bed, Any, Run},
    };
    return mods;
}

std::string ModName(const TruckMod& mod, int variant) {
    return mod.key + "_" + std::to_string(variant);
}
