#include "bus_company/depot/CorvaGarage3D.h"

#include "app/graphics/CorvaGraphics.h"
#include "bus_company/bodywork/BusDress.h"
#include "bus_company/bodywork/BusLettering.h"
#include "bus_company/bodywork/CorvaDoor.h"
#include "bus_company/bodywork/CorvaTelolet.h"
#include "bus_company/bodywork/RouteBoard.h"
#include "bus_company/depot/BusAttendants.h"
#include "bus_company/depot/BusDriver.h"
#include "bus_company/depot/BusSignals.h"
#include "bus_company/depot/BusSounds.h"
#include "bus_company/depot/BusWash.h"
#include "bus_company/depot/BusWheels.h"
#include "bus_company/depot/CorvaCabinLight.h"
#include "bus_company/depot/CorvaDiecastShelf.h"
#include "bus_company/depot/Text3DSign.h"
#include "engine/base/Culture.h"
#include "engine/base/TX.h"
#include "engine/canvas/WorldText.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/BoxCollider.h"
#include "vehicles/parts/CorvaWiper.h"

namespace {

constexpr const char* BusFolder = "Corva/Buses/";
constexpr float NightFrom = 18.25f, NightUntil = 5.5f;  // hours

// What the scene's signs say until the company writes on them.
constexpr const char* AnyCompany = "PO Talvik TRANS";
constexpr const char* AnyDepot = "GARASI BUS";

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
    for (BusLettering* bus : FindAll<BusLettering>(Find::All))
        bus->Rename(now);
}

// Over its roof, yellow as the plates of buses are.
void HangPlate(Object& model, const std::string& number) {
    constexpr float Lowest = 3.95f, OverRoof = 0.45f, SeenFrom = 45;
    const auto* box = model.Get<BoxCollider>();
    const float up = box ? box->centre.y + box->size.y / 2 + OverRoof : Lowest;
    Text3DSign::Add(model, "Plate", number,
        {.size = {1.5f, 0.36f},
            .board = {1, 0.78f, 0.1f, 0.95f},
            .ink = {0.05f, 0.05f, 0.05f, 1},
            .seenFrom = SeenFrom})
        .Owner()
        .SetLocalPosition({0, std::max(up, Lowest), 0});
}

void Dress(Object& model, const CorvaSim& sim, const BusState& bus) {
    DressBus(model, sim, bus);
    if (auto* sounds = model.Get<BusSounds>())
        sounds->tune = CorvaTelolet::HasDunmar(sim, bus) ? CorvaTelolet::ClipFor(bus.uid) : nullptr;
}

}  // namespace

void CorvaGarage3D::OnStart() {
    I = this;
    sim = CorvaSim::I;
    if (!busRoot) busRoot = GetScene().Add("Buses");
    if (sim) {
        news = {
            sim->OnBusRemoved.Listen([this](const BusState& bus) {
                if (auto model = models.extract(bus.uid)) model.mapped()->Destroy();
            }),
            sim->OnGarageChanged.Listen([this] { ApplyLevel(); }),
            sim->OnBankrupt.Listen([this] {
                if (closedGroup) closedGroup->SetActive(true);
            }),
        };
        OpenYard();
        ApplyLevel();
        WriteSigns();
        CorvaSim::Ports.Renamed = [this](const std::string& old, const std::string& now) {
            Relabel(old, now);
            RefreshLiveries();  // the name also runs over their displays
        };
        if (closedGroup) closedGroup->SetActive(sim->S.bankrupt);
    }
    UpdateLighting(true);
}

void CorvaGarage3D::OnFrame(float dt) {
    UpdateLighting(false);
    if (!yard) return;
    roads.Share(yard->Buses(), sim->S.speed);
    yard->people.onZebra = PedOnZebra;
    CorvaDoor::SpeedMul = float(std::clamp(sim->S.speed, 1, 4));
    yard->Frame(dt);
    ShowBuses();
    for (const Ref<GateArm>& arm : gateArms)
        arm->Show(yard->Buses(), dt);
}

void CorvaGarage3D::OnDestroy() {
    yard.reset();
    CorvaSim::Ports.Renamed = CorvaPorts().Renamed;
}

bool CorvaGarage3D::MainPool(const BusState& bus) {
    return !CorvaSim::I || CorvaSim::I->PoolOf(bus).empty();
}

void CorvaGarage3D::OpenYard() {
    yard = std::make_unique<YardTraffic>(*sim);
    yard->bodyOf = [this](const BusState& bus) {
        Object& model = MakeBus(bus);
        models[bus.uid] = model;
        const auto* box = model.Get<BoxCollider>();
        return box ? YardTraffic::Body{box->size.z} : YardTraffic::Body();
    };
    yard->inView = [](float3 middle, float3 size) {
        const Camera* camera = Camera::Main();
        return camera && camera->Sees({middle - size / 2.0f, middle + size / 2.0f});
    };
    for (BusWash* wash : FindAll<BusWash>(Find::All))
        washes.push_back(wash);
    yard->inWash = [this](const Mover& bus) {
        const float near = bus.length / 2 + BusWash::SlowsBefore;
        return std::ranges::any_of(
            washes, [&](const Ref<BusWash>& wash) { return wash->Covers(bus.place, near); });
    };
    roads.Open(*yard);
    OpenToPeople();
    yard->Open();
    ShowBuses();
}

void CorvaGarage3D::ShowBuses() {
    for (const Ref<BusWash>& wash : washes)
        wash->Watch(yard->Buses());
    for (const auto& [uid, bus] : yard->Buses()) {
        Object& model = *models[uid];
        model.SetActive(bus.shown);
        if (!bus.shown) continue;
        model.SetPose(bus.place, LookAlong(bus.ahead));
        if (auto* wheels = model.Get<BusWheels>()) wheels->Roll(bus.rolled, bus.steering);
        if (auto* signals = model.Get<BusSignals>()) signals->Show(bus);
        if (auto* wiper = model.Get<CorvaWiper>()) wiper->driven = bus.Driving();
        if (auto* sounds = model.Get<BusSounds>()) sounds->Show(bus);
        if (auto* board = model.Get<RouteBoard>()) board->Show(*bus.bus);
        if (auto* driver = model.Get<BusDriver>()) driver->Show(bus);
        if (auto* attendants = model.Get<BusAttendants>()) attendants->Show(bus);
        if (auto* cabin = model.Get<CorvaCabinLight>())
            cabin->Show(!bus.Driving() && !bus.bus->Moving());
    }
}

Object* CorvaGarage3D::BuildBusModel(const BusState& bus) {
    return I ? &I->MakeBus(bus) : nullptr;
}

Object& CorvaGarage3D::MakeBus(const BusState& bus) {
    Object* model = Place(TemplateFor(sim->Spec(bus).id, bus.uid), {.parent = busRoot.Get()});
    if (!model) model = &PlaceBox(*busRoot);
    model->name = "Bus_" + std::to_string(bus.uid);
    model->Add<BusWheels>();
    model->Add<BusSignals>();
    model->Add<BusSounds>();
    model->Add<BusDriver>();
    model->Add<BusAttendants>();
    model->Add<CorvaCabinLight>();
    Dress(*model, *sim, bus);
    CorvaGraphics::ApplyBus(model);
    HangPlate(*model, bus.plate);
    return *model;
}

void CorvaGarage3D::RefreshLiveries() {
    for (const BusState& bus : sim->S.buses) {
        const auto model = models.find(bus.uid);
        if (model != models.end() && model->second) Dress(*model->second, *sim, bus);
    }
    for (const CorvaDiecastShelf* shelf : FindAll<CorvaDiecastShelf>(Find::All))
        shelf->Dress(sim->S);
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
        if (wildBays[p]) wildBays[p]->SetActive(!inUse);
    }
    if (futureSite) futureSite->SetActive(level < 3);
}

bool CorvaGarage3D::IsNight(double hour) {
    return hour >= NightFrom || hour < NightUntil;
}

void CorvaGarage3D::UpdateLighting(bool force) {
    if (!lighting || !lighting->Enabled() || !sim) return;
    const double hour = sim->S.MinuteOfDay() / 60;
    const bool night = IsNight(hour);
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
        format.smallest = std::max(1, format.size / 2);
        sign->SetFormat(format);
        sign->Set(Upper(TX::T("BUS GARAGE") + " - " + sim->HomeCity(), Culture::Game));
    }
}
