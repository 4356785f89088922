// Makes a packaged sound while the game is built:  sound_maker Click resources/Sounds/Click.ogg

#include "content/sounds/maker/OggFile.h"
#include "content/sounds/maker/Sounds.h"

#include <cstdio>
#include <functional>
#include <map>

int main(int count, char** arguments) {
    std::map<std::string, std::function<Track()>> sounds = {
        {"Click", Click},
        {"ControlClick", ControlClick},
        {"Confirm", Confirm},
        {"Whoosh", Whoosh},
        {"EarnMoney", EarnMoney},
        {"LowMoney", LowMoney},
        {"Cash", Cash},
        {"MenuTheme", MenuTheme},
        {"HaulierTheme", HaulierTheme},
        {"DanceTune", DanceTune},
        {"FirstDepartureByDay", FirstDepartureByDay},
        {"FirstDepartureByNight", FirstDepartureByNight},
        {"TerracesByDay", TerracesByDay},
        {"TerracesByNight", TerracesByNight},
        {"LastPassengersByDay", LastPassengersByDay},
        {"LastPassengersByNight", LastPassengersByNight},
        {"Suds", SudsSong},
        {"DoorSlam", DoorSlam},
        {"YardAmbience", YardAmbience},
        {"DieselIdle", [] { return Diesel(600, 0); }},
        {"DieselCoast", [] { return Diesel(1400, 0); }},
        {"DieselLow", [] { return Diesel(1000, 1); }},
        {"DieselHigh", [] { return Diesel(1800, 1); }},
        {"CabinIdle", [] { return CabinDiesel(600, 0); }},
        {"CabinCoast", [] { return CabinDiesel(1400, 0); }},
        {"CabinLow", [] { return CabinDiesel(1000, 1); }},
        {"CabinHigh", [] { return CabinDiesel(1800, 1); }},
        {"RoadNoise", RoadNoise},
        {"Thump", Thump},
        {"Backfire", Backfire},
        {"RainLoop", RainLoop},
        {"RainLight", RainLight},
        {"EngineIdle", EngineIdle},
        {"EngineGas", EngineGas},
        {"ReverseBeep", ReverseBeep},
        {"AirBrake", AirBrake},
        {"Blinker", Blinker},
        {"Horn1", Horn1},
        {"Horn2", Horn2},
        {"Horn3", Horn3},
        {"ShortHorn", ShortHorn},
        {"TrainEngine", TrainEngine},
        {"SteamEngine", SteamEngine},
        {"TrainBrake", TrainBrake},
        {"CrossingBell", CrossingBell},
        {"WashMotor", WashMotor},
        {"WashBrush", WashBrush},
        {"WashJets", WashJets},
        {"WashDryer", WashDryer},
        {"HandSponge", HandSponge},
        {"HandCloth", HandCloth},
        {"Ringtone", Ringtone},
        {"Message", Message},
        {"Thunder1", Thunder1},
        {"Thunder2", Thunder2},
    };
    for (const auto& [name, kind, idle, coast, low, high] :
        {std::tuple("Van", VanEngine, 800, 2600, 1900, 3400),
            std::tuple("Light", LightEngine, 650, 1900, 1400, 2500)}) {
        for (const auto& [speed, rpm, load] :
            {std::tuple("Idle", idle, 0), std::tuple("Coast", coast, 0), std::tuple("Low", low, 1),
                std::tuple("High", high, 1)}) {
            const auto make = [rpm, load, kind](auto sound) {
                return [=] { return sound(float(rpm), float(load), kind); };
            };
            sounds[std::string(name) + speed] = make(
                [](float rpm, float load, const EngineKind& kind) {
                    return Diesel(rpm, load, 3, kind);
                });
            sounds[std::string(name) + "Cabin" + speed] = make(CabinDiesel);
        }
    }
    for (int number = 1; number <= 4; ++number)
        sounds["Footstep" + std::to_string(number)] = [number] { return Footstep(number); };
    for (int tune = 1; tune <= 9; ++tune)
        sounds["Telolet_" + std::to_string(tune)] = [tune] { return Telolet(tune); };
    const auto sound = count == 3 ? sounds.find(arguments[1]) : sounds.end();
    if (sound == sounds.end()) {
        std::fprintf(stderr, "sound_maker SOUND FILE\n");
        return 1;
    }
    return WriteOgg(arguments[2], sound->second()) ? 0 : 1;
}
