/*
 * Keeps which vehicle is on show, which ones are the player's and which panel is open, and tells
 * listeners through OnVehicle and OnPanel. A vehicle has two numbers: its id, the index in
 * vehicles under which it is saved, and its place in the yard, by which the player pages. Paging
 * changes only VehicleID; SelectCar writes it to the preferences and OnStart reads it back.
 * Object, pose and camera are set before OnVehicle is sent, so listeners can read the new state at
 * once.
 */
#include "driving/menu/MenuManager.h"

#include "app/analytics/GameAnalytics.h"
#include "app/sound/SoundManager.h"
#include "app/wallet/SealedNumber.h"
#include "driving/offers/RouteManager.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/MeshRenderer.h"
#include "vehicles/driving/StandingWheels.h"
#include "vehicles/driving/VehicleSuspension.h"
#include "vehicles/parts/VehicleMod.h"

#include <numeric>

namespace {

constexpr int Owned = 3;

// Whose a vehicle is. Another number in the file doesn't make it the player's.
struct Deed {
    explicit Deed(int vehicle) : key("Vehicle" + Digits(vehicle)), check(key + "_Check") {}
    // Passes pointers into this Deed, so the deed has to live while the number is used, as it does
    // in both callers.
    SealedNumber Number() const { return {key.c_str(), check.c_str(), "VehicleSalt"}; }

    // key must stay before check: members are made in this order, and check is built from key.
    // Vehicle 4 has Vehicle4 and Vehicle4_Check.
    std::string key, check;
};

// What casts a shadow is solid; lamps and their glow are not.
Bounds SolidBox(const Object& vehicle) {
    // The boxes are in world space, so the result depends on the pose at the time of the call.
    Bounds box;
    for (const MeshRenderer* part : vehicle.AllBelow<MeshRenderer>())
        if (part->CastsShadow()) box.Include(part->WorldBox());
    return box;
}

}  // namespace

bool MenuManager::HasVehicleAccess(int id) const {
    const Deed deed(id);
    return Preferences::Has(deed.key) && deed.Number().Read();
}

void MenuManager::UnlockVehicleLocal(int id) {
    Deed(id).Number().Write(Owned);
    // Saved at once, so that a purchase doesn't wait for some later save.
    Preferences::Save();
}

// Everybody has the first vehicle. Once in a run is enough.
void MenuManager::OnCreate() {
    static bool granted = false;
    // exchange sets the flag as it reads it, so a second manager in the same run stops here.
    // Whoever has vehicle 0 already keeps the saved choice.
    if (std::exchange(granted, true) || HasVehicleAccess(0)) return;
    Preferences::SetInt(Chosen, 0);
    UnlockVehicleLocal(0);
}

void MenuManager::OnStart() {
    VehicleID = Preferences::GetInt(Chosen);
    // OnShow doesn't check its index, so this has to come before ShowVehicle. A saved 9 with only
    // 7 vehicles falls back to 0.
    if (VehicleID < 0 || VehicleID >= std::ssize(vehicles)) VehicleID = 0;
    ShowVehicle();
    // The wish is used up as it is read, so it opens the job panel once and not again on the next
    // start of the menu.
    if (std::exchange(RouteManager::wantsNextJob, false))
        OnShow().byRail ? TombolStations() : TombolScene();
}

std::vector<int> MenuManager::Yard() const {
    std::vector<int> yard(vehicles.size());
    std::iota(yard.begin(), yard.end(), 0);
    // false sorts before true, so trucks lead, and equal prices keep the order of ids. A truck at
    // 0, a train at 50 and a truck at 20 give the ids 0, 2, 1.
    std::ranges::stable_sort(
        yard, {}, [this](int id) { return std::pair(vehicles[id].byRail, vehicles[id].price); });
    return yard;
}

int MenuManager::PlaceInYard() const {
    const std::vector<int> yard = Yard();
    return int(std::ranges::find(yard, VehicleID) - yard.begin());
}

void MenuManager::PrevCar() {
    if (HasPrev()) Step(-1);
}

void MenuManager::NextCar() {
    if (HasNext()) Step(1);
}

void MenuManager::Step(int by) {
    SoundManager::playClick();
    // From id to place, on by the step, and back to an id: in a yard of 0, 2, 1 a step of 1 from
    // id 2 leads to id 1. The step must stay inside the yard, which PrevCar and NextCar see to.
    VehicleID = Yard()[PlaceInYard() + by];
    ShowVehicle();
}

void MenuManager::ShowVehicle() {
    if (Player) Player->Destroy();
    Player = Place(OnShow().thing);
    // With no object no event is sent, and MenuScreen puts off its build.
    if (!Player) return;
    PutOnShow(*Player);
    // However far one steps back, it is looked at closely.
    if (auto* levels = Player->Get<DetailLevels>()) levels->levels.front().leastHeight = 0;
    if (auto* mods = Player->Get<VehicleMod>()) {
        mods->LoadVariants();
        mods->LoadRims();
        Player->Add<StandingWheels>();
        Player->Add<VehicleSuspension>();
    }
    OnVehicle();
}

// With its middle over the spawn point, whatever its own origin is.
void MenuManager::PutOnShow(Object& thing) {
    // Measured unturned and at the origin, so that size lies along the vehicle's own axes and its
    // z is what Length returns.
    thing.SetPose(float3(0), quat(1, 0, 0, 0));
    const Bounds box = SolidBox(thing);
    const quat turn = SpawnPoint->Rotation();
    // Height is left out, so the thing keeps its own ground level. With its middle at z 3 and no
    // turn, its origin goes to z -3 from the spawn point.
    const float3 middle = box.Centre() * float3(1, 0, 1);
    thing.SetPose(SpawnPoint->Position() - turn * middle, turn);
    size = box.Size();
    FrameVehicle();
}

// A long vehicle is seen from farther away, and still looks longer.
void MenuManager::FrameVehicle() {
    if (!cameraMenu) return;
    constexpr float Nearest = 5.6f, PerMetre = 0.85f;
    cameraMenu->SpawnPointCar->SetPosition(SpawnPoint->Position() + float3(0, size.y / 2, 0));
    // A box of 3 by 4 by 12 has a diagonal of 13, so the distance is 5.6 + 0.85 * 13 = 16.65, with
    // limits of about 9.2 and 22.5.
    cameraMenu->distance = Nearest + PerMetre * glm::length(size);
    cameraMenu->distanceMin = cameraMenu->distance * 0.55f;
    cameraMenu->distanceMax = cameraMenu->distance * 1.35f;
}

void MenuManager::LookFrom(float heading, float nearer) {
    constexpr float Pitch = 4;  // low, so that trucks stand against the sky
    if (!cameraMenu) return;
    cameraMenu->TombolCameraCar();
    // Works the distance out afresh, so that nearer doesn't pile up from call to call.
    FrameVehicle();
    cameraMenu->distance *= nearer;
    cameraMenu->rotationXAxis = Pitch;
    cameraMenu->rotationYAxis = heading;
}

Purchase MenuManager::Wanted() {
    const int price = OnShow().price;
    // Id and price are those of the moment of asking, whatever is on show when it is paid. The
    // vehicle is unlocked even if this manager is gone by then; only the event needs it.
    const auto install = [self = Ref(this), id = VehicleID, price](Purchase::Paid) {
        UnlockVehicleLocal(id);
        GameAnalytics::VehicleBuy(id, price);
        if (self) self->OnVehicle();
        return true;
    };
    return {TX::T(OnShow().name), "vehicle", price, install, {}, true};
}

void MenuManager::SelectCar() {
    // Expects a vehicle that is the player's; Home shows SELECT only for one.
    Preferences::SetInt(Chosen, VehicleID);
    GameAnalytics::VehicleSelect(VehicleID);
    Preferences::Save();
    TombolGarage();
}

void MenuManager::TombolHome() {
    Show(Panel::Home, "home");
}

void MenuManager::TombolGarage() {
    Show(Panel::Garage, "garage");
}

void MenuManager::TombolStations() {
    Show(Panel::Stations, "station_select");
}

void MenuManager::TombolScene() {
    Show(Panel::Scene, "route_select");
}

void MenuManager::TombolCharacter() {
    Show(Panel::Character, "character");
}

void MenuManager::Show(Panel next, const char* screen) {
    SoundManager::playClick();
    panel = next;
    GameAnalytics::ScreenOpen(screen);
    if (next != Panel::Garage) LookFrom(FromTheFront);  // there each shop has its own view
    OnPanel();
}
