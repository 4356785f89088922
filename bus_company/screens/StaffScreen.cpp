#include "bus_company/screens/StaffScreen.h"

#include "bus_company/look/FirstThatFits.h"
#include "bus_company/look/LongList.h"
#include "bus_company/look/Words.h"
#include "bus_company/screens/CrewDialog.h"
#include "bus_company/shell/BusTexts.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

using UI = Overlay;

constexpr float PersonHeight = 74;

struct RoleFilter {
    const char* label;
    int role;  // -1 is everybody
};
// TX
constexpr RoleFilter Filters[] = {
    {"All", StaffScreen::Everybody},
    {"Driver", int(StaffRole::Driver)},
    {"Conductor", int(StaffRole::Conductor)},
    {"Mechanic", int(StaffRole::Mechanic)},
    {"Admin", int(StaffRole::Admin)},
};

bool Shown(const StaffState& person, int filter) {
    return filter == StaffScreen::Everybody || int(person.role) == filter;
}

int Count(const auto& people, int filter) {
    return int(std::ranges::count_if(
        people, [filter](const StaffState& person) { return Shown(person, filter); }));
}

bool Drives(StaffRole role) {
    return role == StaffRole::Driver || role == StaffRole::Conductor;
}

std::string RoleEffect(StaffRole role) {
    switch (role) {
    case StaffRole::Mechanic: return TX::T("-10% bus wear (max -40%), light service in the pool");
    case StaffRole::Admin: return TX::T("+4% passengers (max 3 admins)");
    case StaffRole::Conductor: return TX::T("+4% passengers on their bus");
    case StaffRole::Driver: break;
    }
    return TX::T("Comfort & fuel efficiency; long routes need two");
}

std::string TeamEffect(const CorvaSim& sim) {
    constexpr int MostAdmins = 3, PercentEach = 4;
    const auto count = [&sim](StaffRole role) { return Count(sim.S.staff, int(role)); };
    const int admins = count(StaffRole::Admin);
    return TX::F("Team effect: admins {0}/3 = +{1}% passengers  ·  mechanics {2} = -{3}% wear  ·  "
                 "conductors {4}  ·  drivers {5}",
        admins, PercentEach * std::min(admins, MostAdmins), count(StaffRole::Mechanic),
        int(std::nearbyint(sim.MechanicWearCut() * 100)), count(StaffRole::Conductor),
        count(StaffRole::Driver));
}

Box& FilterRow(UI& ui, ScrollView& list, const auto& people, int& filter) {
    Box& row = ui.Row(list, 56);
    float x = 76;
    for (const RoleFilter& each : Filters) {
        ui.Btn(row, TX::T(each.label) + " (" + Digits(Count(people, each.role)) + ")",
            {.anchor = {0, 0.5f},
                .pos = {x, 0},
                .size = {132, 40},
                .font = 13,
                .color = filter == each.role ? UI::Gold : UI::CardHi},
            ui.Do([&filter, role = each.role] { filter = role; }));
        x += 140;
    }
    return row;
}

// What stands at its right end is so wide.
void FillPerson(UI& ui, Box& row, const StaffState& person, const std::string& facts,
    Colour factsColor, float right) {
    const std::string role = CorvaSim::RoleName(person.role);
    FirstThatFits(ui.Wide(row, "", {18, right, 8, 28}, {.font = 18, .bestFitFrom = 10}),
        row.Width() - 18 - right,
        {person.name + Aside(role + Dot + RoleEffect(person.role)), person.name + Aside(role)});
    ui.Wide(row, facts, {18, right, 40, 26}, {.font = 14, .color = factsColor, .bestFitFrom = 9});
}

void TeamRow(UI& ui, ScrollView& list, const std::string& words) {
    ui.Wide(ui.Row(list, 44), words, {18, 18, 2, 40},
        {.font = 14, .color = UI::Gold, .align = Align::Left, .bestFitFrom = 9});
}

void Recruits(UI& ui, ScrollView& list, int& filter) {
    CorvaSim& sim = *ui.sim;
    const std::vector<StaffState>& people = sim.Candidates();
    FilterRow(ui, list, people, filter);
    if (filter != StaffScreen::Everybody)
        TeamRow(ui, list,
            TX::F("You have {0}", Count(sim.S.staff, filter)) + Dot +
                RoleEffect(StaffRole(filter)));

    for (int i = 0; i < int(people.size()); ++i) {
        const StaffState& person = people[i];
        if (!Shown(person, filter)) continue;
        Box& row = ui.Row(list, PersonHeight);
        FillPerson(ui, row, person,
            TX::F("Skill {0}/5  ·  Salary Rp {1}/month", person.skill, CorvaSim::Rp(person.salary)),
            UI::Gold, 220);
        ui.Btn(row, TX::F("HIRE (Rp {0})", CorvaSim::RpShort(person.salary / 4)),
              {.name = "Hire",
                  .anchor = {1, 0.5f},
                  .pos = {-110, 0},
                  .size = {200, 46},
                  .font = 14,
                  .color = UI::Gold},
              ui.Do([&ui, &sim, i, person] {
                  // Others look for work each day, perhaps since this row was drawn.
                  const std::vector<StaffState>& now = sim.Candidates();
                  if (i < int(now.size()) && now[i].name == person.name &&
                      now[i].role == person.role && now[i].salary == person.salary)
                      sim.Hire(i);
                  else
                      ui.Toast(TX::T("This offer has expired"));
              }))
            .once = true;
    }
    ui.Note(list,
        TX::T("Drivers raise comfort and fuel efficiency; long routes need two. Conductors serve "
              "passengers. Mechanics cut wear and service faster. Admins attract more "
              "passengers."));
}

void AutoCrewSwitch(UI& ui, Box& row) {
    CorvaSim& sim = *ui.sim;
    const bool on = sim.S.autoCrew;
    ui.RowBtn(row, on ? "AUTO CREW: ON" : "AUTO CREW: OFF", 150, {280, 40}, on ? UI::Gold : UI::Off,
        ui.Do([&ui, &sim, on] {
            sim.S.autoCrew = !on;
            if (on) {
                ui.Toast(TX::T("Auto crew is off: arrange crew per bus"));
            } else {
                sim.AutoAssignAllCrew();
                const int seats = std::exchange(sim.LastAutoCrew, -1);
                ui.Toast(seats > 0 ? CrewDialog::Arranged(seats) : TX::T("Auto crew is on"));
            }
            sim.Save();
        }));
}

void EmployeeRow(UI& ui, Box& row, const StaffState& person) {
    CorvaSim& sim = *ui.sim;
    std::string facts = TX::F("Skill {0}/5", person.skill) + Dot + ShortRp(person.salary) + Dot +
                        sim.CrewStatus(person);
    if (Drives(person.role)) facts += Dot + TX::F("{0} trips", person.trips);
    FillPerson(ui, row, person, facts, UI::Muted, Drives(person.role) ? 445 : 140);
    if (Drives(person.role)) {
        ui.T(row, TX::T("Energy"),
            {.anchor = {1, 1},
                .pivot = float2(0, 1),
                .pos = {-430, -14},
                .size = {150, 22},
                .font = 12,
                .color = UI::Muted});
        ui.FatigueBar(row,
            {.anchor = {1, 1}, .pivot = float2(0, 1), .pos = {-430, -44}, .size = {150, 8}},
            person.fatigue);
    }
    ui.RowBtn(row, "Fire", 70, {110, 40}, UI::DarkRed,
        [&ui, &sim, uid = person.uid, name = person.name, salary = person.salary] {
            ui.Confirm(
                TX::F("Let {0} go? Severance Rp {1}", name, CorvaSim::Rp(salary)),
                [&ui, &sim, uid] {
                    sim.Fire(uid);
                    ui.Render();
                },
                UI::Answer::Destroys);
        });
}

void Employees(UI& ui, ScrollView& list, int& filter) {
    CorvaSim& sim = *ui.sim;
    AutoCrewSwitch(ui, FilterRow(ui, list, sim.S.staff, filter));
    TeamRow(ui, list, TeamEffect(sim));

    std::vector<int> uids;
    for (const StaffState& person : sim.S.staff) {
        if (Shown(person, filter)) uids.push_back(person.uid);
    }
    LongList::Add(list, PersonHeight, uids.size(), [&ui, uids](Box& row, size_t place) {
        if (const StaffState* person = ui.sim->Staff(uids[place])) EmployeeRow(ui, row, *person);
    });
}

void DutyRow(UI& ui, Box& row, const BusState& bus) {
    ui.Stripe(row, UI::Green);
    ui.Wide(row, ui.sim->BusName(bus) + Aside(StatusText(*ui.sim, bus)), {18, 170, 8, 28},
        {.font = 17, .bestFitFrom = 10});
    ui.Wide(row, CrewLine(*ui.sim, bus), {18, 170, 40, 26},
        {.font = 14, .color = UI::Muted, .bestFitFrom = 9});
    ui.RowBtn(row, "Crew", 80, {130, 40}, UI::CardHi, [&ui, uid = bus.uid] {
        ui.Click();
        ui.Part<CrewDialog>().CrewModal(uid);
    });
}

void CrewOnDuty(UI& ui, ScrollView& list) {
    std::vector<int> uids;
    for (const BusState& bus : ui.sim->S.buses) {
        if (bus.Moving()) uids.push_back(bus.uid);
    }
    if (uids.empty()) return ui.Empty(*list.content, TX::T("No bus is on the road right now."));
    LongList::Add(list, PersonHeight, uids.size(), [&ui, uids](Box& row, size_t place) {
        if (const BusState* bus = ui.sim->Bus(uids[place])) DutyRow(ui, row, *bus);
    });
}

}  // namespace

void StaffScreen::Fill(Box& body) {
    ui->SubTabs(body, {{"My employees", ""}, {"Crew on duty", "duty"}, {"Recruit", "hire"}});
    ScrollView& list = Scroll(body, 50);
    if (ui->sub == "hire")
        Recruits(*ui, list, hireFilter);
    else if (sim->S.staff.empty())
        Empty(*list.content, TX::T("No employees yet. Open RECRUIT to hire your first driver."));
    else if (ui->sub == "duty")
        CrewOnDuty(*ui, list);
    else
        Employees(*ui, list, staffFilter);
}
