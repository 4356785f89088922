#pragma once

#include "content/characters/Form.h"
#include "content/characters/Pieces.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/scenes/Scenes.h"

// Sews what a character wears. The wardrobe only changes the materials of his clothes: this gives
// each piece the shape that goes with its material, and leaves bare what skin the clothes do.
class Clothes : public Component {
public:
    Clothes(const Character& who) : who(who) {}

    void Fit();  // at once; else it comes with the next frame

    void OnFrame(float) override { Fit(); }

    // What has to be made for that outfit, on a worker thread.
    static std::vector<Asset> Assets(const Character& who, const Worn& worn);

    struct Part {
        const char* name;
        Ref<MeshRenderer> shown;
    };
    std::vector<Part> parts;  // in the order of PartNames
    static constexpr const char* PartNames[] = {"Skin", "Top", "Pants", "Shoes", "Hair", "Hat"};

private:
    Worn FromMaterials() const;

    const Character& who;
    std::optional<Worn> fitted;
};
