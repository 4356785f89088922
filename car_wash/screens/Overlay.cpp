#include "car_wash/screens/Overlay.h"

#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/drawing/Camera.h"

namespace {

bool AtRightEdge(const Box& box) {
    return box.Corners()[2].x > 0.9f * box.GetCanvas()->Owner().Get<Box>()->Width();
}

}  // namespace

float PlaceOver(Box& marker, float3 point) {
    constexpr float Nearest = 0.2f, WholeUntil = 18, Smallest = 0.56f;
    const Camera* eye = Camera::Main();
    if (!eye) return 0;
    const float3 seen = eye->ToScreen(point);
    if (seen.z < Nearest) return 0;
    marker.SetPos(marker.GetCanvas()->ToCanvas({seen.x, seen.y}));
    return std::clamp(WholeUntil / seen.z, Smallest, 1.0f);
}

std::vector<WashSequenceController*> BaysInOrder(const ForecourtManager& forecourt) {
    std::vector<WashSequenceController*> bays{&forecourt.Selected()};
    for (const Ref<WashSequenceController>& bay : forecourt.queue->sequences) {
        if (bay != bays.front() && bay->Working()) bays.push_back(bay.Get());
    }
    return bays;
}

PopText& PopText::Add(Box& screen) {
    Box& box = screen.Add(
        {.name = "Pop", .anchor = {0, 0}, .pivot = float2(0.5f), .size = {360, 44}});
    auto& group = box.Owner().Add<Group>();
    group.takesTouches = false;
    group.opacity = 0;
    Text& label = wash::T(box, "", {.font = 30, .align = Align::Centre, .bold = true});
    label.Owner().Get<Box>()->Fill();
    label.Owner().Add<Outline>().color = wash::Ink;
    auto& pop = box.Owner().Add<PopText>();
    pop.label = &label;
    pop.box = box;
    pop.group = group;
    return pop;
}

void PopText::Pop(const std::string& words, Colour colour, const Box& at) {
    constexpr float Above = 50, Beside = 24;
    label->Set(words);
    label->SetColor(colour);
    const auto [low, left, high, right] = at.Corners();
    const float2 middle = (low + high) / 2.0f;
    const float half = label->WidthUnwrapped() / 2;
    // Above a button at the right edge stands the next one.
    box->SetPos(
        AtRightEdge(at) ? float2(low.x - Beside - half, middle.y) : middle + float2(0, Above));
    shown = 0;
}

void PopText::OnFrame(float dt) {
    constexpr float Appear = 0.1f, Stay = 0.7f, Fade = 0.4f, Rise = 60;
    if (shown < 0) return;
    shown += dt;
    group->opacity = Clamp01(std::min(shown / Appear, 1 - (shown - Stay) / Fade));
    box->SetPos(box->Pos() + float2(0, Rise * dt));
    if (shown > Stay + Fade) shown = -1;
}

FirstHints& FirstHints::Add(Box& screen) {
    Box& box = screen.Add(
        {.name = "Hint", .anchor = {0, 0}, .pivot = float2(0.5f), .size = {56, 56}});
    wash::Icon(box, "ic_arrow", {28, -28}, 56, wash::Sponge)
        .Owner()
        .Add<Outline>()
        .color = wash::Ink;
    box.Owner().SetActive(false);
    auto& hints = screen.Owner().Add<FirstHints>();
    hints.arrow = box;
    return hints;
}

void FirstHints::Point(const char* hint, const Box& at) {
    if (Preferences::GetInt(hint) != 0 || (!shown.empty() && shown != hint)) return;
    shown = hint;
    target = const_cast<Box*>(&at);
}

void FirstHints::Done(const char* hint) {
    if (Preferences::GetInt(hint) == 0) Preferences::SetInt(hint, 1);
    if (shown == hint) shown.clear();
}

void FirstHints::OnLate(float) {
    constexpr float Away = 34, Hop = 16;
    if (!target || !target->Owner().ActiveInScene()) shown.clear();
    arrow->Owner().SetActive(!shown.empty());
    if (shown.empty()) return;
    const auto [low, left, high, right] = target->Corners();
    const float away = Away + Hop * std::abs(std::sin(5 * float(Clock::Time())));
    // At the right edge it comes from the side: above, there is more to be read.
    const bool beside = AtRightEdge(*target);
    arrow->SetTurn(beside ? 90.0f : 0.0f);
    arrow->SetPos(beside ? float2(low.x - away, (low.y + high.y) / 2)
                         : float2((low.x + high.x) / 2, high.y + away));
}
