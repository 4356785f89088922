#include "app/start/StartHooks.h"

#include "app/adverts/AdAudio.h"
#include "app/fit/TalvikScreenFit.h"
#include "app/graphics/CorvaGraphics.h"
#include "app/localisation/Localization.h"
#include "app/sound/CorvaAudio.h"
#include "app/start/CorvaBoot.h"
#include "engine/base/TX.h"

void AddStartHooks() {
    TX::SetLookUp(Localization::T);
    Scenes::BeforeFirstScene(CorvaBoot::Boot);
    Scenes::BeforeFirstScene(CorvaGraphics::Boot);
    Scenes::AfterFirstScene(CorvaAudio::Init);
    Scenes::AfterFirstScene(AdAudio::Boot);
    Scenes::AfterFirstScene(Localization::Boot);
    Scenes::AfterFirstScene(TalvikScreenFit::Boot);
}
