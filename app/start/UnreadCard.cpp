/*
 * Shows why the preferences cannot be read and offers two ways on. Make builds the card on its own
 * canvas; each button either succeeds and destroys that canvas, or builds the card again with the
 * reason as it is now. The boot routine waits for the card to go before it loads Menu.
 */
#include "app/start/UnreadCard.h"

#include "app/graphics/CorvaGraphics.h"
#include "app/localisation/Localization.h"
#include "app/panels/Card.h"
#include "app/settings/GraphicsSettingsMenu.h"
#include "app/sound/CorvaAudio.h"
#include "app/wallet/CurrencyManager.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Canvas.h"

namespace {

// Above the loading screen at 29,000, which would otherwise cover the buttons.
constexpr int OverLoadingScreen = 29'500;

}  // namespace

UnreadCard& UnreadCard::Make() {
    auto& card = Canvas::Make("UnreadPreferences", OverLoadingScreen).Owner().Add<UnreadCard>();
    card.Build();
    return card;
}

void UnreadCard::Build() {
    Box& screen = *Get<Box>();
    // Build runs again after a failed try; without this the cards would pile up.
    if (Object* before = screen.Owner().Child("Dimmed")) before->Destroy();
    Box& dimmed = screen.Add({.name = "Dimmed", .color = Hex(0x05080F, 0.72f)});
    dimmed.Fill();
    Box& card = dimmed.Add(
        {.name = "Card", .anchor = {0.5f, 0.5f}, .size = {720, 380}, .color = Navy, .corner = 22});

    AddText(card, "Your coins and settings cannot be read",
        {.name = "Title",
            .pos = {40, -36},
            .size = {640, 50},
            .font = 32,
            .color = Gold,
            .bold = true,
            .bestFitFrom = 20,
            .translate = true});
    AddText(card,
        "Their file is there, but the disk does not give it whole. Nothing has been changed. If you "
        "start afresh, it is kept.",
        {.name = "Words",
            .pos = {40, -100},
            .size = {640, 92},
            .font = 24,
            .color = Cream,
            .bestFitFrom = 16,
            .translate = true});
    // Comes from Preferences as it is and, unlike the texts above, is not marked for translation.
    AddText(card, Preferences::Unread(),
        {.name = "Reason",
            .pos = {40, -200},
            .size = {640, 56},
            .font = 18,
            .color = Quiet,
            .bestFitFrom = 12});

    // Centres at 196 and 524 with a width of 312 give 40 to 352 and 368 to 680: the margins of the
    // texts, with 16 between.
    ButtonStyle again = GoldenButton({196, -306});
    again.font = 24;
    again.size.x = 312;
    again.translate = true;
    AddButton(card, "TRY AGAIN", again, [this] { TryAgain(); }).onEnter = true;
    ButtonStyle afresh = again;
    afresh.pos.x = 524;
    afresh.color = Field;
    afresh.textColor = Cream;
    AddButton(card, "START AFRESH", afresh, [this] { StartAfresh(); });
}

void UnreadCard::TryAgain() {
    if (!Preferences::ReadAgain()) return Build();

    // These have begun without what the player had chosen.
    if (Preferences::Has("Language"))
        Localization::Set(std::clamp(Preferences::GetInt("Language"), 0, Localization::Count - 1));
    CorvaGraphics::Apply();
    for (GraphicsSettingsMenu* trucks : FindAll<GraphicsSettingsMenu>(Find::All))
        trucks->Load();
    CorvaAudio::Apply();
    // Without a readable sum the manager began with its start money; this puts the stored coins in
    // its place.
    if (CurrencyManager::Instance) CurrencyManager::Instance->LoadMoney();
    // Last, since it lets the boot routine go on to Menu.
    Owner().Destroy();
}

void UnreadCard::StartAfresh() {
    Preferences::StartAfresh() ? Owner().Destroy() : Build();
}
