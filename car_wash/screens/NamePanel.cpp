#include "car_wash/business/CarWashBrand.h"
#include "car_wash/screens/Panels.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/TX.h"

using namespace wash;

namespace {

constexpr float Width = 680;
constexpr const char* Suggestions[] = {"KILAU WASH", "BUSA JAYA", "BERSIH & CO"};

}  // namespace

// The sign shows what the letters will look like.
WashPanel& AddNamePanel(Box& screen, const Object& business) {
    auto& brand = *business.Get<CarWashBrand>();
    WashPanel& panel = AddPanel(screen, "YOUR BUSINESS", "ic_facility", {Width, 80 + 330});
    Box& sign = Plate(*panel.body,
        {.anchor = {0.5f, 1}, .pos = {0, -2}, .size = {Width - 60, 86}, .color = Foam});
    Icon(sign, "ic_drop", {48, -43}, 50, Crest);
    Text& preview = T(sign, "",
        {.pos = {84, -10},
            .size = {Width - 160, 66},
            .font = 42,
            .color = Ink,
            .align = Align::Centre,
            .bold = true});

    InputField& field = AddInput(*panel.body,
        {.name = "Business name",
            .anchor = {0.5f, 1},
            .pos = {0, -106},
            .size = {Width - 60, 54},
            .color = Card,
            .corner = Corner},
        TX::T("Type your business name"));
    field.mostCharacters = CarWashBrand::maxLength;
    const auto show = [&preview](const std::string& typed) {
        const std::string clean = CarWashBrand::Clean(typed);
        preview.Set(clean.empty() ? TX::T("YOUR BUSINESS NAME") : clean);
    };
    field.Keep(field.OnChange.Listen(show));
    for (int i = 0; i < std::ssize(Suggestions); ++i) {
        Button& suggestion = Btn(*panel.body, "",
            {.name = "Btn_Suggestion" + std::to_string(i + 1),
                .pos = {133 + float(i) * 207, -192},
                .size = {200, 42},
                .font = 18,
                .color = CardHi},
            [&field, i] {
                WashSounds::Click();
                field.Set(Suggestions[i]);
            });
        LabelOf(suggestion).Set(Suggestions[i]);
    }
    Button& confirm = Btn(*panel.body, "OPEN FOR BUSINESS",
        {.pos = {Width / 2, -264},
            .size = {Width - 60, 62},
            .font = 26,
            .color = Sponge,
            .textColor = Ink},
        [&panel, &brand, &field] {
            if (brand.Confirm(field.Value())) panel.Close();
        });
    confirm.onEnter = true;
    panel.Says(LabelOf(confirm),
        [&brand] { return brand.Named() ? TX::T("SAVE") : TX::T("OPEN FOR BUSINESS"); });
    panel.onOpen = [&brand, &field, show] {
        field.Set(brand.Named() ? brand.Name() : "");
        show(field.Value());
        field.BeginEdit();
    };
    return panel;
}
