#include "bus_company/shell/CorvaMenu.h"
#include "engine/base/TX.h"

void CorvaMenu::BuildSettings() {
    const auto close = [this] {
        settingsOpen = false;
        Build();
    };
    Box& shade = root->Add({.name = "Settings", .color = Colour{0, 0, 0, 0.72f}});
    shade.Fill();
    shade.Owner().Add<Button>().OnClick(close);

    Box& page = shade.Add({.name = "Page",
        .anchor = {0.5f, 0.5f},
        .size = {660, 636},
        .color = Navy.WithAlpha(0.98f),
        .corner = 14});
    page.Owner().Add<Button>().tints = {};  // a press beside its buttons does not close it
    page.Add({.name = "Gold", .pos = {8, 0}, .size = {644, 5}, .color = Gold, .corner = 2});
    Txt(page, Upper(TX::T("Settings")),
        {.pos = {30, -22}, .size = {500, 32}, .font = 22, .color = Gold});
    Btn(page, "X",
        {.anchor = {1, 1}, .pos = {-40, -38}, .size = {52, 52}, .font = 20, .color = CardC}, close);
    Btn(page, "CLOSE", AtBottom({150, 46}, {280, 52}, 17, Gold), close);
}
