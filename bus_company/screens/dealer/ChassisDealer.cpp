/*
 * Draws the fleet screen's chassis tab and its two dialogs, one listing what is for sale and one
 * describing a single chassis. A purchase in either dialog ends in OrderBody, which opens the tab
 * and lays the BodyOrder dialog over it. The member forBody ties these steps together: OpenFor
 * sets it, BUY CHASSIS on the tab clears it, Catalogue filters by it and Buy hands it on to the
 * order. Stock units are passed along by uid and chassis definitions by reference.
 */
#include "bus_company/screens/dealer/ChassisDealer.h"

#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "bus_company/garage/showroom/ChassisTexts.h"
#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/look/Words.h"
#include "bus_company/screens/dealer/BodyOrder.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

using UI = Overlay;

// The colour of the buses that are mostly built on it.
int ClassOf(const ChassisDef& chassis) {
    // Three axles decide before premium does: a premium chassis with three axles gives 3, a
    // premium one with two gives 2, and the rest give 0.
    return chassis.axles == 3 ? 3 : chassis.premium ? 2 : 0;
}

void Heading(ScrollView& list, std::string text) {
    Box& box = AddRow(list, 34, {.name = "Heading"});
    UI::Wide(box, std::move(text), {6, 6, 2, 30}, {.font = 18, .color = UI::Gold});
}
void Remark(ScrollView& list, std::string text) {
    Box& box = AddRow(list, 40, {.name = "Remark"});
    UI::Wide(box, std::move(text), {6, 6, 4, 32}, {.font = 16, .color = UI::Muted});
}

std::string When(const KaroseriOrder& order, int today) {
    // Tested before the day is, because an order that waits for room is already finished and its
    // day says nothing more.
    if (order.waitNotified) return Ink("#FF6B6B", TX::T("Finished, waiting for room in the pool"));
    // An order with readyDay 64 shows "Ready in 4 days" on day 60. From day 64 on, left is 0 or
    // negative, and the text says today instead of showing such a number.
    const int left = order.readyDay - today;
    return left < 1 ? TX::T("Finishing today") : TX::F("Ready in {0} days", left);
}

void OrderRow(const CorvaSim& sim, ScrollView& list, const KaroseriOrder& order) {
    // Both lookups may give null. The row is still drawn then, without that name and, for a
    // missing layout, with class 0. The clamp keeps a class from the table within 0 to 5, so 7
    // would become 5.
    const LayoutDef* layout = CorvaKaroseri::LayoutOf(order.layout);
    const ChassisDef* chassis = CorvaKaroseri::ChassisOf(order.chassis);
    const int cls = layout ? std::clamp(layout->cls, 0, 5) : 0;
    Box& row = UI::Row(list, 90);
    UI::Bar(row, cls);
    // The seats shown come from FinalSeats, which also takes the toilet and the smoking choice
    // into account, so they need not equal order.seats.
    UI::Wide(row,
        CorvaSim::OrderedName(order.model, cls) +
            Aside((layout ? TX::T(layout->name) : "") + " · " +
                      TX::F("{0} seats",
                          CorvaKaroseri::FinalSeats(order.seats, order.toilet, order.smoking)),
                14),
        {22, 330, 8, 28}, {.font = 20, .bestFitFrom = 11});
    UI::Wide(row,
        (chassis ? TX::T(chassis->name) : "") + Dot + TX::F("Pool {0}", sim.PoolCity(order.pool)) +
            Dot + TX::F("Total Rp {0}", CorvaSim::RpShort(order.total)),
        {22, 330, 38, 22}, {.font = 14, .color = UI::Muted, .bestFitFrom = 9});

    // An order need not have an interior, and without one there is no builder to name.
    const CoachbuilderDef* builder = order.interior
                                         ? CorvaKaroseri::BuilderOf(order.interior->builder)
                                         : nullptr;
    // A finished order that waits for room has no building stage left to show. The empty text also
    // drops the dot after the builder's name below.
    const std::string stage = order.waitNotified
                                  ? ""
                                  : TX::T(CorvaKaroseri::StageOf(order, sim.S.Day()));
    UI::Wide(row,
        (builder ? TX::T(builder->name) : "") + (builder && !stage.empty() ? Dot : "") +
            Ink(GoldInk, stage),
        {22, 330, 60, 22}, {.font = 14, .color = UI::Muted, .bestFitFrom = 9});
    UI::T(row, When(order, sim.S.Day()),
        {.anchor = {1, 0.5f},
            .pos = {-20, 0},
            .size = {300, 60},
            .font = 18,
            .color = UI::Gold,
            .align = Align::Right,
            .bestFitFrom = 10});
}

}  // namespace

void ChassisDealer::OpenTab() {
    ui->Open("Fleet", "karoseri");
}

// The tab is opened before the order dialog, so that whichever way the player leaves the order,
// the stock list behind it already shows the chassis. An empty model means that no particular body
// was asked for.
void ChassisDealer::OrderBody(int stockUid, const std::string& model) {
    OpenTab();
    ui->Part<BodyOrder>().Open(stockUid, model);
}

// Takes the first chassis in stock that the body can be ordered on. Only if there is none does it
// go to the shop, narrowed to chassis that fit.
void ChassisDealer::OpenFor(const std::string& model) {
    for (const ChassisUnit& unit : sim->S.chassisStock) {
        if (CorvaKaroseri::Orderable(model, unit.id)) return OrderBody(unit.uid, model);
    }
    OpenTab();
    // Must be set before Catalogue, which reads it for both its title and its list.
    forBody = model;
    Catalogue();
}

// ---- The tab ----

void ChassisDealer::Fill(Box& body) {
    ScrollView& list = Scroll(body, 50);
    Box& intro = Row(list, 86);
    intro.Get<Image>()->SetColor(Panel);
    Wide(intro,
        TX::T("New bus: 1. buy a chassis  2. order body and seats at the coachbuilder  3. the bus "
              "is delivered to your pool"),
        {20, 260, 10, 66}, {.font = 17, .align = Align::Left, .bestFitFrom = 10});
    RowBtn(intro, "BUY CHASSIS", 126, {220, 56}, Gold, [this] {
        ui->Click();
        // OpenFor may have left a body here. Without this the general shop would still hide each
        // chassis that does not fit it.
        forBody.clear();
        Catalogue();
    });
    Stock(list);
    Orders(list);
    ui->Note(list, TX::T("Prices are game assumptions based on the Indonesian market (chassis "
                         "only, body and seats from the coachbuilder). No brand names."));
}

void ChassisDealer::Stock(ScrollView& list) {
    const auto& stock = sim->S.chassisStock;
    Heading(list, TX::F("Chassis in stock ({0})", stock.size()));
    if (stock.empty()) Remark(list, TX::T("No chassis yet. Press BUY CHASSIS."));
    for (const ChassisUnit& unit : stock) {
        // StockRow needs a real definition, so a unit whose id is not found gets no row.
        if (const ChassisDef* chassis = CorvaKaroseri::ChassisOf(unit.id))
            StockRow(list, unit, *chassis);
    }
}

void ChassisDealer::StockRow(ScrollView& list, const ChassisUnit& unit, const ChassisDef& chassis) {
    // The share is taken of the price kept with the unit, not of the chassis table's price: a unit
    // at 500,000,000 is offered at 450,000,000. SellChassis gets only the uid, so the sum it pays
    // has to follow the same share for this label to be true.
    constexpr double SaleShare = 0.9;
    Box& row = Row(list, 96);
    Bar(row, ClassOf(chassis));
    Wide(row, TX::T(chassis.name), {22, 600, 8, 28}, {.font = 20, .bestFitFrom = 11});
    Wide(row,
        ChassisSummary(chassis) + "\n" + TX::F("Fits bodies: {0}", BodiesFor(unit.id, *sim->D)),
        {22, 600, 38, 52}, {.font = 14, .color = Muted, .bestFitFrom = 8});
    // The uid is captured by value. The unit is an element of chassisStock, which buying and
    // selling change, so a reference to it could outlive the element.
    RowBtn(row, "ORDER BODY", 108, {190, 52}, Gold, [this, uid = unit.uid] {
        ui->Click();
        OrderBody(uid);
    });
    // Marked once, as are both BUY buttons: these are the presses that move money.
    Btn(row, TX::F("Sell Rp {0}", CorvaSim::RpShort(CorvaSim::Money(unit.price * SaleShare))),
        {.name = "SellChassis",
            .anchor = {1, 0.5f},
            .pos = {-312, 0},
            .size = {200, 52},
            .font = 14,
            .color = CardHi},
        ui->Do([this, uid = unit.uid] { sim->SellChassis(uid); }))
        .once = true;
    Looks(row, 496, chassis, unit.uid);
}

// Puts two buttons one above the other. They are 42 high and 46 apart, which leaves a gap of 4.
// The actions hold the chassis by reference, so the definition must outlive the row; stockUid is
// only passed through to Details.
void ChassisDealer::Looks(Box& row, float fromRight, const ChassisDef& chassis, int stockUid) {
    const auto button = [&](const char* label, float up, std::function<void()> action) {
        Btn(row, TX::T(label),
            {.name = std::string("Btn_") + label,
                .anchor = {1, 0.5f},
                .pos = {-fromRight, up},
                .size = {150, 42},
                .font = 14,
                .color = CardHi},
            std::move(action));
    };
    // TX
    button("VIEW 3D", 23, [this, &chassis] { View(chassis); });
    // TX
    button("TECH DATA", -23, [this, &chassis, stockUid] {
        ui->Click();
        Details(chassis, stockUid);
    });
}

// Reached from rows of the tab as well as from both dialogs, so it closes the modal and the panel
// behind it before the garage opens.
void ChassisDealer::View(const ChassisDef& chassis) {
    ui->Click();
    ui->CloseModal();
    ui->Close();
    CorvaGarasi::Open(CorvaGarasi::Face::Chassis, chassis.id);
}

void ChassisDealer::Orders(ScrollView& list) {
    const auto& orders = sim->S.karoseri;
    Heading(list, TX::F("At the coachbuilder ({0})", orders.size()));
    if (orders.empty()) Remark(list, TX::T("No bus is being built."));
    for (const KaroseriOrder& order : orders)
        OrderRow(*sim, list, order);
}

// ---- What is for sale ----

void ChassisDealer::Catalogue() {
    Box& card = ui->Modal(1100, 640);
    const std::string fitting = forBody.empty()
                                    ? ""
                                    : Aside(TX::F("Chassis that fit {0}", BodyName(forBody)), 17);
    Wide(card, TX::T("Buy chassis") + fitting, {24, 400, 20, 40},
        {.font = 28, .color = Gold, .bestFitFrom = 14});
    Wide(card, CorvaSim::SignFirst(TX::F("Cash Rp {0}", CorvaSim::RpShort(sim->S.cash))),
        {700, 90, 26, 28}, {.font = 17, .align = Align::Right});
    Btn(card, "X",
        {.anchor = {1, 1}, .pos = {-44, -40}, .size = {56, 52}, .font = 24, .color = CardHi},
        [this] { ui->Dismiss(); });
    ScrollView& list = Scroll(Area(card, "Chassis", {{0, 0}, {1, 1}, {20, 20}, {-20, -80}}));
    for (const ChassisDef& chassis : CorvaKaroseri::Chassis()) {
        // With no body asked for, the whole table is listed; otherwise only what that body can be
        // ordered on.
        if (forBody.empty() || CorvaKaroseri::Orderable(forBody, chassis.id))
            SaleRow(list, chassis);
    }
}

void ChassisDealer::SaleRow(ScrollView& list, const ChassisDef& chassis) {
    Box& row = Row(list, 112);
    Bar(row, ClassOf(chassis));
    // Units are separate even when they are of the same kind, so two of one chassis count as 2.
    const auto inStock = std::ranges::count(sim->S.chassisStock, chassis.id, &ChassisUnit::id);
    Wide(row,
        TX::T(chassis.name) +
            (inStock > 0 ? Aside(TX::F("in stock: {0}", inStock), 14, GoodInk) : ""),
        {22, 470, 8, 28}, {.font = 21, .bestFitFrom = 11});
    Wide(row,
        ChassisSummary(chassis) + "\n" + TX::T(chassis.note) + "\n" +
            TX::F("Fits bodies: {0}", BodiesFor(chassis.id, *sim->D)),
        {22, 470, 38, 70}, {.font = 13, .color = Muted, .bestFitFrom = 8});
    // The colour follows the same comparison as the BUY button below: cash equal to the price is
    // enough.
    T(row, ShortRp(chassis.price),
        {.anchor = {1, 0.5f},
            .pivot = float2(1, 0.5f),
            .pos = {-320, 0},
            .size = {140, 40},
            .font = 22,
            .color = sim->S.cash >= chassis.price ? Gold : Red,
            .align = Align::Right,
            .bestFitFrom = 12});
    // No unit exists yet, and -1 makes Details offer BUY in place of ORDER BODY.
    Looks(row, 234, chassis, -1);
    // If the purchase is refused, the catalogue is built afresh, with the present cash.
    Button& buy = RowBtn(row, "BUY", 82, {130, 52}, Gold,
        [this, &chassis] { Buy(chassis, [this] { Catalogue(); }); });
    buy.interactable = sim->S.cash >= chassis.price;
    buy.once = true;
}

// Buys one unit and goes straight on to its body. The caller says through otherwise which dialog
// to show again when BuyChassis refuses.
void ChassisDealer::Buy(const ChassisDef& chassis, const std::function<void()>& otherwise) {
    ui->Click();
    if (!sim->BuyChassis(chassis.id)) return otherwise();
    // The unit just bought is expected at the end of the stock, so its uid has to be read before
    // anything else is added. An empty forBody leaves the choice of body open.
    OrderBody(sim->S.chassisStock.back().uid, forBody);
}

// One dialog for two cases, told apart by stockUid: from 0 up it is a unit in stock and can get a
// body, below 0 it is for sale and can be bought.
void ChassisDealer::Details(const ChassisDef& chassis, int stockUid) {
    // Left is where the two cards meet, as a share of the width. Bottom keeps the lowest 92 units
    // free for the buttons, which are placed at height 46.
    constexpr float Left = 0.54f, Top = -80, Bottom = 92;
    Box& card = ui->Modal(1100, 640);
    Wide(card, TX::T(chassis.name), {24, 330, 22, 36},
        {.font = 26, .color = Gold, .bestFitFrom = 14});
    // Cash matters only while the chassis is for sale; one already owned shows its price in white
    // however poor the company is.
    const bool tooDear = stockUid < 0 && sim->S.cash < chassis.price;
    Wide(card, ShortRp(chassis.price), {770, 90, 24, 32},
        {.font = 24, .color = tooDear ? Red : White, .align = Align::Right});
    Btn(card, "X",
        {.anchor = {1, 1}, .pos = {-44, -40}, .size = {56, 52}, .font = 24, .color = CardHi},
        [this] { ui->Dismiss(); });

    Box& figures = Card(card, {{0, 0}, {Left, 1}, {20, Bottom}, {-6, Top}});
    Wide(figures, TX::T("Technical data"), {14, 14, 8, 22}, {.font = 15, .color = Gold});
    std::string lines;
    for (const auto& [label, value, drives] : ChassisTechnology(chassis)) {
        // Has to be read before the text grows. It decides both the line break in front and the
        // words about the engine behind, which only the first figure gets.
        const bool first = lines.empty();
        lines += (first ? "" : "\n") + Ink(QuietInk, label) + "   " + value +
                 (first ? ", " + TX::T("rear engine") : "");
    }
    T(figures, lines, {{0, 0}, {1, 1}, {14, 6}, {-10, -32}}, {.font = 15, .bestFitFrom = 8});

    const auto part = [](const char* ink, std::string title, const std::string& words) {
        return Ink(ink, std::move(title)) + "\n" + words + "\n\n";
    };
    std::string advice = part(GoldInk, TX::T("Best for"), TX::T(chassis.bestFor)) +
                         part(GoodInk, TX::T("Strengths"), TX::T(chassis.pros)) +
                         part("#E85A5A", TX::T("Weaknesses"), TX::T(chassis.cons)) +
                         Ink(GoldInk, TX::T("Bodies")) + "\n" +
                         TX::F("Fits bodies: {0}", BodiesFor(chassis.id, *sim->D));
    // Compared with the untranslated word from the data, so a different spelling there would
    // silently drop this line.
    if (chassis.suspension == "Leaf spring")
        advice += "\n" +
                  TX::T("Layouts: no VIP, Super Executive or Sleeper (needs air suspension)");
    Box& words = Card(card, {{Left, 0}, {1, 1}, {6, Bottom}, {-20, Top}});
    T(words, advice, {{0, 0}, {1, 1}, {14, 8}, {-12, -10}}, {.font = 16, .bestFitFrom = 9});

    Btn(card, TX::T("VIEW 3D"),
        {.name = "Btn_VIEW 3D",
            .anchor = {0, 0},
            .pos = {120, 46},
            .size = {200, 56},
            .font = 17,
            .color = CardHi},
        [this, &chassis] { View(chassis); });
    // The return type is spelled out because a lambda would otherwise return a copy, and the
    // changes made to buy below would not reach the button on the card.
    const auto button = [&](std::string label, float fromRight, float width, Colour color,
                            std::function<void()> action) -> Button& {
        return Btn(card, std::move(label),
            {.anchor = {1, 0},
                .pos = {-fromRight, 46},
                .size = {width, 56},
                .font = 17,
                .color = color},
            std::move(action));
    };
    if (stockUid >= 0) {
        button(TX::T("ORDER BODY"), 150, 260, Gold, [this, stockUid] {
            ui->Click();
            OrderBody(stockUid);
        });
        // A unit in stock needs neither BUY nor BACK.
        return;
    }
    // A refused purchase comes back to this same dialog, still as a chassis for sale.
    Button& buy = button(TX::F("BUY Rp {0}", CorvaSim::RpShort(chassis.price)), 150, 260, Gold,
        [this, &chassis] { Buy(chassis, [this, &chassis] { Details(chassis, -1); }); });
    buy.interactable = sim->S.cash >= chassis.price;
    buy.once = true;
    // forBody is left as it was, so the list returns with the same filter.
    button(TX::T("BACK"), 392, 200, CardHi, [this] {
        ui->Click();
        Catalogue();
    });
}
