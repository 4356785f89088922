#pragma once

#include "engine/canvas/Box.h"

// The company's look: its logo, shade below the texts, and a bar with a moving light. Done once for
// each panel. False if the logo is missing; then the panel stays as it is.
bool DressLoadingPanel(Box& panel);
