#pragma once

#include "bus_company/screens/CorvaUI.h"
#include "bus_company/shell/CorvaSimHost.h"
#include "bus_company/sim/TestCatalogue.h"
#include "engine/canvas/Probe.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/scenes/Scenes.h"

// A company that has just been founded, with the overlay on it, and no depot behind.
class TestOverlay : public CatalogueWorld {
protected:
    TestOverlay() {
        Scenes::SetTable({{"Play", "Play", [](Scene& scene) {
                               scene.Add("Company").Add<CorvaSimHost>();
                               CorvaUI::Make();
                           }}});
        Preferences::SetInt("corva_new", 1);
        Open();
    }
    void TearDown() override {
        World::Clear();
        Input::Clear();
        Device::Now() = {};
    }

    // As if the player had left and come back.
    void Open() {
        Scenes::LoadNow("Play");
        Pass(0.5f);
    }

    static void Pass(float seconds) {
        for (; seconds > 0.001f; seconds -= 0.05f)
            World::Step(0.05f);
    }

    // The guide is out of the way, as it is for most of a company's life.
    void SkipGuide() {
        Company().S.tutorialDone = true;
        Ui().CloseModal();
        Pass(0.5f);
    }

    static Overlay& Ui() { return *FindOne<Overlay>(); }
    static CorvaSim& Company() { return *CorvaSim::I; }
    static std::string ToastText() { return Probe("Toast").Words(); }
};
