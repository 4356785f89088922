#include "bus_company/shell/DepotView.h"

#include "app/localisation/Localization.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "engine/base/TX.h"

void DepotView::OnCreate() {
    OverlayPart::OnCreate();
    camera = FindOne<CorvaCamera>();
    if (!camera) return;
    BuildButton();
    Relabel();
    listeners = {
        Localization::Changed.Listen([this] { Relabel(); }),
        camera->OnBusTapped.Listen([this](int uid) { ui->OpenBus(uid); }),
        camera->OnViewChanged.Listen([this](int view) {
            Relabel();
            if (view == CorvaCamera::FollowView && !CorvaGarage3D::PickMovingBus())
                ui->Toast(TX::T("No bus moving right now"));
        }),
    };
}

void DepotView::BuildButton() {
    button = &Btn(*ui->safe, "",
        {.name = "CameraView",
            .pos = {118, -104},
            .size = {220, 44},
            .font = 15,
            .color = CardC,
            .textColor = Gold},
        [this] {
            ui->Click();
            camera->NextView();
        });
    AddImage(*button->Component::Get<Box>(), {Texture::Packaged("Corva/UI/ic_video")},
        {.name = "Icon", .anchor = {0, 0.5f}, .pos = {12, 0}, .size = {24, 24}, .color = Gold})
        .takesTouches = false;
    button->Owner().Below<Text>(Find::All)->Component::Get<Box>()->SetOffsets({42, 0}, {-8, 0});
}

void DepotView::Relabel() {
    const std::string view = TX::T(CorvaCamera::ViewNames[camera->view]);
    button->Owner().Below<Text>(Find::All)->Set(TX::F("Camera: {0}", view));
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
