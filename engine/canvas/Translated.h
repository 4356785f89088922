#pragma once

#include "engine/objects/Object.h"

// Beside a text that was translated as it was made: what it says in English, for whoever changes
// the language later.
class Translated : public Component {
public:
    std::string english;
};
