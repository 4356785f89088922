/*
 * Builds the panel where a drive is picked, and keeps its list in step with clicks and keys. Jobs
 * lays out the list, its two tabs and the waybill; freeDrive and the kind of routes decide what
 * fills the list. A click on a tab or a job changes freeDrive or the offer held by the
 * RouteManager and then asks for a Refresh, so rows and waybill are drawn anew from that one
 * choice. Jobs needs the frame that BottomBar makes first. StepJob moves the same choice from the
 * keyboard, and jobsScrolled carries the scroll place from one build to the next.
 */
#include "app/sound/SoundManager.h"
#include "driving/menu/MenuScreen.h"
#include "driving/menu/PlayModes.h"
#include "driving/offers/CargoKinds.h"
#include "engine/base/Number.h"
#include "engine/base/TX.h"
#include "engine/scenes/Scenes.h"

// The job board, and what a chosen job says on its waybill.

namespace {

// JobList works out where a row lies from RowHeight + Gap, 72 a row, so the rows and the list's
// spacing must go on using these same two.
constexpr float ListWidth = 500, Tabs = 54, RowHeight = 66, Gap = 6, WaybillHeight = 138;
constexpr Colour Chosen = Hex(0xFEBB03), OnChosen = Hex(0x141414);
const std::string Between = "  •  ";

// Urgent hides the fragile tag, while OVERLOAD is added to either. The pay is written in the ink
// that JobRow picks to suit the row's colour.
std::string RowText(const JobOffer& job, const RouteManager& routes, const std::string& payInk) {
    std::string text = job.urgent    ? "[" + TX::T("URGENT") + "] "
                       : job.fragile ? "[" + TX::T("Fragile") + "] "
                                     : "";
    if (job.overload) text += "[" + TX::T("OVERLOAD") + "] ";
    return text + TX::T(CargoKinds[job.cargo].name) + "  <color=" + payInk + ">" +
           NumberText(job.reward, "N0") + "</color>\n" + routes.NameOf(job.a) + " → " +
           routes.NameOf(job.b);
}

std::string RouteText(const JobOffer& job) {
    std::string text = TX::T("Cargo") + ": " + TX::T(CargoKinds[job.cargo].name);
    if (job.fragile) text += " (" + TX::T("Fragile") + ")";
    // Parts of a second are dropped: 125.7 becomes 125, shown as 02:05.
    const int seconds = int(job.limit);
    text += Between + JobBoard::FormatKm(job.dist) + Between + TX::T("Time limit") + " " +
            NumberText(seconds / 60, "00") + ":" + NumberText(seconds % 60, "00");
    if (job.urgent) text += Between + TX::T("URGENT");
    if (job.overload) text += Between + TX::T("OVERLOAD");
    return text;
}

}  // namespace

void MenuScreen::Jobs() {
    constexpr float Apart = 14;
    BackButton([this] { menu->OnShow().byRail ? menu->TombolStations() : menu->TombolGarage(); });
    VehiclePlate(false);
    const float listHigh = room->Height() * 0.5f;
    Box& list = Area(*room, "ListStart",
        tall ? Span{{0, 0}, {1, 0}, {0, 0}, {0, listHigh}}
             : Span{{0, 0}, {0, 1}, {0, 0}, {ListWidth, 0}},
        Bar);
    // In a wide window the waybill starts right of the list, at 500 + 14 = 514; in a tall one it
    // lies above the list, which has the lower half. Just driving from a city job board has no
    // bill, so paper is 0 and LeaveFree below gives that height back to the view.
    const float left = tall ? 0 : ListWidth + Apart, bottom = tall ? listHigh + Apart : 0,
                paper = freeDrive && routes->cityDelivery ? 0 : WaybillHeight;
    if (paper > 0)
        Waybill(Area(*room, "SelectRoute", {{0, 0}, {1, 0}, {left, bottom}, {0, bottom + paper}},
                    Paper),
            routes->cityDelivery ? JobBill() : RouteBill());

    // Each tab takes half of the list's width. The click only sets freeDrive; the Gold tab and the
    // other rows come with the next build.
    const auto tab = [&](const char* name, std::string label, bool drive) {
        const float from = drive ? 0.5f : 0;
        Btn(list, std::move(label),
            {{from, 1}, {from + 0.5f, 1}, {drive ? 4.0f : 10, -Tabs}, {drive ? -10.0f : -4, -10}},
            {.name = name, .color = drive == freeDrive ? Gold : Field}, [this, drive] {
                freeDrive = drive;
                SoundManager::playClick();
                Refresh();
            });
    };
    tab("JobTab", routes->cityDelivery ? TX::T("Job Board") : TX::T("Route"), false);
    tab("DriveTab", TX::T("Just drive"), true);
    Box& rows = Area(list, "Rows", {{0, 0}, {1, 1}, {10, 10}, {-10, -Tabs - 8}});
    freeDrive ? ModeList(rows) : routes->cityDelivery ? JobList(rows) : CityLists(rows);
    if (!freeDrive) {
        MainButton("PlayButton", TX::T("PLAY"), [this] { routes->Play(); });
        // MainButton returns nothing, so the button is found again by its name. In ModeList each
        // row starts its own drive, which is why PLAY is made only for jobs and routes.
        root->Owner().Below("PlayButton")->Get<Button>()->interactable = routes->CanPlay();
    }
    LeaveFree(tall ? 0 : Margin + left, (tall ? 220 + bottom : 116) + paper, 0, 80);
}

void MenuScreen::JobList(Box& panel) {
    ScrollView& list = AddList(panel, {.name = "Jobs",
                                          .anchor = {0, 0},
                                          .anchorTo = float2(1, 1),
                                          .size = {0, 0},
                                          .spacing = Gap,
                                          .padding = {.right = 14}});
    for (int number = 0; number < std::ssize(routes->Offers()); ++number)
        JobRow(list, number);
    // It stays where it was, but for a job that the keys have chosen beyond its edge.
    if (const JobOffer* job = routes->ActiveOffer()) {
        // ActiveOffer points into the vector of offers, so the difference is the job's number. The
        // third job gives 2 * 72 = 144.
        const float top = float(job - routes->Offers().data()) * (RowHeight + Gap);
        // Between these bounds the whole row is in view. In a panel 400 high the eleventh job has
        // a top of 720 and needs at least 720 + 66 - 400 = 386: a scroll of 0 becomes 386, one of
        // 500 stays.
        jobsScrolled = std::clamp(jobsScrolled, top + RowHeight - panel.Height(), top);
    }
    Canvas::UpdateAll();
    // For the first rows the lower bound is negative, so a negative place can pass the clamp; the
    // list is still not set before its start.
    list.content->SetPos({list.content->Pos().x, std::max(jobsScrolled, 0.0f)});
    // The handler refers to this very list, so it must not outlive it. Assigning to moves replaces
    // the handler of the list before.
    moves = list.OnMoved.Listen([this, &list](float2) { jobsScrolled = list.content->Pos().y; });
}

void MenuScreen::JobRow(ScrollView& list, int number) {
    const JobOffer& job = routes->Offers()[number];
    // Compared by address, so ActiveOffer has to be one of these very offers and not a copy.
    const bool chosen = routes->ActiveOffer() == &job;
    Box& row = AddRow(list, RowHeight,
        {.name = "Job_" + Digits(number), .color = chosen ? Chosen : Field, .corner = Corner});
    // Keeps the number and not the reference, so the offer is looked up only when the row is
    // clicked.
    row.Owner().Add<Button>().OnClick([this, number] {
        routes->SelectOffer(number);
        Refresh();
    });
    // One mark only, the first that fits: a job both urgent and overloaded is Red here, while
    // RowText still names the overload.
    const Colour mark = job.urgent     ? Red
                        : job.fragile  ? Hex(0x2F9EA8)
                        : job.overload ? Orange
                                       : Plain;
    Area(row, "Mark", {{0, 0}, {0, 1}, {14, 12}, {22, -12}}, mark);
    Words(row, RowText(job, *routes, chosen ? "#7A1219" : "#F0BC4E"),
        {{0, 0}, {1, 1}, {44, 5}, {-12, -5}},
        {.font = 21,
            .color = chosen ? OnChosen : Cream,
            .align = Align::Left,
            .bold = chosen,
            .bestFitFrom = 13});
}

void MenuScreen::ModeList(Box& panel) {
    // Rows shrink until all modes fit: six in a panel 300 high get 306 / 6 - 6 = 45, and 6 * 45 +
    // 5 * 6 is 300 again. Modes skipped below are counted too.
    const float high = std::min(
        RowHeight, (panel.Height() + Gap) / float(std::size(PlayModes)) - Gap);
    const bool byRail = menu->OnShow().byRail;
    // Empty for a truck. Only a train hands its routes to the mode, and only its rows wait for
    // CanPlay.
    const Ref<RouteManager> way = byRail ? routes : Ref<RouteManager>();
    float top = 0;
    for (const PlayMode& mode : PlayModes) {
        // A skipped mode leaves no hole, since top moves down only after a row is made.
        if (!Scenes::Entry(mode.scene) || (byRail && !mode.ByRail())) continue;
        // Settled when the row is built: the click goes by this value and doesn't ask again.
        const bool open = menu->setupAds || mode.Unlocked();
        Button& row = Btn(panel, TX::T(mode.name), {{0, 1}, {1, 1}, {0, top - high}, {0, top}},
            {.name = mode.key, .icon = mode.hour > 18 ? "Corva/UI/ic_moon" : "Corva/UI/ic_sun"},
            [&mode, open, way] { open ? mode.Play(way) : mode.WatchAd(way); });
        row.interactable = !way || way->CanPlay();
        Box& box = *row.Component::Get<Box>();
        // From here on this text hides the routes of the same name; the click above has its own
        // copy of those. An hour of 17.5 gives 17 and 1050 % 60 = 30, so 17:30.
        const std::string way = open ? NumberText(int(mode.hour), "00") + ":" +
                                           NumberText(int(mode.hour * 60) % 60, "00")
                                     : TX::T("WATCH AD");
        Words(box, way, {{0.5f, 0}, {1, 1}, {0, 4}, {-20, -4}},
            {.font = 18, .color = open ? Quiet : Gold, .align = Align::Right});
        top -= high + Gap;
    }
}

MenuScreen::Bill MenuScreen::JobBill() const {
    const JobOffer* job = routes->ActiveOffer();
    // Without a choice the bill keeps its shape: dashes for the places, a prompt, and no pay,
    // which Waybill writes as a dash too.
    if (!job) return {"-", "-", TX::T("Select a delivery job"), {}};
    // The vehicle's own room goes into the weight, so the bill depends on what is on show as well
    // as on the job. A result of 12'000 is 12 tonnes.
    const float tonnes = WeightOf(CargoKinds[job->cargo], job->overload, menu->OnShow().room) /
                         1'000;
    return {routes->NameOf(job->a), routes->NameOf(job->b), RouteText(*job), job->reward, tonnes};
}

// What is torn off at its right end is the pay.
void MenuScreen::Waybill(Box& paper, const Bill& written) {
    // Stub is measured from the right edge: the trip is written left of it, the cut runs along it,
    // and the pay lies to its right.
    constexpr float Side = 24, Stub = 214;
    const bool goods = routes->cityDelivery;
    Stripes(paper, {{0, 1}, {1, 1}, {Corner, -8}, {-Corner, 0}});
    Box& bill = Area(paper, "Bill", {{0, 0}, {1, 1}, {Side, 0}, {-Stub - 10, -12}});
    // Puts a small label over a bold name, between two shares of the bill's width.
    const auto place = [&](float from, float to, std::string label, const std::string& name) {
        Words(bill, std::move(label), {{from, 1}, {to, 1}, {0, -30}, {-8, -8}},
            {.font = 15, .color = Ink.WithAlpha(0.7f), .align = Align::Left});
        Words(bill, name, {{from, 1}, {to, 1}, {0, -64}, {-18, -30}},
            {.font = 24, .color = Ink, .align = Align::Left, .bold = true});
    };
    place(0, 0.5f, goods ? TX::T("Pickup") : TX::T("Departure"), written.from);
    place(0.5f, 1, goods ? TX::T("Delivery") : TX::T("Destination"), written.to);
    Area(bill, "Rule", {{0, 1}, {1, 1}, {0, -72}, {-8, -70}}, PaperShade);
    Words(bill, written.text, {{0, 0}, {1, 1}, {0, 8}, {-8, -76}},
        {.name = "RouteText", .font = 18, .color = Ink, .align = Align::Left, .bestFitFrom = 13});

    // Strokes 7 high, one every 14, from 10 up to 108: eight of them. The last ends at 115, below
    // the stripes.
    for (float low = 10; low < WaybillHeight - 20; low += 14)
        Area(paper, "Cut", {{1, 0}, {1, 0}, {-Stub, low}, {-Stub + 3, low + 7}}, PaperShade);
    Box& pay = Area(paper, "Pay", {{1, 0}, {1, 1}, {-Stub + 16, 0}, {-16, -12}});
    Words(pay, TX::T("Reward"), {{0, 1}, {1, 1}, {0, -30}, {0, -8}},
        {.font = 15, .color = Ink.WithAlpha(0.7f), .align = Align::Left});
    AddIcon(pay, "Coin", {20, -66}, 40);
    // A pay of 0 is still written as a number; only a missing one becomes a dash.
    Words(pay, written.pay ? NumberText(*written.pay, "N0") : "-",
        {{0, 1}, {1, 1}, {48, -92}, {0, -42}},
        {.name = "IncomeText", .font = 32, .color = Red, .align = Align::Left, .bold = true});

    // Too much for this truck is no reason to refuse, but it will groan.
    const float most = menu->OnShow().load;
    // If either weight is not known the load is left out. What every bill must show has to come
    // before this.
    if (written.tonnes <= 0 || most <= 0) return;
    // Exactly full is not too much: 12 of 12 stays quiet, 12.5 of 12 turns red and bold.
    const bool groans = written.tonnes > most;
    const auto text = [](float of) { return NumberText(of, "0.0", Culture::Game); };
    Words(pay, TX::T("Load") + " " + text(written.tonnes) + " / " + text(most) + " t",
        {{0, 0}, {1, 0}, {0, 8}, {0, 34}},
        {.name = "LoadText",
            .font = 17,
            .color = groans ? Red : Ink.WithAlpha(0.7f),
            .align = Align::Left,
            .bold = groans});
}

// The next job of the list, unless something lies over it.
void MenuScreen::StepJob(int by) {
    // This is the list that JobList makes. Before the first build, or while no such list is there,
    // the key does nothing.
    Object* jobs = root ? root->Owner().Below("Jobs") : nullptr;
    if (!jobs) return;
    const auto corners = jobs->Get<Box>()->Corners();
    const auto under = Pointer::Under(canvas->ToScreen((corners[0] + corners[2]) / 2.0f));
    // What lies at the list's middle may be a row or something in it, so the climb through the
    // parents tells whether it belongs to the list.
    const auto above = [jobs](const Object* at) {
        while (at && at != jobs)
            at = at->Parent();
        return at == jobs;
    };
    if (under.empty() || !above(under.front())) return;
    const auto& offers = routes->Offers();
    const JobOffer* now = routes->ActiveOffer();
    const int last = int(offers.size()) - 1;
    // With nothing chosen either key takes the first job. Otherwise the ends hold: from the last
    // of 8, number 7, a step of 1 gives 8 and is clamped to 7.
    routes->SelectOffer(std::clamp(now ? int(now - offers.data()) + by : 0, 0, last));
    Refresh();
}
