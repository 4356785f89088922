/*
 * Draws the order dialog in three steps, builder, body and interior, beside a summary that stays
 * in view. Each drawing begins with Settle, so the parts below it get a Plan that fits together
 * and need not check it. A press changes one of the remembered choices and calls Draw, which
 * settles and builds the whole card again; nothing on the card is updated in place. Most positions
 * are middles measured from the card's upper left corner, so y runs downwards into the negative.
 */
#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "bus_company/garage/showroom/ChassisTexts.h"
#include "bus_company/look/Words.h"
#include "bus_company/screens/dealer/BodyOrder.h"
#include "engine/base/Percent.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

// How the order looks. It is drawn anew after every choice.

namespace {

using Rules = CorvaKaroseri;
using UI = Overlay;

// A free option shows its bare name, without a "+0" below it.
std::string WithPrice(const OptionDef& option) {
    const std::string name = TX::T(option.name);
    return option.pricePerSeat > 0 ? name + "\n+" + ShortRp(option.pricePerSeat) : name;
}

std::string Beside(const std::string& text) {
    return "  " + Sized(13, Ink(QuietInk, text));
}

}  // namespace

// One button for a choice that can be pressed again and again. The action only has to change a
// field: the click sound comes before it, and Draw follows to bring all other choices and the
// price into line.
Button& BodyOrder::Option(
    Box& card, std::string label, const Spot& spot, bool chosen, std::function<void()> choose) {
    return Btn(card, std::move(label),
        {.anchor = {0, 1},
            .pos = {spot.x, spot.y},
            .size = {spot.width, spot.height},
            .font = spot.font,
            .color = chosen ? Gold : CardHi},
        [this, choose = std::move(choose)] {
            ui->Click();
            choose();
            Draw();
        });
}

void BodyOrder::Label(Box& card, std::string text, float y) {
    T(card, std::move(text),
        {.pivot = float2(0, 0.5f),
            .pos = {24, y},
            .size = {720, 26},
            .font = 18,
            .color = Gold,
            .align = Align::Left,
            .bestFitFrom = 12});
}

void BodyOrder::Draw() {
    Plan plan;
    // A chassis that has left the stock, or one that nobody can build on, closes the dialog. This
    // must come first, as the lines below use plan.chassis unchecked.
    if (!Settle(plan)) return ui->CloseModal();
    Box& card = ui->Modal(1180, 690);
    T(card,
        TX::T("Coachbuilder order") +
            Aside(TX::T(plan.chassis->name) + Dot + TX::T(plan.chassis->engine) + " " +
                      Digits(plan.chassis->hp) + " PS",
                17),
        {.pos = {24, -16}, .size = {1040, 44}, .font = 28, .color = Gold, .bestFitFrom = 13});
    Btn(card, "X",
        {.anchor = {1, 1}, .pos = {-44, -38}, .size = {56, 52}, .font = 24, .color = CardHi},
        [this] { ui->Dismiss(); });
    Steps(card);
    if (step == 0) Builders(card, plan);
    if (step == 1) BodyAndSeats(card, plan);
    if (step == 2) Interior(card, plan);
    Summary(card, plan);
}

void BodyOrder::Steps(Box& card) {
    // TX
    constexpr const char* Names[] = {"Coachbuilder", "Body and seats", "Seats and interior"};
    // Any step can be reached directly, since Settle has filled in every choice by then. The
    // middles lie 248 apart for a width of 240, so the first tab covers 24 to 264 and the second
    // begins at 272.
    for (int i = 0; i < int(std::size(Names)); ++i)
        Option(card, Digits(i + 1) + ". " + TX::T(Names[i]),
            {144 + 248 * float(i), -102, 240, 40, 16}, i == step, [this, i] { step = i; });
}

// ---- First, who builds it ----

void BodyOrder::Builders(Box& card, const Plan& plan) {
    // Each card is 88 high and the next starts 96 lower: the first covers -128 to -216, the second
    // starts at -224.
    float top = -128;
    for (const CoachbuilderDef& builder : Rules::Builders()) {
        BuilderCard(card, plan, builder, top);
        top -= 96;
    }
}

void BodyOrder::BuilderCard(
    Box& card, const Plan& plan, const CoachbuilderDef& builder, float top) {
    // Compared by address, so BuilderOf has to return an element of the same list that Builders
    // walks.
    const bool chosen = &builder == plan.builder;
    // Asked for each builder and not only the chosen one, since an empty list greys the name,
    // gives the reason and locks the button.
    const std::vector<std::string> bodies = BodiesOf(builder, plan);
    Box& box = Card(card, {{0, 1}, {0, 1}, {24, top - 88}, {752, top}}, chosen ? CardHi : CardC);
    if (chosen) Stripe(box, Gold);
    Wide(box, TX::T(builder.name) + Aside(builder.city, 14), {20, 170, 6, 28},
        {.font = 19, .color = bodies.empty() ? Muted : White, .bestFitFrom = 11});

    std::string names;
    for (const std::string& body : bodies)
        names += (names.empty() ? "" : ", ") + BodyName(body);
    Wide(box,
        TX::T(builder.note) + "\n" + TermsOf(builder) + Dot +
            (bodies.empty() ? Ink("#E85A5A", TX::T("Does not build a body for this chassis"))
                            : TX::F("Bodies for this chassis: {0}", names)),
        {20, 170, 32, 54}, {.font = 13, .color = Muted, .bestFitFrom = 7});
    Btn(box, TX::T(chosen ? "SELECTED" : "SELECT"),
        {.name = "Builder_" + builder.id,
            .anchor = {1, 0.5f},
            .pos = {-84, 0},
            .size = {136, 48},
            .font = 15,
            .color = chosen ? Gold : CardHi},
        [this, id = builder.id] {
            ui->Click();
            interior.builder = id;
            // Without a model Settle takes the new builder's first body and drops the layout, even
            // if he makes the former body too.
            model.clear();
            Draw();
        })
        .interactable = !bodies.empty();
}

// ---- Then the body ----

void BodyOrder::BodyAndSeats(Box& card, const Plan& plan) {
    constexpr int BodiesInARow = 5, LayoutsInARow = 3;
    Label(card, TX::T("Body") + Beside(TX::F("built by {0}", TX::T(plan.builder->name))), -138);
    // Five in a row: body 6 is at column 1 of row 1, so its middle lies at 86 + 132 = 218 and -180
    // - 52 = -232.
    for (int i = 0; i < int(plan.bodies.size()); ++i) {
        const std::string& body = plan.bodies[i];
        Option(card, BodyName(body),
            {86 + 132 * float(i % BodiesInARow), -180 - 52 * float(i / BodiesInARow), 124, 44, 17},
            body == model, [this, body] {
                model = body;
                layoutId.clear();
            });
    }

    // A second row of bodies pushes everything below it down by the 52 that a row takes.
    float y = plan.bodies.size() > BodiesInARow ? -276 : -224;
    Label(card, TX::T("Seat layout"), y);
    y -= 46;
    for (int i = 0; i < int(plan.layouts.size()); ++i) {
        const LayoutDef& layout = *plan.layouts[i];
        Option(card, TX::T(layout.name),
            {144 + 248 * float(i % LayoutsInARow), y - 52 * float(i / LayoutsInARow), 240},
            &layout == plan.layout, [this, id = layout.id] {
                layoutId = id;
                seatIndex = 0;
            });
    }

    // The last layout's row counts, hence the minus one: 3 layouts give 2 / 3 = 0 further rows and
    // 62 in all, 4 give one more row and 114. The size is unsigned, so this needs at least one
    // layout, and Settle returns false without one.
    y -= 52 * float((plan.layouts.size() - 1) / LayoutsInARow) + 62;
    Label(card, TX::T("Number of seats and facilities"), y);
    y -= 46;
    const int options = int(plan.seatOptions.size());
    for (int i = 0; i < options; ++i)
        Option(card, TX::F("{0} seats", plan.seatOptions[i]), {86 + 132 * float(i), y, 124, 44, 16},
            i == seatIndex, [this, i] { seatIndex = i; });
    // The facilities follow the seat buttons in the same row. With 3 options x is 420, the toilet
    // covers 420 to 552 and the smoking room 560 to 740.
    const float x = 24 + 132 * float(options);
    // The same class limits as in Reckon, which would switch the facility off again at the next
    // drawing. A class that allows smoking allows the toilet too, so no gap is left between the
    // buttons.
    if (plan.layout->cls >= 1)
        Option(card, Ticked(toilet, TX::T("Toilet")), {x + 66, y, 132}, toilet,
            [this] { toilet = !toilet; });
    if (plan.layout->cls >= 2)
        Option(card, Ticked(smoking, TX::T("Smoking room")), {x + 230, y, 180}, smoking,
            [this] { smoking = !smoking; });
}

// ---- And what the passengers touch ----

void BodyOrder::Interior(Box& card, const Plan& plan) {
    Label(card, TX::T("Seat upholstery") + Beside(TX::T("price per seat")), -138);
    float x = 114;
    for (const OptionDef& each : Rules::Materials()) {
        Option(card, WithPrice(each), {x, -184, 180, 50, 14}, each.id == interior.material,
            [this, id = each.id] { interior.material = id; });
        x += 188;
    }

    constexpr int MotifsInARow = 6;
    Label(card, TX::T("Seat pattern"), -229);
    const auto& motifs = Rules::Motifs();
    // Six in a row: motif 7 is at column 1 of row 1, with its middle at 83 + 122 = 205 and -274 -
    // 57 = -331.
    for (int i = 0; i < int(motifs.size()); ++i) {
        const OptionDef& each = motifs[i];
        Option(card, WithPrice(each),
            {83 + 122 * float(i % MotifsInARow), -274 - 57 * float(i / MotifsInARow), 120, 56, 13},
            each.id == interior.motif, [this, id = each.id] { interior.motif = id; });
    }
    Colours(card);

    Label(card, TX::T("Extras"), -512);
    // Pointers to the fields let one loop show and switch all three. Their order must match the
    // first three entries of Extras, since name and price are taken by the same index.
    bool InteriorSpec::*const switches[] = {
        &InteriorSpec::usb, &InteriorSpec::avod, &InteriorSpec::curtain};
    for (int i = 0; i < int(std::size(switches)); ++i) {
        const OptionDef& each = Rules::Extras()[i];
        // An extra costs either by the seat or by the bus; the price per bus counts when there is
        // none per seat.
        const std::string price = each.pricePerSeat > 0 ? TX::F("+Rp {0} per seat",
                                                              CorvaSim::RpShort(each.pricePerSeat))
                                                        : "+" + ShortRp(each.pricePerBus);
        const bool on = interior.*switches[i];
        // The action keeps a copy of the field pointer, because the array is gone by the time of
        // the press.
        Option(card, Ticked(on, TX::T(each.name)) + "\n" + price,
            {142 + 244 * float(i), -556, 236, 50, 14}, on,
            [this, which = switches[i]] { interior.*which = !(interior.*which); });
    }
    Process(card, plan);
}

void BodyOrder::Colours(Box& card) {
    constexpr int InARow = 10;
    const auto& colours = Rules::Colors();
    Label(card, TX::T("Seat colour") + ":  " + TX::T(Rules::OptOf(colours, interior.color).name),
        -376);
    // Ten in a row: colour 12 is at column 2 of row 1, with its middle at 56 + 144 = 200 and -418
    // - 50 = -468.
    for (int i = 0; i < int(colours.size()); ++i) {
        const OptionDef& each = colours[i];
        Button& button = Option(card, "",
            {56 + 72 * float(i % InARow), -418 - 50 * float(i / InARow), 64},
            each.id == interior.color, [this, id = each.id] { interior.color = id; });
        // The button's own colour already tells whether it is chosen, so the seat colour needs a
        // box of its own on top.
        Box& swatch = Plain(
            *button.Component::Get<Box>(), {.name = "Colour", .color = each.color, .corner = 6});
        swatch.Fill(7);
    }
}

void BodyOrder::Process(Box& card, const Plan& plan) {
    constexpr int WorkDaysInAWeek = 5;
    Box& panel = UI::Card(card, {{0, 1}, {0, 1}, {24, -684}, {752, -586}});
    std::string stages;
    int number = 1;
    for (const Rules::Stage& stage : Rules::Stages) {
        stages += (number > 1 ? "   " : "") + Digits(number) + ". " + TX::T(stage.name);
        ++number;
    }
    // Weeks are rounded up by adding 4 before the division: 20 days give 24 / 5 = 4 weeks, 21 give
    // 25 / 5 = 5.
    T(panel,
        Ink(GoldInk, TX::T("Real process at the coachbuilder")) + "  " +
            TX::F("about {0} working days (about {1} weeks) plus the queue", plan.workDays,
                (plan.workDays + WorkDaysInAWeek - 1) / WorkDaysInAWeek) +
            "\n" + stages + "\n" +
            TX::F("In the game this takes {0} days, the same as the real process.", plan.readyDays),
        {{0, 0}, {1, 1}, {12, 6}, {-12, -6}}, {.font = 14, .bestFitFrom = 7});
}

// ---- What it comes to ----

void BodyOrder::Summary(Box& card, const Plan& plan) {
    Box& column = UI::Card(card, {{1, 0}, {1, 1}, {-400, 20}, {-20, -80}}, Panel);
    Wide(column, CorvaSim::OrderedName(model, plan.layout->cls), {16, 16, 10, 30},
        {.font = 22, .bestFitFrom = 12});

    // Keeps the builder but none of the other interior choices, so that the body's line has the
    // price with this builder and leaves upholstery and extras to their own line. Toilet and
    // smoking room are left out of it for the same reason.
    const InteriorSpec plainInterior{.builder = interior.builder};
    const Rupiah facilities = (smoking ? Rules::SmokingPrice : 0) +
                              (toilet ? Rules::ToiletPrice : 0);
    // The chassis is listed although it is paid: its price does not go into OrderPrice, and so not
    // into the amount to pay now. Comfort is held between 20% and 98% for show only, so a value of
    // 1.05 reads as 98% while the plan keeps it.
    const std::pair<std::string, std::string> lines[] = {
        {TX::T("Coachbuilder"), TX::T(plan.builder->name)},
        {TX::T("Chassis (paid)"), ShortRp(plan.unit->price)},
        {TX::F("Body + {0} seats", plan.seats), ShortRp(Rules::OrderPrice(model, plan.layout,
                                                    plan.seats, false, false, plainInterior))},
        {TX::T("Facilities"), ShortRp(facilities)},
        {TX::T("Seats and interior"), ShortRp(Rules::InteriorPrice(interior, plan.seats))},
        {TX::T("Passenger seats"), Digits(Rules::FinalSeats(plan.seats, toilet, smoking))},
        {TX::T("Comfort"),
            PercentText(int(std::nearbyint(std::clamp(plan.comfort, 0.2f, 0.98f) * 100)))},
        {TX::T("Fuel"),
            TX::F("{0} km/L", NumberText(Rules::FuelMul(model) * plan.chassis->kmPerL, "0.0"))},
        {TX::T("Ready in"), TX::F("{0} days", plan.readyDays)},
        {TX::T("Real build time"), TX::F("{0} working days", plan.workDays)},
        {TX::T("Deliver to"), sim->PoolCity(plan.pool)},
    };
    // Eleven lines, 27 apart, put the last one at 46 + 270 = 316 from the top. Another line moves
    // further towards the texts and buttons that Next places from the bottom.
    float down = 46;
    for (const auto& [label, value] : lines) {
        Wide(column, label, {16, 150, down, 24},
            {.font = 15, .color = Muted, .align = Align::Left, .bestFitFrom = 9});
        Wide(column, value, {190, 16, down, 24},
            {.font = 15, .align = Align::Right, .bestFitFrom = 9});
        down += 27;
    }
    Next(column, plan);
}

void BodyOrder::Next(Box& column, const Plan& plan) {
    const auto fromBottom = [](float up, float height, int font, Colour color) {
        return ButtonStyle{.anchor = {0.5f, 0},
            .pos = {0, up},
            .size = {340, height},
            .font = font,
            .color = color};
    };
    T(column, TX::F("Pay now Rp {0}", CorvaSim::RpShort(plan.price)),
        {{0, 0}, {1, 0}, {10, 120}, {-10, 148}},
        {.font = 22, .color = Gold, .align = Align::Centre, .bestFitFrom = 12});
    const std::vector<std::string> pools = sim->Pools();
    // With a single pool there is nothing to switch.
    if (pools.size() > 1) {
        ButtonStyle style = fromBottom(98, 36, 14, CardHi);
        style.textColor = Gold;
        Btn(column, TX::F("Pool {0}", sim->PoolCity(plan.pool)) + "  >", style,
            [this, pools, pool = plan.pool] {
                ui->Click();
                const auto at = std::ranges::find(pools, pool);
                // Goes to the next pool and from the last back to the first: at index 2 of 3, (2 +
                // 1) % 3 = 0. Draw then has Reckon ask the sim for the target pool again.
                sim->BuyPool = pools[size_t(at - pools.begin() + 1) % pools.size()];
                Draw();
            });
    }
    // Cash that matches the price exactly is enough.
    const bool room = sim->PoolHasRoomForOrder(plan.pool), paid = sim->S.cash >= plan.price;
    // NEXT goes no further than the last step, where ORDER takes its place. Only NEXT is given the
    // Enter key here, so that key alone is not set up to spend money.
    if (step < 2) {
        Btn(column, TX::T("NEXT") + "  >", fromBottom(50, 48, 20, Gold), [this] {
            ui->Click();
            ++step;
            Draw();
        }).onEnter = true;
    } else {
        Button& order = Btn(
            column, TX::T("ORDER"), fromBottom(50, 48, 20, Gold), [this] { PlaceOrder(); });
        order.interactable = room && paid;
        // A double click must not place two orders.
        order.once = true;
    }
    // Shown at every step, so the player learns of it before he has chosen everything. If both are
    // lacking, the full pool is named and not the cash.
    if (!room || !paid)
        T(column,
            room ? TX::T("Not enough cash. Consider a bank loan") : sim->PoolIsFull(plan.pool),
            {{0, 0}, {1, 0}, {10, 2}, {-10, 24}},
            {.font = 14, .color = Red, .align = Align::Centre, .bestFitFrom = 9});
}
