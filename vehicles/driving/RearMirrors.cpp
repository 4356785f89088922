#include "vehicles/driving/RearMirrors.h"

#include "engine/base/Preferences.h"
#include "engine/drawing/Graphics.h"
#include "vehicles/driving/DriveCamera.h"

namespace {

constexpr float2 Glass{0.17f, 0.46f};
constexpr float BeforeHousing = 0.061f;
constexpr int2 Pixels{144, 390};
constexpr int Turns = 4;  // each is drawn in one picture of so many

}  // namespace

void RearMirrors::OnCreate() {
    for (const char* name : {"Spion_L", "Spion_R"}) {
        Object* housing = Owner().Below(name);
        if (!housing) continue;
        const float side = Owner().ToLocal(housing->Position()).x < 0 ? -1.0f : 1.0f;

        Object& eyeObject = Owner().Add("MirrorEye");
        eyeObject.SetPosition(housing->Position());
        eyeObject.SetLocalRotation(Euler(6, 180 - side * 5));
        auto& camera = eyeObject.Add<Camera>();
        camera.fieldOfView = 52;
        camera.farthest = 500;
        camera.effects = camera.shadows = camera.smoothEdges = false;
        camera.target = Texture::Make(PictureData::Filled(Pixels.x, Pixels.y, 0xFF302820));
        camera.SetEnabled(false);

        Object& glass = housing->Add("Glass");
        glass.SetLocalPosition({0, 0, -BeforeHousing});
        glass.SetLocalScale(float3(Glass, 1));
        const Ref<Material> picture = Material::Make("unlit", {.name = "Mirror"});
        picture->Set("_BaseMap", camera.target);
        picture->SetArea({1, 0}, {-1, 1});  // left is right
        auto& shown = glass.Add<MeshRenderer>(UnitQuad(), picture);
        shown.SetShadows(false, false);
        mirrors.push_back({shown, camera});
    }
}

void RearMirrors::OnLate(float) {
    const bool used = eye && eye->Working() && eye->mode == DriveCamera::Mode::Driver &&
                      Preferences::GetInt("mirror") == 1;
    for (size_t i = 0; i < mirrors.size(); ++i) {
        mirrors[i].glass->SetVisible(used);
        const bool itsTurn = Graphics::Drawn() % Turns == int(i) * Turns / 2;
        const Camera* driver = Camera::Main();
        mirrors[i].camera->SetEnabled(
            used && itsTurn && driver && driver->Sees(mirrors[i].glass->WorldBox()));
    }
}
