/*
 * Lets the player tune how the truck stands, with a front and a rear slider for each row of a
 * small table. Each slider is bound through a pointer to member to one float of the truck's
 * VehicleSuspension and writes into it as it moves, so the truck itself holds the values being
 * tried. The first move marks a preview, which makes Wanted offer a purchase. Installing it saves
 * the truck's values, while Enter, which also serves as Leave, loads the saved ones again and ends
 * the preview.
 */
#include "driving/menu/SuspensionShop.h"

#include "driving/menu/MenuManager.h"
#include "driving/menu/Prices.h"
#include "engine/base/Number.h"
#include "engine/base/TX.h"

// One row names two fields of any VehicleSuspension, so a further setting needs only a further
// row. The limits are in the unit the field is stored in, metres or degrees.
struct SuspensionShop::Tuning {
    const char* name;
    float VehicleSuspension::*front, VehicleSuspension::*rear;
    float least, most;
    bool metres = false;  // or degrees
};
// TX
constexpr SuspensionShop::Tuning SuspensionShop::Tunings[] = {
    {"Camber", &VehicleSuspension::CamberFront, &VehicleSuspension::CamberRear, -8, 8},
    {"Ride height", &VehicleSuspension::TravelFront, &VehicleSuspension::TravelRear, -0.12f, 0.15f,
        true},
    {"Track width", &VehicleSuspension::OffsetFront, &VehicleSuspension::OffsetRear, -0.05f, 0.12f,
        true},
};

VehicleSuspension& SuspensionShop::Truck() const {
    return *Vehicle().Get<VehicleSuspension>();
}

TruckShop::View SuspensionShop::SeenFrom() const {
    return {MenuManager::FromTheSide};
}

void SuspensionShop::Enter() {
    isPreviewing = false;
    Truck().LoadPrefs();
    Truck().ApplySuspension();
}

std::optional<Purchase> SuspensionShop::Wanted() const {
    constexpr int Price = Prices::Suspension;
    if (!isPreviewing) return {};
    // It may run when the truck is gone, so it holds a Ref and reports failure if that is empty.
    // No values are captured: SavePrefs works on the truck as it then stands.
    const auto install = [truck = Ref(&Truck())](Purchase::Paid how) {
        if (!truck) return false;
        truck->SavePrefs();
        Purchase::Report("suspension", "custom", how, Price);
        return true;
    };
    return Purchase{TX::T(Title()), "suspension", Price, install};
}

void SuspensionShop::Fill(Box& panel) {
    const float count = std::size(Tunings);
    for (const Tuning& tuning : Tunings) {
        // The pointer difference is the row's index. With three rows the second gets top = 1 - 1/3
        // = 0.67 and reaches down to 0.33.
        const float top = 1 - float(&tuning - Tunings) / count;
        Box& group = Area(
            panel, tuning.name, {{0, top - 1 / count}, {1, top}, {0, 4}, {0, -4}}, Field);
        Words(group, TX::T(tuning.name), {{0, 1}, {1, 1}, {14, -34}, {-14, -6}},
            {.font = 19, .color = Gold, .align = Align::Left, .bold = true});
        Box& rows = Area(group, "Rows", {{0, 0}, {1, 1}, {14, 6}, {-14, -36}});
        AddTuning(Area(rows, "Front", {{0, 0.5f}, {1, 1}}), tuning, tuning.front, TX::T("Front"));
        AddTuning(Area(rows, "Rear", {{0, 0}, {1, 0.5f}}), tuning, tuning.rear, TX::T("Rear"));
    }
}

void SuspensionShop::AddTuning(
    Box& place, const Tuning& tuning, float VehicleSuspension::*value, std::string end) {
    constexpr float Label = 76, Reading = 66;
    // 0.05 m reads "+5 cm" and -2.5 degrees "-2.5°"; the minus comes with the number, and zero has
    // no sign. Holding a reference is fine because the row lies in the static table.
    const auto reading = [&tuning](float of) {
        const std::string number = tuning.metres ? NumberText(of * 100, "0") + " cm"
                                                 : NumberText(of, "0.0") + "°";
        return (of > 0 ? "+" : "") + number;
    };
    Words(place, end, {{0, 0}, {0, 1}, {0, 2}, {Label - 6, -2}},
        {.font = 16, .color = Cream, .align = Align::Left});
    const float now = Truck().*value;
    Ref<Text> shown = Words(place, reading(now), {{1, 0}, {1, 1}, {-Reading, 2}, {0, -2}},
        {.font = 16, .color = Quiet, .align = Align::Right});
    const auto tune = [this, value, shown, reading](float moved) {
        Truck().*value = moved;
        Truck().ApplySuspension();
        shown->Set(reading(moved));
        isPreviewing = true;
        Offer();
    };
    Slider& slider = AddSlider(place,
        {.name = tuning.name + std::string(value == tuning.front ? "Front" : "Rear"),
            .anchor = {0, 0},
            .anchorTo = float2(1, 1),
            .pivot = float2(0, 0.5f),
            .pos = {Label, 0},
            .size = {-Label - Reading, 0}},
        now, tune);
    // AddSlider was given the value before these limits were known, so it is set once more within
    // them.
    slider.least = tuning.least;
    slider.most = tuning.most;
    slider.SetQuiet(now);
}
