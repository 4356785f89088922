#include "driving/menu/TruckShops.h"

#include "app/analytics/GameAnalytics.h"
#include "app/sound/SoundManager.h"
#include "engine/base/TX.h"
#include "engine/canvas/ColourPicker.h"
#include "vehicles/parts/VehicleCatalogue.h"
#include "vehicles/parts/VehicleKeys.h"

// ---- Liveries ----

int LiveryShop::Saved() const {
    return Preferences::GetInt(VehicleKeys::LiveryReady(Vehicle().VehicleID), -1);
}

void LiveryShop::Enter() {
    tried = Saved();
    Vehicle().LoadVariants();
}

void LiveryShop::Try(int number) {
    SoundManager::playClick();
    tried = number;
    Vehicle().materialBody->Set("_BaseMap", Texture::Named(VehicleCatalogue::liveries[number]));
    Redraw();
}

std::optional<Purchase> LiveryShop::Wanted() const {
    constexpr int Price = 5'000;
    if (tried == Saved()) return {};
    const auto install = [number = tried, id = Vehicle().VehicleID](Purchase::Paid how) {
        Preferences::Delete(VehicleKeys::Livery(id));
        Preferences::SetInt(VehicleKeys::LiveryReady(id), number);
        Preferences::Save();
        const bool coins = how == Purchase::Paid::Money;
        GameAnalytics::ItemUnlock(
            "livery_ready", "livery_" + Digits(number), coins ? "coin" : "ad", coins ? Price : 0);
        return true;
    };
    return Purchase{TX::T(Title()) + " " + Digits(tried + 1), "livery_ready", Price, install};
}

void LiveryShop::Fill(Box& panel) {
    constexpr float High = 76;
    // The lower half of each picture is a vehicle's left side, from nose to tail.
    constexpr float4 Side{0, 0, 0.8f, 0.5f};
    ScrollView& list = AddList(
        panel, {.anchor = {0, 0}, .anchorTo = float2(1, 1), .size = {0, 0}, .spacing = 8});
    Btn(AddRow(list, 52), TX::T("RESET"), {}, {.name = "ResetLivery"}, [this] { ResetLivery(); });
    for (int number = 0; number < std::ssize(VehicleCatalogue::liveries); ++number) {
        Button& button = Btn(AddRow(list, High), "", {},
            {.name = "Livery_" + Digits(number), .color = number == tried ? Gold : Field},
            [this, number] { Try(number); });
        Box& picture = Area(
            *button.Component::Get<Box>(), "LiveryImage", {{0, 0}, {1, 1}, float2(5), float2(-5)});
        auto& image = picture.Owner().Add<RawImage>();
        image.texture = Texture::Named(VehicleCatalogue::liveries[number]);
        image.uv = Side;
        image.takesTouches = false;
    }
}

// ---- Parts ----

std::string PartsShop::NameOf(const std::string& part) {
    struct Name {
        const char *part, *name;
    };
    // TX
    static constexpr Name Names[] = {{"BumperGuard", "Bumper guard"}, {"RoofLamps", "Roof lamps"},
        {"AirHorns", "Air horns"}, {"Tarpaulin", "Tarpaulin"}};
    const auto* known = std::ranges::find(Names, part, &Name::part);
    return known == std::end(Names) ? part : TX::T(known->name);
}

std::optional<Purchase> PartsShop::Wanted() const {
    std::optional<Purchase> wanted = shop.Wanted();
    if (wanted) wanted->name = NameOf(shop.Part()) + " " + Digits(shop.Tried());
    return wanted;
}

void PartsShop::Fill(Box& panel) {
    constexpr float High = 92;
    float top = 0;
    for (const std::string& part : Vehicle().AllModKeys()) {
        Box& row = Area(panel, part.c_str(), {{0, 1}, {1, 1}, {0, top - High}, {0, top}});
        Words(row, NameOf(part), {{0, 1}, {0.65f, 1}, {2, -30}, {0, 0}},
            {.font = 19, .color = Cream, .align = Align::Left});
        Variants(row, part);
        top -= High + 6;
    }
}

void PartsShop::Variants(Box& row, const std::string& part) {
    const int owned = VehicleKeys::Fitted(part, Vehicle().VehicleID);
    const int shown = part == shop.Part() ? shop.Tried() : owned;
    const auto choose = [this, part](auto change) {
        return [this, part, change] {
            SoundManager::playClick();
            if (part != shop.Part()) shop.ShowModList(part);
            change(shop);
            Redraw();
        };
    };
    std::vector<int> variants = Vehicle().Variants(part);
    std::erase(variants, 0);
    const float each = 1 / float(variants.size());
    for (size_t i = 0; i < variants.size(); ++i) {
        const int variant = variants[i];
        Btn(row, Digits(variant),
            {{each * float(i), 0}, {each * float(i + 1), 1}, {i ? 3.0f : 0, 4}, {-3, -34}},
            {.name = part + "_" + Digits(variant), .color = variant == shown ? Gold : Field},
            choose([variant](PartShop& of) { of.Try(variant); }));
    }
    if (owned)
        Btn(row, TX::T("REMOVE"), {{0.65f, 1}, {1, 1}, {0, -30}, {-3, -2}},
            {.name = "Remove_" + part, .color = Red, .font = 14},
            choose([](PartShop& of) { of.Remove(); }));
}

// ---- Rims ----

std::optional<Purchase> RimModelShop::Wanted() const {
    std::optional<Purchase> wanted = shop.Wanted();
    if (wanted) wanted->name = TX::T(Title()) + " " + wanted->name;
    return wanted;
}

void RimModelShop::Fill(Box& panel) {
    constexpr float High = 64;
    Btn(panel, TX::T("RESET"), {{0, 1}, {1, 1}, {0, -52}, {0, 0}}, {.name = "ResetRims"}, [this] {
        SoundManager::playClick();
        shop.ResetRims();
        Redraw();
    });
    float top = -52 - 8;
    for (int number = 0; number < std::ssize(VehicleCatalogue::rims); ++number) {
        Btn(panel, TX::T(Title()) + " " + Digits(number + 1),
            {{0, 1}, {1, 1}, {0, top - High}, {0, top}},
            {.name = "Rims_" + Digits(number),
                .color = number == shop.Model() ? Gold : Field,
                .icon = Icon()},
            [this, number] {
                SoundManager::playClick();
                shop.TryModel(number);
                Redraw();
            });
        top -= High + 8;
    }
}

std::optional<Purchase> RimColourShop::Wanted() const {
    std::optional<Purchase> wanted = shop.Wanted();
    if (wanted) wanted->name = TX::T(Title());
    return wanted;
}

void RimColourShop::Fill(Box& panel) {
    AddColourPicker(Area(panel, "Picker", {{0, 1}, {1, 1}, {0, -250}, {0, 0}}),
        {.name = "ColorPicker", .anchor = {0, 0}, .anchorTo = float2(1, 1), .size = {0, 0}},
        shop.Color(), [this](Colour colour) {
            shop.TryColour(colour);
            Offer();
        });
}
