#include "bus_company/bodywork/BusPaint.h"

#include "bus_company/bodywork/CorvaLivery.h"
#include "engine/drawing/Camera.h"

void BusPaint::FindSurfaces() {
    for (MeshRenderer* part : Owner().AllBelow<MeshRenderer>(Find::All)) {
        const std::string& name = part->Owner().name;
        if (name == "Body") body = part;
        for (int slot = 0; slot < std::ssize(part->Materials()); ++slot) {
            const Ref<Material> own = part->Materials()[slot];
            if (own && (own->Shader() == "paint" || own->Shader() == "glass"))
                surfaces.push_back({part, slot, own, name.starts_with("Body_")});
        }
    }
}

void BusPaint::Wear(int now, bool onGlass) {
    if (surfaces.empty()) FindSurfaces();
    livery = now;
    LiveryPicture& picture = CorvaLivery::Picture(livery);
    for (const auto& [part, slot, own, fromAfar] : surfaces) {
        if (!part) continue;
        const bool covered = own->Shader() == "paint" || onGlass;
        const Ref<Material> material = covered ? picture.Over(own, fromAfar) : own;
        if (part->Materials()[slot] != material) part->SetMaterial(slot, material);
    }
}

void BusPaint::TakeOff() {
    livery = -1;
    for (const auto& [part, slot, own, fromAfar] : surfaces) {
        if (part) part->SetMaterial(slot, own);
    }
}

// Until it has been in a first picture, each bus shows its finest body, however far it is.
float BusPaint::Away() const {
    const Camera* camera = Camera::Main();
    return body && body->InUse() && camera
               ? glm::distance(camera->Owner().Position(), Owner().Position())
               : INFINITY;
}

void BusPaint::OnFrame(float dt) {
    if (drawing) {
        if (!drawing->Ready()) return;
        CorvaLivery::Finish(drawn, drawing->await_resume());
        drawing.reset();
    }
    if (livery < 0) return;
    LiveryPicture& picture = CorvaLivery::Picture(livery);
    constexpr float LooksAgainAfter = 0.4f, ForgottenAfter = 1.5f;  // seconds; many only drive past
    constexpr float Reach = 45;                                     // metres
    const float away = Away();
    const bool near = away < Reach;
    if (near) picture.SeenFrom(away);
    if (!near && nearFor > 0) After(ForgottenAfter, CorvaLivery::ShrinkIdle);
    nearFor = near ? nearFor + dt : 0;
    if (picture.Whole()) return;
    const bool worthIt = nearFor > LooksAgainAfter && CorvaLivery::AmongNearest(picture);
    if (!worthIt && !picture.Unknown()) return;
    if (painter && painter->drawing) return;
    painter = this;
    drawn = livery;
    drawing = std::make_unique<Background<LiveryPicture::Drawn>>(
        std::function([make = CorvaLivery::MakerOf(livery)] { return LiveryPicture::Draw(make); }));
}
