#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

enum class AdvertKind { AppOpen, Interstitial, Rewarded };

// What becomes of an advert on the screen. Its reward comes while it is still there, or up to a
// second after its close.
enum class AdvertEvent { Opened, Impression, Clicked, Paid, Rewarded, Closed, FailedToOpen };

// A loaded advert. It fills the screen once, and never lies over another one.
class Advert {
public:
    explicit Advert(AdvertKind kind) : kind(kind) {}

    // `detail` is why it failed, or what it has paid.
    using Listener = std::function<void(AdvertEvent event, const std::string& detail)>;
    bool CanShow() const;
    void Show(Listener listener);

private:
    AdvertKind kind;
    bool shown = false;
};

// The service that brings adverts. None serves this platform, so the game shows its own: see
// house/. All answers come in a later frame.
class AdvertNetwork {
public:
    using Adapters = std::map<std::string, std::string>;  // what state each one is in
    using Started = std::function<void(const std::optional<Adapters>& adapters)>;
    static void Start(Started started);

    // An advert with a word about it, or why there is none.
    using Loaded = std::function<void(std::optional<Advert> advert, const std::string& detail)>;
    static void Load(AdvertKind kind, Loaded loaded);

    static bool Showing();
};
