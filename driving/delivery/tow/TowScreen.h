#pragma once

#include "engine/canvas/Box.h"

// The tow, with its button at the end of that row and the card that offers it.
void AddTow(Object& control, Box& row);
