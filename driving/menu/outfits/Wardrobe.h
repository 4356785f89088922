#pragma once

#include "engine/drawing/MeshRenderer.h"

enum class WardrobeSlot { Top, Pants, Shoes, Hair, Hat };
constexpr std::array WardrobeSlots{WardrobeSlot::Top, WardrobeSlot::Pants, WardrobeSlot::Shoes,
    WardrobeSlot::Hair, WardrobeSlot::Hat};

struct WardrobeItem {
    std::string id;
    WardrobeSlot slot = WardrobeSlot::Top;
    const char* displayName = "";  // in English
    std::string texture;           // by its name; without one the cloth keeps its own
    Colour tint{1, 1, 1, 1}, swatch{1, 1, 1, 1};
    int price = 10'000;
    bool isDefault = false;  // what a character brings along
};

// What can be worn, what of it is the player's, and what each character wears. A character is
// dressed by other materials on his body: their names say which slot they belong to. Whoever makes
// bodies gives each piece the shape that goes with its material.
class Wardrobe {
public:
    static inline std::vector<WardrobeItem> Database;  // whoever makes bodies fills it

    static std::vector<const WardrobeItem*> Items(WardrobeSlot slot);
    static const WardrobeItem* Find(std::string_view id);
    static const char* SlotName(WardrobeSlot slot);

    static bool IsUnlocked(const WardrobeItem* item);
    static void Unlock(const WardrobeItem& item);

    // By the name of his body. Each character has his own outfit, and never that of nobody.
    static const WardrobeItem* GetEquipped(WardrobeSlot slot, const Object* model = nullptr);
    static const WardrobeItem* GetEquipped(WardrobeSlot slot, const std::string& character);
    static void Equip(const WardrobeItem& item, const Object* model = nullptr);
    static std::string CharKey(const Object* model);

    static Ref<Material> OwnMaterial(const Object* model, WardrobeSlot slot);
    static bool HasSlot(const Object* model, WardrobeSlot slot);
    static void Apply(Object* model);  // all that he wears
    static void Apply(Object* model, const WardrobeItem* item, WardrobeSlot slot);

    // A material that has come from an item is named after it.
    static std::string_view OriginalName(std::string_view material);
    static std::string_view ItemOf(std::string_view material);  // its id, or nothing
};

// The materials of a renderer before anybody dressed it.
class WardrobeOriginals : public Component {
public:
    std::vector<Ref<Material>> originals;
};
