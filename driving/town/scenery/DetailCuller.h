#pragma once

#include "engine/drawing/MeshRenderer.h"

// Draws what is small only near the eye. A piece of the scenery tells by the start of its name how
// far one sees it.
class DetailCuller : public Component {
public:
    struct Rule {
        std::string prefix;
        float distance;  // metres from the eye to where the thing begins
    };
    Ref<Object> contentRoot;  // else the object named "Content"
    std::vector<Rule> rules{
        {"Tree", 220}, {"Props", 160}, {"CarParking", 140}, {"Lamp", 250}, {"Powerline", 300}};

    int RendererCount() const { return int(details.size()); }

    void OnEnable() override;
    void OnFrame(float dt) override;
    void OnDisable() override;

private:
    struct Detail {
        Ref<MeshRenderer> renderer;
        float3 centre;
        float reach;  // from there one sees it
    };
    void Build();
    void Apply();

    std::vector<Detail> details;
    bool built = false;
    float sinceApplied = 0;
};
