#include "bus_company/depot/CorvaGarage3D.h"

#include "app/graphics/CorvaGraphics.h"
#include "engine/base/Culture.h"
#include "engine/base/TX.h"
#include "engine/canvas/WorldText.h"
#include "engine/physics/BoxCollider.h"

namespace {

constexpr const char* BusFolder = "Corva/Buses/";
constexpr float NightFrom = 18.25f, NightUntil = 5.5f;  // hours

// What the scene's signs say until the company writes on them.
constexpr const char* AnyCompany = "PO Talvik TRANS";
constexpr const char* AnyDepot = "GARASI BUS";

bool Away(const BusState& bus) {
    return bus.status == BusStatus::OnTrip || bus.status == BusStatus::Charter;
}

// Every other bus of a model may have another look.
std::string TemplateFor(const std::string& model, int uid) {
    const std::string name = BusFolder + model, twin = name + "_b";
    return uid % 2 && HasTemplate(twin) ? twin : name;
}

Object& PlaceBox(Object& parent) {
    Object& box = parent.Add("Box");
    box.Add<MeshRenderer>(UnitBox(), Material::Shared("solid", "Solid"));
    box.SetLocalScale({2.5f, 3.2f, 12});
    return box;
}

void Relabel(const std::string& old, const std::string& now) {
    for (WorldText* sign : FindAll<WorldText>(Find::All)) {
        if (sign->Words() == old) sign->Set(now);
    }
}

}  // namespace

void CorvaGarage3D::OnStart() {
    I = this;
    sim = CorvaSim::I;
    if (!busRoot) busRoot = GetScene().Add("Buses");
    if (sim) {
        news = {
            sim->OnBusAdded.Listen([this](const BusState& bus) { Spawn(bus); }),
            sim->OnBusRemoved.Listen([this](const BusState& bus) { Remove(bus); }),
            sim->OnBusArrived.Listen([this](const BusState& bus) { Sync(bus); }),
            sim->OnBusChanged.Listen([this](const BusState& bus) { Sync(bus); }),
            sim->OnGarageChanged.Listen([this] { ApplyLevel(); }),
            sim->OnBankrupt.Listen([this] {
                if (closedGroup) closedGroup->SetActive(true);
            }),
        };
        for (const BusState& bus : sim->S.buses)
            Spawn(bus);
        ApplyLevel();
        WriteSigns();
        CorvaSim::Ports.Renamed = Relabel;
        if (closedGroup) closedGroup->SetActive(sim->S.bankrupt);
    }
    UpdateLighting(true);
}

void CorvaGarage3D::OnDestroy() {
    CorvaSim::Ports.Renamed = CorvaPorts().Renamed;
}

bool CorvaGarage3D::MainPool(const BusState& bus) {
    return !CorvaSim::I || CorvaSim::I->PoolOf(bus).empty();
}

void CorvaGarage3D::Spawn(const BusState& bus) {
    if (!MainPool(bus) || movers.contains(bus.uid)) return;

    Mover& m = movers[bus.uid];
    m.bus = sim->S.buses.Hold(bus);
    m.t = MakeBus(bus);
    if (const auto* box = m.t->Get<BoxCollider>()) m.len = box->size.z;
    m.t->SetPose(SlotPos(bus.slot), SlotRot(bus.slot));
    Sync(bus);
}

void CorvaGarage3D::Sync(const BusState& bus) {
    const auto found = movers.find(bus.uid);
    if (found != movers.end()) found->second.t->SetActive(!Away(bus));
}

void CorvaGarage3D::Remove(const BusState& bus) {
    const auto found = movers.find(bus.uid);
    if (found == movers.end()) return;
    found->second.t->Destroy();
    movers.erase(found);
}

Object* CorvaGarage3D::BuildBusModel(const BusState& bus) {
    return I ? &I->MakeBus(bus) : nullptr;
}

Object& CorvaGarage3D::MakeBus(const BusState& bus) {
    Object* model = Place(TemplateFor(sim->Spec(bus).id, bus.uid), {.parent = busRoot.Get()});
    if (!model) model = &PlaceBox(*busRoot);
    model->name = "Bus_" + std::to_string(bus.uid);
    CorvaGraphics::ApplyBus(model);
    return *model;
}

void CorvaGarage3D::ApplyLevel() {
    const int level = sim->S.garageLevel;
    if (std::exchange(lastLevel, level) == level) return;

    for (int i = 0; i < std::ssize(levelGroups); ++i) {
        if (levelGroups[i]) levelGroups[i]->SetActive(level >= i);
    }
    for (int p = 0; p < std::ssize(bayMarks); ++p) {
        const int slot = PhysOwner(p);
        const bool inUse = p < PeronBays || (slot >= 0 && slot < sim->Capacity());
        if (bayMarks[p]) bayMarks[p]->SetActive(inUse);
    }
    if (futureSite) futureSite->SetActive(level < 3);
}

void CorvaGarage3D::UpdateLighting(bool force) {
    if (!lighting || !sim) return;
    const double hour = sim->S.MinuteOfDay() / 60;
    const bool night = hour >= NightFrom || hour < NightUntil;
    if (!force && night == lastNight) return;
    lastNight = night;
    lighting->Apply(night);
}

void CorvaGarage3D::WriteSigns() {
    Relabel(AnyCompany, sim->S.companyName);
    for (WorldText* sign : FindAll<WorldText>(Find::All)) {
        const Object* board = sign->Owner().Parent();
        if (sign->Words() != AnyDepot || !board || board->name != "SignCanvas") continue;

        TextFormat format = sign->Format();
        format.wrap = format.bestFit = true;
        format.largest = format.size;
        format.smallest = std::max(10, format.size / 2);
        sign->SetFormat(format);
        sign->Set(Upper(TX::T("BUS GARAGE") + " - " + sim->HomeCity(), Culture::Game));
    }
}

float3 CorvaGarage3D::ExitPt(const Mover& m, bool rowA, float3 place) const {
    float3 ahead = m.t->Forward();
    ahead = Unit({ahead.x, 0, ahead.z});
    if (std::abs(ahead.x) < 0.05f || std::abs(ahead.z) < 0.3f)
        return {place.x, 0.02f, aisleZ + (rowA ? 1.4f : -2.6f)};
    const float z = aisleZ + (ahead.z > 0 ? 0.4f : -1.2f);
    return {place.x + ahead.x / ahead.z * (z - place.z), 0.02f, z};
}

bool CorvaGarage3D::InYard(float3 place) const {
    return place.z > YardFrontZ && place.z < gate2WallZ + 0.5f && place.x > AnnexLaneX - 8 &&
           place.x < 60;
}
