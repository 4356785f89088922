#include "content/menu/MenuScene.h"

#include "app/sound/MenuThemeAudio.h"
#include "bus_company/shell/CorvaMenu.h"
#include "content/buildings/Walls.h"
#include "content/buses/Buses.h"
#include "content/depot/Pieces.h"
#include "content/depot/Signs.h"
#include "content/menu/Forecourt.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"

#include <algorithm>

namespace {

constexpr Sign OfficeSign{"Office", 0, 0, {0, 8.1f, 4.2f}, 0, {8.6f, 1.2f}};

// Shows all that lies between the edges of a wide window in a narrow one as well.
class WholeWidth : public Component {
public:
    void OnFrame(float) override {
        constexpr float FieldOfView = 24, Wide = 16.0f / 9;
        const float2 screen = Device::Now().screen;
        const float narrower = std::max(Wide * screen.y / screen.x, 1.0f);
        Get<Camera>()->fieldOfView = glm::degrees(
            2 * std::atan(narrower * std::tan(glm::radians(FieldOfView / 2))));
    }
};

MeshRenderer& Show(Scene& scene, const char* mesh, std::vector<Ref<Material>> materials) {
    return scene.Add(mesh).Add<MeshRenderer>(Mesh::Named(mesh), std::move(materials));
}

// The coach stands between title and card, and the office's sign looks over its roof.
void PlaceCamera(Scene& scene) {
    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    eye.SetPose({0.35f, 1.7f, 48}, LookAlong({-2.5f, 3.1f, -48}));
    eye.Add<Camera>().farthest = 6000;  // up to the volcano
    eye.Add<WholeWidth>();
}

void AddSounds(Scene& scene) {
    auto& audio = scene.Add("Sounds").Add<MenuThemeAudio>();
    audio.music = Sound::Packaged("Sounds/MenuTheme");
    audio.click = Sound::Packaged("Sounds/Click");
    audio.confirm = Sound::Packaged("Sounds/Confirm");
    audio.confirmButtons = {"Btn_OPEN THE GARAGE", "Btn_FOUND A NEW PO", "Btn_FOUND", "Btn_YES"};
}

}  // namespace

std::vector<Asset> MenuAssets() {
    AddBusTemplates();
    std::vector<Asset> assets = BusAssets({"exec"});
    std::ranges::move(ForecourtAssets(), std::back_inserter(assets));
    for (const std::vector<Asset>& depot : {PieceAssets(), BoardAssets()}) {
        std::ranges::copy_if(depot, std::back_inserter(assets), [](const Asset& asset) {
            return asset.name == "Office" || asset.name == "Board Office";
        });
    }
    for (const char* sound : {"Sounds/MenuTheme", "Sounds/Click", "Sounds/Confirm"})
        assets.push_back(SoundAsset(sound));
    assets.push_back(Material::Grain());
    assets.push_back(SkyAsset("evening"));
    return assets;
}

void BuildMenu(Scene& scene) {
    scene.Settings<SkySettings>() = SkySettings::Evening();
    AddSun(scene)->area = {{-40, 0, -10}, {40, 14, 46}};
    const Ref<Material> ground = Material::Shared("ground", "Ground"),
                        solid = Material::Shared("solid", "Solid");
    // Ground that cast shadows would stretch the shadow's picture over the whole country.
    Show(scene, "Forecourt ground", {ground}).SetShadows(false, true);
    MeshRenderer& hills = Show(scene, "Forecourt hills", {ground});
    hills.SetShadows(false, true);
    hills.Owner().SetLocalPosition({0, -0.05f, 0});  // the forecourt lies on them
    Show(scene, "Forecourt", {Material::Shared("leaf", "Leaves"), solid});
    Object& office = Show(scene, "Office", {solid, Material::Shared("glass", "Glass")}).Owner();
    PlaceSign(office, OfficeSign);
    Object& coach = *Place("Corva/Buses/exec");
    coach.SetPose({2.75f, 0, 20}, Euler(0, 35));
    PlaceCamera(scene);
    AddSounds(scene);

    auto& menu = Canvas::Make("Menu").Owner().Add<CorvaMenu>();
    menu.officeSigns = {office.Below<WorldText>(Find::All)};
    menu.bus = coach;
}
