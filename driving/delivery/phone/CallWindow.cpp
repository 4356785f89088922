/*
 * Draws a telephone call in the middle of a dimmed screen and hands its button presses to three
 * callbacks. Make builds the window once, hides it and keeps its button labels in the current
 * language. A call runs from Ring, which shows the window with Decline and Accept, to Talk, which
 * swaps these for End, and closes with Hide. No button changes the window by itself: the owner
 * reacts through onAccept, onDecline and onEnd, which have to be set before a press can reach
 * them.
 */
#include "driving/delivery/phone/CallWindow.h"

#include "app/localisation/Localization.h"
#include "app/panels/Card.h"
#include "engine/base/TX.h"
#include "engine/canvas/Translated.h"

namespace {

constexpr PhonePlate Body[] = {
    {3, 28, {0.015f, 0.015f, 0.02f, 1}}, {8, 24.5f, {0.1f, 0.13f, 0.18f, 1}}};

}  // namespace

CallWindow& CallWindow::Make() {
    // Higher than the 500 of the chat's canvas, so that a call lies over an open chat.
    constexpr int OverTheChat = 510;
    auto& window = MakePhoneCanvas("PhoneCall", OverTheChat).Owner().Add<CallWindow>();
    window.Build();
    window.Hide();
    // The labels made by AddKey keep their English words in a Translated, from which they are
    // written anew. Words set through Ring, Talk and SetStatus have none and stay as they were
    // given.
    window.languages = Localization::Changed.Listen([&window] {
        for (const Translated* label : window.Owner().AllBelow<Translated>(Find::All))
            label->Component::Get<Text>()->Set(TX::T(label->english));
    });
    return window;
}

void CallWindow::Build() {
    Box& dimmed = Get<Box>()->Add({.name = "Outside", .color = PhoneBlack.WithAlpha(0.6f)});
    dimmed.Fill();
    Box& screen = AddPhoneBody(dimmed,
        {.name = "Frame",
            .anchor = {0.5f, 0.5f},
            .size = {250, 440},
            .color = Colour{0.58f, 0.58f, 0.6f, 1},
            .corner = 30},
        Body);
    AddIcon(screen, "Glow", {117, -70}, 300, {0.42f, 0.55f, 0.75f, 0.3f});
    AddShape(screen, {.name = "Pill",
                         .anchor = {0.5f, 1},
                         .pos = {0, -6},
                         .size = {62, 16},
                         .color = PhoneBlack,
                         .corner = 8});
    AddStatusIcons(screen, 0.9f);

    constexpr float Avatar = 64;
    initial = AddLabel(AddShape(screen, {.name = "Avatar",
                                            .anchor = {0.5f, 1},
                                            .pos = {0, -44},
                                            .size = float2(Avatar),
                                            .color = Colour{0.86f, 0.7f, 0.38f, 1},
                                            .corner = Avatar / 2}),
        "?",
        {.name = "Initial",
            .font = 38,
            .color = {0.1f, 0.08f, 0.04f, 1},
            .align = Align::Centre,
            .bold = true});
    initial->Get<Box>()->Fill();

    // Lines span the screen less a margin on either side and are placed by their distance from its
    // top. Name takes 116 to 144, Status 145 to 164 and Subtitle 172 to 286, so whoever makes one
    // taller has to move the next.
    const auto add = [&](const char* name, float top, float height, int font, float margin,
                         bool bold) -> Text& {
        Text& text = AddLabel(screen, "",
            {.name = name, .font = font, .align = Align::Centre, .bold = bold, .bestFitFrom = 9});
        Box& box = *text.Get<Box>();
        box.SetAnchors({0, 1}, {1, 1});
        box.SetOffsets({margin, -top - height}, {-margin, -top});
        return text;
    };
    name = add("Name", 116, 28, 24, 8, true);
    status = add("Status", 145, 19, 15, 8, false);
    subtitle = add("Subtitle", 172, 114, 18, 14, false);
    TextFormat spoken = subtitle->Format();
    spoken.italic = true;
    subtitle->SetFormat(spoken);

    constexpr Colour Green{0.2f, 0.75f, 0.36f, 1};
    Box& ring = screen.Add({.name = "RingButtons"});
    ring.Fill();
    // Each group fills the screen and holds its own buttons, so Ring and Talk can swap a whole set
    // with one SetActive.
    ringKeys = ring.Owner();
    AddKey(ring, {"Decline", 0.27f, PhoneRed, PhoneIcon::HangUp, TX::T("Decline"), onDecline});
    AddKey(ring, {"Accept", 0.73f, Green, PhoneIcon::Accept, TX::T("Accept"), onAccept});
    Box& end = screen.Add({.name = "EndButton"});
    end.Fill();
    endKey = end.Owner();
    AddKey(end, {"End", 0.5f, PhoneRed, PhoneIcon::HangUp, TX::T("End"), onEnd});

    AddShape(screen, {.name = "HomeBar",
                         .anchor = {0.5f, 0},
                         .pos = {0, 6},
                         .size = {80, 4},
                         .color = PhoneWhite.WithAlpha(0.75f),
                         .corner = 2});
}

// The key's name has to be the English text of its label, as it is what the next change of
// language translates.
void CallWindow::AddKey(Box& keys, const Key& key) {
    constexpr float Size = 50;
    // The click refers to the window's own callback, not to the passing Key, so it runs whatever
    // that callback holds at the time of the press.
    Button& button = AddButton(keys, "",
        {.name = std::string("Btn_") + key.name,
            .anchor = {key.share, 0},
            .pivot = {0.5f, 0},
            .pos = {0, 52},
            .size = float2(Size),
            .color = key.colour,
            .corner = Size / 2},
        [&action = key.action] { action(); });
    AddPhoneIcon(*button.Component::Get<Box>(), key.icon,
        {.name = "Icon", .anchor = {0.5f, 0.5f}, .size = float2(0.56f * Size)});
    AddLabel(keys, key.label,
        {.anchor = {key.share, 0},
            .pivot = float2(0.5f, 1),
            .pos = {0, 49},
            .size = {100, 18},
            .font = 14,
            .color = PhoneWhite.WithAlpha(0.85f),
            .align = Align::Top,
            .bestFitFrom = 9})
        .Owner()
        .Add<Translated>()
        .english = key.name;
}

void CallWindow::Ring(const std::string& caller, std::string words) {
    initial->Set(Upper(FirstChars(caller, 1)));
    name->Set(caller);
    SetStatus(std::move(words));
    // Words from an earlier call would otherwise stand there while this one rings.
    subtitle->Set("");
    ringKeys->SetActive(true);
    endKey->SetActive(false);
    Owner().SetActive(true);
}

// Leaves the status and the window's visibility alone, so Ring has to come first.
void CallWindow::Talk(std::string words) {
    subtitle->Set(std::move(words));
    ringKeys->SetActive(false);
    endKey->SetActive(true);
}

// Sets the colour each time, so a call without alpha brings a dimmed status back to full white.
void CallWindow::SetStatus(std::string words, float alpha) {
    status->Set(std::move(words));
    status->SetColor(PhoneWhite.WithAlpha(alpha));
}
