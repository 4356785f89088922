#pragma once

#include "engine/base/Json.h"
#include "engine/objects/Object.h"

// What is written about a recording, beside the player's data.
struct ContentMetadata {
    int session = 1;
    std::string game, version, company, gameUrl;
    std::string from, to, route;
    std::string buildDate, recordedAt;
};
JSON_RECORD(ContentMetadata, session, game, version, company, gameUrl, from, to, route, buildDate,
    recordedAt)

// What a text beside it may tell of the game.
struct GameMetadata {
    std::string gameName, tagLine, gameUrl, versionName, country;
    std::vector<std::string> cities;
};
JSON_RECORD(GameMetadata, gameName, tagLine, gameUrl, versionName, country, cities)

// A series of recordings: each shows another vehicle in another livery on the way from one city to
// the next. The preferences remember how far the series has come. It overwrites the player's route,
// so only tools use it.
class Recordings {
public:
    int vehicleID = 0, liveryID = -1;
    std::string rimsColorCode = "#7C7C7C";
    int startIndex = 0, finishIndex = 1;
    int contentSession = 1, contentSessionCount = 9;
    std::vector<std::string> cities;

    // Before the scene is loaded.
    void LoadCities();
    void NextVehicle(int vehicles);  // from the last one to the first
    void NextLivery(int liveries);
    void RandomRimsColor();
    bool NextRoute(int spawnPoints);  // false if there is none
    void SaveMetadata() const;

    // And on the vehicle that stands there then.
    void ApplyLivery(Object& vehicle) const;
    void ApplyRimsColor(Object& vehicle) const;
    void Tell() const;
};
