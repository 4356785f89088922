#include "app/start/StartHooks.h"

#include "app/start/CorvaBoot.h"

void AddStartHooks() {
    Scenes::BeforeFirstScene(CorvaBoot::Boot);
}
