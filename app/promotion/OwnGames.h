#pragma once

#include "engine/base/Json.h"

// One campaign, as a feed tells it.
struct PromoData {
    bool enable = false;
    std::string campaign, image, url;
};
JSON_RECORD(PromoData, enable, campaign, image, url)

// The game's modes are programs of their own, and each leads to the others: a link such as
// "kelvane:driving" ends this one and starts that.
class OwnGames {
public:
    // All but the running one, from a packaged feed. None if the feed is not packaged.
    static std::vector<PromoData> Others(const std::string& feed);

    static std::string Title(const std::string& link);  // "" for a page on the web

    // Or a web page in the browser. Answers what the player has to do first, or nothing.
    static std::string Open(const std::string& link);
};
