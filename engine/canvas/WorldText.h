#pragma once

#include "engine/canvas/text/Font.h"
#include "engine/drawing/MeshRenderer.h"

// Words that stand in the world, such as on a sign, in a box around their object. They read right
// for a viewer who looks along the object's forward axis: it points into the wall. Size 10 makes
// letters of one metre.
class WorldText : public Component {
public:
    ~WorldText() override;

    const std::string& Words() const { return words; }
    void Set(std::string value);
    void SetBox(float2 metres);
    const TextFormat& Format() const { return format; }
    void SetFormat(TextFormat value);  // without tags
    void SetColour(Colour value);
    void Shine(float power);  // by itself, as the letters of a board of lamps do
    float2 DrawnSize() const;  // in metres
    int FittedSize() const { return layout.fontSize; }

    void OnCreate() override;
    void OnEnable() override { renderer->SetEnabled(true); }
    void OnDisable() override { renderer->SetEnabled(false); }

private:
    void Lay();

    std::string words;
    TextFormat format{.align = Align::Centre, .tags = false};
    float2 box{2, 0.5f};
    TextLayout layout;
    Ref<MeshRenderer> renderer;
    Ref<Mesh> mesh;
    Ref<Material> material = Material::Make("letters");
};
