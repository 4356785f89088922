#pragma once

#include "engine/canvas/WorldText.h"

// What is written on a bus: the company's name on both flanks, under the windscreen and on the rear
// window, and its own nickname across the top of the windscreen. The places come with the body,
// which alone knows where its paint leaves room.
class BusLettering : public Component {
public:
    struct Place {
        float3 middle{0}, outwards{0};
        float2 size{2, 0.3f};  // metres
    };
    std::array<Place, 4> company;  // right, left, behind, in front
    Place visor;
    Ref<MeshRenderer> shownWith;  // the near body; from afar nobody could read it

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
    WorldText& Add(const char* name, const Place& place);

    std::array<Ref<WorldText>, 4> names;
    Ref<WorldText> nickname;
    bool shown = true, night = false;
    bool nameless = false;  // its owner has painted it himself
};
