#pragma once

#include "engine/objects/Component.h"

// Asks the player what adverts may know about him, for as long as the law wants an answer.
class ConsentPrompt : public Component {
public:
    void OnStart() override { Start(Ask()); }

private:
    Routine Ask();
};
