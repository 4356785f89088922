#pragma once

#include "vehicles/parts/VehicleLettering.h"

// What is written on a bus: the company's name on both flanks, under the windscreen and on the rear
// window, and its own nickname across the top of the windscreen. The places come with the body,
// which alone knows where its paint leaves room.
class BusLettering : public VehicleLettering {
public:
    std::array<Place, 4> company;  // right, left, behind, in front
    Place visor;

    struct Letters {
        Colour onFlank, onNose, onGlass;
        std::string font;
        bool slanted = false;
    };
    void Write(const std::string& companyName, const Letters& letters);
    void WriteNickname(const std::string& nickname, Colour colour, const std::string& font);
    void Rename(const std::string& companyName);
    void OnFrame(float) override;

private:
    std::array<Ref<WorldText>, 4> names;
    Ref<WorldText> nickname;
    bool night = false;
    bool nameless = false;  // its owner has painted it himself
};
