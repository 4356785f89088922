#pragma once

#include "app/adverts/AdvertNetwork.h"
#include "engine/canvas/Text.h"

// One of the game's own adverts. It lies over everything and takes all input until the player
// closes it. Who closes one too soon gets no reward.
class AdvertCard : public Component {
public:
    using Listener = std::function<void(AdvertEvent event)>;
    static void Show(AdvertKind kind, Listener listener);
    static bool Showing();

    void OnStart() override;
    void OnFrame(float) override;

private:
    void Build(Box& screen);
    void Close();

    AdvertKind kind = AdvertKind::Interstitial;
    Listener listener;
    float secondsLeft = 0;
    bool rewarded = false;
    bool leaves = false;  // the key; it closes an advert that is over
    Ref<Text> countdown;
    Ref<Object> closeButton;
    Subscription keys;
};
