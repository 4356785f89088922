#include "car_wash/screens/ToastLine.h"

#include "app/adverts/AdvertNetwork.h"
#include "car_wash/screens/WashPanel.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/Clock.h"
#include "engine/base/Text.h"

namespace {

constexpr float High = 44;

// The line that the player sees now.
Ref<ToastLine> receiver;

// Above an open panel, or else on its crest, where it hides no more than the title.
float BesidePanel(const WashPanel& panel) {
    constexpr float Margin = 4;
    const Box& card = *panel.body->Parent();
    const float top = card.Corners()[2].y - card.GetCanvas()->Owner().Get<Box>()->Height();
    return top + High + Margin <= -Margin ? top + High + Margin : top - Margin;
}

}  // namespace

ToastLine& ToastLine::Add(Box& screen, float2 pos) {
    Box& line = wash::Plate(screen, {.name = "Toast",
                                        .anchor = {0.5f, 1},
                                        .pos = pos,
                                        .size = {420, High},
                                        .color = wash::Foam.WithAlpha(0.96f),
                                        .corner = 22});
    line.Get<Graphic>()->takesTouches = false;
    auto& group = line.Owner().Add<Group>();
    group.takesTouches = false;
    group.opacity = 0;
    Text& words = wash::T(
        line, "", {.font = 20, .color = wash::Ink, .align = Align::Centre, .bold = true});
    words.Owner().Get<Box>()->Fill(8);
    auto& toast = line.Owner().Add<ToastLine>();
    toast.line = line;
    toast.place = pos;
    toast.words = &words;
    toast.group = group;
    return toast;
}

void ToastLine::OnEnable() {
    receiver = this;
    ACWToast::Receiver = [](const std::string& message, ACWToast::Tone tone) {
        if (receiver) receiver->Show(message, tone);
    };
}

void ToastLine::OnDisable() {
    if (receiver == this) ACWToast::Receiver = nullptr;
}

// Panels open and close below it.
void ToastLine::Settle() const {
    const auto* panel = FindOne<WashPanel>();
    line->SetPos({place.x, panel ? BesidePanel(*panel) : place.y});
}

void ToastLine::Show(const std::string& message, ACWToast::Tone tone) {
    constexpr float Margin = 52, Longest = 720;
    words->Set(message);
    line->SetSize({std::min(words->WidthUnwrapped() + Margin, Longest), High});
    if (shown == 0) return;  // what is said at the same moment sounds once
    shown = 0;
    if (tone == ACWToast::Tone::Good) WashSounds::Upgrade();
    if (tone == ACWToast::Tone::Poor) WashSounds::Poor();
}

void ToastLine::OnFrame(float) {
    constexpr float Appear = 0.2f, Least = 2.4f, ALetter = 0.07f, Fade = 0.4f;
    if (shown < 0 || AdvertNetwork::Showing()) return;
    const float stay = std::max(Least, ALetter * float(CharCount(words->Get())));
    Settle();
    shown += Clock::RealFrameTime();
    group->opacity = Clamp01(std::min(shown / Appear, 1 - (shown - stay) / Fade));
    if (shown > stay + Fade) shown = -1;
}
