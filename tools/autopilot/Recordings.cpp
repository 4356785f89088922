#include "tools/autopilot/Recordings.h"

#include "driving/offers/RouteManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Platform.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/base/Resources.h"
#include "vehicles/lamps/Rainbow.h"
#include "vehicles/parts/VehicleCatalogue.h"
#include "vehicles/parts/VehicleKeys.h"
#include "vehicles/parts/VehicleMod.h"

#include <filesystem>

namespace {

constexpr const char *LastVehicle = "DemoLastVehicleID", *LastLivery = "DemoLastLiveryID",
                     *LastRoute = "DemoSequentialRouteStartIndex";

std::string BesideData(const char* name) {
    return (std::filesystem::path(Files::DataFolder()).parent_path() / name).string();
}

std::string OfCount(int number, int count) {
    return Digits(number) + " / " + Digits(count);
}

std::string ReadGameUrl() {
    const std::string path = BesideData("Game_Metadata.json");
    GameMetadata game;
    std::string text, error;
    if (!Files::Exists(path))
        Log::Warning("[DEMO] Game_Metadata.json tidak ditemukan = " + path);
    else if (!Files::Read(path, text, &error) || !FromJson(text, game, &error))
        Log::Warning("[DEMO] Game_Metadata.json gagal dibaca = " + error);
    else
        Log::Info("[DEMO] Game URL = " + game.gameUrl);
    return game.gameUrl;
}

const VehicleMod* ModsOf(const Object& vehicle) {
    return vehicle.Below<VehicleMod>(Find::All);
}

}  // namespace

void Recordings::LoadCities() {
    cities.clear();
    const auto list = Resources::Text("CityList");
    if (!list) return Log::Error("[DEMO] CityList tidak ditemukan.");
    for (const City& city : ReadCities(*list))
        cities.push_back(city.name);
    Log::Info("[DEMO] City loaded = " + Digits(cities.size()));
}

void Recordings::NextVehicle(int vehicles) {
    const int last = Preferences::GetInt(LastVehicle, -1);
    vehicleID = vehicles == 0 ? 0 : (last > 0 && last < vehicles ? last : vehicles) - 1;
    Preferences::SetInt("VehicleID", vehicleID);
    Preferences::SetInt(LastVehicle, vehicleID);
    Preferences::Save();
    Log::Info("[DEMO] Vehicle Reverse Sequential = " + OfCount(vehicleID, vehicles) +
              " | Start from last index");
}

void Recordings::NextLivery(int liveries) {
    const int next = Preferences::GetInt(LastLivery, -1) + 1;
    liveryID = liveries == 0 ? -1 : next >= 0 && next < liveries ? next : 0;
    Preferences::Delete(VehicleKeys::Livery(vehicleID));
    Preferences::SetInt(VehicleKeys::LiveryReady(vehicleID), liveryID);
    Preferences::SetInt(LastLivery, liveryID);
    Preferences::Save();
    Log::Info("[DEMO] Livery Global Sequential = " + OfCount(liveryID, liveries) +
              " | Vehicle = " + Digits(vehicleID));
}

void Recordings::RandomRimsColor() {
    const Colour full = Rainbow(Random::Float(0, 1));
    const float saturation = Random::Float(0.55f, 0.95f), bright = Random::Float(0.65f, 1);
    const auto part = [&](float share) { return bright * Blend(1.0f, share, saturation); };
    rimsColorCode = VehicleMod::Written({part(full.r), part(full.g), part(full.b)});
    Preferences::SetText(VehicleKeys::RimsColor(vehicleID), rimsColorCode);
    Log::Info("[DEMO] Rims Color = " + rimsColorCode);
}

bool Recordings::NextRoute(int spawnPoints) {
    const int count = std::min(int(cities.size()), spawnPoints);
    if (count < 2) {
        Log::Error("[DEMO] City / SpawnPoint kurang dari 2.");
        return false;
    }
    contentSessionCount = count - 1;
    startIndex = Preferences::GetInt(LastRoute, -1) + 1;
    if (startIndex < 0 || startIndex >= contentSessionCount) startIndex = 0;
    finishIndex = startIndex + 1;
    contentSession = startIndex + 1;
    const std::string &from = cities[startIndex], &to = cities[finishIndex];
    Preferences::SetInt(LastRoute, startIndex);
    Preferences::SetInt("DemoContentSession", contentSession);
    RouteManager way;
    for (const std::string& city : cities)
        way.board.cities.push_back({city});
    way.incomePerCity = 10'000;
    way.Choose(startIndex, finishIndex);
    way.HandOver(nullptr);
    Log::Info("[DEMO] Sequential Route = " + OfCount(contentSession, contentSessionCount));
    Log::Info("[DEMO] Route = " + from + " -> " + to);
    return true;
}

void Recordings::SaveMetadata() const {
    const std::string now = DateText(Clock::Local(), "yyyy-MM-dd HH:mm:ss");
    const ContentMetadata metadata{.session = contentSession,
        .game = "Kelvane",
        .version = Platform::Version,
        .company = "Kelvane",
        .gameUrl = ReadGameUrl(),
        .from = Preferences::GetText("Route_StartCity"),
        .to = Preferences::GetText("Route_FinishCity"),
        .route = Preferences::GetText("Route_Path"),
        .buildDate = now.substr(0, 10),
        .recordedAt = now};
    const std::string path = BesideData("Content_Metadata.json");
    std::string error;
    if (Files::Write(path, ToJson(metadata, JsonStyle::Indented), &error))
        Log::Info("[DEMO] Content Metadata Saved = " + path);
    else
        Log::Error("[DEMO] Save Content Metadata Error = " + error);
}

void Recordings::ApplyLivery(Object& vehicle) const {
    const auto& liveries = VehicleCatalogue::liveries;
    const VehicleMod* mods = ModsOf(vehicle);
    if (liveryID < 0 || liveryID >= std::ssize(liveries) || !mods || !mods->materialBody) return;
    mods->materialBody->Set("_BaseMap", VehicleCatalogue::Livery(liveries[liveryID]));
}

void Recordings::ApplyRimsColor(Object& vehicle) const {
    constexpr Colour Steel{0.486f, 0.486f, 0.486f, 1};
    auto* mods = vehicle.Below<VehicleMod>(Find::All);
    if (!mods) return Log::Warning("[DEMO] RimsList kosong.");
    mods->SetRimsColor(ReadColour(rimsColorCode).value_or(Steel), false);
    Log::Info("[DEMO] Apply Rims Color = " + rimsColorCode);
}

void Recordings::Tell() const {
    const std::string line(40, '=');
    const auto kept = [](const char* key) { return Preferences::GetText(key, "-"); };
    Log::Info(line + "\nDEMO READY\nSession : " + OfCount(contentSession, contentSessionCount) +
              "\nVehicle : " + Digits(vehicleID) + "\nLivery : " + Digits(liveryID) +
              "\nRims Color : " + rimsColorCode + "\nDeparture : " + kept("Route_StartCity") +
              "\nDestination : " + kept("Route_FinishCity") + "\nRoute : " + kept("Route_Path") +
              "\n" + line);
}
