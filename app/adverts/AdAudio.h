#pragma once

#include "engine/objects/Component.h"

// Silence while an advert fills the screen. A sound pause of the game's own is left alone.
class AdAudio : public Component {
public:
    static void Boot();

    static void Pause();
    static void Resume();  // from the next frame on; any thread may call it

    void OnFrame(float) override;
    void OnFocus(bool gained) override;
};
