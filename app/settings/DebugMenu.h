#pragma once

#include "engine/canvas/Text.h"
#include "engine/sound/SoundSource.h"

// What engine and mixer are set to, for a look behind the scenes. Its two sounds play on and on, to
// try the volumes.
class DebugMenu : public Component {
public:
    bool debugOn = false;
    Ref<RichText> debugText;
    Ref<SoundSource> fxsAudio, musicAudio;
    Ref<Object> clearSaveObj;  // only for a look behind the scenes, too

    void OnStart() override;
    void OnFrame(float) override;

private:
    Routine ShowValues();
};
