#pragma once

#include "app/cloud/Reply.h"

// The outside form on which players decide that. The game's own adverts know nothing about anybody,
// so the law wants no answer here.
class ConsentForm {
public:
    static Reply Update();  // finds out whether an answer is required
    static bool Required();
    static Reply Load();
    static Reply Show();  // until it is dismissed, with an answer or without
};
