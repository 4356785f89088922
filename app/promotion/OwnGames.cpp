/*
 * Tells the game's own modes from pages on the web by their links. Find looks a link up in Games:
 * a match has a translated title and a program to go on with, and anything else goes to the
 * browser. Others reads a feed and leaves out what is disabled or already running.
 */
#include "app/promotion/OwnGames.h"

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/base/TX.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/NextProgram.h"

#include <cerrno>

namespace {

constexpr std::string_view OwnLink = "kelvane:";

// The name serves three times: car_wash is found in "kelvane:car_wash", ends the program's name
// kelvane_car_wash, and becomes car-wash for the play command.
struct OwnGame {
    const char *name, *title;
};
// TX
constexpr OwnGame Games[] = {
    {"company", "Bus company"},
    {"driving", "Truck driving"},
    {"car_wash", "Car wash"},
};

const OwnGame* Find(const std::string& link) {
    for (const OwnGame& game : Games)
        if (link == std::string(OwnLink) + game.name) return &game;
    return nullptr;
}

// The programs are named after their modes: kelvane_driving.
bool IsRunning(const PromoData& promo) {
    const OwnGame* game = Find(promo.url);
    // A link outside the table never counts as running, so campaigns for web pages stay in the
    // list.
    return game && std::string_view(program_invocation_short_name).ends_with(game->name);
}

}  // namespace

std::vector<PromoData> OwnGames::Others(const std::string& feed) {
    std::vector<PromoData> games;
    std::string error;
    if (const auto text = Resources::Text(feed); text && !FromJson(*text, games, &error))
        Log::Warning("[FeaturedGame] JSON Error: " + error);
    std::erase_if(games, [](const PromoData& promo) { return !promo.enable || IsRunning(promo); });
    return games;
}

std::string OwnGames::Title(const std::string& link) {
    const OwnGame* game = Find(link);
    return game ? TX::T(game->title) : "";
}

std::string OwnGames::Open(const std::string& link) {
    const OwnGame* game = Find(link);
    if (!game) {
        Device::OpenWebPage(link);
        return {};
    }
    if (NextProgram::GoOnWith(std::string("kelvane_") + game->name)) return {};
    return TX::F("Not built yet. Start it in a terminal: {0}",
        "./play " + ReplaceAll(game->name, "_", "-"));
}
