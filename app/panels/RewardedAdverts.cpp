#include "app/panels/RewardedAdverts.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/localisation/LocalizedText.h"
#include "app/panels/Card.h"
#include "engine/base/Number.h"
#include "engine/base/TX.h"

namespace {

// Why none is ready, and for how long.
class Excuse : public Component {
public:
    void OnEnable() override { OnFrame(0); }
    void OnFrame(float) override {
        const RewardedAdManager* adverts = RewardedAdManager::Instance.Get();
        const int seconds = adverts ? int(std::ceil(adverts->SecondsToNext())) : 0;
        const std::string clock = std::to_string(seconds / 60) + ":" +
                                  NumberText(seconds % 60, "00");
        Get<Text>()->Set(seconds > 0 ? TX::F("The next advert is ready in {0}.", clock)
                                     : TX::T("No advert is ready.\nPlease try again later."));
    }
};

}  // namespace

RewardedAdManager& AddRewardedAdverts(Scene& scene, Box& panels) {
    auto& adverts = scene.Add("Adverts").Add<RewardedAdManager>();
    const auto close = [&adverts] { adverts.ModalAdsNotReady->SetActive(false); };
    Box& card = AddCard(panels, "AdsNotReady", {520, 280}, close);
    card.Parent()->Owner().SetActive(false);
    adverts.ModalAdsNotReady = card.Parent()->Owner();
    Text& excuse = AddText(card, "",
        {.anchor = {0.5f, 1},
            .pos = {0, -80},
            .size = {440, 80},
            .font = 26,
            .color = Cream,
            .align = Align::Centre,
            .bestFitFrom = 16});
    excuse.Owner().Add<NoLocalize>();
    excuse.Owner().Add<Excuse>();
    AddButton(card, "OK",
        {.anchor = {0.5f, 0},
            .pos = {0, 64},
            .size = {200, 60},
            .font = 24,
            .color = Field,
            .corner = 12},
        close);
    return adverts;
}
