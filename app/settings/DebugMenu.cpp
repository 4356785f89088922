/*
 * Writes the quality level, the resolution and the mixer's volumes into a text twice a second if
 * debugOn is set at the start. OnFrame works apart from that and starts either sound again once it
 * has ended, whatever debugOn says.
 */
#include "app/settings/DebugMenu.h"

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/drawing/Quality.h"
#include "engine/sequences/Waits.h"
#include "engine/sound/Sounds.h"

void DebugMenu::OnStart() {
    debugText->Owner().SetActive(debugOn);
    clearSaveObj->SetActive(debugOn);
    // debugOn is read only here, so setting it later starts no routine.
    if (debugOn) Start(ShowValues());
}

void DebugMenu::OnFrame(float) {
    for (const Ref<SoundSource>& audio : {fxsAudio, musicAudio}) {
        if (!audio->Playing()) audio->Play();
    }
}

Routine DebugMenu::ShowValues() {
    while (true) {
        const int2 screen = Device::Now().screen;
        debugText->Set(*Format("Engine Settings\n"
                               "{0} : Quality\n"
                               "{1} x {2} : Resolution\n"
                               "{3} : AA\n"
                               "{4} : Vol Main\n"
                               "{5} : Vol FXs\n"
                               "{6} : Vol Music\n",
            Quality::LevelNames[Quality::Level()], screen.x, screen.y, Quality::Now().antiAliasing,
            Sounds::GroupVolume("mainVolume"), Sounds::GroupVolume("fxVolume"),
            Sounds::GroupVolume("musicVolume")));
        // Hands control back between two rounds; without it the endless loop would hold up the
        // frame.
        co_await Seconds(0.5f);
    }
}
