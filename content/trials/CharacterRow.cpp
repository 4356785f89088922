#include "bus_company/test_drive/CorvaTestTrackRefs.h"
#include "content/characters/Characters.h"
#include "content/characters/Player.h"
#include "content/driving_menu/DrivingMenu.h"
#include "content/driving_menu/Overlook.h"
#include "content/test_track/TestTrack.h"
#include "content/town/Plots.h"
#include "content/town/TownScene.h"
#include "content/trials/Trials.h"
#include "content/trucks/DrivenTruck.h"
#include "content/trucks/Trucks.h"
#include "driving/menu/outfits/CharacterMenu.h"
#include "driving/menu/outfits/Wardrobe.h"
#include "engine/animation/Animator.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/VehicleInput.h"
#include "vehicles/driving/VehicleSound.h"
#include "vehicles/driving/controls/DriveControls.h"

// All characters in a row, each piece of the wardrobe, and each dance at any moment.

namespace {

std::vector<Asset> RowAssets() {
    std::vector<Asset> assets = CharacterAssets();
    for (const Character& who : Cast())
        assets.push_back(DancesAsset(who));
    std::ranges::move(OverlookAssets(), std::back_inserter(assets));
    assets.push_back(Material::Grain());
    assets.push_back(SkyAsset("evening"));
    return assets;
}

// "pref Dance 5" shows that dance, -1 a walk and -2 a run, "pref Moment 0.4" its picture after so
// much of it; "pref Piece 3" puts the third piece of each slot on everybody, the fourth on the
// next, and so on. "pref Near 2" looks at the second one's face, "pref Turn 90" at all from the
// side. "pref Who 4" shows the fourth one alone, from the beginning of a dance to its end.
void BuildRow(Scene& scene) {
    scene.Settings<SkySettings>() = SkySettings::Evening();
    AddSun(scene)->area = {{-10, 0, -10}, {10, 6, 10}};
    PlaceOverlook(scene);
    const int dance = Preferences::GetInt("Dance"), piece = Preferences::GetInt("Piece"),
              near = Preferences::GetInt("Near"), who = Preferences::GetInt("Who");
    const float turn = Preferences::GetFloat("Turn", float(Preferences::GetInt("Turn")));
    const std::vector<std::string> all = CharacterMenu::LoadCharacters();
    const float apart = dance ? 1.5f : 0.86f;
    std::vector<float3> faces;
    for (size_t i = 0; i < all.size(); ++i) {
        Object& body = *Place(all[who ? size_t(who) - 1 : i]);
        const float x = (3.5f - float(i)) * apart;
        body.SetPose({x, 0.04f, 3}, Euler(0, turn + x * 2));
        CharacterMenu::FitHeight(body);
        for (WardrobeSlot slot : WardrobeSlots) {
            const auto items = Wardrobe::Items(slot);
            if (piece) Wardrobe::Apply(&body, items[(size_t(piece) + i) % items.size()], slot);
        }
        auto& animator = *body.Get<Animator>();
        const std::string state = dance == -1   ? "Walk"
                                  : dance == -2 ? "Run"
                                  : dance == -3 ? "Drive"
                                  : dance       ? "Dance " + std::to_string(dance)
                                                : "Locomotion";
        animator.Set("Speed", dance == -2 ? 1 : dance == -1 ? 0.5f : 0);
        animator.Play(state, who ? float(i) / 8 : Preferences::GetFloat("Moment"));
        if (dance) animator.speed = 0;
        faces.push_back({x, Preferences::GetFloat("High", 1.58f), 3});
    }
    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    auto& camera = eye.Add<Camera>();
    camera.farthest = 6000;
    camera.fieldOfView = Preferences::GetFloat("Angle", near ? 30 : dance ? 8 : 13.5f);
    const float3 at = near ? faces[size_t(near) - 1] : float3(0, dance ? 0.9f : 0.92f, 3);
    const float3 from = near ? at + float3(0.35f, 0.05f, Preferences::GetFloat("Away", 1.25f))
                             : float3(0, dance ? 2.2f : 1.3f, 19);
    eye.SetPose(from, LookAlong(at - from));
}

std::vector<Asset> TrackAssets() {
    AddTruckTemplates();
    std::vector<Asset> assets = TestTrackAssets();
    std::ranges::move(TruckAssets(), std::back_inserter(assets));
    std::ranges::move(PlayerAssets(), std::back_inserter(assets));
    return assets;
}

// Puts the truck there, with its driver and all that he sees.
void AddDriver(Scene& scene, float3 place, quat turn) {
    const auto& templates = TruckTemplates();
    Object& truck = *Place(templates[Preferences::GetInt("VehicleID") % templates.size()]);
    truck.SetPose(place, turn);
    auto& driven = DrivenTruck::Make(truck);
    truck.Add<VehicleInput>();

    DriveCamera& eye = driven.AddEye(scene);
    eye.mode = DriveCamera::Mode(Preferences::GetInt("View", int(DriveCamera::Mode::Follow)));
    Box& screen = *Canvas::Make("Controls").Get<Box>();
    AddPlayer(scene, eye, screen, &DriveControls::Add(screen, *driven.vehicle, eye).Owner());
    if (Preferences::GetInt("Controls", 1) == 0) screen.Owner().Add<Group>().opacity = 0;
}

// "pref VehicleID 3" says which truck, "pref CharacterID 5" who drives it, and "pref Controls 0"
// that a picture is wanted.
void BuildTrack(Scene& scene) {
    BuildTestTrack(scene);
    auto& track = *FindOne<CorvaTestTrackRefs>(Find::All);
    track.lighting->Apply(Preferences::GetInt("Night") == 1);
    AddDriver(scene, track.driveStart->Position(), track.driveStart->Rotation());
}

std::vector<Asset> StreetAssets() {
    AddTruckTemplates();
    std::vector<Asset> assets = TownAssets();
    std::ranges::move(TruckAssets(), std::back_inserter(assets));
    std::ranges::move(PlayerAssets(), std::back_inserter(assets));
    std::ranges::move(VehicleSound::Assets(), std::back_inserter(assets));
    return assets;
}

// The same in the town, at the gate of the place that "pref Place 4" names.
void BuildStreet(Scene& scene) {
    CarWashLighting& lighting = BuildTown(scene);
    lighting.Apply(Preferences::GetInt("Night") == 1);
    const CargoPlace& place = CargoPlaces()[Preferences::GetInt("Place") % CargoPlaces().size()];
    for (const Ref<Light>& light : {lighting.sun, lighting.moon})
        light->area = {place.gate - float3(60, 20, 60), place.gate + float3(60, 20, 60)};
    AddDriver(scene, place.gate + float3(0, 0.3f, 0), Euler(0, place.gateHeading));
}

}  // namespace

std::vector<SceneEntry> CharacterTrials() {
    return {{"Characters", "Characters", BuildRow, RowAssets},
        {"CharacterTrack", "CharacterTrack", BuildTrack, TrackAssets},
        {"CharacterStreet", "CharacterStreet", BuildStreet, StreetAssets}};
}
