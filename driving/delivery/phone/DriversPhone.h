#pragma once

#include "engine/canvas/Box.h"

class JobManager;
class PhoneMapUI;

// The driver's telephone, in the upper right corner of the screen: it shows the map and the way,
// the client writes to it, and calls when he has waited too long. A press opens the chat.
PhoneMapUI& AddDriversPhone(JobManager& job, Object& player);
