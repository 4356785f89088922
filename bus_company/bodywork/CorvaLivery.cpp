#include "bus_company/bodywork/CorvaLivery.h"

#include "bus_company/bodywork/BusLettering.h"
#include "bus_company/bodywork/Nicknames.h"
#include "engine/drawing/MeshRenderer.h"

namespace {

// All buses of a livery share one material for each kind of body. A bus may wear one already.
Ref<Material> Painted(const Ref<Material>& body, const Ref<Texture>& picture) {
    constexpr std::string_view In = " in ";
    const std::string name = body->Name().substr(0, body->Name().find(In)) + std::string(In) +
                             picture->Name();
    if (const Ref<Material> known = Material::Named(name)) return known;
    const Ref<Material> copy = body->Copy(name);
    copy->Set("_BaseMap", picture);
    return copy;
}

}  // namespace

int CorvaLivery::Effective(const CorvaSave& save, const BusState& bus) {
    const int livery = bus.livery == FollowFleet ? save.fleetLivery : bus.livery;
    return livery == Default && DefaultLivery < Count() ? DefaultLivery : livery;
}

Ref<Texture> CorvaLivery::Full(int livery) {
    if (livery < 0 || livery >= Count()) return nullptr;
    const std::string& name = Schemes[livery].name;
    if (const Ref<Texture> known = Texture::Named(name)) return known;
    constexpr int Width = 2048;
    return Texture::Make(Draw(name, Width), {.name = name, .mipmaps = true});
}

void CorvaLivery::Apply(Object& bus, const CorvaSave& save, const BusState& record) {
    const int livery = Effective(save, record);
    const Ref<Texture> picture = Full(livery);
    if (!picture) return;  // it keeps the look of its model
    for (MeshRenderer* part : bus.AllBelow<MeshRenderer>(Find::All)) {
        for (int slot = 0; slot < std::ssize(part->Materials()); ++slot) {
            const Ref<Material> material = part->Materials()[slot];
            if (material && material->Shader() == "paint")
                part->SetMaterial(slot, Painted(material, picture));
        }
    }
    auto* lettering = bus.Get<BusLettering>();
    if (!lettering) return;
    const Colour colour = Schemes[livery].lettering;
    lettering->Write(save.companyName, colour);
    lettering->WriteNickname(NicknameOf(record), NicknameColour(record, colour));
}
