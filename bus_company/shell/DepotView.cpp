#include "bus_company/shell/DepotView.h"

#include "app/localisation/Localization.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/CorvaExplore.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "engine/base/TX.h"

void DepotView::OnCreate() {
    OverlayPart::OnCreate();
    camera = FindOne<CorvaCamera>();
    if (!camera) return;
    BuildButtons();
    Relabel();
    CorvaExplore::OpenBus = [this](int uid) { ui->OpenBus(uid); };
    CorvaExplore::PanelOpen = [this] { return ui->PanelOpen() || CorvaGarasi::IsOpen; };
    listeners = {
        Localization::Changed.Listen([this] { Relabel(); }),
        camera->OnBusTapped.Listen([this](int uid) { ui->OpenBus(uid); }),
        camera->OnViewChanged.Listen([this](int view) {
            Relabel();
            if (view == CorvaCamera::FollowView && !camera->Follows())
                ui->Toast(TX::T("No bus moving right now"));
        }),
    };
}

void DepotView::BuildButtons() {
    constexpr float Height = 44;
    const auto add = [&](Box& parent, const char* name, float2 pos, Colour color, Colour ink,
                         const char* icon, auto action) -> Button& {
        Button& added = Btn(parent, "",
            {.name = name,
                .pos = pos,
                .size = {220, Height},
                .font = 15,
                .color = color,
                .textColor = ink},
            [this, action] {
                ui->Click();
                action();
            });
        AddImage(*added.Component::Get<Box>(), {Texture::Packaged(icon)},
            {.name = "Icon", .anchor = {0, 0.5f}, .pos = {12, 0}, .size = {24, 24}, .color = ink})
            .takesTouches = false;
        added.Owner().Below<Text>(Find::All)->Component::Get<Box>()->SetOffsets({42, 0}, {-8, 0});
        return added;
    };
    button = &add(*ui->safe, "CameraView", {118, -104}, CardC, Gold, "Corva/UI/ic_video",
        [this] { camera->NextView(); });
    explore = &add(*button->Component::Get<Box>(), "Explore", {110, -Height - 30}, Gold,
        Navy.WithAlpha(1), "Corva/UI/ic_walk", [] { CorvaExplore::Enter(); });
}

void DepotView::Relabel() {
    const std::string view = TX::T(CorvaCamera::ViewNames[camera->view]);
    button->Owner().Below<Text>(Find::All)->Set(TX::F("Camera: {0}", view));
    explore->Owner().Below<Text>(Find::All)->Set(TX::T("EXPLORE"));
}

void DepotView::OnDestroy() {
    CorvaExplore::OpenBus = nullptr;
    CorvaExplore::PanelOpen = [] { return false; };
}

void DepotView::OnFrame(float) {
    if (button) button->Owner().SetActive(camera->Enabled() && !ui->PanelOpen());
}

bool DepotView::LookAt(int busUid) {
    const Object* bus = CorvaGarage3D::BusTransform(busUid);
    if (!bus || !camera) return false;
    camera->Focus(bus->Position());
    ui->Close();
    return true;
}

void DepotView::Follow(int busUid) {
    Object* bus = CorvaGarage3D::BusTransform(busUid);
    if (!bus || !camera) return;
    ui->Close();
    camera->FollowBus(bus);
}

void DepotView::FlyIn() {
    if (camera) camera->IntroFly();
}
