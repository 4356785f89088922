/*
 * Shows the crew of one bus and lets the player fill, change or empty its places. CrewModal draws
 * the whole dialog from the present state; a card leads to CrewPicker, which lists the reserve for
 * one place and returns to CrewModal once somebody is assigned. The buttons keep uids and the bus
 * is looked up anew on each press, since it may have left or changed in the meantime. SetCrew has
 * the last word on a change, and the dialog is drawn again only when it agrees.
 */
#include "bus_company/screens/CrewDialog.h"

#include "bus_company/look/Words.h"
#include "bus_company/screens/StaffScreen.h"
#include "bus_company/shell/BusTexts.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

using UI = Overlay;
using Place = CorvaSim::Place;

// TX
constexpr const char* NobodyThere[] = {
    "No driver", "None", "No conductor (daily helper is paid per trip)"};

// Serves both the cards and the rows of the picker. They differ in height, so the caller gives the
// distance of each line from the top.
void PersonLines(UI& ui, Box& card, const StaffState& person, float top, float fatigueTop) {
    ui.Wide(card,
        person.name +
            Aside(TX::F("Skill {0}/5", person.skill) + Dot + ui.sim->CrewStatus(person), 16),
        {18, 350, top, 28}, {.font = 20, .bestFitFrom = 12});
    ui.T(card, TX::T("Energy"),
        {.pos = {18, -fatigueTop},
            .size = {108, 20},
            .font = 15,
            .color = UI::Muted,
            .align = Align::Left});
    ui.FatigueBar(card, {.pos = {130, -fatigueTop - 5}, .size = {190, 9}}, person.fatigue);
}

std::string Advice(const CorvaSim& sim, const BusState& bus) {
    return (sim.NeedsTwoDrivers(bus)
                   ? TX::T("Long route: two drivers take turns, each gets half the fatigue and "
                           "passengers feel safer. A single driver lowers reputation.")
                   : TX::T("Short route: one driver is enough. A second driver is optional.")) +
           " " +
           TX::T("A conductor replaces the daily helper fee and raises reputation and passengers "
                 "slightly.");
}

// Expects a place from 0 to 2, which also picks the words for an empty one. Cards are 86 high and
// begin every 96 units, at 138, 234 and 330; the last ends at 416, just above the reserve line at
// 428.
void PlaceCard(UI& ui, Box& dialog, const BusState& bus, int place) {
    const StaffState* person = ui.sim->Staff(bus.Crew()[place]);
    // The first driver is always needed, the second only if the bus is short of crew without him.
    // A conductor is never a must, so his empty place stays muted.
    const bool wanted = place == 0 || (place == 1 && CrewShort(*ui.sim, bus));
    const float top = 138 + 96 * float(place);
    Box& card = ui.Card(dialog, {{0, 1}, {1, 1}, {26, -top - 86}, {-26, -top}});
    ui.T(card, TX::T(UI::CrewSlotName[place]),
        {.pos = {18, -8},
            .size = {260, 22},
            .font = 17,
            .color = place == 1 && wanted ? UI::Gold : UI::Muted});
    if (person)
        PersonLines(ui, card, *person, 32, 60);
    else
        ui.T(card, TX::T(NobodyThere[place]),
            {.pos = {18, -36},
                .size = {470, 26},
                .font = 19,
                .color = wanted ? UI::Red : UI::Muted,
                .bestFitFrom = 12});

    // The first driver can be exchanged but not removed. Where a REMOVE button follows, CHANGE
    // moves inwards to leave room for it.
    const bool parked = bus.status == BusStatus::Parked, removable = person && place > 0;
    ui.RowBtn(card, person ? "CHANGE" : "ASSIGN", removable ? 262.0f : 96.0f, {170, 48}, UI::Gold,
          [&ui, uid = bus.uid, place] {
              ui.Click();
              ui.Part<CrewDialog>().CrewPicker(uid, Place(place));
          })
        .interactable = parked;
    if (!removable) return;
    ui.RowBtn(card, "REMOVE", 90, {140, 48}, UI::DarkRed, [&ui, uid = bus.uid, place] {
          ui.Click();
          // The uid -1 empties the place. If SetCrew refuses, the dialog stays as it was.
          if (ui.sim->SetCrew(uid, Place(place), -1)) ui.Part<CrewDialog>().CrewModal(uid);
      }).interactable = parked;
}

// Says once what the automatic arrangement has done.
void ReserveLine(UI& ui, Box& dialog, const BusState& bus) {
    const auto say = [&](const std::string& words, Colour color) {
        ui.Line(dialog, words, 428, {840, 28}, 17, color);
    };
    // Leaves before LastAutoCrew is read, so its count is kept until the dialog is drawn for a
    // parked bus.
    if (bus.status != BusStatus::Parked)
        return say(TX::T("Crew can be changed when the bus is parked in the pool"), UI::Gold);

    CorvaSim& sim = *ui.sim;
    const size_t drivers = sim.ReserveCrew(StaffRole::Driver).size(),
                 conductors = sim.ReserveCrew(StaffRole::Conductor).size();
    const std::string reserve = TX::F("Reserve: {0} drivers, {1} conductors", drivers, conductors);
    // Reading the count resets it to -1, or every later redraw would tell it again. Above 0 people
    // were placed, 0 means that an arrangement found nothing to do, and -1 that there is nothing
    // new to tell.
    const int arranged = std::exchange(sim.LastAutoCrew, -1);
    if (arranged > 0)
        say(CrewDialog::Arranged(arranged) + Dot + reserve, UI::Green);
    else if (drivers + conductors == 0)
        say(TX::T("No reserve crew: hire more drivers or conductors in Staff") + Dot + reserve,
            UI::Gold);
    else if (arranged == 0 && bus.routeId.empty())  // conductors join only for a route
        say(TX::T("Choose a route first") + Dot + reserve, UI::Gold);
    else
        say(reserve, UI::Muted);
}

}  // namespace

// The singular has no {0}, so its number goes unused there; zero takes the plural.
std::string CrewDialog::Arranged(int assignments) {
    return TX::F(
        assignments == 1 ? "Crew arranged: 1 assignment" : "Crew arranged: {0} assignments",
        assignments);
}

// Opens the dialog and also refreshes it, as its own buttons call it again after a change. A uid
// without a bus leaves the screen as it is.
void CrewDialog::CrewModal(int busUid) {
    const BusState* bus = sim->Bus(busUid);
    if (!bus) return;
    Box& card = ui->Modal(900, 560);
    Line(card, TX::T("Bus crew"), 22, {840, 32}, 24, Gold);
    std::string subtitle = sim->BusName(*bus);
    if (const RouteDef* route = sim->D->Route(bus->routeId))
        subtitle += Dot + route->from + " - " + route->to + Dot +
                    TX::F("{0} hours", NumberText(route->hours, "0.#"));
    Line(card, subtitle, 56, {840, 30}, 21, Muted);
    Line(card, Advice(*sim, *bus), 88, {840, 48}, 17, Muted);
    for (int place = 0; place < int(CrewSlotName.size()); ++place)
        PlaceCard(*ui, card, *bus, place);
    ReserveLine(*ui, card, *bus);

    // The button flips the state it was drawn with. That holds because each press draws the dialog
    // anew, so the next press carries the opposite state.
    const bool on = sim->S.autoCrew;
    Choice(card, on ? "AUTO ROTATION: ON" : "AUTO ROTATION: OFF", {-250, 46}, {230, 50},
        on ? CardHi : Off, [this, busUid, on] {
            ui->Click();
            sim->S.autoCrew = !on;
            sim->Save();
            CrewModal(busUid);
        });
    Choice(card, "ARRANGE CREW AUTOMATICALLY", {10, 46}, {270, 50}, Gold, [this, busUid] {
        ui->Click();
        // Leaves its count in LastAutoCrew, which ReserveLine tells when the dialog is drawn on
        // the next line.
        sim->AutoAssignAllCrew();
        CrewModal(busUid);
    });
    Choice(card, "CLOSE", {270, 46}, {220, 50}, CardHi, ui->Do([this] { ui->CloseModal(); }));
}

void CrewDialog::CrewPicker(int busUid, CorvaSim::Place place) {
    const BusState* bus = sim->Bus(busUid);
    if (!bus) return;
    const bool conductor = place == Place::Conductor;
    const StaffRole role = conductor ? StaffRole::Conductor : StaffRole::Driver;
    Box& card = ui->Modal(860, 560);
    Line(card,
        TX::T(conductor                      ? "Choose conductor"
              : place == Place::SecondDriver ? "Choose second driver"
                                             : "Choose driver"),
        22, {800, 32}, 24, Gold);
    Line(card,
        sim->BusName(*bus) + Dot +
            TX::T("Only reserve crew are listed, so no other bus loses its crew."),
        58, {800, 28}, 18, Muted);
    ScrollView& list = Scroll(Area(card, "People", {{0, 0}, {1, 1}, {26, 86}, {-26, -92}}));

    std::vector<StaffState*> people = sim->ReserveCrew(role);
    // Whoever already drives this bus must not be offered as its second driver too.
    std::erase_if(people, [&](const StaffState* person) { return person->uid == bus->driverUid; });
    if (people.empty())
        PickerEmpty(list,
            conductor ? TX::T("No reserve conductor. Every conductor already works on another bus.")
                      : TX::T("No reserve driver. Every driver already holds another bus."));
    // The rows keep the order in which ReserveCrew gives the people.
    for (const StaffState* person : people) {
        Box& row = Row(list, 70);
        PersonLines(*ui, row, *person, 8, 40);
        // Keeps the uid and not the pointer, which need not hold until the press. After a refusal
        // the picker stays open.
        RowBtn(row, "ASSIGN", 96, {160, 46}, Gold, [this, busUid, place, uid = person->uid] {
            ui->Click();
            if (sim->SetCrew(busUid, place, uid)) CrewModal(busUid);
        }).once = true;
    }
    Choice(card, conductor ? "HIRE CONDUCTOR" : "HIRE DRIVER", {-130, 46}, {240, 50}, Gold,
        [this, role] {
            ui->Dismiss();
            // Set before the screen opens, so that the hire tab is drawn with the wanted role
            // already chosen.
            ui->Part<StaffScreen>().hireFilter = int(role);
            ui->Open("Staff", "hire");
        });
    // Draws the dialog from the state of this moment, so a bus that left while the player was
    // choosing is shown with its buttons locked.
    Choice(card, "BACK", {130, 46}, {220, 50}, CardHi, [this, busUid] {
        ui->Click();
        CrewModal(busUid);
    });
}
