#pragma once

#include "engine/canvas/WorldText.h"

// The company's name on both flanks of a bus. Its places come with the body, which is the only one
// to know where its paint leaves room.
class BusLettering : public Component {
public:
    struct Place {
        float3 middle{0}, outwards{0};
        float2 size{2, 0.3f};  // metres
    };
    std::vector<Place> places;
    Ref<MeshRenderer> shownWith;  // the near body; from afar nobody could read it

    void Write(const std::string& companyName, Colour colour);
    void Rename(const std::string& companyName);
    void OnFrame(float) override;

private:
    std::vector<Ref<WorldText>> texts;
    bool shown = true;
};
