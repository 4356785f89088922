/*
 * Puts together the loading screen and hands its parts to a LoadingManager. The order of adding
 * decides what covers what. The names matter too: DressLoadingPanel finds the parts by path later
 * and changes their look, so the plain places and colours here are what remains if it does not.
 */
#include "app/start/LoadingScreen.h"

#include "app/adverts/AppOpen.h"
#include "app/adverts/Interstitial.h"
#include "app/loading/LoadingManager.h"
#include "app/loading/Panorama.h"
#include "app/motion/SlicedFillBar.h"
#include "app/promotion/PromotionPanel.h"
#include "engine/canvas/Kit.h"

namespace {

// Above the notices at 20,001 and 20,002, but below UnreadCard at 29,500, which has to be reached
// while this screen shows.
constexpr int OverEverything = 29'000;
constexpr Colour Gold = Hex(0xE0A83A), Ground = Hex(0x0B1630, 0.85f);

}  // namespace

void BuildLoadingScreen(const char* title) {
    Box& screen = *Canvas::Make("Loading", OverEverything).Get<Box>();
    LoadingManager& manager = screen.Owner().Add<LoadingManager>();
    manager.startSeconds = 1.5f;
    manager.minPlayLoadingTime = 0.9f;
    manager.pointsPerSecond = 120;
    manager.fadeSpeed = 2;
    manager.stageDoneColor = Gold;

    Object& adverts = screen.Owner().Add("Adverts");
    // Off at first; through AdsObject the manager can switch both adverts on together.
    adverts.SetActive(false);
    adverts.Add<AppOpen>();
    adverts.Add<Interstitial>();
    manager.AdsObject = adverts;

    // Added before the panel and so behind it: the black covers the game, not the loading texts.
    Box& fade = screen.Add({.name = "Fade", .color = Colour{0, 0, 0}});
    fade.Fill();
    manager.screenFade = fade.Get<Image>();
    // It fills the screen and would otherwise take touches meant for the game below.
    manager.screenFade->takesTouches = false;

    Box& panel = screen.Add({.name = "LoadingPanel"});
    panel.Fill();
    manager.LoadingPanel = panel.Owner();
    Box& background = panel.Add({.name = "Background"});
    background.Fill();
    background.Owner().Add<Panorama>();
    if (*title) {
        Text& words = AddText(panel, title,
            {.name = "ModeTitle",
                .pos = {92, -92},
                .size = {300, 34},
                .font = 26,
                .color = Gold,
                .align = Align::Left,
                .bestFitFrom = 16});
        words.Owner().Add<Outline>().color = Ground;
    }
    manager.featuredGame = AddPromotion(panel);
    Box& loading = panel.Add({.name = "Loading"});
    loading.Fill();
    manager.tipText = AddText(loading, "", {.name = "TipText", .anchor = {0.5f, 0}, .font = 20});

    Box& bar = loading.Add({.name = "LoadingSet",
        .anchor = {0.5f, 0},
        .pivot = float2(0.5f),
        .pos = {0, 40},
        .size = {520, 12},
        .color = Colour{0, 0, 0}});
    Box& fill = bar.Add({.name = "LoadingFillColor", .color = Colour{1, 1, 1}});
    fill.Owner().Add<SlicedFillBar>().padding = 2;
    manager.circle = fill.Get<Image>();
    manager.percent = AddText(bar, "", {.name = "Percent"});
    manager.loadingInfo = AddText(bar, "");
    // The names have to match those DressBar puts together from "StagePill" and the numbers 1 to
    // 3.
    for (const char* name : {"StagePill1", "StagePill2", "StagePill3"})
        manager.stagePills.push_back(
            bar.Add({.name = name, .anchor = {0, 0}, .color = manager.stageIdleColor})
                .Get<Image>());
}
