/*
 * Shows one distant place at a time, a rest stop or a branch, with the buses that are there. View
 * clears the last place, then opens the site, moves the shared road to it, sets out buses and
 * sends the camera. Everything set out is listed in shown, so that Leave can remove it; parked
 * also knows a branch's buses by uid. At a branch, OnFrame compares these with the sim every half
 * second and lets buses drive in and out.
 */
#include "bus_company/depot/sites/CorvaSites.h"

#include "bus_company/bodywork/RouteBoard.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/look/OverlayTables.h"
#include "bus_company/sim/tables/RestStops.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"
#include "engine/device/Device.h"
#include "engine/physics/BoxCollider.h"

#include <algorithm>

namespace {

constexpr std::string_view RestStopPrefix = "rm:";
constexpr float LevelPitch = 19;  // degrees: one sees what kind of country it is

// A branch's first bus stands at the yard's left end, so the whole yard is shown in any window.
float WholeYardDist() {
    constexpr float Dist = 86, Wide = 16 / 9.0f;
    const float2 window = Device::Now().screen;
    // Windows of 16:9 or wider get 86 m. A square one sees less to the sides and gets 86 * 1.78 =
    // 153 m. The inner limit avoids dividing by a width of zero.
    return Dist * std::max(1.0f, Wide * window.y / std::max(window.x, 1.0f));
}

// The same for everybody, on every machine.
uint32_t SeedOf(std::string_view text) {
    uint32_t seed = 2166136261u;
    for (const char letter : text)
        seed = (seed ^ uint8_t(letter)) * 16777619u;
    return seed;
}

// Whatever is not on the road counts as present, a bus in the workshop too.
bool There(const BusState& bus) {
    return bus.status != BusStatus::OnTrip && bus.status != BusStatus::Charter;
}

// The bus as it stands in its slot, which is where Leave starts from and Arrive ends. Without a
// box collider the usual length has to do.
Mover Standing(const BusState& bus, const Object& model) {
    const auto* box = model.Get<BoxCollider>();
    const YardTraffic::Body body{box ? box->size.z : YardTraffic::Body().length};
    Mover mover;
    mover.length = body.length;
    mover.wheelbase = body.Wheelbase();
    mover.StandAt(CorvaBranchSite::SlotPlace(bus.slot), CorvaBranchSite::SlotFacing(bus.slot));
    return mover;
}

}  // namespace

void CorvaSites::OnCreate() {
    I = this;
    OverlayTables::OnViewPool = [this](const std::string& id) { View(id); };
}

void CorvaSites::OnDestroy() {
    // The callback holds this object's address and must not outlive it.
    OverlayTables::OnViewPool = nullptr;
}

void CorvaSites::OnStart() {
    sim = CorvaSim::I;
    camera = FindOne<CorvaCamera>();
    // Closes all sites at the start, so that none is seen before it is asked for.
    Leave();
}

// An empty id means going home. An id that begins with the prefix is a rest stop, any other a
// branch. If the place can't be shown, the camera goes home as well and the texts are emptied.
void CorvaSites::View(const std::string& id) {
    if (id.empty() && current.empty()) return;
    Leave();
    // Set before the place is shown, because BranchInfo reads it while ShowBranch runs.
    current = id;
    const bool known = sim && camera && !id.empty() &&
                       (id.starts_with(RestStopPrefix)
                               ? ShowRestStop(id.substr(RestStopPrefix.size()))
                               : ShowBranch(id));
    if (known) return;
    current.clear();
    if (camera) camera->GoHome();
    bringCountry(nullptr);
    Tell("", "");
}

// Leaves current alone, which is up to View. Some models may be gone already, such as those of
// sold buses, hence the check of each reference.
void CorvaSites::Leave() {
    for (const Ref<Object>& each : shown) {
        if (each) each->Destroy();
    }
    shown.clear();
    parked.clear();
    drivers.Clear();
    branch = nullptr;
    if (road) road->Owner().SetActive(false);
    for (BusSite* site : Owner().AllBelow<BusSite>(Find::All))
        site->Close();
}

void CorvaSites::OpenRoad(const BusSite& site) {
    // The cars are made once, at the first visit, and then move along with the road from site to
    // site.
    if (road->cars.empty()) bringCars(*road);
    road->Owner().SetPosition(site.Origin());
    road->Owner().SetActive(true);
}

void CorvaSites::Tell(std::string newTitle, std::string newInfo) {
    // Refresh calls this twice a second, and listeners should hear only of real changes.
    if (title == newTitle && info == newInfo) return;
    title = std::move(newTitle);
    info = std::move(newInfo);
    OnChanged();
}

// ---- Buses ----

Object* CorvaSites::AddBus(const BusState& bus, float3 place, float yaw) {
    Object* model = CorvaGarage3D::BuildBusModel(bus);
    if (!model) return nullptr;
    // All that is set out hangs below the road, which OpenRoad has moved to the site, so places
    // count from the site's origin. OpenRoad therefore has to come first.
    model->SetParent(&road->Owner());
    model->SetLocalPosition(place);
    model->SetLocalRotation(Euler(0, yaw));
    if (auto* board = model->Get<RouteBoard>()) board->Show(bus);
    shown.push_back(model);
    return model;
}

Object* CorvaSites::AddStranger(SeededRandom& random, float3 place, float yaw) {
    // The number comes from the caller's random sequence, so the same seed brings the same
    // strangers.
    Object* model = strangersBus ? strangersBus(road->Owner(), random.Int(0, 999)) : nullptr;
    if (!model) return nullptr;
    model->SetLocalPosition(place);
    model->SetLocalRotation(Euler(0, yaw));
    shown.push_back(model);
    return model;
}

// The middle of the company's own buses, known by their names; strangers and fillers are passed
// over. The first bus gives the direction. Worked out anew at each call, since buses come and go;
// with none left it is the road's position.
CorvaCamera::Pose CorvaSites::BusRow() const {
    float3 sum(0);
    int count = 0;
    float yaw = 0;
    for (const Ref<Object>& each : shown) {
        if (!each || !each->name.starts_with("Bus_")) continue;
        if (!count++) yaw = EulerOf(each->Rotation()).y;
        sum += each->Position();
    }
    const float3 middle = count ? sum / float(count) : road->Owner().Position();
    return {.focus = middle, .yaw = yaw, .dist = 0};
}

// ---- Rest stops ----

bool CorvaSites::ShowRestStop(const std::string& id) {
    constexpr int MostOwn = 4, Most = 6;
    constexpr float StrangersShare = 0.45f;
    const auto stop = std::ranges::find(RestStops, id, &RestStop::id);
    if (stop == std::end(RestStops)) return false;
    CorvaRestSite* site = nullptr;
    for (CorvaRestSite* each : Owner().AllBelow<CorvaRestSite>(Find::All)) {
        if (each->stopId == id) site = each;
    }
    if (!site) return false;
    site->Open(Upper(stop->name, Culture::Fixed));
    if (site->slots.empty()) return false;
    OpenRoad(*site);

    const std::vector<const BusState*> own = BusesVia(*sim, stop->city);
    // The game's hour is part of the seed: minutes 125 and 179 both give hour 2 and the same
    // strangers, minute 180 gives others.
    SeededRandom random(SeedOf(id) ^ uint32_t(sim->S.minute / 60));
    int taken = 0;
    // Own buses take the first slots, four at most, and each slot after that has a 45% chance of a
    // stranger. Six models in all are the limit, so that with five own buses passing, four are
    // shown and at most two strangers join them.
    for (const CorvaRestSite::Slot& slot : site->slots) {
        if (std::ssize(shown) >= Most) break;
        if (taken < MostOwn && taken < std::ssize(own))
            AddBus(*own[taken++], slot.place, slot.yaw);
        else if (random.Float(0, 1) < StrangersShare)
            AddStranger(random, slot.place, slot.yaw);
    }

    bringCountry(site);
    camera->GoSite({.focus = site->Origin() + site->camFocus,
        .boundsX = {-62, 62},
        .boundsZ = {-48, 44},
        .dist = site->camDist,
        .yaw = site->camYaw,
        .pitch = site->camPitch,
        .busRow = [this] { return BusRow(); }});
    Tell(std::string(stop->name) + " · " + stop->city,
        taken ? TX::F("{0} of your buses are stopping here", taken)
              : TX::T("None of your buses pass here right now"));
    return true;
}

// ---- Branches ----

std::vector<const BusState*> CorvaSites::BusesAt(const std::string& id) const {
    // These point into the sim's own list, so they are for use at once. What has to last, as in
    // parked, is kept by uid.
    std::vector<const BusState*> buses;
    for (const BusState& bus : sim->S.buses) {
        if (sim->PoolOf(bus) == id && There(bus)) buses.push_back(&bus);
    }
    return buses;
}

std::string CorvaSites::BranchInfo() const {
    // Levels count from 0 but are shown from 1. The branch must exist, which ShowBranch and
    // Refresh check beforehand.
    return TX::F("Level {0} · {1}/{2} buses parked", sim->Branch(current)->level + 1,
        BusesAt(current).size(), sim->CapacityOf(current));
}

bool CorvaSites::ShowBranch(const std::string& id) {
    const BranchState* state = sim->Branch(id);
    const auto sites = Owner().AllBelow<CorvaBranchSite>(Find::All);
    if (!state || sites.empty()) return false;
    const std::string city = sim->PoolCity(id);
    const int theme = CorvaBranchSite::ThemeFor(city);
    const auto fitting = std::ranges::find(sites, theme, &CorvaBranchSite::theme);
    // If no site has the town's theme, the first one stands in for it.
    branch = fitting == sites.end() ? sites.front() : *fitting;
    branch->Open(Upper(sim->S.companyName + " · POOL " + city, Culture::Fixed));
    OpenRoad(*branch);

    const int capacity = sim->CapacityOf(id);
    // Levels add up: at level 1 the first two are there and firstLevel is gone. Each is also
    // switched off where needed, since the same site may have shown a bigger branch before.
    for (int level = 0; level < std::ssize(branch->levels); ++level) {
        if (branch->levels[level]) branch->levels[level]->SetActive(state->level >= level);
    }
    if (branch->firstLevel) branch->firstLevel->SetActive(state->level == 0);
    for (int bay = 0; bay < std::ssize(branch->bays); ++bay) {
        if (branch->bays[bay]) branch->bays[bay]->SetActive(bay < capacity);
    }
    for (const BusState* bus : BusesAt(id)) {
        // Noted even if there is no model, so that Refresh does not take the bus for a new
        // arrival. The angles match SlotFacing.
        parked[bus->uid] = AddBus(*bus, CorvaBranchSite::SlotPlace(bus->slot),
            CorvaBranchSite::RowA(bus->slot) ? 0 : 180);
    }
    FillEmptyGround(*branch, city, capacity);
    untilNext = 0.5f;

    bringCountry(branch.Get());
    camera->GoSite({.focus = branch->Origin() + float3(0, 0, 6),
        .boundsX = {-62, 70},
        .boundsZ = {-50, 44},
        .dist = WholeYardDist(),
        .yaw = 25,
        .pitch = LevelPitch,
        .busRow = [this] { return BusRow(); }});
    Tell(TX::F("Pool {0}", city) + " · " + TX::T(CorvaBranchSite::ThemeNames[theme]), BranchInfo());
    return true;
}

// Whoever has room to spare uses it, and in each town for something else.
void CorvaSites::FillEmptyGround(CorvaBranchSite& site, const std::string& city, int capacity) {
    constexpr float Share = 0.72f;
    if (site.fillers.empty()) return;
    // Seeded by the town alone, so that it looks the same at the next visit with the same
    // capacity.
    SeededRandom random(SeedOf(city));
    for (int bay = capacity; bay < std::ssize(site.bays); ++bay) {
        // About 72% of the bays beyond the capacity are used, the others stay bare.
        if (random.Float(0, 1) > Share) continue;
        Object& filler = site.fillers[random.Int(0, int(site.fillers.size()) - 1)](road->Owner());
        const float aside = random.Float(-0.2f, 0.2f);
        filler.SetLocalPosition(CorvaBranchSite::SlotPlace(bay) + float3(aside, 0, 0));
        filler.SetLocalRotation(Euler(0, CorvaBranchSite::RowA(bay) ? 0 : 180));
        // Listed like the buses, so that Leave clears it away before the next town uses this site.
        shown.push_back(filler);
    }
}

void CorvaSites::OnFrame(float dt) {
    if (current.empty()) return;
    // As soon as something covers the view, the visit ends and the camera goes home.
    if (covered()) return View("");
    // While the game is paused the buses stand still. Otherwise they follow its speed at half the
    // rate, but never slower than normal: speed 1 gives 1, speed 8 gives 4.
    const float clock = sim->S.speed <= 0 ? 0 : std::max(1.0f, 0.5f * float(sim->S.speed));
    drivers.Frame(dt * clock, *road);
    // Rest stops have no branch and stay as they were set out. Real time is used, so that the
    // comparison goes on during a pause too.
    if (!branch || (untilNext -= Clock::RealFrameTime()) > 0) return;
    untilNext = 0.5f;
    Refresh();
}

// Buses drive out and in while the player looks.
void CorvaSites::Refresh() {
    // The branch may have been closed while the player was looking.
    if (!sim->Branch(current)) return View("");
    const std::vector<const BusState*> present = BusesAt(current);
    // Who is still present stays in the list. A bus that has gone on a trip drives out, and its
    // model stays in shown, so that Leave still finds it. In either case of absence the entry
    // goes, so each departure is handled once.
    std::erase_if(parked, [&](const auto& entry) {
        const auto& [uid, model] = entry;
        if (std::ranges::count(present, uid, &BusState::uid)) return false;
        const BusState* bus = sim->Bus(uid);
        if (model && bus && !There(*bus) && !drivers.Leaving(*model))
            drivers.Leave(*model, Standing(*bus, *model));
        else if (model)
            model->Destroy();  // it has been sold
        return true;
    });
    for (const BusState* bus : present) {
        if (parked.contains(bus->uid)) continue;
        // The place does not matter yet, since Arrive is given the slot as the goal and drives the
        // bus there.
        Object* model = AddBus(*bus, float3(0), 0);
        parked[bus->uid] = model;
        if (model) drivers.Arrive(*model, Standing(*bus, *model));
    }
    // The title stays, only the number of parked buses can have changed.
    Tell(title, BranchInfo());
}
