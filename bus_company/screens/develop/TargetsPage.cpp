/*
 * Shows one of the two target tracks as a list, with a pair of buttons to change between them.
 * TargetsPage brings the tiers up to date, places the buttons beside or below the screen's tabs,
 * and fills the list; the route track starts with a comparison to rival companies. Which track is
 * seen lies in the static Overlay::targetTour, so it outlasts a redrawing. Rows compare their
 * index with track.Reached(): lower ones are reached, the equal one is current, higher ones are
 * locked. An unclaimed bonus is collected through GoalDialog, not here.
 */
#include "bus_company/look/Words.h"
#include "bus_company/screens/develop/GoalDialog.h"
#include "bus_company/screens/develop/Pages.h"
#include "bus_company/screens/develop/Targets.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <regex>

namespace {

using UI = Overlay;

constexpr float TabsWidth = 832;  // of the screen's own tabs
// Used both for the height of a row and for the place of its lines, which have to agree or the
// conditions would run out of the row.
constexpr float LineStep = 30;

void TrackButtons(UI& ui, Box& area, bool besideTabs, float width) {
    // TX
    constexpr std::pair<const char*, bool> tracks[] = {{"Routes", false}, {"Tourism", true}};
    for (const auto& [label, tour] : tracks) {
        // Tourism stands at the right edge although it comes second in the list. With a width of
        // 200 the centres lie at -106 and -314, which leaves a gap of 8 between the buttons.
        const int place = tour ? 0 : 1;  // from the right
        const TargetTrack track{tour, *ui.sim};
        UI::Btn(area, TX::T(label) + "  " + Digits(track.Reached()) + "/" + Digits(track.Count),
            {.name = std::string("Track_") + label,
                .anchor = {1, 1},
                .pos = {-width / 2 - 6 - float(place) * (width + 8), besideTabs ? 30.0f : -22.0f},
                .size = {width, 40},
                .font = width < 180 ? 15 : 17,
                .color = UI::targetTour == tour ? UI::Gold : UI::CardHi},
            ui.Do([tour] { UI::targetTour = tour; }));
    }
}

std::string StateText(const TargetTrack& track, int target) {
    // An unknown day, -1, is raised to 0 and so reads as day 1.
    if (target < track.Reached())
        return Ink(GoodInk, TX::F("Reached on day {0}", std::max(track.Day(target), 0) + 1));
    return target == track.Reached() ? Ink(GoldInk, TX::T("Current target"))
                                     : Ink(QuietInk, TX::T("Locked"));
}

// "40 buses (32/40)" tells how far it is. Once reached, only the target itself is of interest.
std::string WithoutCount(const std::string& text) {
    // Static, so the pattern is compiled once and not for each condition. It takes one space
    // before the bracket along and matches bare digits only; a count with separators or units
    // stays in the text.
    static const std::regex count(R"( ?\(\d+/\d+\))");
    return std::regex_replace(text, count, "");
}

void TargetRow(UI& ui, ScrollView& list, const TargetTrack& track, int target) {
    const bool reached = target < track.Reached(), current = target == track.Reached();
    // Reached but not yet claimed: such a row gets the button and the extra height for it.
    const bool pays = reached && !track.Claimed(target);
    const auto conditions = track.Conditions(target);
    // Three conditions give 3 * 30 + 64 = 154. A single one gives 94, which is raised to 124 if
    // there is a bonus to claim, so that the button at the bottom has room below the two lines at
    // the top right.
    const float height = LineStep * float(conditions.size()) + 64;
    Box& row = UI::Row(list, pays ? std::max(height, 124.0f) : height);
    if (current) row.Get<Image>()->SetColor(UI::CardHi);
    UI::Stripe(row, reached ? UI::Green : current ? UI::Gold : UI::Muted);

    UI::Wide(row, TX::F("Target {0}", target + 1) + Dot + TX::T(track.Name(target)),
        {22, 390, 10, 30},
        {.font = 22,
            .color = reached   ? UI::Green
                     : current ? UI::Gold
                               : UI::White,
            .bestFitFrom = 12});
    const auto onRight = [&](std::string text, float down, int font, Colour color) {
        UI::T(row, std::move(text),
            {.anchor = {1, 1},
                .pos = {-18, -down},
                .size = {360, 26},
                .font = font,
                .color = color,
                .align = Align::Right,
                .bestFitFrom = 10});
    };
    onRight(StateText(track, target), 12, 18, UI::White);
    onRight(TX::F("Bonus Rp {0} (x2 with ad)", CorvaSim::RpShort(track.Bonus(target))), 40, 17,
        UI::Muted);

    // What has once been reached stays so, whatever the company is like today.
    float down = 46;
    for (const CorvaSim::Condition& condition : conditions) {
        const bool met = reached || condition.met;
        // A met condition gets the check picture at 20 units; an open one has no picture and is a
        // small red mark of 8. Both are centred on the same point, so the marks line up.
        Image& mark = AddImage(row, met ? Sprite{Texture::Packaged("Panels/Check")} : Sprite{},
            {.name = "Mark",
                .pivot = float2(0.5f),
                .pos = {34, -down - 14},
                .size = float2(met ? 20 : 8),
                .corner = 4});
        mark.SetColor(met ? UI::White : UI::Red);
        mark.takesTouches = false;
        UI::Wide(row, reached ? WithoutCount(condition.text) : condition.text, {52, 390, down, 28},
            {.font = 18,
                .color = met ? UI::White : UI::Muted,
                .align = Align::Left,
                .bestFitFrom = 10});
        down += LineStep;
    }
    // The track is a local of TargetsPage and gone when the button is pressed, so the handler
    // copies its tour flag. ShowGoal counts from 1, hence target + 1.
    if (pays)
        UI::Btn(row, "CLAIM BONUS",
            {.anchor = {1, 0},
                .pos = {-124, 32},
                .size = {210, 46},
                .font = 17,
                .color = UI::Gold,
                .translate = true},
            [&ui, tour = track.tour, target] {
                ui.Click();
                ui.Part<GoalDialog>().ShowGoal(tour, target + 1);
            });
}

// A rival with more buses is something to reach as well.
void RivalsRow(Overlay& ui, ScrollView& list) {
    // A rival with the same number of buses doesn't count as larger. With 10 buses against rivals
    // of 8, 10, 14 and 25, two are larger: that is place 3 of 5, and the one with 14 is next.
    const CorvaSave& S = ui.sim->S;
    const int own = int(S.buses.size());
    const CompetitorState* next = nullptr;  // the smallest of those who are larger
    int larger = 0;
    for (const CompetitorState& rival : S.competitors) {
        if (rival.fleet <= own) continue;
        larger++;
        if (!next || rival.fleet < next->fleet) next = &rival;
    }

    Box& row = UI::Row(list, 84);
    UI::Stripe(row, next ? UI::Gold : UI::Green);
    UI::Wide(row, TX::F("Place {0} among {1} bus companies", larger + 1, S.competitors.size() + 1),
        {22, 18, 10, 30}, {.font = 22, .bestFitFrom = 12});
    UI::Wide(row,
        next ? TX::F("Next to overtake: {0} with {1} buses (you have {2})", next->name, next->fleet,
                   own)
             : TX::T("No other company has more buses than yours"),
        {22, 18, 44, 28},
        {.font = 18, .color = UI::Muted, .align = Align::Left, .bestFitFrom = 10});
}

}  // namespace

void TargetsPage(Overlay& ui, Box& area) {
    ui.sim->MigrateTiers();
    // An area 1252 wide leaves 1252 - 832 - 12 = 408, so the buttons stand beside the tabs at (408
    // - 8) / 2 = 200 each. The limit of 308 is just what two buttons of the least width, 150, and
    // their gap need.
    const float free = area.Width() - TabsWidth - 12;
    const bool besideTabs = free >= 308;
    TrackButtons(
        ui, area, besideTabs, besideTabs ? std::clamp((free - 8) / 2, 150.0f, 206.0f) : 206);
    // Where the buttons stand inside the area, the list starts 50 down instead of 6 to leave them
    // their line.
    ScrollView& list = UI::Scroll(area, besideTabs ? 6 : 50);
    if (!UI::targetTour) RivalsRow(ui, list);
    const TargetTrack track{UI::targetTour, *ui.sim};
    for (int target = 0; target < track.Count; ++target)
        TargetRow(ui, list, track, target);
}
