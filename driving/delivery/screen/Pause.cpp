#include "app/settings/CameraSetting.h"
#include "app/settings/PanelHelpers.h"
#include "app/settings/SettingManager.h"
#include "app/settings/SettingsScreen.h"
#include "driving/delivery/GameManager.h"
#include "driving/delivery/screen/DrivingScreen.h"
#include "driving/delivery/screen/ScreenKit.h"
#include "engine/canvas/Canvas.h"
#include "engine/sound/Sounds.h"

void AddPause(Box& controls, GameManager& game) {
    constexpr int OverControls = 2;
    AddPlateButton(controls,
        {.name = "Pause", .pos = {CornerMargin, -CornerMargin}, .size = float2(CornerButton)},
        "Driving/Pause", [&game] { game.TombolPause(); })
        .onEscape = true;

    Box& screen = *Canvas::Make("PauseScreen", OverControls).Get<Box>();
    Box& card = AddPanel(screen, {.name = "PausePanel", .size = {480, 456}}, "PAUSED");
    game.pausePanel = card.Parent()->Owner();
    game.pausePanel->SetActive(false);
    Button& resume = Choice(card, "RESUME", 140, true, [&game] { game.TombolResume(); });
    resume.onEnter = resume.onEscape = true;
    Box& above = *Canvas::Make("Settings", OverControls + 1).Get<Box>();
    above.Owner().SetActive(false);  // until all is there
    SettingManager& settings = BuildSettings(above);
    above.Owner().SetActive(true);
    settings.Get<CameraSetting>()->show = [&game](float metres) {
        if (game.seeAsFarAs) game.seeAsFarAs(metres);
    };
    // Who sets the volume hears the road. Then it is quiet again.
    settings.panelSound->Add<OnObjectDisabled>().OnDisabledEvent = [game = Ref(&game)] {
        if (game && game->pausePanel && game->pausePanel->Active()) Sounds::SetVolume(0);
    };
    Choice(card, "SETTINGS", 226, false, [&settings] { settings.OpenSettings(); });
    Choice(card, "BACK TO THE YARD", 312, false, [&game] { game.TombolGarage(); });
    AddText(card, WhatKeysDo,
        {.name = "Keys",
            .anchor = {0.5f, 0},
            .pos = {0, 20},
            .size = {420, 64},
            .font = 18,
            .color = Quiet,
            .align = Align::Centre,
            .bestFitFrom = 12,
            .translate = true});
}
