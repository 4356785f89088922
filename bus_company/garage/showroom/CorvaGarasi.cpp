/*
 * Opens the garage hall over the running depot, shows a bus or one of the dealer's things on its
 * turntable, and gives the depot back at the end. Open notes the visit in `wanted` and starts the
 * load; OnCreate copies it into the component, OnStart hides the depot and dresses the hall, and
 * OnDestroy undoes that. What stands on the turntable is exchanged in Stand, and Preview paints it
 * without touching the company's records.
 */
#include "bus_company/garage/showroom/CorvaGarasi.h"

#include "bus_company/bodywork/BusDress.h"
#include "bus_company/bodywork/BusLettering.h"
#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/bodywork/RouteBoard.h"
#include "bus_company/depot/BusSounds.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "engine/base/Log.h"
#include "engine/scenes/Scenes.h"

#include <algorithm>

namespace {

constexpr const char* SceneName = "Garasi";

// What was tried on there takes a lot of room.
const Subscription closing = Scenes::OnUnloaded.Listen([](const std::string& scene) {
    if (scene == SceneName) Texture::ReleaseUnused();
});

}  // namespace

void CorvaGarasi::Open(Face face, const std::string& id, int busUid) {
    // A second call while the garage is open or on its way is dropped, and the first visit stands.
    if (IsOpen || Loading()) return;
    if (!Scenes::Entry(SceneName)) return Log::Warning("[Garasi] There is no such scene here");
    wanted = {face, id, busUid};
    load = Scenes::Load(SceneName, LoadMode::Additive);
}

bool CorvaGarasi::AtDealer() {
    // There is no component to ask until the scene has loaded, so the noted visit answers.
    if (Loading()) return wanted.face != Face::Bus;
    const CorvaGarasi* garage = IsOpen ? FindOne<CorvaGarasi>() : nullptr;
    return garage && garage->face != Face::Bus;
}

void CorvaGarasi::ToDealer() {
    // Whoever clicks twice because nothing has come yet means the same.
    if (Loading()) {
        // Open would refuse now, but OnCreate has yet to read the visit, so changing it redirects
        // the load under way.
        wanted = {.face = Face::Build, .busUid = -1};
        return;
    }
    if (AtDealer()) return Close();
    CorvaGarasi* garage = IsOpen ? FindOne<CorvaGarasi>() : nullptr;
    if (!garage) return Open(Face::Build);
    // The face changes before the event, so listeners already find the garage at the dealer while
    // busUid still names the bus they have to undress.
    garage->face = Face::Build;
    garage->OnBusChanged();
    garage->busUid = -1;  // only now: what was tried on has been taken off
}

void CorvaGarasi::Close() {
    if (Loading()) return load->Drop();
    for (const auto& scene : World::Scenes()) {
        // Returns at once, so the loop does not go on through a list that the unloading may
        // change.
        if (IsOpen && scene->name == SceneName) return Scenes::Unload(*scene);
    }
}

void CorvaGarasi::OnCreate() {
    sim = CorvaSim::I;
    face = wanted.face;
    firstId = wanted.id;
    busUid = wanted.busUid;
    IsOpen = true;
}

void CorvaGarasi::OnStart() {
    HideDepot();
    World::SetActiveScene(GetScene());  // its sky and its light are shown
    Changed(true);
    // Changed(true) has gone out already, so the Changed(false) from OnDestroy has its counterpart
    // even on this short visit.
    if (!sim) return Close();
    Dress();
    if (face == Face::Bus && !Bus()) face = Face::Models;  // somebody has just sold it
    if (face == Face::Bus) PlaceBus();
}

// The hall belongs to the company, and so do the buses that wait outside.
void CorvaGarasi::Dress() {
    for (WorldText* sign : FindAll<WorldText>()) {
        // FindAll reaches into the depot as well; without the comparison of scenes its signs would
        // be rewritten too.
        if (&sign->GetScene() == &GetScene()) sign->Set(sim->S.companyName);
    }
    int number = 1;
    for (BusLettering* waiting : FindAll<BusLettering>()) {
        // The number grows only for buses in this hall, so their plates are those for 1, 2, 3 and
        // so on.
        if (&waiting->GetScene() == &GetScene())
            CorvaLivery::Apply(waiting->Owner(), sim->S, {.plate = sim->PlateFor(number++)});
    }
}

void CorvaGarasi::OnDestroy() {
    backstage.Restore();
    if (CorvaGarage3D::I) {
        World::SetActiveScene(CorvaGarage3D::I->GetScene());
        CorvaGarage3D::I->RefreshLiveries();
        CorvaLivery::Trim(sim->S);
    }
    IsOpen = false;
    Changed(false);
    // Comes last, when the depot is the active scene again and the listeners know that the garage
    // has closed.
    if (CorvaGarage3D::I) CorvaGarage3D::I->ReapplyLighting();
}

// What was off before stays off afterwards.
void CorvaGarasi::HideDepot() {
    const auto hide = [this](auto& each) {
        if (&each->GetScene() != &GetScene()) backstage.Hide(*each);
    };
    for (Camera* camera : FindAll<Camera>())
        hide(camera);
    for (CorvaCamera* view : FindAll<CorvaCamera>())
        hide(view);
    for (YardSounds* sounds : FindAll<YardSounds>())
        hide(sounds);
    for (CarWashLighting* hours : FindAll<CarWashLighting>())
        hide(hours);
    for (Light* light : FindAll<Light>()) {
        if (light->kind == Light::Kind::Sun) hide(light);
    }
}

Object* CorvaGarasi::Stand(const std::string& thing) {
    // The old object goes first, so if Place finds nothing the turntable stays empty and the
    // caller gets null.
    if (bus) bus->Destroy();
    bus = Place(thing, {.parent = turntable.Get()});
    if (!bus) return nullptr;
    bus->SetLocalPosition({0, 0, 0});
    onBus(*bus);
    return bus.Get();
}

void CorvaGarasi::PlaceBus() {
    // busUid must name a bus that the company still has; OnStart and Step make sure of it before
    // they come here.
    const BusState& record = *Bus();
    if (!Stand("Corva/Buses/" + sim->Spec(record).id)) return;
    bus->name = "GarasiBus_" + record.model;
    ShowFittings(*bus, *sim, record);
    Preview(record);
    // Told last, when the fittings and the livery are on the bus.
    OnBusChanged();
}

void CorvaGarasi::Step(int direction) {
    const auto& buses = sim->S.buses;
    const auto now = std::ranges::find(buses, busUid, &BusState::uid);
    if (now == buses.end()) return Close();  // it has been sold meanwhile
    const int count = int(buses.size()), at = int(std::ranges::distance(buses.begin(), now));
    // Goes round at both ends. Adding count keeps the remainder from turning negative: of five
    // buses, one step back from 0 gives (0 - 1 + 5) % 5 = 4.
    ShowBus(buses[(at + direction + count) % count].uid);
}

void CorvaGarasi::ShowBus(int uid) {
    face = Face::Bus;
    busUid = uid;
    PlaceBus();
}

void CorvaGarasi::Preview(const BusState& dressed) {
    if (!bus) return;
    CorvaLivery::Apply(*bus, sim->S, dressed);
    if (auto* board = bus->Get<RouteBoard>())
        board->Write(dressed.hideBoard ? "" : RouteBoard::TextFor(*sim, dressed));
}
