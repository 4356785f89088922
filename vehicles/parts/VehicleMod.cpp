#include "vehicles/parts/VehicleMod.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "engine/base/Round.h"
#include "vehicles/parts/OwnPicture.h"
#include "vehicles/parts/VehicleCatalogue.h"
#include "vehicles/parts/VehicleKeys.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr std::string_view Rims = "Rims";  // their material

}  // namespace

void VehicleMod::OnCreate() {
    FindParts();
    const std::string plate = Preferences::GetText(VehicleKeys::Username);
    for (const Ref<WorldText>& each : {plateFront, plateRear}) {
        if (each && !plate.empty()) each->Set(plate);
    }
}

void VehicleMod::FindParts() {
    if (!parts.empty() || !rims.empty()) return;
    for (MeshRenderer* renderer : Owner().AllBelow<MeshRenderer>(Find::All)) {
        for (const Ref<Material>& material : renderer->Materials()) {
            if (material && material->Name().starts_with(Rims))
                rims.push_back({renderer, renderer->GetMesh(), renderer->Owner().LocalRotation()});
        }
    }
    const Object* mods = Owner().Below("Mods");
    if (!mods) return;
    for (Object* each : mods->Children()) {
        // A part's own name may hold underscores.
        const size_t end = each->name.rfind('_');
        if (end == 0 || end == std::string::npos) continue;
        const std::optional<int> number = ReadNumber<int>(each->name.substr(end + 1));
        if (!number || *number < 0) continue;
        const std::string part = each->name.substr(0, end);
        if (!variants.contains(part)) parts.push_back(part);
        variants[part][*number] = each;
    }
}

Object* VehicleMod::Variant(std::string_view part, int variant) const {
    const auto found = variants.find(part);
    if (found == variants.end()) return nullptr;
    const auto object = found->second.find(variant);
    return object == found->second.end() ? nullptr : object->second.Get();
}

std::vector<int> VehicleMod::Variants(std::string_view part) const {
    std::vector<int> numbers;
    if (const auto found = variants.find(part); found != variants.end()) {
        for (const auto& [number, object] : found->second)
            numbers.push_back(number);
    }
    return numbers;
}

bool VehicleMod::Owns(std::string_view part, int variant) const {
    return Preferences::GetInt(VehicleKeys::Variant(std::string(part), variant, VehicleID)) ==
           VehicleKeys::Bought;
}

void VehicleMod::LoadVariants() {
    FindParts();
    LoadLivery();
    for (const std::string& part : parts)
        ShowOwned(part);
}

void VehicleMod::ShowOwned(const std::string& part) {
    const int chosen = Preferences::GetInt(VehicleKeys::Selected(part, VehicleID), -1);
    PreviewVariant(part, chosen >= 0 && Owns(part, chosen) ? chosen : 0);
}

void VehicleMod::PreviewVariant(std::string_view part, int variant) {
    FindParts();
    const auto found = variants.find(part);
    if (found == variants.end()) return;
    for (const auto& [number, object] : found->second) {
        if (object) object->SetActive(number == variant);
    }
}

void VehicleMod::ApplyVariant(std::string_view part, int variant) {
    if (!variants.contains(part)) return;
    PreviewVariant(part, variant);
    Preferences::SetInt(VehicleKeys::Selected(std::string(part), VehicleID), variant);
    Preferences::Save();
}

void VehicleMod::RemoveVariant(std::string_view part, int variant) {
    if (!Owns(part, variant) || !variants.contains(part)) return;
    const std::string key(part);
    Preferences::Delete(VehicleKeys::Variant(key, variant, VehicleID));
    Preferences::SetInt(VehicleKeys::Selected(key, VehicleID), -1);
    Preferences::Save();
    ShowOwned(key);
}

void VehicleMod::ResetPreviewMods() {
    LoadVariants();
}

// ---- Livery ----

void VehicleMod::LoadLivery() {
    if (!materialBody) return;
    const std::string ready = VehicleKeys::LiveryReady(VehicleID);
    if (Preferences::Has(ready)) {
        const std::vector<std::string>& sold = VehicleCatalogue::liveries;
        const int number = Preferences::GetInt(ready, -1);
        if (number >= 0 && number < std::ssize(sold)) {
            const Ref<Texture> chosen = VehicleCatalogue::Livery(sold[number]);
            Wear(chosen ? chosen : builtLivery, builtGlass);
        }
        return;
    }
    const std::string path = Preferences::GetText(VehicleKeys::Livery(VehicleID));
    if (path.empty()) return Wear(builtLivery, builtGlass);
    if (!Files::Exists(path)) return Log::Error("[VehicleMod] Livery file not found.");
    const Asset own = OwnPicture::Livery(path);
    own.make()();  // nothing, if the scene or an earlier vehicle has read it
    const Ref<Texture> picture = Texture::Named(own.name);
    if (picture->Width() == 0) return Log::Error("[VehicleMod] Failed to load texture from file.");
    Wear(picture, picture);
}

void VehicleMod::Wear(const Ref<Texture>& onBody, const Ref<Texture>& onGlass) {
    materialBody->Set("_BaseMap", onBody);
    if (materialGlass) materialGlass->Set("_BaseMap", onGlass);
}

// ---- Rims ----

bool VehicleMod::CanUseCustomRims() const {
    return HasCustomRims && !VehicleCatalogue::rims.empty() &&
           std::ranges::any_of(rims, &Rim::Changeable);
}

void VehicleMod::LoadRims() {
    FindParts();
    LoadRimsColor();
    const int number = Preferences::GetInt(VehicleKeys::ModelRims(VehicleID), -1);
    if (number >= 0) return ApplyRimModel(number);
    for (const Rim& rim : rims) {
        if (!rim.Changeable()) continue;
        rim.shown->SetMesh(rim.built);
        rim.shown->Owner().SetLocalRotation(rim.turn);
    }
}

// They are made for the left side; on the right one they are turned round.
void VehicleMod::ApplyRimModel(int number) {
    FindParts();
    const std::vector<std::string>& sold = VehicleCatalogue::rims;
    if (!CanUseCustomRims() || number < 0 || number >= std::ssize(sold)) return;
    const Ref<Mesh> shape = Mesh::Named(sold[number]);
    if (!shape) return;
    for (const Rim& rim : rims) {
        if (!rim.Changeable()) continue;
        Object& wheel = rim.shown->Owner();
        rim.shown->SetMesh(shape);
        wheel.SetLocalRotation(Euler(0, Owner().ToLocal(wheel.Position()).x > 0 ? 180 : 0));
    }
}

void VehicleMod::LoadRimsColor() {
    PaintRims(ReadColour(Preferences::GetText(VehicleKeys::RimsColor(VehicleID))));
}

void VehicleMod::SetRimsColor(Colour colour, bool save) {
    PaintRims(colour);
    if (!save) return;
    Preferences::SetText(VehicleKeys::RimsColor(VehicleID), Written(colour));
    Preferences::Save();
}

void VehicleMod::PaintRims(std::optional<Colour> paint) {
    FindParts();
    for (const auto& [wheel, built, turn] : rims) {
        if (!wheel) continue;
        for (int slot = 0; slot < std::ssize(wheel->Materials()); ++slot) {
            const Ref<Material> material = wheel->Materials()[slot];
            if (!material || !material->Name().starts_with(Rims)) continue;
            const Colour colour = paint.value_or(material->GetColour("_BaseColor"));
            wheel->Override("_BaseColor", {colour.r, colour.g, colour.b, 1}, slot);
        }
    }
}

std::string VehicleMod::Written(Colour colour) {
    char text[8];
    const auto byte = [](float share) { return HalfEven<int>(Clamp01(share) * 255); };
    std::snprintf(
        text, sizeof text, "#%02X%02X%02X", byte(colour.r), byte(colour.g), byte(colour.b));
    return text;
}
