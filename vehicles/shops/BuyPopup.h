#pragma once

#include "app/panels/PanelMotion.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"

#include <cstdint>
#include <memory>

// What somebody has tried on a vehicle and may keep, as it was when he asked for it, whatever he
// tries on meanwhile.
struct Purchase {
    enum class Paid { Money, Advert };

    std::string name;                       // for the player
    std::string placement;                  // of the advert, and for whoever counts
    int64_t price = 0;                      // 0 if an advert is all that it takes
    std::function<bool(Paid how)> install;  // saves it; false if it can no longer be had
    // What may fail, such as writing a file, comes before anything is paid; false: nothing is.
    std::function<bool()> prepare = {};
    bool forMoneyOnly = false;  // no advert pays for it

    static void Report(const char* category, const std::string& item, Paid how, int64_t price);
};

// How a mode is paid. By itself with the player's coins, and with the adverts of the scene.
struct Till {
    std::function<bool(const Purchase&)> take;  // the price; refuses by itself and says why
    std::function<void(const Purchase&, std::function<void()> earned)> showAdvert;
    std::function<std::string(int64_t price)> written;
    std::function<int64_t()> owned;
    // If the money isn't in the preferences: it is not saved before what this answers is gone.
    std::function<std::shared_ptr<void>()> holdCash = {};

    static Till Coins();
};

// Asks what is to be given for what the player has tried on. All shops of a screen share it: each
// says after every change what is wanted now, and sells nothing by itself.
class BuyPopup : public Component {
public:
    // What the screen builds.
    Ref<Object> modal;
    Ref<Box> content;
    Ref<Text> nameText, priceText;
    Ref<Button> buy, watchAd, cancel;

    Till till = Till::Coins();
    Event<> OnBought;
    Event<> OnCancelled;  // what was tried on is to be taken off again

    void Offer(std::optional<Purchase> now);  // nothing: it closes
    bool Open() const { return wanted.has_value(); }
    void Buy();
    void WatchAd();
    void WatchAd(Purchase purchase);  // without having been asked

    void OnStart() override;
    void OnFrame(float) override;

private:
    static constexpr float Seconds = 0.2f;

    bool Sell(const Purchase& purchase) const;

    Colour affordable;
    std::optional<Purchase> wanted;
    PanelMotion motion;
};
