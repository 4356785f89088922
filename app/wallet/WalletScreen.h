#pragma once

#include "engine/canvas/Box.h"

// The wallet with its offer of coins. It stays for the whole run, over the screens of all scenes.
void BuildWallet();

// The panel of the daily reward, on a scene's canvas.
class DailyRewardManager& BuildDailyReward(Box& screen);
