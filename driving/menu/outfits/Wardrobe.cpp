/*
 * Keeps the catalogue, the ownership and the saved outfits, and dresses bodies by swapping
 * materials. GetEquipped reads the choice saved for a character and slot and checks it against the
 * catalogue and the deed. Apply then finds the materials of that slot by name and replaces each
 * with a variant made from its original. The originals are remembered on the renderer's object at
 * the first dressing, so any item can be exchanged for another or taken off again.
 */
#include "driving/menu/outfits/Wardrobe.h"

#include "driving/menu/outfits/Deed.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"

namespace {

// Stands between a material's own name and the item's id. OriginalName cuts at the first one, so
// no original material may have it in its name.
constexpr std::string_view Mark = " [W]";

Deed DeedOf(const WardrobeItem& item) {
    return Deed("Wardrobe_" + item.id);
}

// Gives "WardrobeEquip_Budi_0", or "WardrobeEquip_0" for nobody. The slot's number is part of what
// is saved: reordering the enum would hand saved outfits to other slots.
std::string EquipKey(WardrobeSlot slot, const std::string& character) {
    return "WardrobeEquip_" + (character.empty() ? "" : character + "_") + Digits(int(slot));
}

bool Matches(const Ref<Material>& material, WardrobeSlot slot) {
    if (!material) return false;
    // The mark is cut off first, so a piece that is already dressed still belongs to its slot and
    // can be changed again.
    const std::string name = Lower(Wardrobe::OriginalName(material->Name()));
    switch (slot) {
    case WardrobeSlot::Top: return name.starts_with("hoodie");
    case WardrobeSlot::Pants: return name.find("pants") != name.npos;
    case WardrobeSlot::Shoes: return name.starts_with("sneakers");
    case WardrobeSlot::Hair: return name == "hair" || name.ends_with("_hair");
    case WardrobeSlot::Hat: return name.starts_with("hat");
    }
    return false;
}

// Hair is dyed, and so is whatever has a picture of its own. Other things take the tint on top of
// their colour.
Ref<Material> MakeVariant(const Material& base, const WardrobeItem& item) {
    // The base may be shared with other bodies, so a copy takes the colour.
    const Ref<Material> variant = base.Copy(base.Name() + std::string(Mark) + item.id);
    if (!item.texture.empty()) variant->Set("_BaseMap", Texture::Named(item.texture));
    const Colour own = base.Has("_BaseColor") ? base.GetColour("_BaseColor") : Colour{1, 1, 1, 1};
    Colour colour = item.tint;
    if (item.slot != WardrobeSlot::Hair && item.texture.empty())
        colour = {colour.r * own.r, colour.g * own.g, colour.b * own.b};
    // The alpha is the cloth's own and that of the tint is ignored. Red over a grey of 0.5 with
    // alpha 0.75 becomes 0.5, 0, 0 with 0.75.
    variant->Set("_BaseColor", colour.WithAlpha(own.a));
    return variant;
}

// They stay for as long as the game runs.
Ref<Material> Variant(Ref<Material> base, const WardrobeItem& item) {
    static std::map<std::pair<const Material*, std::string>, Ref<Material>> made;
    // The same base and item give the same material each time, which lets Apply see by comparison
    // that nothing has changed.
    Ref<Material>& variant = made[{base.Get(), item.id}];
    if (!variant) variant = MakeVariant(*base, item);
    return variant;
}

}  // namespace

std::string_view Wardrobe::OriginalName(std::string_view material) {
    return material.substr(0, material.find(Mark));
}

std::string_view Wardrobe::ItemOf(std::string_view material) {
    const size_t mark = material.find(Mark);
    return mark == material.npos ? std::string_view() : material.substr(mark + Mark.size());
}

const char* Wardrobe::SlotName(WardrobeSlot slot) {
    // TX
    static constexpr const char* Names[] = {"Top", "Pants", "Shoes", "Hair", "Hat"};
    // A number beyond the list gets the last name rather than reading past the end.
    return Names[std::min(size_t(slot), std::size(Names) - 1)];
}

// They come in the order of Database and point into it, so they hold only until it is changed.
std::vector<const WardrobeItem*> Wardrobe::Items(WardrobeSlot slot) {
    std::vector<const WardrobeItem*> items;
    for (const WardrobeItem& item : Database)
        if (item.slot == slot) items.push_back(&item);
    return items;
}

const WardrobeItem* Wardrobe::Find(std::string_view id) {
    const auto found = std::ranges::find(Database, id, &WardrobeItem::id);
    // An empty id finds nothing, even if an item had been entered without one.
    return id.empty() || found == Database.end() ? nullptr : &*found;
}

bool Wardrobe::IsUnlocked(const WardrobeItem* item) {
    return item && (item->isDefault || item->price <= 0 || DeedOf(*item).Holds());
}

void Wardrobe::Unlock(const WardrobeItem& item) {
    DeedOf(item).Write();
}

std::string Wardrobe::CharKey(const Object* model) {
    // "Budi(Clone)" and "Budi" give the same key, so a spawned copy wears what was saved for the
    // character.
    return model ? std::string(Trim(ReplaceAll(model->name, "(Clone)", ""))) : "";
}

const WardrobeItem* Wardrobe::GetEquipped(WardrobeSlot slot, const Object* model) {
    return GetEquipped(slot, CharKey(model));
}

const WardrobeItem* Wardrobe::GetEquipped(WardrobeSlot slot, const std::string& character) {
    const WardrobeItem* worn = Find(Preferences::GetText(EquipKey(slot, character)));
    // A saved id counts only if the item still exists, belongs to this slot and is unlocked.
    // Otherwise the slot's first default item is worn, or nothing if it has none.
    if (worn && worn->slot == slot && IsUnlocked(worn)) return worn;
    for (const WardrobeItem* item : Items(slot))
        if (item->isDefault) return item;
    return nullptr;
}

void Wardrobe::Equip(const WardrobeItem& item, const Object* model) {
    if (!IsUnlocked(&item)) return;
    Preferences::SetText(EquipKey(item.slot, CharKey(model)), item.id);
    Preferences::Save();
}

Ref<Material> Wardrobe::OwnMaterial(const Object* model, WardrobeSlot slot) {
    if (!model) return nullptr;
    for (const MeshRenderer* renderer : model->AllBelow<MeshRenderer>(Find::All)) {
        const auto* known = renderer->Get<WardrobeOriginals>();
        for (size_t i = 0; i < renderer->Materials().size(); ++i)
            if (Matches(renderer->Materials()[i], slot))
                return known ? known->originals[i] : renderer->Materials()[i];
    }
    return nullptr;
}

bool Wardrobe::HasSlot(const Object* model, WardrobeSlot slot) {
    return bool(OwnMaterial(model, slot));
}

void Wardrobe::Apply(Object* model) {
    for (WardrobeSlot slot : WardrobeSlots)
        Apply(model, GetEquipped(slot, model), slot);
}

void Wardrobe::Apply(Object* model, const WardrobeItem* item, WardrobeSlot slot) {
    if (!model) return;
    for (MeshRenderer* renderer : model->AllBelow<MeshRenderer>(Find::All)) {
        std::vector<Ref<Material>> worn(renderer->Materials().begin(), renderer->Materials().end());
        bool changed = false;
        for (size_t i = 0; i < worn.size(); ++i) {
            if (!Matches(worn[i], slot)) continue;
            auto& known = renderer->Owner().GetOrAdd<WardrobeOriginals>();
            // The whole list is remembered once, before the first change. Later calls find it
            // filled and leave it alone, or a variant would pass for an original.
            if (known.originals.empty()) known.originals = worn;
            const Ref<Material> base = i < known.originals.size() && known.originals[i]
                                           ? known.originals[i]
                                           : worn[i];
            // Starting from the original keeps tints from piling up when one item follows another.
            // No item, or a default one, brings the original itself back.
            const Ref<Material> target = item && !item->isDefault ? Variant(base, *item) : base;
            changed |= target != worn[i];
            worn[i] = target;
        }
        if (changed) renderer->SetMaterials(std::move(worn));
    }
}
