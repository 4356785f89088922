/*
 * Draws the game's own advert on a canvas above everything and reports its course to one listener.
 * Show builds the card and sets its time, OnStart takes focus and keys from the game, OnFrame
 * counts down and tells the reward, and Close gives the focus back before it tells of the close.
 * The file-level Ref to the card answers whether an advert is showing.
 */
#include "app/adverts/house/AdvertCard.h"

#include "app/adverts/house/FilmView.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"
#include "engine/canvas/Kit.h"
#include "engine/device/Input.h"

namespace {

constexpr int OverEverything = 30'001;  // also over a black fade
constexpr float RewardSeconds = 8, OtherSeconds = 4;
constexpr Colour Ground = Hex(0x0B1630), Shade = Hex(0x0B1630, 0.8f), Cream = Hex(0xF3EEE2),
                 Gold = Hex(0xE0A83A);

Ref<AdvertCard> card;

// Leaves a margin on both sides.
void AlongBottom(Text& text, float above, float height) {
    Box& box = *text.Get<Box>();
    box.SetAnchors({0, 0}, {1, 0});
    // The headline's 76 and 70 give a band from 76 to 146 above the bottom edge; the line's 36 and
    // 34 end at 70, below it.
    box.SetOffsets({40, above}, {-40, above + height});
}

}  // namespace

void AdvertCard::Show(AdvertKind kind, Listener listener) {
    Canvas& canvas = Canvas::Make("Advert", OverEverything);
    canvas.Owner().Keep();  // it may lie over a change of scenes
    card = canvas.Owner().Add<AdvertCard>();
    card->kind = kind;
    card->listener = std::move(listener);
    card->secondsLeft = kind == AdvertKind::Rewarded ? RewardSeconds : OtherSeconds;
    card->Build(*canvas.Get<Box>());
}

bool AdvertCard::Showing() {
    return bool(card);
}

void AdvertCard::Build(Box& screen) {
    const Film film = Film::Next();
    Box& ground = screen.Add({.color = Ground});
    ground.Fill();
    Box& picture = ground.Add();
    picture.Fill();
    picture.Owner().Add<FilmView>().film = film;
    picture.Owner().Add<PointerEvents>().click = {
        [this](const PointerEvent&) { listener(AdvertEvent::Clicked); }};

    Text& headline = AddText(screen, film.headline,
        {.font = 52, .color = Cream, .align = Align::BottomLeft, .bold = true, .bestFitFrom = 24});
    AlongBottom(headline, 76, 70);
    Text& line = AddText(screen, film.line, {.font = 24, .color = Gold, .bestFitFrom = 16});
    AlongBottom(line, 36, 34);

    Button& close = AddButton(screen, "×",
        {.name = "CloseAdvert",
            .anchor = {1, 1},
            .pos = {-52, -52},
            .size = {56, 56},
            .font = 34,
            .color = Shade,
            .textColor = Cream,
            .corner = 28},
        [this] { Close(); });
    closeButton = close.Owner();
    Box& pill = screen.Add(
        {.anchor = {1, 1}, .pos = {-92, -30}, .size = {190, 44}, .color = Shade, .corner = 22});
    countdown = AddText(
        pill, "", {.font = 20, .color = Cream, .align = Align::Centre, .bestFitFrom = 12});
    countdown->Get<Box>()->Fill(8);
}

void AdvertCard::OnStart() {
    World::Focus(false);
    Pointer::Select(nullptr);  // a field below would go on taking letters
    keys = World::At(Phase::Input).Listen([this] {
        // The keys are read before they are forgotten. From then on this frame nothing below the
        // card finds them pressed, while `leaves` keeps the wish to close for OnFrame.
        leaves = Input::Down(Key::Escape) || Input::Down(Key::Enter);
        Input::ForgetKeys();
    });
    listener(AdvertEvent::Opened);
    listener(AdvertEvent::Impression);
}

void AdvertCard::OnFrame(float) {
    secondsLeft -= Clock::RealFrameTime();
    // Rounded up, so 7.2 seconds read as 8 and the count reaches 0 only when the time is really
    // up.
    const int seconds = int(std::ceil(secondsLeft));
    const bool over = seconds <= 0;
    // A rewarded advert keeps its close button from the start, and whoever uses it early goes
    // without the reward. The other kinds show the countdown first and the button in its place
    // once the time is over.
    if (kind == AdvertKind::Rewarded) {
        countdown->Set(over ? TX::T("Reward earned") : TX::F("Reward in {0}", seconds));
        // Whoever reads that may as well close the whole game.
        if (over && !std::exchange(rewarded, true)) listener(AdvertEvent::Rewarded);
    } else {
        countdown->Set(TX::F("Close in {0}", seconds));
        countdown->Owner().Parent()->SetActive(!over);
        closeButton->SetActive(over);
    }
    // The keys obey the time for each kind: unlike the button of a rewarded advert, they cannot
    // close it early.
    if (over && leaves) Close();
}

void AdvertCard::Close() {
    const Listener told = listener;  // it may show the next one
    Owner().Destroy();
    // Must come before the listener is told. If that shows another advert, the focus which the new
    // card takes away is not given back from here.
    World::Focus(true);
    told(AdvertEvent::Closed);
}
