/*
 * Offers people for hire, takes them on and lets them go. The candidates are drawn from the day
 * and their place in a fixed list, so the same day gives the same people without storing a random
 * state. RefreshCandidates runs before the list is read or an index is used, and fills only the
 * places that are empty. Hire moves a candidate into the staff and may put a driver on a bus at
 * once; Fire undoes the crew links before the person is removed.
 */
#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

// One entry for each place on offer. The position goes into the draw, so reordering this list
// changes who appears.
constexpr StaffRole Wanted[] = {StaffRole::Driver, StaffRole::Driver, StaffRole::Driver,
    StaffRole::Mechanic, StaffRole::Mechanic, StaffRole::Admin, StaffRole::Conductor,
    StaffRole::Conductor};

constexpr const char* First[] = {"Budi", "Agus", "Rizal", "Slamet", "Joko", "Hendra", "Bayu",
    "Dimas", "Eko", "Fajar", "Gilang", "Imam", "Wahyu", "Yudi", "Andi", "Teguh"};
constexpr const char* FirstInOffice[] = {"Sari", "Dewi", "Rina", "Nur"};
constexpr const char* Last[] = {"Santoso", "Prasetyo", "Maulana", "Hidayat", "Saputra", "Wibowo",
    "Kurniawan", "Setiawan", "Nugroho", "Firmansyah", "Pratama", "Gunawan"};

constexpr int BestSkill = 5;
constexpr int HiringShare = 4;  // finding somebody costs a quarter of the first month's salary

Rupiah SalaryFor(const StaffDef& pay, StaffRole role, int skill) {
    switch (role) {
    // Skill starts at 1 and the salary table at 0; a skill beyond the table gets the last salary.
    // The other roles add a fixed amount for each level of skill.
    case StaffRole::Driver: return ClampedAt(pay.driverSalary, skill - 1);
    case StaffRole::Mechanic: return pay.mechanicSalary + skill * 250'000;
    case StaffRole::Conductor: return pay.conductorSalary + skill * 100'000;
    case StaffRole::Admin: break;
    }
    return pay.adminSalary + skill * 150'000;
}

// The same person again for the same place and seed.
StaffState MakeCandidate(const CorvaSim& sim, int place, int seed) {
    // Each trait has its own salt, so that skill, first name and last name do not follow one
    // another.
    auto draw = [&](int salt, int count) {
        return sim.Pick(count, seed, place, salt);
    };
    auto pick = [&](int salt, const auto& names) {
        return std::string(names[draw(salt, int(std::size(names)))]);
    };

    StaffState person;
    // Candidates have negative uids, -1 to -8; Hire replaces them with real ones.
    person.uid = -(place + 1);
    person.role = Wanted[place];
    // Noise of 0.5 gives int(2.5) + 1 = 3. The minimum keeps a noise of exactly 1 from giving
    // skill 6.
    person.skill = std::min(int(sim.Noise(seed, place, 11) * BestSkill) + 1, BestSkill);
    person.salary = SalaryFor(sim.D->staff, person.role, person.skill);
    person.rating = 3.4f + 0.3f * float(person.skill);

    const bool officeName = person.role == StaffRole::Admin && sim.Noise(seed, place, 13) < 0.6f;
    person.name = (officeName ? pick(14, FirstInOffice) : pick(12, First)) + " " + pick(15, Last);
    return person;
}

}  // namespace

const std::vector<StaffState>& CorvaSim::Candidates() {
    RefreshCandidates(false);
    return S.candidates;
}

// New people come every day. During the day, somebody else comes for each one that was hired.
void CorvaSim::RefreshCandidates(bool force) {
    const int today = S.Day();
    const bool newDay = force || S.candidateDay != today;
    if (newDay) S.candidates.clear();
    S.candidateDay = today;

    for (int place = 0; place < int(std::size(Wanted)); place++) {
        const StaffRole role = Wanted[place];
        // Without a salary table no driver can be priced, so these places stay empty.
        if (role == StaffRole::Driver && D->staff.driverSalary.empty()) continue;
        // A place is filled when more people of its role are present than places of that role come
        // before it. With two of three drivers left, 2 > 0 and 2 > 1 skip the first two places,
        // and 2 > 2 fails, so the third gets somebody new.
        if (std::ranges::count(S.candidates, role, &StaffState::role) >
            std::count(Wanted, Wanted + place, role)) {
            continue;
        }
        // The number of employees makes it another person than the one who was hired.
        const int seed = newDay ? today : place + today * 31 + int(S.staff.size()) * 7;
        S.candidates.push_back(MakeCandidate(*this, place, seed));
    }
    // Callers hire by index, so roles stay together, and the stable sort puts a newcomer behind
    // those of the same role who were already there.
    std::ranges::stable_sort(S.candidates, {}, &StaffState::role);
}

std::string CorvaSim::RoleName(StaffRole role) {
    switch (role) {
    case StaffRole::Driver: return TX::T("Driver");
    case StaffRole::Mechanic: return TX::T("Mechanic");
    case StaffRole::Conductor: return TX::T("Conductor");
    case StaffRole::Admin: break;
    }
    return TX::T("Admin");
}

bool CorvaSim::Hire(int index) {
    RefreshCandidates(false);
    if (index < 0 || index >= int(S.candidates.size())) return false;

    const OneSave forAll(*this);
    StaffState& person = S.staff.Add(std::move(S.candidates[index]));
    S.candidates.erase(S.candidates.begin() + index);
    // The real uid must be there before the booking and AssignDriver use it.
    person.uid = S.nextUid++;
    // The fee is not checked against the cash, so hiring can take the company below zero.
    const Rupiah fee = person.salary / HiringShare;
    Post("salary", fee, -fee, "hire:" + std::to_string(person.uid));
    Log(TX::F("Hired {0} ({1})", person.name, RoleName(person.role)));
    Toast(TX::F("{0} joined as {1}", person.name, RoleName(person.role)));

    if (person.role == StaffRole::Driver) {
        if (S.tutorialStep == 2) S.tutorialStep = 3;
        // Only the first bus without a driver is considered; if there is none, the new driver
        // waits.
        BusState* idle = S.buses.Find([](const BusState& bus) { return bus.driverUid < 0; });
        if (idle) AssignDriver(*idle, person);
    }
    Save();
    OnChanged();
    return true;
}

bool CorvaSim::Fire(int staffUid) {
    StaffState* person = Staff(staffUid);
    if (!person) return false;
    if (DriverBusy(*person)) return Refuse(TX::T("Driver is on a trip"));

    // Leaving costs one full month's salary. The booking, the log and ReleaseCrew all need the
    // person, so Remove comes last.
    Post("salary", person->salary, -person->salary, "fire:" + std::to_string(staffUid));
    Log(TX::F("{0} left the company (severance Rp {1})", person->name, Rp(person->salary)));
    ReleaseCrew(*person);
    S.staff.Remove(*person);
    Save();
    OnChanged();
    return true;
}
