#pragma once

#include "engine/objects/Component.h"

// Invites the player back: a week of reminders, each morning to the daily reward and each evening
// to play. They are set anew whenever he leaves.
class MobileNotificationManager : public Component {
public:
    static inline bool dailyReward = false;  // not every mode has one

    void OnStart() override;
    void OnPause() override;
};
