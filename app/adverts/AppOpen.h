#pragma once

#include "app/adverts/AdvertNetwork.h"
#include "engine/base/Date.h"
#include "engine/objects/Component.h"

// The advert of the game's start, and of each time when its window comes back.
class AppOpen : public Component {
public:
    bool IsReady() const;
    void ShowAd();
    void LoadAd();

    void OnCreate() override;
    void OnPause() override;
    void OnResume() override;

private:
    void Hear(AdvertEvent event, const std::string& detail);

    std::optional<Advert> appOpenAd;
    Date expireTime;  // on the local clock
};
