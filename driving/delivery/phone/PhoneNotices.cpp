/*
 * Shows chat messages as a toast that fades by itself, and the number of unread ones on a badge.
 * Add builds both, hidden. Announce fills the toast and starts its countdown, which OnFrame runs
 * down until Dismiss hides it; the badge changes only through SetUnread.
 */
#include "driving/delivery/phone/PhoneNotices.h"

#include "engine/base/Clock.h"
#include "engine/base/Text.h"

namespace {

constexpr float Shown = 3.5f;  // seconds

}  // namespace

PhoneNotices& PhoneNotices::Add(Box& phone, Box& screen) {
    auto& notices = phone.Owner().Add<PhoneNotices>();
    notices.AddToast(screen);
    // The badge belongs to the phone, not the screen: its centre lies 7 units inside the corner
    // and its radius is 14, so it sticks out by 7, which a clipped screen would cut off.
    notices.AddBadge(phone);
    return notices;
}

void PhoneNotices::AddToast(Box& screen) {
    constexpr float Top = 92, Height = 76, Margin = 6;
    BoxStyle style = Across("ChatToast", Top, Height, Margin);
    style.color = Colour{0.08f, 0.1f, 0.15f, 0.95f};
    style.corner = 12;
    toast = AddShape(screen, style);
    toast->Owner().Add<Group>().takesTouches = false;
    Box& icon = AddShape(*toast,
        {.name = "Icon", .pos = {8, -7}, .size = {20, 20}, .color = PhoneGreen, .corner = 5});
    AddPhoneIcon(icon, PhoneIcon::Chat, {.name = "Chat"}).Get<Box>()->Fill(4);
    senderText = AddLabel(*toast, "",
        {.name = "Sender",
            .pos = {34, -7},
            .size = {screen.Width() - 2 * Margin - 42, 20},
            .font = 15,
            .align = Align::Left,
            .bold = true,
            .bestFitFrom = 9});
    messageText = AddLabel(*toast, "",
        {.name = "Message",
            .pos = {9, -28},
            .size = {screen.Width() - 2 * Margin - 18, Height - 32},
            .font = 15,
            .color = PhoneWhite.WithAlpha(0.85f),
            .bestFitFrom = 10});
    toast->Owner().SetActive(false);
}

void PhoneNotices::AddBadge(Box& phone) {
    constexpr float Size = 28;
    badge = AddShape(phone, {.name = "ChatBadge",
                                .pivot = float2(0.5f),
                                .pos = {7, -7},
                                .size = float2(Size),
                                .color = PhoneRed,
                                .corner = Size / 2});
    countText = AddLabel(*badge, "", {.font = 18, .align = Align::Centre, .bold = true});
    countText->Get<Box>()->Fill();
    badge->Owner().SetActive(false);
}

// A message that comes while another is shown replaces it and starts the time anew.
void PhoneNotices::Announce(const std::string& sender, const std::string& text) {
    constexpr int Longest = 60;
    senderText->Set(sender);
    // The dots count as well: 61 characters become 57 and three dots, 60 in all.
    messageText->Set(CharCount(text) > Longest ? FirstChars(text, Longest - 3) + "..." : text);
    left = Shown;
    toast->Owner().SetActive(true);
}

void PhoneNotices::Dismiss() {
    left = 0;
    toast->Owner().SetActive(false);
}

void PhoneNotices::SetUnread(int count) {
    badge->Owner().SetActive(count > 0);
    // Ten and more read "9+", which keeps the text short enough for the round badge.
    countText->Set(count > 9 ? "9+" : std::to_string(count));
}

// It opens and closes like an eye.
void PhoneNotices::OnFrame(float) {
    constexpr float Opening = 0.25f, Closing = 0.3f, Flat = 0.85f;
    if (left <= 0) return;
    // Real time, so that the toast also goes away while the game's clock stands still.
    left -= Clock::RealFrameTime();
    if (left <= 0) return Dismiss();
    // Rises over the first 0.25 seconds and falls over the last 0.3. After 0.125 seconds open is
    // 0.5, which gives half the opacity and a height of 0.925.
    const float open = Clamp01(left / Closing) * Clamp01((Shown - left) / Opening);
    toast->SetScale({1, Blend(Flat, 1.0f, open)});
    toast->Owner().Get<Group>()->opacity = open;
}
