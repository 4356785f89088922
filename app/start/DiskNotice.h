#pragma once

#include "engine/canvas/Text.h"

// Tells the player once when nothing can be saved any more, as on a full disk, and once when it is
// over. For the modes that keep everything in the preferences.
class DiskNotice : public Component {
public:
    static void Add();  // for the whole run

    void OnFrame(float) override;

private:
    Ref<Box> plate;
    Ref<Text> words;
    bool told = false;  // that saving fails
    float left = 0;     // seconds
};
