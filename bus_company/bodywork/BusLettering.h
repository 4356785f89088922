#pragma once

#include "vehicles/parts/VehicleLettering.h"

// What is written on a bus: the company's name on both flanks, under the windscreen and on the rear
// window, its own nickname across the top of the windscreen, and its number on both plates. The
// places come with the body, which alone knows where its paint leaves room.
class BusLettering : public VehicleLettering {
public:
    std::array<Place, 4> company;  // right, left, behind, in front
    Place visor;
    std::array<Place, 2> plates;  // in front, behind

    struct Letters {
        Colour onFlank, onNose, onGlass;
        std::string font;
        bool slanted = false;
    };
    void Write(const std::string& companyName, const Letters& letters);
    void WriteNickname(const std::string& nickname, Colour colour, const std::string& font);
    void WriteNumber(const std::string& plate);
    void Rename(const std::string& companyName);
    void OnFrame(float) override;

private:
    std::array<Ref<WorldText>, 4> names;
    Ref<WorldText> nickname;
    std::array<Ref<WorldText>, 2> numbers;
    bool night = false;
    bool nameless = false;  // its owner has painted it himself
};
