/*
 * Offers two scenes, each made of a function that lists assets and one that fills the scene with
 * them. The row stands every truck template on a forecourt and fits livery, variants, rims and
 * cargo from preferences before a fixed camera. The track takes one truck, makes it drivable and
 * adds a component that loads and unloads it on a key press. Templates are added in the asset
 * functions, while the builders just read their list, so a scene's assets have to be gathered
 * before it is built.
 */
#include "bus_company/test_drive/CorvaTestTrackRefs.h"
#include "content/cargo/Cargo.h"
#include "content/menu/Forecourt.h"
#include "content/people/People.h"
#include "content/test_track/TestTrack.h"
#include "content/trials/Trials.h"
#include "content/trucks/DrivenTruck.h"
#include "content/trucks/Trucks.h"
#include "driving/delivery/cargo/CargoLoad.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/VehicleInput.h"
#include "vehicles/driving/controls/DriveControls.h"
#include "vehicles/parts/VehicleKeys.h"
#include "vehicles/parts/VehicleMod.h"

// All trucks in a row, and one loaded and driven on the test track.

namespace {

std::vector<Asset> RowAssets() {
    AddTruckTemplates();
    AddCargoTemplates();
    std::vector<Asset> assets = TruckAssets();
    std::ranges::move(TruckShopPictures(), std::back_inserter(assets));
    std::ranges::move(CargoAssets(), std::back_inserter(assets));
    std::ranges::move(ForecourtAssets(), std::back_inserter(assets));
    assets.push_back(Material::Grain());
    assets.push_back(SkyAsset("evening"));
    return assets;
}

void BuildRow(Scene& scene) {
    scene.Settings<SkySettings>() = SkySettings::Evening();
    AddSun(scene)->area = {{-40, 0, -10}, {40, 14, 46}};
    const Ref<Material> ground = Material::Shared("ground", "Ground");
    for (const char* mesh : {"Forecourt ground", "Forecourt hills"})
        scene.Add(mesh).Add<MeshRenderer>(Mesh::Named(mesh), ground).SetShadows(false, true);
    FindObject("Forecourt hills")->SetLocalPosition({0, -0.05f, 0});
    scene.Add("Forecourt")
        .Add<MeshRenderer>(Mesh::Named("Forecourt"),
            std::vector{Material::Shared("leaf", "Leaves"), Material::Shared("solid", "Solid")});
    float x = -12.6f;
    int number = 0;
    for (const std::string& name : TruckTemplates()) {
        Object& truck = *Place(name);
        const quat turn = Euler(0, 38);
        // The z offset of FrontView, turned with the truck, is taken off the position. So the
        // point of the truck's axis level with FrontView lands on (x, 0, 17), and long and short
        // trucks line up at the front, not at their origins.
        truck.SetPose(
            float3(x, 0, 17) - turn * float3(0, 0, truck.Child("FrontView")->LocalPosition().z),
            turn);
        x += 4.5f;
        // "pref Mods 2" fits the second variant of all that can be fitted.
        auto& mods = *truck.Get<VehicleMod>();
        // The livery goes into the preferences under the truck's own key, and has to be there
        // before LoadVariants runs. Without the preference the value is -1 and whatever was stored
        // stays.
        if (const int livery = Preferences::GetInt("Livery", -1); livery >= 0)
            Preferences::SetInt(VehicleKeys::LiveryReady(mods.VehicleID), livery);
        mods.LoadVariants();
        for (const std::string& key : mods.AllModKeys())
            mods.PreviewVariant(key, Preferences::GetInt("Mods"));
        // "pref Rims 0" tries the first rims that are for sale, "pref Livery 2" the third livery.
        mods.ApplyRimModel(Preferences::GetInt("Rims", -1));
        // "pref Cargo 7" puts rice on the first, the next cargo on the second, and so on.
        const int cargo = Preferences::GetInt("Cargo", -1);
        // The count moves on only when cargo is put on, and the remainder wraps past the last
        // kind: with 7, the trucks get 7, 8, 9 and so on, then start over from 0.
        if (cargo >= 0)
            truck.Add<CargoLoad>().PutOn(
                (cargo + number++) % int(CargoKinds.size()), Preferences::GetInt("Overload") == 1);
    }
    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    // The direction reaches from the eye to (0, 1.25, 15), a little behind the line of the fronts
    // at z 17.
    eye.SetPose({-3, 2.6f, 42}, LookAlong({3, -1.35f, -27}));
    auto& camera = eye.Add<Camera>();
    camera.farthest = 6000;
    camera.fieldOfView = 24;
}

// Loads and unloads when the player presses K.
class Loader : public Component {
public:
    void OnFrame(float) override {
        auto& load = Owner().GetOrAdd<CargoLoad>();
        // A press during loading or unloading is dropped, so the flag below can't flip twice for
        // one piece of work.
        if (!Input::Down(Key::K) || load.Busy()) return;
        // The exchange hands back the old value and flips the flag at once, when the work starts
        // and not when it ends.
        load.Start(std::exchange(loaded, !loaded) ? load.Unload()
                                                  : load.Load(Preferences::GetInt("Cargo"),
                                                        Preferences::GetInt("Overload") == 1));
    }

private:
    bool loaded = false;
};

std::vector<Asset> TrackAssets() {
    AddTruckTemplates();
    AddCargoTemplates();
    AddPeopleTemplates();
    std::vector<Asset> assets = TestTrackAssets();
    std::ranges::move(TruckAssets(), std::back_inserter(assets));
    std::ranges::move(CargoAssets(), std::back_inserter(assets));
    std::ranges::move(PeopleAssets(), std::back_inserter(assets));
    return assets;
}

// The preference "VehicleID" says which truck, "View" from where, "Night" when, and "Controls 0"
// that a picture is wanted.
void BuildTrack(Scene& scene) {
    BuildTestTrack(scene);
    auto& track = *FindOne<CorvaTestTrackRefs>(Find::All);
    track.lighting->Apply(Preferences::GetInt("Night") == 1);
    const auto& templates = TruckTemplates();
    // A number past the last truck wraps around to the first ones.
    Object& truck = *Place(templates[Preferences::GetInt("VehicleID") % templates.size()]);
    truck.SetPose(track.driveStart->Position(), track.driveStart->Rotation());
    truck.Get<VehicleMod>()->LoadVariants();
    auto& driven = DrivenTruck::Make(truck);
    truck.Add<VehicleInput>();
    // Has to come before Loader, whose GetOrAdd then finds this load with its room set, instead of
    // adding one without.
    truck.Add<CargoLoad>().room = driven.Room();
    truck.Add<Loader>();

    DriveCamera& eye = driven.AddEye(scene);
    eye.mode = DriveCamera::Mode(Preferences::GetInt("View", int(DriveCamera::Mode::Follow)));
    if (Preferences::GetInt("Controls", 1) == 1)
        DriveControls::Add(*Canvas::Make("Controls").Get<Box>(), *driven.vehicle, eye);
}

}  // namespace

std::vector<SceneEntry> TruckTrials() {
    return {{"Trucks", "Trucks", BuildRow, RowAssets},
        {"TruckTrack", "TruckTrack", BuildTrack, TrackAssets}};
}
