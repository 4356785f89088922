/*
 * Lays the bill of a finished delivery over the given panel and brings it in step by step. Show
 * keeps the data, builds the card, moves the panel's own buttons into its footer and starts
 * Animate. The parts made through Row start invisible and are collected in rows, so the order in
 * which they are built is the order in which they appear. Animate then shows the card, the rows,
 * the counted total and the stamp, in that order. It runs on real frame time, so a stopped game
 * clock does not hold it up.
 */
#include "driving/delivery/cargo/DeliveryReport.h"

#include "app/sound/SoundManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Percent.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

namespace {

constexpr Colour Gold{1, 0.56f, 0.14f, 1}, Steel{0.5f, 0.62f, 0.8f, 1}, StarGold{1, 0.8f, 0.22f, 1},
    Panel{0.07f, 0.1f, 0.16f, 0.97f}, Header{0.12f, 0.17f, 0.27f, 1}, Dim{0.68f, 0.75f, 0.86f, 1},
    Line{1, 1, 1, 0.08f}, Green{0.4f, 0.85f, 0.5f, 1}, Red{0.95f, 0.38f, 0.33f, 1},
    White{1, 1, 1, 1};
constexpr float Width = 600, Height = 420, Corner = 12;
// The sizes here are those before scaling: the card of 600 by 420 ends up at 840 by 588.
constexpr float Larger = 1.4f;  // than it is laid out
constexpr float Left = 24, LeftWidth = 270, Right = 330, RightWidth = 246;

std::string Money(int amount) {
    return NumberText(amount, "N0");
}

std::string ClockText(float seconds) {
    // Anything below 0 reads 00:00, and parts of a second are dropped, so 75.9 gives 01:15.
    const int whole = int(std::max(seconds, 0.0f));
    return NumberText(whole / 60, "00") + ":" + NumberText(whole % 60, "00");
}

// A five-pointed star that fills its box, drawn as a fan of ten triangles round the centre.
class Star : public LineMesh {
    void Build() override {
        constexpr int Points = 5;
        Clear();
        const Rect area = Component::Get<Box>()->Local();
        vertices.push_back({area.Centre(), White});
        for (uint32_t i = 0; i < 2 * Points; ++i) {
            // Starts straight up and goes on by 36 degrees, with tips at even steps and notches at
            // odd ones.
            const float angle = std::numbers::pi_v<float> * (0.5f + float(i) / Points);
            const float radius = (i % 2 ? 0.2f : 0.48f) * area.Width();
            vertices.push_back(
                {area.Centre() + float2(std::cos(angle), std::sin(angle)) * radius, White});
            // Vertex 0 is the centre, so the rim starts at 1. For the last i, 9, the remainder
            // brings the third index back to 1 and closes the star.
            indices.insert(indices.end(), {0, i + 1, (i + 1) % (2 * Points) + 1});
        }
        Changed();
    }
};

}  // namespace

DeliveryReport::Mark DeliveryReport::Grade(const Data& delivery) {
    // The order matters, since each line takes what the ones before have left. In time, 0.85 gives
    // an A with four stars; late, even 0.97 gives only a B with two, and anything under 0.7 a C
    // with one.
    if (delivery.onTime && delivery.condition >= 0.95f) return {'S', 5};
    if (delivery.onTime && delivery.condition >= 0.85f) return {'A', 4};
    const int late = delivery.onTime ? 0 : 1;
    return delivery.condition >= 0.7f ? Mark{'B', 3 - late} : Mark{'C', 2 - late};
}

void DeliveryReport::Show(const Data& delivery, Object& panel) {
    // Comes first, as the parts read the data while they are built. The footer needs the card, so
    // it has to follow Build.
    data = delivery;
    Build(*panel.Get<Box>());
    if (Object* content = panel.Child("Content")) AddFooter(*content);
    Start(Animate());
}

// ---- Its parts ----

Box& DeliveryReport::Row(const Place& place) {
    // Places count downwards from the top of the card, while positions count upwards, hence the
    // minus.
    Box& row = card->Add(
        {.name = "Row", .pos = {place.x, -place.y}, .size = {place.width, place.height}});
    // Kept for Animate, which fades the rows in by this list. A part added straight to the card
    // instead shows together with the card.
    rows.push_back(row.Owner().Add<Group>());
    rows.back()->opacity = 0.0f;
    return row;
}

void DeliveryReport::Heading(float x, float y, float width, const char* title) {
    Box& row = Row({x, y, width, 18});
    AddText(row, title,
        {.size = {width, 18},
            .font = 13,
            .color = Gold,
            .align = Align::Left,
            .bold = true,
            .translate = true});
    row.Add({.name = "Line", .anchor = {0, 0}, .size = {width, 1}, .color = Gold.WithAlpha(0.35f)});
}

void DeliveryReport::KeyValue(
    const Place& place, std::string key, std::string value, Colour colour) {
    // Key and value come ready to show, unlike a heading's title, which is marked for translation.
    // Their boxes take 55% and 60% of the width and so overlap a little in the middle.
    Box& row = Row(place);
    AddText(row, std::move(key),
        {.size = {place.width * 0.55f, place.height},
            .font = 15,
            .color = Dim,
            .align = Align::Left,
            .bestFitFrom = 9});
    AddText(row, std::move(value),
        {.anchor = {1, 1},
            .size = {place.width * 0.6f, place.height},
            .font = 16,
            .color = colour,
            .align = Align::Right,
            .bold = true,
            .bestFitFrom = 10});
    row.Add({.name = "Line", .anchor = {0, 0}, .size = {place.width, 1}, .color = Line});
}

void DeliveryReport::Build(Box& panel) {
    card = panel.Add({.name = "DeliveryReport",
        .anchor = {0.5f, 0.5f},
        .pos = {0, 4},
        .size = {Width, Height},
        .color = Steel,
        .corner = Corner});
    // Nothing of the card is seen until Animate raises this.
    card->Owner().Add<Group>().opacity = 0.0f;
    // Leaves two units of the card's own colour as an edge; the corner is smaller by as much, so
    // that both curves run side by side.
    card->Add({.name = "Bg", .color = Panel, .corner = Corner - 2}).Fill(2);
    AddHeader();
    AddRoute();
    AddCargo();
    AddPerformance();
    card->Add({.name = "VLine", .pos = {312, -84}, .size = {1, 270}, .color = Line});
    AddPayment();
    AddStamp();
}

void DeliveryReport::AddHeader() {
    Box& header = card->Add({.name = "Header",
        .pos = {2, -2},
        .size = {Width - 4, 62},
        .color = Header,
        .corner = Corner - 2});
    card->Add({.name = "Accent", .pos = {2, -64}, .size = {Width - 4, 2}, .color = Gold});
    AddText(header, "DELIVERY REPORT",
        {.pos = {20, -8},
            .size = {420, 30},
            .font = 27,
            .bold = true,
            .bestFitFrom = 14,
            .translate = true});
    const Date now = Clock::Local();
    // Made from both names and the minute, so a report shown again within the same minute keeps
    // its number. The remainder holds it to five digits.
    const size_t number = std::hash<std::string>()(
        data.pickup + data.delivery + DateText(now, "yyyyMMddHHmm"));
    AddText(header,
        TX::F("JOB #{0}", "PD-" + NumberText(number % 100'000, "00000")) + "   •   " +
            DateText(now, "dd MMM yyyy  HH:mm"),
        {.pos = {20, -38}, .size = {420, 18}, .font = 14, .color = Dim});
}

void DeliveryReport::AddRoute() {
    Heading(Left, 82, LeftWidth, "ROUTE");
    Box& row = Row({Left, 108, LeftWidth, 52});
    // Reaches from 15 to 37 below the top, one unit into each dot, as these cover 4 to 16 and 36
    // to 48.
    row.Add({.name = "Link", .pos = {6, -15}, .size = {2, 22}, .color = Gold.WithAlpha(0.4f)});
    const auto add = [&](const std::string& name, float y, Colour colour) {
        row.Add(
            {.name = "Dot", .pos = {1, -y - 4}, .size = {12, 12}, .color = colour, .corner = 6});
        AddText(row, name,
            {.pos = {20, -y},
                .size = {250, 20},
                .font = 16,
                .align = Align::Left,
                .bold = true,
                .bestFitFrom = 10});
    };
    add(data.pickup, 0, Gold);
    add(data.delivery, 32, Green);
}

void DeliveryReport::AddCargo() {
    Heading(Left, 168, LeftWidth, "CARGO");
    KeyValue(
        {Left, 194, LeftWidth, 22}, data.cargo, NumberText(data.weightKg, "N0") + " kg", White);
    Box& row = Row({Left, 220, LeftWidth, 20});
    float x = 0;
    const auto add = [&](const std::string& label, Colour colour) {
        // Estimated from the number of characters rather than measured: eight of them give 76, and
        // the next chip starts at 82.
        const float width = float(CharCount(label)) * 7.5f + 16;
        Box& chip = row.Add({.name = "Chip",
            .pos = {x, 0},
            .size = {width, 20},
            .color = colour.WithAlpha(0.18f),
            .corner = 6});
        AddText(chip, label,
            {.size = {width, 20},
                .font = 13,
                .color = colour,
                .align = Align::Centre,
                .bold = true});
        x += width + 6;
    };
    if (data.overload) add(TX::T("OVERLOAD"), {0.95f, 0.55f, 0.15f, 1});
    if (data.urgent) add(TX::T("URGENT"), Red);
    if (data.fragile) add(TX::T("Fragile"), {0.45f, 0.7f, 1, 1});
    // Still at 0 means that no chip was added.
    if (x == 0) add(TX::T("STANDARD"), Dim);
}

void DeliveryReport::AddPerformance() {
    Heading(Left, 250, LeftWidth, "PERFORMANCE");
    KeyValue({Left, 276, LeftWidth, 22}, TX::T("Distance driven"),
        NumberText(data.distanceM / 1000, "0.0") + " km", White);
    KeyValue({Left, 300, LeftWidth, 22}, TX::T("Time"),
        ClockText(data.timeUsed) +
            (data.timeLimit > 0 ? " / " + ClockText(data.timeLimit) : std::string()),
        data.onTime ? Green : Red);

    // The same limits as in Grade, so green goes with an A or better when in time, and gold with a
    // B.
    const Colour colour = data.condition >= 0.85f ? Green : data.condition >= 0.7f ? Gold : Red;
    Box& row = Row({Left, 324, LeftWidth, 26});
    AddText(row, TX::T("Cargo Condition"),
        {.size = {126, 26}, .font = 15, .color = Dim, .align = Align::Left, .bestFitFrom = 9});
    constexpr float BarWidth = 88, BarHeight = 8;
    Box& bar = row.Add({.name = "BarBg",
        .pos = {132, -9},
        .size = {BarWidth, BarHeight},
        .color = White.WithAlpha(0.1f),
        .corner = BarHeight / 2});
    bar.Add({.name = "Bar",
        .size = {BarWidth * Clamp01(data.condition), BarHeight},
        .color = colour,
        .corner = BarHeight / 2});
    AddText(row, PercentText(HalfEven(data.condition * 100)),
        {.anchor = {1, 1},
            .size = {46, 26},
            .font = 16,
            .color = colour,
            .align = Align::Right,
            .bold = true});
}

void DeliveryReport::AddPayment() {
    Heading(Right, 82, RightWidth, "PAYMENT");
    KeyValue({Right, 110, RightWidth, 22}, TX::T("Delivery fee"), Money(data.baseFee), White);
    float y = 136;
    if (data.timeLimit > 0) {
        // Late but forgiven gives 0 here, which is shown dim and without a sign.
        const int more = data.timeAdjust;  // a client forgives a few seconds
        KeyValue({Right, y, RightWidth, 22}, TX::T(data.onTime ? "On-time bonus" : "Late penalty"),
            (more > 0 ? "+" : "") + Money(more),
            more == 0  ? Dim
            : more < 0 ? Red
                       : Green);
        y += 26;
    }
    // Moves up by 26 when there is no line for the time, and the total and the stars, placed from
    // y, move with it.
    KeyValue({Right, y, RightWidth, 22}, TX::T("Damage"),
        data.damage < 1 ? "0" : "-" + Money(data.damage), data.damage < 1 ? Dim : Red);

    Box& total = Row({Right, y + 34, RightWidth, 70});
    total.Add({.name = "TotalEdge", .color = Gold, .corner = Corner - 2}).Fill();
    total.Add({.name = "TotalBg", .color = Colour{0.11f, 0.16f, 0.26f, 1}, .corner = Corner - 4})
        .Fill(2);
    AddText(total, "TOTAL",
        {.pos = {12, -8},
            .size = {150, 18},
            .font = 14,
            .color = Gold,
            .bold = true,
            .translate = true});
    // Kept because Animate counts it up from 0.
    totalText = AddText(total, "0",
        {.name = "Total",
            .anchor = {1, 0},
            .pos = {-12, 6},
            .size = {RightWidth - 24, 42},
            .font = 37,
            .align = Align::BottomRight,
            .bold = true});

    Box& stars = Row({Right, y + 114, RightWidth, 26});
    for (int i = 0; i < 5; ++i) {
        Box& star = stars.Add({.name = "Star" + std::to_string(i),
            .pos = {53 + 28 * float(i), -1},
            .size = {24, 24}});
        star.Owner().Add<Star>().SetColor(
            i < Grade(data).stars ? StarGold : White.WithAlpha(0.15f));
    }
}

void DeliveryReport::AddStamp() {
    constexpr float Size = 78;
    stamp = card->Add({.name = "Stamp",
        .anchor = {1, 1},
        .pivot = float2(0.5f),
        .pos = {-62, -44},
        .size = float2(Size)});
    stamp->SetTurn(-12);
    // Hidden until Animate strikes it. The pivot in its middle lets it turn and shrink on the
    // spot.
    stamp->SetScale(0);
    // Each ring is a full disc, since its corner is half its size, and the next one covers all but
    // its edge. Discs of 78 and 70 leave a gold ring 4 wide, those of 62 and 58 a fainter one 2
    // wide.
    const auto ring = [&](float within, Colour colour) {
        stamp->Add({.name = "Ring", .color = colour, .corner = Size / 2 - within}).Fill(within);
    };
    ring(0, Gold);
    ring(4, Header);
    ring(8, Gold.WithAlpha(0.5f));
    ring(10, Header);
    AddText(*stamp, std::string(1, Grade(data).letter),
        {.anchor = {0.5f, 0.5f},
            .pos = {0, 4},
            .size = {Size, 48},
            .font = 46,
            .color = Gold,
            .align = Align::Centre,
            .bold = true});
    AddText(*stamp, "GRADE",
        {.anchor = {0.5f, 0},
            .pos = {0, 11},
            .size = {Size, 14},
            .font = 11,
            .color = Dim,
            .align = Align::Centre,
            .bold = true,
            .translate = true});
}

// The panel's own buttons go on working here.
void DeliveryReport::AddFooter(Object& content) {
    Box& footer = card->Add({.name = "Footer",
        .pos = {2, -(Height - 58)},
        .size = {Width - 4, 56},
        .color = Header,
        .corner = Corner - 2});
    const auto move = [&](const char* name, float side, float2 pos, float2 size) {
        Object* part = content.Child(name);
        // A panel without this part just leaves its place empty.
        if (!part) return;
        part->SetParent(&footer.Owner(), Pose::KeepLocal);
        Box& box = *part->Get<Box>();
        // Anchor and pivot lie on the same side, so x is the gap to that edge. WatchAd covers 14
        // to 160 from the right, and Claim ends at 168, 8 units further in.
        box.SetAnchors({side, 0.5f}, {side, 0.5f});
        box.SetPivot({side, 0.5f});
        box.SetPos(pos);
        box.SetSize(size);
    };
    move("Claim", 1, {-168, 0}, {108, 38});
    move("WatchAd", 1, {-14, 0}, {146, 38});
    move("Description", 0, {18, 0}, {290, 40});
    // Hides what is left of the old content; the parts moved to the footer are no longer under it
    // and stay visible.
    content.SetActive(false);
}

// ---- How it comes, also while the game is paused ----

Routine DeliveryReport::FadeRow(Ref<Group> row) {
    constexpr float Seconds = 0.2f, From = -12;
    Box& box = *row->Component::Get<Box>();
    const float2 place = box.Pos();
    // The row can vanish during a wait, so it is tested before each use of it or its box.
    for (float time = 0; time < Seconds && row; time += Clock::RealFrameTime()) {
        row->opacity = time / Seconds;
        box.SetPos(place + float2(From * (1 - time / Seconds), 0));
        co_await NextFrame();
    }
    if (!row) co_return;
    row->opacity = 1.0f;
    // The loop ends before it has drawn the full share, so the final place and opacity are set
    // outright.
    box.SetPos(place);
}

Routine DeliveryReport::Animate() {
    constexpr float AppearSeconds = 0.28f, CountSeconds = 0.9f, StampSeconds = 0.3f;
    co_await NextFrame();
    for (float time = 0; time < AppearSeconds; time += Clock::RealFrameTime()) {
        const float share = time / AppearSeconds, rest = 1 - share;
        card->Owner().Get<Group>()->opacity = share;
        // Grows from 0.88 to 1 times Larger, that is from 1.232 to 1.4, quickly at first and then
        // slower.
        card->SetScale(Larger * (0.88f + 0.12f * (1 - rest * rest)));
        co_await NextFrame();
    }
    card->Owner().Get<Group>()->opacity = 1.0f;
    card->SetScale(Larger);
    for (const Ref<Group>& row : rows) {
        // Not waited for: a fade takes 0.2 s and the next starts after 0.05 s, so several rows are
        // on their way at once.
        Start(FadeRow(row));
        co_await RealSeconds(0.05f);
    }
    for (float time = 0; time < CountSeconds; time += Clock::RealFrameTime()) {
        const float rest = 1 - time / CountSeconds;
        // Runs fast and slows down towards the end: after half the time 87.5% of the total is
        // reached.
        totalText->Set(Money(HalfEven<int>((1 - rest * rest * rest) * float(data.total))));
        co_await NextFrame();
    }
    totalText->Set(Money(data.total));
    SoundManager::playEarnMoney();
    for (float time = 0; time < StampSeconds; time += Clock::RealFrameTime()) {
        const float share = time / StampSeconds;
        // Falls from 2.2 times its size to 1 and gets faster, like a stamp coming down; halfway it
        // is still at 1.9.
        stamp->SetScale(2.2f - 1.2f * share * share);
        co_await NextFrame();
    }
    stamp->SetScale(1);
}
