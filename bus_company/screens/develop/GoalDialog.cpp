/*
 * Announces a reached target in a modal and lets the player collect its bonus, either plain or
 * doubled after an advert. ShowGoal closes what is open, writes the headings and the result, and
 * then adds the two bonus buttons or, if the bonus has been claimed, a plain closing button. Both
 * bonus buttons end in Claim, which sends the request to the tour or the route track of the
 * simulation. Tiers count from 1 in ShowGoal and in the claim calls, while the word tables and
 * TargetTrack are indexed from 0.
 */
#include "bus_company/screens/develop/GoalDialog.h"

#include "app/analytics/GameAnalytics.h"
#include "bus_company/look/Words.h"
#include "bus_company/screens/develop/Targets.h"
#include "engine/base/TX.h"

namespace {

using UI = Overlay;

// TX
constexpr const char* RouteWords[] = {
    "From a 6-bus pool to a Grand Terminal with 20 buses, debt free and trusted by passengers.",
    "40 buses and pools on three islands: your buses are now a familiar sight across Indonesia.",
    ("60 buses in every class, routes to Sumatra and Bali and tour charters: a household name in "
     "the bus world."),
    "80 buses and a company worth Rp 100 billion: your PO is now a legend of the Indonesian road.",
};
// TX
constexpr const char* TourWords[] = {
    "10 tour groups brought home happy: schools and offices start calling you for their trips.",
    "50 charters including VIP guests: your tour buses are booked by name.",
    ("150 charters to destinations on three islands: from Bromo to Lake Toba, your buses know the "
     "way."),
    "300 charters and Rp 10 billion in charter revenue: the king of Indonesian tour buses.",
};

// The figures are those of the moment the dialog is drawn, so a target claimed late shows today's
// fleet or charters. Of the past, the day alone is read from the save.
std::string Result(const TargetTrack& track, int target) {
    const CorvaSim& sim = track.sim;
    const CorvaSave& save = sim.S;
    // A negative day means that it was never recorded, and today stands in for it. The text shows
    // one more than the number, so 0 reads as day 1.
    const int day = track.Day(target) < 0 ? save.Day() : track.Day(target);
    std::string text = TX::F("Reached on day {0}", day + 1) + Dot;
    if (track.tour) {
        text += TX::F("{0} charters  ·  Rp {1} charter revenue", save.chartersDone,
            CorvaSim::RpShort(save.charterRevenueEver));
    } else {
        text += TX::F("Fleet {0} buses  ·  Garage L{1}", save.buses.size(), save.garageLevel + 1) +
                "\n" + TX::F("Company value: Rp {0}", CorvaSim::Rp(sim.CompanyValue())) + Dot +
                TX::F("Reputation {0}/5", NumberText(save.reputation, "0.0"));
    }
    // For the last target, index 3, 3 + 1 < 4 fails, which keeps Name from being read past its
    // fourth entry.
    const std::string next = target + 1 < track.Count
                                 ? TX::F("Next target: {0}", TX::T(track.Name(target + 1)))
                                 : TX::T("All targets reached. Keep growing your empire!");
    return text + "\n" + Ink(QuietInk, next);
}

// Returns whether the simulation granted the bonus. The plain offer passes an empty claim, the
// doubled one passes the string that came with the advert's callback.
bool Claim(CorvaSim& sim, bool tour, int tier, bool doubled, const std::string& claim) {
    return tour ? sim.ClaimTourBonus(tier, doubled, claim)
                : sim.ClaimTierBonus(tier, doubled, claim);
}

// The handlers run after this function has returned, so they hold the track, tier and bonus by
// value and only the overlay by reference.
void AddOffers(UI& ui, Box& card, bool tour, int tier, Rupiah bonus) {
    Button& take = ui.Btn(card, TX::F("TAKE Rp {0}", CorvaSim::RpShort(bonus)),
        {.name = "Take",
            .anchor = {0.5f, 0},
            .pos = {-190, 52},
            .size = {300, 60},
            .font = 19,
            .color = UI::CardHi},
        [&ui, tour, tier, bonus] {
            ui.Click();
            // A refused claim gives no message, but the dialog closes either way.
            if (Claim(*ui.sim, tour, tier, false, ""))
                ui.AdOk(TX::F("Target bonus Rp {0}", CorvaSim::Rp(bonus)));
            ui.CloseModal();
        });
    take.once = take.onEscape = true;
    // The dialog stays open meanwhile: after a failed advert the bonus can still be taken.
    ui.Btn(card,
        TX::F("x2: Rp {0}", CorvaSim::RpShort(2 * bonus)) + "\n" + Sized(16, TX::T("WATCH AD")),
        {.name = "Double",
            .anchor = {0.5f, 0},
            .pos = {170, 52},
            .size = {340, 60},
            .font = 19,
            .color = UI::Gold},
        [&ui, tour, tier, bonus] {
            ui.Click();
            // The bonus is claimed inside the callback, not on the press, because the claim string
            // doesn't exist before. The simulation gets the plain tier and a flag for doubling; 2
            // * bonus here is merely the amount shown.
            ui.Watch(tour ? "corva_tour_bonus" : "corva_tier_bonus",
                [&ui, tour, tier, bonus](const std::string& claim) {
                    if (Claim(*ui.sim, tour, tier, true, claim)) {
                        ui.AdOk(TX::F("Target bonus Rp {0}", CorvaSim::Rp(2 * bonus)));
                        // Logged for a granted doubled claim only. The second tour target is
                        // recorded as "tour_bonus_2".
                        GameAnalytics::ItemUnlock("corva",
                            (tour ? "tour_bonus_" : "tier_bonus_") + std::to_string(tier), "ad", 0);
                    }
                    ui.CloseModal();
                });
        });
}

}  // namespace

void GoalDialog::ShowGoal(bool tour, int tier) {
    // Tier 1 becomes index 0. A tier such as 0 or 5 returns here, before any open dialog or screen
    // is closed.
    const int target = tier - 1;
    if (target < 0 || target >= TargetTrack::Count) return;
    // Has to come before the track is read, so that the days and claim marks below are those after
    // the migration.
    sim->MigrateTiers();
    const TargetTrack track{tour, *sim};
    ui->CloseModal();
    ui->Close();

    Box& card = ui->Modal(860, 396);
    Line(card,
        tour ? TX::F("TOUR TARGET {0} OF 4 REACHED", tier) : TX::F("TARGET {0} OF 4 REACHED", tier),
        22, {780, 26}, 17, Gold);
    Line(card,
        sim->S.companyName + "\n" +
            Sized(26, Ink(GoldInk, Upper(TX::T(track.Name(target)), Culture::Game))),
        50, {800, 80}, 32);
    Line(card, TX::T(tour ? TourWords[target] : RouteWords[target]), 134, {740, 50}, 17, Muted);
    Line(card, Result(track, target), 190, {800, 90}, 18);
    if (track.Claimed(target))
        Choice(card, "KEEP GROWING", {0, 52}, {300, 58}, Gold, [this] { ui->Dismiss(); });
    else
        AddOffers(*ui, card, tour, tier, track.Bonus(target));
    ui->CashSound();
}
