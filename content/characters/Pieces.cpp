#include "content/characters/Pieces.h"

#include "content/characters/Fabrics.h"
#include "driving/menu/outfits/Wardrobe.h"

namespace {

using Collar = TopCut::Collar;
using Front = TopCut::Front;

template <class Cut> struct Piece {
    const char *id, *name;
    int price;
    Character::Dye dye;
    Cut cut;
};

// TX
const Piece<TopCut> Tops[] = {
    {"tee_white", "White T-shirt", 16'000, {Fabric::Plain, 0xF3EFE6}, {}},
    {"tee_stripes", "Sailor's shirt", 24'000, {Fabric::Stripes}, {}},
    {"batik_kawung", "Batik kawung", 72'000, {Fabric::Kawung},
        {.collar = Collar::Shirt, .front = Front::Buttons, .sleeves = 0.42f}},
    {"batik_parang", "Batik parang", 96'000, {Fabric::Parang},
        {.collar = Collar::Shirt, .front = Front::Buttons, .sleeves = 1}},
    {"batik_clouds", "Batik of clouds", 120'000, {Fabric::Clouds},
        {.collar = Collar::Stand, .front = Front::Buttons, .sleeves = 0.42f}},
    {"flannel", "Flannel shirt", 48'000, {Fabric::Flannel},
        {.collar = Collar::Shirt, .front = Front::Buttons, .sleeves = 1}},
    {"hoodie", "Hoodie", 60'000, {Fabric::Plain, 0x6B7480},
        {.collar = Collar::Hood, .sleeves = 1, .hem = 0.86f, .wide = 0.006f}},
    {"jacket_denim", "Denim jacket", 104'000, {Fabric::Denim, 0x5A7AA6},
        {.collar = Collar::Shirt,
            .front = Front::Buttons,
            .sleeves = 1,
            .hem = 0.88f,
            .wide = 0.008f,
            .trim = 0xC98F4A}},
    {"jacket_leather", "Leather jacket", 192'000, {Fabric::Leather, 0x3A2C26},
        {.collar = Collar::Stand,
            .front = Front::Zip,
            .sleeves = 1,
            .hem = 0.88f,
            .wide = 0.010f,
            .trim = 0xC9CCD0}},
    {"jacket_road", "Road worker's jacket", 80'000, {Fabric::Plain, 0xF07A22},
        {.collar = Collar::Stand,
            .front = Front::Stripes,
            .sleeves = 1,
            .hem = 0.84f,
            .wide = 0.010f,
            .trim = 0xE6EBDD}},
    {"kebaya", "Kebaya", 136'000, {Fabric::Blossoms},
        {.front = Front::Buttons, .sleeves = 0.95f, .hem = 0.77f, .trim = 0xD9A441}},
};

// TX
const Piece<PantsCut> Pants[] = {
    {"jeans", "Jeans", 36'000, {Fabric::Denim, 0x3F5A86}, {}},
    {"chinos", "Khaki trousers", 32'000, {Fabric::Plain, 0xBFA67E}, {.wide = 0.002f}},
    {"black", "Black trousers", 44'000, {Fabric::Plain, 0x26272C}, {}},
    {"work", "Work trousers", 56'000, {Fabric::Plain, 0x5B6B4A}, {.wide = 0.008f}},
    {"shorts", "Shorts", 24'000, {Fabric::Plain, 0x8C6A4A}, {.ends = 0.63f, .wide = 0.020f}},
    {"shorts_denim", "Denim shorts", 28'000, {Fabric::Denim, 0x6E8FBE},
        {.ends = 0.41f, .wide = 0.018f}},
    {"sarong", "Checked sarong", 48'000, {Fabric::Sarong},
        {.kind = PantsCut::Kind::Sarong, .ends = 0.95f}},
    {"sarong_batik", "Batik sarong", 88'000, {Fabric::Parang},
        {.kind = PantsCut::Kind::Sarong, .ends = 0.95f}},
};

// TX
const Piece<ShoesCut> Shoes[] = {
    {"sneakers_white", "White sneakers", 36'000, {Fabric::Plain, 0xF1EEE6}, {}},
    {"sneakers_red", "Red sneakers", 36'000, {Fabric::Plain, 0xC2353A}, {}},
    {"shoes_leather", "Leather shoes", 64'000, {Fabric::Leather, 0x4A2D1E},
        {.kind = ShoesCut::Kind::Leather, .sole = 0x1D1712}},
    {"boots_work", "Work boots", 84'000, {Fabric::Leather, 0xB9803E},
        {.kind = ShoesCut::Kind::Boots, .sole = 0x2A211C}},
    {"boots_rubber", "Rubber boots", 28'000, {Fabric::Plain, 0x2F6B57},
        {.kind = ShoesCut::Kind::Boots, .sole = 0xE0A83A}},
    {"sandals", "Sandals", 12'000, {Fabric::Leather, 0x7A4C2A},
        {.kind = ShoesCut::Kind::Sandals, .sole = 0x3A2A20}},
    {"slippers", "Rubber slippers", 4'000, {Fabric::Plain, 0x2F6FB0},
        {.kind = ShoesCut::Kind::Sandals, .sole = 0xE9F0F4}},
};

// TX
const Piece<HatCut> Hats[] = {
    {"hat_none", "Bare head", 0, {Fabric::Plain, 0xB08A66}, {}},
    {"cap_red", "Red cap", 20'000, {Fabric::Plain, 0xB3262D}, {.kind = HatCut::Kind::Cap}},
    {"cap_denim", "Denim cap", 24'000, {Fabric::Denim, 0x4E6C94}, {.kind = HatCut::Kind::Cap}},
    {"helmet", "Motorcycle helmet", 68'000, {Fabric::Plain, 0xF2F0EA},
        {.kind = HatCut::Kind::Helmet}},
    {"helmet_yellow", "Safety helmet", 52'000, {Fabric::Plain, 0xF2BE2E},
        {.kind = HatCut::Kind::SafetyHelmet}},
    {"peci", "Peci", 32'000, {Fabric::Plain, 0x1E1F26}, {.kind = HatCut::Kind::Peci}},
    {"headcloth", "Batik headcloth", 56'000, {Fabric::Kawung}, {.kind = HatCut::Kind::Headcloth}},
    {"scarf_rose", "Rose headscarf", 36'000, {Fabric::Plain, 0xD98C92},
        {.kind = HatCut::Kind::Headscarf}},
    {"scarf_blossoms", "Flowered headscarf", 48'000, {Fabric::Blossoms},
        {.kind = HatCut::Kind::Headscarf}},
    {"straw", "Straw hat", 16'000, {Fabric::Straw}, {.kind = HatCut::Kind::StrawHat}},
};

struct HairColour {
    const char *id, *name;
    int price;
    uint32_t tint;
};
// TX
constexpr HairColour HairColours[] = {
    {"hair_black", "Black", 8'000, 0x1A1513},
    {"hair_brown", "Brown", 12'000, 0x5A3622},
    {"hair_copper", "Copper", 20'000, 0x9A4A22},
    {"hair_blond", "Blond", 24'000, 0xCDA35A},
    {"hair_silver", "Silver", 20'000, 0xC4C2BC},
    {"hair_teal", "Sea green", 36'000, 0x2F8F8A},
};

Colour Times(Colour a, Colour b) {
    return {a.r * b.r, a.g * b.g, a.b * b.b};
}

template <class Cut> void Offer(WardrobeSlot slot, std::span<const Piece<Cut>> pieces) {
    for (const Piece<Cut>& piece : pieces) {
        const Colour tint = Hex(piece.dye.tint);
        Wardrobe::Database.push_back({.id = piece.id,
            .slot = slot,
            .displayName = piece.name,
            .texture = FabricName(piece.dye.fabric),
            .tint = tint,
            .swatch = Times(tint, Hex(AverageColour(piece.dye.fabric))),
            .price = piece.price});
    }
}

template <class Cut, size_t Count>
const Cut& CutOf(const Piece<Cut> (&pieces)[Count], std::string_view id, const Cut& own) {
    const auto found = std::ranges::find(pieces, id, &Piece<Cut>::id);
    return found == std::end(pieces) ? own : found->cut;
}

}  // namespace

void FillWardrobe() {
    Wardrobe::Database.clear();
    // TX
    constexpr const char* Own = "My own";
    for (WardrobeSlot slot : WardrobeSlots) {
        Wardrobe::Database.push_back({.id = "own_" + std::string(Wardrobe::SlotName(slot)),
            .slot = slot,
            .displayName = Own,
            .swatch = Hex(0x8FA0B8),
            .price = 0,
            .isDefault = true});
    }
    Offer<TopCut>(WardrobeSlot::Top, Tops);
    Offer<PantsCut>(WardrobeSlot::Pants, Pants);
    Offer<ShoesCut>(WardrobeSlot::Shoes, Shoes);
    Offer<HatCut>(WardrobeSlot::Hat, Hats);
    for (const HairColour& colour : HairColours) {
        const Colour tint = Hex(colour.tint);
        Wardrobe::Database.push_back({.id = colour.id,
            .slot = WardrobeSlot::Hair,
            .displayName = colour.name,
            .tint = tint,
            .swatch = tint,
            .price = colour.price});
    }
}

Outfit CutsOf(const Character& who, const Worn& worn) {
    return {CutOf(Tops, worn.top, who.own.top), CutOf(Pants, worn.pants, who.own.pants),
        CutOf(Shoes, worn.shoes, who.own.shoes), CutOf(Hats, worn.hat, who.own.hat)};
}
