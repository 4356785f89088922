/*
 * Draws the panels for the current step and turns presses into changes of the shared plan. Fill
 * selects the lists; they describe their buttons as Choice records, and Choices lays these out in
 * rows and wires up the click. Nothing is remembered here between two drawings: what is chosen,
 * offered or priced is read from the plan again. An action therefore only has to change the plan
 * and, where the model is affected, the preview.
 */
#include "app/sound/SoundManager.h"
#include "bus_company/garage/showroom/BuildABus.h"
#include "bus_company/garage/showroom/ChassisSale.h"
#include "bus_company/garage/showroom/ChassisTexts.h"
#include "bus_company/garage/showroom/FactTable.h"
#include "bus_company/look/Words.h"
#include "engine/base/Percent.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

// What there is to choose on the left, and what it comes to on the right. It is drawn anew after
// every choice.

using Rules = CorvaKaroseri;

void BuildABus::Fill(Box& room) {
    constexpr float Bottom = 82, Top = -62, LeftWidth = 424, RightWidth = 356;
    StepBar(room);
    // The chassis step fills the room with its own tables instead of the two cards. The step bar
    // is drawn before this return, so it is there in all four steps.
    if (step == Chassis) return ChassisSale::Tables(room, plan->Chassis(), *sim);

    Box& choices = Card(
        room, {{0, 0}, {0, 1}, {0, Bottom}, {LeftWidth, Top}}, Navy.WithAlpha(0.88f));
    ScrollView& list = Scroll(Area(choices, "Choices", {{0, 0}, {1, 1}, {8, 8}, {-8, -8}}));
    if (step == Seats) {
        SeatChoices(list);
        InteriorChoices(list);
    }
    if (step == Body) BodyChoices(list);
    if (step == Payment) Process(list);
    Summary(Card(room, {{1, 0}, {1, 1}, {-RightWidth, Bottom}, {0, Top}}, Navy.WithAlpha(0.88f)));
}

// Between the panels: above them the company's messages would cover it.
void BuildABus::StepBar(Box& room) {
    // TX
    constexpr const char* Names[] = {"Chassis", "Seats", "Body", "Pay"};
    constexpr float Width = 440, Each = Width / 4;
    constexpr Colour Done{0.55f, 0.95f, 0.65f};
    Box& bar = room.Add({.name = "BuildSteps",
        .anchor = {0.5f, 1},
        .pivot = float2(0.5f, 1),
        .pos = {step == Chassis ? 0 : 34.0f, -62},
        .size = {Width, 40},
        .color = Navy.WithAlpha(0.97f),  // the company's sign hangs behind it
        .corner = Corner});
    // Each name gets a quarter of the bar, 110 wide, less 4 at either end: the third one runs from
    // 224 to 326. Steps already passed have a lower index than step and turn green.
    for (int i = 0; i < int(std::size(Names)); ++i)
        T(bar, Digits(i + 1) + ". " + Upper(TX::T(Names[i]), Culture::Game),
            {{0, 0}, {0, 1}, {Each * float(i) + 4, 0}, {Each * float(i + 1) - 4, 0}},
            {.font = 15,
                .color = i == step  ? Gold
                         : i < step ? Done
                                    : Muted,
                .align = Align::Centre,
                .bold = true,
                .bestFitFrom = 9});
    // There is nothing before the chassis, and GoTo(-1) would read outside its table of views.
    if (step == Chassis) return;
    Btn(room, "<  " + TX::T("BACK"),
        {.name = "StepBack",
            .anchor = {0, 0},
            .pos = {110, 32},
            .size = {220, 64},
            .font = 20,
            .color = CardHi},
        [this] {
            SoundManager::playClick();
            GoTo(step - 1);
            Redraw();
        })
        .onEscape = true;
}

// ---- What the lists are made of ----

void BuildABus::Heading(ScrollView& list, std::string text) {
    Words(list, std::move(text), {.font = 18, .color = Gold, .bold = true});
}

// The row is added with height 0, because its height is known only after the text has been given
// its style and measured.
void BuildABus::Words(ScrollView& list, std::string text, const TextStyle& style) {
    Box& row = AddRow(list, 0, {.name = "Words"});
    const Text& words = T(row, std::move(text), Span{{0, 0}, {1, 1}, {6, 0}, {-6, 0}}, style);
    LayoutElement& element = *row.Owner().Get<LayoutElement>();
    // The text is measured at 16 less than the viewport's width. Measuring wider than the text
    // really gets would count too few wrapped lines and make the row too low.
    element.least = element.preferred = float2(
        -1, words.HeightFor(list.viewport->Width() - 16) + 4);
}

void BuildABus::Choices(
    ScrollView& list, int inARow, float height, const std::vector<Choice>& choices) {
    constexpr float Gap = 3;
    Box* row = nullptr;
    for (int i = 0; i < int(choices.size()); ++i) {
        const Choice& choice = choices[i];
        // A new row begins at each multiple of inARow. With three in a row, the fifth choice (i =
        // 4) stands in the second row from 1/3 to 2/3 of the width. A last row that isn't full
        // keeps the same button width.
        if (i % inARow == 0) row = &AddRow(list, height, {.name = "Choices"});
        const float from = float(i % inARow) / float(inARow);
        Box& place = Area(
            *row, "Place", {{from, 0}, {from + 1 / float(inARow), 1}, {Gap, 0}, {-Gap, 0}});
        // The action is copied into the handler, since the list of choices is gone by the time of
        // a press. Redraw comes after the action, so that the new panel shows the changed plan.
        Button& button = Btn(place, choice.label,
            {.name = choice.name, .font = 15, .color = choice.chosen ? Gold : CardHi},
            [this, choose = choice.choose] {
                SoundManager::playClick();
                choose();
                Redraw();
            });
        Box& face = *button.Component::Get<Box>();
        face.Fill();
        // The patch is inset by 6, so the button's own colour stays visible as a frame and gold
        // still marks the chosen one.
        if (choice.swatch)
            Plain(face, {.name = "Colour", .color = *choice.swatch, .corner = 6}).Fill(6);
    }
}

// ---- Seats ----

void BuildABus::SeatChoices(ScrollView& list) {
    // This is the layout the plan settles on, not the stored id. After a restart the first fitting
    // layout is therefore marked as chosen.
    const LayoutDef* layout = plan->Layout();
    std::vector<Choice> choices;
    // Comparing pointers is enough, as Layout picks its result from the same Layouts list. The
    // handler keeps the id, which is what the plan stores.
    for (const LayoutDef* each : plan->Layouts())
        choices.push_back(
            {"Layout_" + each->id, TX::T(each->name), each == layout, [this, id = each->id] {
                 plan->ChooseLayout(id);
                 ShowSeats();
             }});
    Heading(list, TX::T("Seat layout"));
    Choices(list, 3, 44, choices);

    choices.clear();
    const std::vector<int> options = plan->SeatOptions();
    // The plan stores the position in this list, not the number of seats, so the handler passes on
    // the index.
    for (int i = 0; i < int(options.size()); ++i)
        choices.push_back({"Seats_" + Digits(i), TX::F("{0} seats", options[i]),
            i == plan->SeatOption(), [this, i] {
                plan->ChooseSeats(i);
                ShowSeats();
            }});
    Heading(list, TX::T("Number of seats and facilities"));
    Choices(list, 3, 44, choices);

    choices.clear();
    // The pointer to member lets one helper label, tick and toggle either facility. A class 1
    // layout offers the toilet only, class 2 and above the smoking room as well.
    // BuildPlan::DropFacilities uses the same limits, so change them together; otherwise a
    // facility could be offered and dropped again at once.
    const auto facility = [&](const char* name, bool BuildPlan::*which) {
        choices.push_back(
            {name, Ticked((*plan).*which, TX::T(name)), (*plan).*which, [this, which] {
                 (*plan).*which = !((*plan).*which);
                 ShowSeats();
             }});
    };
    // TX
    if (layout && layout->cls >= 1) facility("Toilet", &BuildPlan::toilet);
    // TX
    if (layout && layout->cls >= 2) facility("Smoking room", &BuildPlan::smoking);
    // For a class 0 layout the list is empty and no row is added.
    Choices(list, 2, 44, choices);
}

void BuildABus::InteriorChoices(ScrollView& list) {
    // One helper serves upholstery, pattern and colour, and the pointer to member says which field
    // of the interior a press sets. The same pointer decides the look: only patterns show their
    // surcharge per seat, and only colours get a swatch instead of a label.
    const auto options = [&](const std::vector<OptionDef>& table,
                             std::string InteriorSpec::*chosen) {
        std::vector<Choice> choices;
        for (const OptionDef& each : table) {
            const bool colour = chosen == &InteriorSpec::color;
            const std::string price = each.pricePerSeat > 0 && chosen == &InteriorSpec::motif
                                          ? "\n" + Sized(12, "+" + ShortRp(each.pricePerSeat))
                                          : "";
            choices.push_back({"Interior_" + each.id, colour ? "" : TX::T(each.name) + price,
                plan->interior.*chosen == each.id, [this, chosen, id = each.id] {
                    plan->interior.*chosen = id;
                    // The layout and the facilities are untouched by these choices, so ShowSeats
                    // isn't needed.
                    preview.Recolour(*plan);
                }});
            if (colour) choices.back().swatch = each.color;
        }
        return choices;
    };
    Heading(list, TX::T("Seat upholstery"));
    Choices(list, 2, 44, options(Rules::Materials(), &InteriorSpec::material));
    Heading(list, TX::T("Seat pattern"));
    Choices(list, 3, 58, options(Rules::Motifs(), &InteriorSpec::motif));
    // The colour buttons carry no text, so the heading names the chosen colour.
    Heading(
        list, TX::T("Seat colour") + "  " +
                  Ink("#FFFFFF", TX::T(Rules::OptOf(Rules::Colors(), plan->interior.color).name)));
    Choices(list, 5, 40, options(Rules::Colors(), &InteriorSpec::color));

    // Paired with Rules::Extras() by position: the first switch takes the name and id of the first
    // extra. A change of order in one list needs the same change in the other, or a button would
    // toggle the wrong facility.
    constexpr bool InteriorSpec::*Switches[] = {
        &InteriorSpec::usb, &InteriorSpec::avod, &InteriorSpec::curtain};
    std::vector<Choice> choices;
    for (int i = 0; i < int(std::size(Switches)); ++i) {
        const OptionDef& extra = Rules::Extras()[i];
        const bool on = plan->interior.*Switches[i];
        choices.push_back({"Interior_" + extra.id, Ticked(on, TX::T(extra.name)), on,
            [this, which = Switches[i]] { plan->interior.*which = !(plan->interior.*which); }});
    }
    Heading(list, TX::T("Facilities"));
    Choices(list, 1, 42, choices);
}

// ---- Body ----

void BuildABus::BodyChoices(ScrollView& list) {
    std::vector<Choice> choices;
    for (const std::string& model : plan->Bodies()) {
        const int number = Rules::BodyNumber(model);
        // The body with this number is labelled 13.5 m even when IsLong says no.
        constexpr int HighDecker = 8;
        // TX
        const std::string size = TX::T(Rules::IsDD(model) ? "Double decker 13.5 m"
                                       : Rules::IsLong(model) || number == HighDecker
                                           ? "Single deck 13.5 m"
                                           : "Single deck 12 m");
        std::string label = BodyName(model) + "  " + size;
        if (const CoachbuilderDef* maker = Rules::MakerOf(model)) {
            label += "\n" + Sized(14, TX::T(maker->name) + Dot + maker->city) + "\n" +
                     Sized(13, TermsOf(*maker));
        }
        // Pressing the body already chosen skips TakeBody, so the model isn't put up a second
        // time.
        choices.push_back({"Body_" + model, label, model == plan->Body(), [this, model] {
                               if (model != plan->Body()) TakeBody(model);
                           }});
    }
    Heading(list, TX::T("Choose body"));
    if (choices.empty())
        return Words(list, TX::T("Does not build a body for this chassis"), {.color = Red});
    Choices(list, 1, 92, choices);
    if (const CoachbuilderDef* maker = plan->Builder())
        Words(list, TX::T(maker->note), {.font = 15, .color = Muted});
}

// ---- Payment ----

void BuildABus::Process(ScrollView& list) {
    constexpr int WorkDaysInAWeek = 5;
    const int work = Rules::RealWorkDays(plan->Body(), plan->Layout(), plan->interior);
    Heading(list, TX::T("Real process at the coachbuilder"));
    // Weeks are rounded up: 11 working days give (11 + 4) / 5 = 3 weeks.
    Words(list,
        TX::F("about {0} working days (about {1} weeks) plus the queue", work,
            (work + WorkDaysInAWeek - 1) / WorkDaysInAWeek),
        {.font = 16});
    const CoachbuilderDef* builder = plan->Builder();
    std::string stages;
    // The queue is numbered 0, so the real stages start at 1 with or without it. It brings its own
    // line break, because the loop below puts one only before the second stage and those after it.
    if (builder && builder->queueDays > 0) {
        stages = "0. " + TX::T("In the coachbuilder queue") + "  (" +
                 TX::F("{0} days", builder->queueDays) + ")\n";
    }
    int number = 1;
    for (const Rules::Stage& stage : Rules::Stages) {
        stages += (number > 1 ? "\n" : "") + Digits(number) + ". " + TX::T(stage.name);
        ++number;
    }
    Words(list, stages, {.font = 16, .color = Muted});
    Words(list,
        TX::F("Ready in {0} game days. The bus goes to Pool {1}.", plan->BuildDays(),
            sim->PoolCity(plan->Pool())),
        {.font = 17, .color = Green, .bold = true});
    // The button names the current pool and a press moves on to the next one, which needs at least
    // two pools.
    if (sim->Pools().size() > 1)
        Choices(list, 1, 48,
            {{"NextPool", TX::F("Pool {0}", sim->PoolCity(plan->Pool())) + "  >", false,
                [this] { plan->NextPool(); }}});
}

// ---- What it comes to ----

void BuildABus::Summary(Box& card) {
    constexpr Rupiah Step = 100'000;
    const LayoutDef* layout = plan->Layout();
    const std::string model = plan->LikelyBody();
    const CoachbuilderDef* builder = plan->Builder();
    // From the body step on a body has been chosen, so the coachbuilder, the name of the bus and
    // the building time can be shown. Before that the card is headed by the layout, and prices
    // rest on LikelyBody.
    const bool sure = step >= Body;
    const int seats = plan->Seats();

    // A coachbuilder asks for body and seats together. The rows add up to what is paid.
    const double mul = builder ? builder->priceMul : 1;
    // Applies the coachbuilder's factor and rounds to whole steps of 100,000. With a factor of
    // 1.1, 123,456,789 becomes 135,802,468 and is shown as 135,800,000.
    const auto rounded = [mul](Rupiah price) {
        return HalfEven(mul * double(price) / double(Step)) * Step;
    };
    const Rupiah bodyPrice = Rules::BodyPriceOf(model), body = rounded(bodyPrice);
    // The seats get what is left of the rounded sum, not a rounding of their own. With a factor of
    // 1, a body of 1,040,000 and seats of 1,040,000 make 2,080,000, rounded to 2,100,000. The body
    // row says 1,000,000 and the seat row 1,100,000; rounded separately, they would come to
    // 100,000 less.
    const Rupiah allSeats = rounded(bodyPrice + seats * layout->seatPrice) - body;
    const std::string about = plan->Body().empty() ? "~" : "";  // nobody knows yet who builds it

    FactTable::Facts facts;
    if (sure) facts.emplace_back(TX::T("Coachbuilder"), builder ? TX::T(builder->name) : "-");
    facts.emplace_back(TX::T("Chassis"), ShortRp(plan->Chassis().price));
    facts.emplace_back(TX::T("Empty body"), about + ShortRp(body));
    facts.emplace_back(TX::T("Air conditioning"), ShortRp(Rules::AcPriceOf(model)));
    // The price of one seat is worked back from the rounded sum, so it includes the coachbuilder's
    // factor. max keeps zero seats from dividing by zero.
    facts.emplace_back(
        TX::F("{0} seats x Rp {1}", seats, CorvaSim::RpShort(allSeats / std::max(seats, 1))),
        about + ShortRp(allSeats));
    if (plan->toilet) facts.emplace_back(TX::T("Toilet"), ShortRp(Rules::ToiletPrice));
    if (plan->smoking) facts.emplace_back(TX::T("Smoking room"), ShortRp(Rules::SmokingPrice));
    facts.emplace_back(
        TX::T("Seats and interior"), ShortRp(Rules::InteriorPrice(plan->interior, seats)));
    // The price row counts the seats ordered; this one shows what FinalSeats makes of them with
    // the toilet and smoking room.
    facts.emplace_back(TX::T("Passenger seats"), Digits(plan->PassengerSeats()));
    // BuildPlan::Comfort keeps its result between 0.2 and 0.98, so this reads 20 to 98 percent.
    facts.emplace_back(TX::T("Comfort"), PercentText(int(std::nearbyint(plan->Comfort() * 100))));
    facts.emplace_back(TX::T("Fuel"),
        TX::F("{0} km/L", NumberText(Rules::FuelMul(model) * plan->Chassis().kmPerL, "0.0")));
    if (sure) facts.emplace_back(TX::T("Ready in"), TX::F("{0} days", plan->BuildDays()));

    Wide(card, sure ? CorvaSim::OrderedName(model, layout->cls) : TX::T(layout->name),
        {16, 16, 10, 28}, {.font = 21, .bold = true, .bestFitFrom = 12});
    Wide(card, TX::F("Total Rp {0}", CorvaSim::RpShort(plan->Total())), {16, 16, 40, 32},
        {.font = 24, .color = Gold, .bold = true, .bestFitFrom = 13});
    // Warnings start below the total, which ends at 72, and each pushes the list down by 24. With
    // both of them the list begins at 76 + 48 + 4 = 128.
    float top = 76;
    const auto warn = [&](std::string text) {
        Wide(card, std::move(text), {16, 16, top, 22},
            {.font = 15, .color = Red, .bestFitFrom = 10});
        top += 24;
    };
    // Pay refuses for these two reasons as well. Here both can show at once, while Pay stops at
    // the first it meets.
    if (sim->S.cash < plan->Total()) warn(TX::T("Not enough cash. Consider a bank loan"));
    if (!sim->PoolHasRoomForOrder(plan->Pool())) warn(sim->PoolIsFull(plan->Pool()));
    ScrollView& list = Scroll(Area(card, "Summary", {{0, 0}, {1, 1}, {8, 8}, {-8, 0}}), top + 4);
    FactTable::Add(list, facts);
    Words(list, TX::T("Prices follow the Indonesian market 2023-2025 (chassis off the road)"),
        {.font = 13, .color = Muted});
}
