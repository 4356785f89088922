#pragma once

#include "content/sounds/maker/Track.h"

// The interface knocks on bamboo and strikes small bronze bars.
Track Click();
Track ControlClick();
Track Confirm();
Track Whoosh();
Track EarnMoney();
Track LowMoney();
Track Cash();

// Loops.
Track MenuTheme();
Track YardAmbience();
