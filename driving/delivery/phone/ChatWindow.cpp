/*
 * Draws the telephone on which driver and client write to each other, from its frame down to the
 * single bubble. Make builds all fixed parts once and hides them; Show fills in the names and
 * opens the window, and Add puts each message below the last. The messages are also kept as data,
 * so that Retell can clear the rows and write them again in another language. The row with the
 * typing dots belongs to the same list and is moved back to its end whenever the list scrolls
 * down. OfferReplies and HideReplies change how much of the screen the list may use, and presses
 * leave through onReply and onClose.
 */
#include "driving/delivery/phone/ChatWindow.h"

#include "app/localisation/Retold.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"

#include <cmath>

namespace {

constexpr Colour HeaderNavy{0.075f, 0.105f, 0.165f, 1}, ButtonNavy{0.13f, 0.16f, 0.22f, 1};
constexpr Colour Theirs{0.115f, 0.145f, 0.205f, 1}, TheirEdge{1, 1, 1, 0.07f};
constexpr Colour Mine{0.09f, 0.36f, 0.86f, 1}, MyEdge{0.4f, 0.62f, 1, 0.55f};
constexpr Colour IconCircle{0.19f, 0.22f, 0.29f, 1}, Grey = PhoneWhite.WithAlpha(0.5f);

constexpr PhonePlate Body[] = {{1.2f, 33, PhoneGoldLight}, {2.6f, 32, PhoneGoldDeep},
    {4.2f, 30, {0.01f, 0.01f, 0.015f, 1}}, {9, 26, PhoneNavy}};
// The replies' height follows from AddReply: three of 32 each, 37 apart and starting at 8, end at
// 114, and 8 more are left below. A fourth reply would need 37 more.
constexpr float HeaderHeight = 126, InputHeight = 58, RepliesHeight = 122;
constexpr float RoundBubble = 10.5f;

// AddBubble measures with MessageSize and writes with it; the two must agree, or the words no
// longer fit their bubble.
constexpr int MessageSize = 13, SmallSize = 10;
constexpr const char* Maker = "Tekora";  // of the telephone

// As wide as its words, up to some width. Longer ones shrink.
void Fit(Text& text, const std::string& words, float widest) {
    text.Set(words);
    const float width = text.WidthUnwrapped();
    TextFormat format = text.Format();
    // Shrinking and wrapping are switched on for words that are too wide and off again for shorter
    // ones, as the same label is fitted again with each Show.
    format.bestFit = format.wrap = width > widest;
    format.largest = format.size;
    // Four sizes down at most, and not below 6: the name goes from 15 to 11, the places from 11 to
    // 7. The size itself stays untouched, so the next fitting starts from the same one.
    format.smallest = std::max(format.size - 4, 6);
    text.SetFormat(format);
    auto& element = text.Owner().GetOrAdd<LayoutElement>();
    // Tells the row how much width to give. A text 93.4 wide asks for 94, and one of 180 with a
    // limit of 150 asks for 150. The row does not set heights, so just the width matters here.
    element.least = element.preferred = float2(std::min(std::ceil(width), widest), -1);
}

// Things side by side in the middle of a header.
Box& AddCentredRow(Box& parent, const char* name, float middle, float height, float spacing) {
    // The middle is counted from the top of the screen: the name's row, 18 high around 90, takes
    // 81 to 99, and the route's takes 101 to 115. Both end above the header's foot at 126.
    Box& row = parent.Add(Across(name, middle - height / 2, height));
    auto& layout = row.Owner().Add<Layout>();
    layout.kind = Layout::Kind::Row;
    layout.align = float2(0.5f);
    layout.spacing = float2(spacing);
    // Icons and words in a row differ in height and keep their own.
    layout.setsHeight = false;
    return row;
}

void AddRowIcon(Box& row, PhoneIcon icon, float2 size, Colour colour) {
    auto& element = AddPhoneIcon(row, icon, {.name = "Icon", .size = size, .color = colour})
                        .Owner()
                        .Add<LayoutElement>();
    // The row goes by the layout element, so it has to name the same size as the icon.
    element.least = element.preferred = size;
}

Text& AddRowText(Box& row, const char* name, int size, float height, float alpha, bool bold) {
    // The width starts at zero because Fit asks for the right one as soon as the words are known.
    return AddLabel(row, "",
        {.name = name,
            .size = {0, height},
            .font = size,
            .color = PhoneWhite.WithAlpha(alpha),
            .align = Align::Centre,
            .bold = bold,
            .wrap = false});
}

}  // namespace

// ---- How it is built ----

ChatWindow& ChatWindow::Make() {
    // Has to stay below the 510 of the call window, which is meant to cover the chat.
    constexpr int OverAll = 500;
    auto& window = MakePhoneCanvas("PhoneChat", OverAll).Owner().Add<ChatWindow>();
    window.Build();
    window.Hide();
    return window;
}

void ChatWindow::Build() {
    Box& dimmed = Get<Box>()->Add({.name = "Outside", .color = PhoneBlack.WithAlpha(0.45f)});
    dimmed.Fill();
    auto& outside = dimmed.Owner().Add<Button>();
    // The button is the whole dimmed background, which should not change colour under the pointer.
    outside.tints = ButtonTints::None();
    // The callback is looked up at the time of the click, so the owner may set it after Make.
    outside.OnClick([this] { onClose(); });

    constexpr float2 Size{270, 500};
    Box& phone = dimmed.Add({.name = "Phone", .anchor = {0.5f, 0.5f}, .size = Size});
    // A key sticks out by 2.5 of its 6 and the rest lies under the frame, which is why the keys
    // are added before the phone's body. A side of 0 is the left edge, 1 the right.
    const auto addKey = [&](float side, float top, float height) {
        constexpr float Out = 2.5f, Width = 6;
        AddShape(phone, {.name = "Key",
                            .anchor = {side, 1},
                            .pos = {side > 0 ? Out : -Out, -top},
                            .size = {Width, height},
                            .color = PhoneGoldDeep,
                            .corner = 1.5f});
    };
    addKey(0, 88, 16);
    addKey(0, 120, 32);
    addKey(0, 158, 32);
    addKey(1, 130, 50);
    screen = AddPhoneBody(phone,
        {.name = "Frame",
            .anchor = {0.5f, 0.5f},
            .size = Size,
            .color = PhoneGoldDeep,
            .corner = 34},
        Body);
    // Who misses a button within the telephone does not want to close it.
    screen->Owner().Parent()->Add<PointerEvents>().click.push_back([](const PointerEvent&) {});
    // Later parts lie over earlier ones, so the messages come first, and header, input bar and
    // replies cover them where they meet.
    AddMessages();
    AddHeader();
    AddInputBar();
    AddReplies();
}

void ChatWindow::AddMessages() {
    list = AddList(*screen, {.name = "Messages",
                                .anchor = {0, 0},
                                .anchorTo = float2(1, 1),
                                .spacing = 5,
                                .padding = {.left = 10, .right = 8, .top = 8, .bottom = 10}});
    list->unitsPerNotch = 40;
    list->bar->SetSize({2.5f, -8});
    // Scrolls to the end as well, though the typing row does not exist yet; ScrollToEnd checks for
    // that.
    SetRoom(InputHeight);

    // Retell knows this row and the one called Typing by their names and spares them. Renaming
    // either here alone would have it destroyed at the next change of language.
    Box& day = AddRow(*list, 36, {.name = "Day"});
    // The lines run from 0.06 to 0.34 and from 0.66 to 0.94 of the width, which leaves the middle
    // to the pill.
    for (const float share : {0.06f, 0.66f}) {
        AddShape(day, {.name = "Line",
                          .anchor = {share, 1},
                          .anchorTo = float2(share + 0.28f, 1),
                          .pos = {0, -8},
                          .size = {0, 1},
                          .color = PhoneWhite.WithAlpha(0.12f)});
    }
    Box& pill = AddShape(day, {.name = "Pill",
                                  .anchor = {0.5f, 1},
                                  .pos = {0, -1},
                                  .size = {58, 15},
                                  .color = Colour{0.16f, 0.19f, 0.25f, 1},
                                  .corner = 8});
    AddLabel(
        pill, Maker, {.font = 11, .color = PhoneWhite.WithAlpha(0.85f), .align = Align::Centre})
        .Get<Box>()
        ->Fill();
    // Kept in a member because Retell translates the word anew and puts the same beginning after
    // it.
    today = AddLabel(day, TX::T("Today") + " " + begun,
        {.anchor = {0.5f, 1},
            .pos = {0, -19},
            .size = {160, 14},
            .font = SmallSize,
            .color = Grey,
            .align = Align::Centre});

    constexpr float Height = 26;
    Box& row = AddRow(*list, Height, {.name = "Typing"});
    // Stays in the list all the time and is merely switched on and off by ShowTyping.
    typing = row.Owner();
    typing->SetActive(false);
    Box& bubble = AddShape(
        row, {.name = "Bubble", .size = {46, Height}, .color = Theirs, .corner = RoundBubble});
    dots = AddLabel(bubble, "", {.font = 16, .color = Grey, .align = Align::Centre});
    dots->Get<Box>()->Fill();
}

void ChatWindow::AddHeader() {
    constexpr float Margin = 3;
    BoxStyle style = Across("Header", Margin, HeaderHeight - Margin, Margin);
    style.color = HeaderNavy;
    style.corner = 23;
    Box& header = screen->Add(style);
    // Cuts the swoosh off at the header's edge.
    header.Owner().Add<Clip>();
    AddPhoneIcon(header, PhoneIcon::Swoosh,
        {.name = "Swoosh",
            .anchor = {0, 0},
            .anchorTo = float2(1, 0),
            .pos = {0, 6},
            .size = {8, 58},
            .color = PhoneGold.WithAlpha(0.75f)});

    // Empty until OnFrame writes the time.
    clock = AddLabel(*screen, "",
        {.name = "Clock",
            .pos = {18, -6},
            .size = {44, 18},
            .font = 14,
            .align = Align::Left,
            .bold = true});
    AddStatusIcons(*screen);
    AddShape(*screen, {.name = "Pill",
                          .anchor = {0.5f, 1},
                          .pos = {0, -6},
                          .size = {70, 19},
                          .color = PhoneBlack,
                          .corner = 9.5f});

    Box& back = screen->Add({.name = "Back",
        .pos = {12, -50},
        .size = {26, 26},
        .color = ButtonNavy,
        .corner = RoundBubble});
    AddPhoneIcon(back, PhoneIcon::Back, {.name = "Icon"}).Get<Box>()->Fill(7);
    auto& button = back.Owner().Add<Button>();
    button.onEscape = true;
    button.OnClick([this] { onClose(); });
    AddAvatar();

    // These labels get their words from Show, which also fits their widths.
    Box& names = AddCentredRow(*screen, "NameRow", 90, 18, 3);
    name = AddRowText(names, "Name", 15, 18, 1, true);
    AddRowIcon(names, PhoneIcon::Verified, {11, 11}, PhoneGold);
    Box& route = AddCentredRow(*screen, "RouteRow", 108, 14, 4);
    AddRowIcon(route, PhoneIcon::Pin, {8, 10}, PhoneGold);
    from = AddRowText(route, "From", 11, 14, 0.85f, false);
    AddRowIcon(route, PhoneIcon::Chevron, {6, 7}, PhoneWhite.WithAlpha(0.6f));
    to = AddRowText(route, "To", 11, 14, 0.85f, false);
}

void ChatWindow::AddAvatar() {
    // The circles share one centre, 55 below the top, and are added from large to small. Of the
    // ring, 44 wide, 1.5 stay visible around the avatar's 41.
    constexpr float Middle = 55;
    const auto add = [this](const char* name, float size, Colour colour) -> Box& {
        return AddShape(*screen, {.name = name,
                                     .anchor = {0.5f, 1},
                                     .pivot = float2(0.5f),
                                     .pos = {0, -Middle},
                                     .size = float2(size),
                                     .color = colour,
                                     .corner = size / 2});
    };
    add("AvatarGlow", 54, PhoneGold.WithAlpha(0.18f));
    add("AvatarRing", 44, PhoneGoldLight);
    initial = AddLabel(add("Avatar", 41, PhoneGold), "",
        {.name = "Initial",
            .font = 24,
            .color = {0.18f, 0.12f, 0.04f, 1},
            .align = Align::Centre,
            .bold = true});
    initial->Get<Box>()->Fill();
}

// It only looks as if one could write there: the driver has his hands full.
void ChatWindow::AddInputBar() {
    Box& bar = screen->Add({.name = "Bottom",
        .anchor = {0, 0},
        .anchorTo = float2(1, 0),
        .size = {0, InputHeight},
        .color = PhoneNavy,
        .corner = 26});
    Box& plus = AddShape(bar,
        {.name = "Plus", .pos = {10, -6}, .size = {28, 28}, .color = ButtonNavy, .corner = 14});
    // Two bars, one lying and one standing, cross in the middle and make the plus sign.
    for (const float2 size : {float2(12, 2), float2(2, 12)}) {
        AddShape(
            plus, {.name = "Stroke", .anchor = {0.5f, 0.5f}, .size = size, .color = PhoneWhite});
    }
    // Being 54 narrower than the bar and moved 17 to the right, the field leaves 44 on the left,
    // where the plus button ends at 38, and 10 on the right.
    Box& field = AddShape(bar, {.name = "Field",
                                   .anchorTo = float2(1, 1),
                                   .pos = {17, -6},
                                   .size = {-54, 28},
                                   .color = PhoneWhite.WithAlpha(0.16f),
                                   .corner = 14});
    // One unit smaller on each side than the shape beneath, which shows as a thin border. The
    // bubbles get their edges in the same way.
    AddShape(field, {.name = "Inner", .color = Colour{0.07f, 0.09f, 0.13f, 1}, .corner = 13})
        .Fill(1);
    AddLabel(field, Maker,
        {.name = "Placeholder",
            .anchor = {0, 0.5f},
            .pos = {12, 0},
            .size = {120, 18},
            .font = MessageSize,
            .color = PhoneWhite.WithAlpha(0.4f),
            .align = Align::Left});
    AddPhoneIcon(field, PhoneIcon::Mic,
        {.name = "Mic",
            .anchor = {1, 0.5f},
            .pos = {-10, 0},
            .size = {12, 14},
            .color = PhoneWhite.WithAlpha(0.55f)});
    AddShape(*screen, {.name = "HomeBar",
                          .anchor = {0.5f, 0},
                          .pos = {0, 6},
                          .size = {92, 4},
                          .color = PhoneWhite.WithAlpha(0.85f),
                          .corner = 2});
}

void ChatWindow::AddReplies() {
    replies = screen->Add({.name = "Replies",
        .anchor = {0, 0},
        .anchorTo = float2(1, 0),
        .pos = {0, InputHeight},
        .size = {0, RepliesHeight},
        .color = PhoneNavy});
    AddReply(0, PhoneIcon::Plane);
    AddReply(1, PhoneIcon::Check);
    AddReply(2, PhoneIcon::Hourglass);
    // OfferReplies brings them up once there are words to put on them.
    replies->Owner().SetActive(false);
}

// The polite one is golden, so that it comes to mind first.
void ChatWindow::AddReply(int number, PhoneIcon icon) {
    constexpr float Height = 32, Apart = 37;
    const bool golden = number == 0;
    const float top = 8 + Apart * float(number);
    // Makes a plate that is larger than the reply by the same amount on all sides, or smaller if
    // negative, with its corner to match. For the first reply, the glow with 3 starts at 5 and is
    // 38 high, while the blue face with -1.5 starts at 9.5 and is 29 high, so 1.5 of gold remain
    // around it.
    const auto add = [&](std::string name, float larger, Colour colour) -> Box& {
        BoxStyle style = Across(std::move(name), top - larger, Height + 2 * larger, 8 - larger);
        style.color = colour;
        style.corner = RoundBubble + larger;
        return AddShape(*replies, style);
    };
    if (golden) add("Glow", 3, PhoneGold.WithAlpha(0.18f));
    add("Edge", 0, golden ? PhoneGold : MyEdge);
    Box& reply = add("Reply" + std::to_string(number), golden ? -1.5f : -1, Mine);
    // The face has to catch the pointer for the button on it to be pressed.
    reply.Get<Image>()->takesTouches = true;
    auto& button = reply.Owner().Add<Button>();
    button.tints.pressed = {0.7f, 0.7f, 0.7f, 1};
    // The number is copied into the click, as the parameter is gone by then. It is the reply's
    // place from the top, from 0 to 2, and the same as its index in replyTexts.
    button.OnClick([this, number] { onReply(number); });
    AddPhoneIcon(
        reply, icon, {.name = "Icon", .anchor = {0, 0.5f}, .pos = {12, 0}, .size = {15, 15}});
    Text& text = AddLabel(
        reply, "", {.font = MessageSize, .align = Align::Left, .bold = true, .bestFitFrom = 8});
    text.Get<Box>()->SetAnchors({0, 0}, {1, 1});
    // Leaves room on the left for the icon, which ends at 27.
    text.Get<Box>()->SetOffsets({35, 1}, {-8, -1});
    replyTexts[size_t(number)] = text;
}

// ---- What happens on it ----

void ChatWindow::Show(const std::string& client, const std::string& start, const std::string& end) {
    // May be called again for another client: it replaces the names but leaves the messages in the
    // list.
    initial->Set(client.empty() ? "?" : Upper(FirstChars(client, 1)));
    Fit(*name, client, 150);
    Fit(*from, start, 90);
    Fit(*to, end, 100);
    // Has to come before the scrolling, which does nothing while the window is inactive. Messages
    // added until then are laid out here.
    Owner().SetActive(true);
    ScrollToEnd();
}

// Keeps the message for Retell and puts it at the end of the list. A client's name stands above
// the first of several messages in a row, not above each.
void ChatWindow::Add(const ChatMessage& message) {
    messages.push_back(message);
    if (!message.mine && !message.sender.empty() && message.sender != lastSender) {
        AddLabel(AddRow(*list, 16, {.name = "Name"}), " " + message.sender,
            {.font = 12,
                .color = PhoneWhite.WithAlpha(0.88f),
                .align = Align::BottomLeft,
                .bold = true,
                .wrap = false})
            .Get<Box>()
            ->Fill();
    }
    // After the driver's own message the sender is forgotten, so the client's next one gets the
    // name again: client, client, driver, client shows it above the first and the last.
    lastSender = message.mine ? "" : message.sender;
    AddBubble(message);
    if (message.mine) ShowStatus(TX::T("Delivered"));
    ScrollToEnd();
}

// Writes the whole conversation again by sending every kept message through Add.
void ChatWindow::Retell() {
    today->Set(TX::T("Today") + " " + begun);
    const auto rows = list->content->Owner().Children();
    // Walks over a copy, because destroying rows changes the very children that are being listed.
    for (Object* row : std::vector(rows.begin(), rows.end()))
        if (row->name != "Day" && row->name != "Typing") row->Destroy();
    // The label went with its row. ShowStatus would otherwise try to remove that row a second
    // time.
    status = nullptr;
    lastSender.clear();
    // Takes the messages out and leaves the member empty, since Add appends each of them again.
    // Walking the member itself would go wrong as it grows.
    for (ChatMessage& message : std::exchange(messages, {})) {
        message.text = Retold(message.text);
        Add(message);
        // Whether a message was read is not kept with it, but follows from the order: a client's
        // message after the driver's shows that he has read it.
        if (!message.mine) MarkRead();
    }
}

// Sizes the bubble from its words, so width comes before height: the height depends on where the
// lines break. The driver's bubbles stand on the right, the client's on the left with an icon.
void ChatWindow::AddBubble(const ChatMessage& message) {
    constexpr float Widest = 150, TimeWidth = 26, Spare = 2;
    const bool mine = message.mine;
    // The client's words begin at 41 because the icon's circle takes 9 to 33 before them. His
    // bubble is at least 34 high, which leaves 5 above and below that circle.
    const float before = mine ? 11 : 41, least = mine ? 26 : 34;
    const TextFormat format{.size = MessageSize};
    // Words 80.3 wide get 83, and the driver's bubble becomes 11 + 83 + 11 = 105. Anything wider
    // than 148 is held at 150 and wraps, which makes a client's bubble 202 wide at most.
    const float width = std::min(std::ceil(TextWidth(message.text, format)) + Spare, Widest);
    const float height = std::max(std::ceil(TextHeight(message.text, format, width)) + 16, least);
    const float2 size{before + width + 11, height}, side(mine ? 1 : 0, 0.5f);

    Box& row = AddRow(*list, height, {.name = mine ? "Me" : "Them"});
    Box& bubble = AddShape(row, {.name = "Bubble",
                                    .anchor = side,
                                    .size = size,
                                    .color = mine ? MyEdge : TheirEdge,
                                    .corner = RoundBubble});
    AddShape(bubble, {.name = "Fill", .color = mine ? Mine : Theirs, .corner = RoundBubble - 1})
        .Fill(1);
    if (!mine) {
        Box& circle = AddShape(bubble, {.name = "IconCircle",
                                           .anchor = {0, 0.5f},
                                           .pos = {9, 0},
                                           .size = {24, 24},
                                           .color = IconCircle,
                                           .corner = 12});
        AddPhoneIcon(circle, message.icon, {.name = "Icon", .color = PhoneGold})
            .Get<Box>()
            ->Fill(6);
    }
    AddLabel(bubble, message.text,
        {.anchor = {0, 0.5f},
            .pos = {before, 0},
            .size = {width, height},
            .font = MessageSize,
            .align = Align::Left});
    // Stands 4 beside the bubble on its inner side: to the left of the driver's, to the right of
    // the client's.
    AddLabel(row, message.time,
        {.name = "Time",
            .anchor = {side.x, 0},
            .pos = {(size.x + 4) * (mine ? -1.0f : 1.0f), 1},
            .size = {TimeWidth, 12},
            .font = SmallSize,
            .color = Grey,
            .align = mine ? Align::Right : Align::Left});
}

void ChatWindow::ShowStatus(std::string words) {
    // There is one status at a time, under the driver's latest message. The label's parent is its
    // row, which has to go as a whole or an empty line would stay behind.
    if (status) status->Owner().Parent()->Destroy();
    status = AddLabel(AddRow(*list, 11, {.name = "Status"}), std::move(words),
        {.font = SmallSize, .color = Grey, .align = Align::TopRight});
    status->Get<Box>()->Fill();
}

void ChatWindow::MarkRead() {
    // Does nothing before the driver has written, as there is no status yet.
    if (status) status->Set(TX::T("Read"));
}

// Sets the words before showing the buttons, then raises the foot of the list from 58 to 180, so
// that the last message is not hidden behind them.
void ChatWindow::OfferReplies(const Replies& offered) {
    for (size_t i = 0; i < offered.size(); ++i)
        replyTexts[i]->Set(offered[i]);
    replies->Owner().SetActive(true);
    SetRoom(InputHeight + RepliesHeight);
}

void ChatWindow::HideReplies() {
    replies->Owner().SetActive(false);
    SetRoom(InputHeight);
}

void ChatWindow::ShowTyping(bool on) {
    // A repeated call must not scroll, or it would pull a player who is reading further up back to
    // the end.
    if (typing->Active() == on) return;
    typing->SetActive(on);
    ScrollToEnd();
}

// Of the messages, over what covers the screen's foot.
void ChatWindow::SetRoom(float bottom) {
    // The header's height at the top is fixed; just the lower edge moves.
    list->viewport->SetOffsets({0, bottom}, {0, -HeaderHeight});
    ScrollToEnd();
}

void ChatWindow::ScrollToEnd() {
    // New rows are added behind the typing row, so it is moved to the end again each time. It is
    // still missing when AddMessages first sets the room.
    if (typing) typing->SetIndex(int(list->content->Owner().Children().size()));
    if (!Owner().Active()) return;
    // The new rows need their places at once, because the end of the list is not known before
    // that.
    Layout::Arrange(list->Owner());
    list->SetPosition({0, 0});
}

void ChatWindow::OnFrame(float) {
    clock->Set(TimeText());
    if (!typing->Active()) return;
    constexpr const char* Bright[] = {"<color=#FFFFFFDD>•</color> • •",
        "• <color=#FFFFFFDD>•</color> •", "• • <color=#FFFFFFDD>•</color>"};
    // Each dot is bright for a third of a second: at 1.4 seconds, 4.2 is cut to 4, and the
    // remainder 1 picks the middle one.
    dots->Set(Bright[int(3 * Clock::RealTime()) % 3]);
}
