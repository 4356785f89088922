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
    // Rupiah have dots between their thousands in every language, so all other numbers do, too:
    // beside them 769,218 km would read as 769.
    SetCulture(Culture::Device, CultureFacts{.group = "."});
    Scenes::BeforeFirstScene(CorvaBoot::Boot);
    Scenes::BeforeFirstScene(CorvaGraphics::Boot);
    Scenes::AfterFirstScene(CorvaAudio::Init);
    Scenes::AfterFirstScene(AdAudio::Boot);
    Scenes::AfterFirstScene(Localization::Boot);
    Scenes::AfterFirstScene(TalvikScreenFit::Boot);
}
