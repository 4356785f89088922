#include "bus_company/shell/SiteBar.h"

#include "bus_company/depot/sites/CorvaSites.h"
#include "engine/base/TX.h"

void SiteBar::OnStart() {
    if (CorvaSites::I) changes = CorvaSites::I->OnChanged.Listen([this] { Show(); });
}

void SiteBar::Show() {
    const CorvaSites& sites = *CorvaSites::I;
    if (!bar && sites.title.empty()) return;
    if (!bar) Build();
    bar->SetActive(!sites.title.empty());
    title->Set(sites.title);
    info->Set(sites.info);
}

void SiteBar::Build() {
    constexpr float FromBottom = 118, Height = 84, BackWidth = 226;
    Box& body = ui->safe->Add({.name = "SiteBar",
        .anchor = {0.5f, 0},
        .pos = {0, FromBottom + Height / 2},
        .size = {640, Height},
        .color = Colour{0.04f, 0.07f, 0.15f, 0.92f},
        .corner = Corner});
    bar = body.Owner();
    const auto add = [&](const char* name, float y, float height, int font, Colour colour) {
        Text& text = T(body, "",
            {.name = name,
                .pos = {16, y},
                .size = {640 - BackWidth - 16, height},
                .font = font,
                .color = colour,
                .align = Align::Left,
                .bestFitFrom = 10});
        return &text;
    };
    title = add("Title", -6, 36, 22, Gold);
    info = add("Info", -42, 36, 15, {0.85f, 0.9f, 1});
    Btn(body, "BACK TO MAIN POOL",
        {.name = "Back",
            .anchor = {1, 0.5f},
            .pos = {-112, 0},
            .size = {200, 56},
            .font = 16,
            .color = Gold,
            .translate = true},
        [this] {
            ui->Click();
            CorvaSites::I->View("");
        })
        .onEscape = true;
}
