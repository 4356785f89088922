#include "app/start/StartHooks.h"

#include "app/localisation/Localization.h"
#include "app/start/CorvaBoot.h"
#include "engine/base/TX.h"

void AddStartHooks() {
    TX::SetLookUp(Localization::T);
    Scenes::BeforeFirstScene(CorvaBoot::Boot);
    Scenes::AfterFirstScene(Localization::Boot);
}
