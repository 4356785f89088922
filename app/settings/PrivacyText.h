#pragma once

#include "engine/canvas/Kit.h"

// What the game stores, where, and what it sends. Each time it is shown it is written anew, in the
// player's language.
Text& AddPrivacyText(Box& parent, const TextStyle& style);
