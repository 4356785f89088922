#pragma once

#include "engine/canvas/WorldText.h"
#include "engine/drawing/MeshRenderer.h"

#include <map>

// Shows on a vehicle what its owner has fitted to it: of each part the variant that he bought and
// chose, its rims and their colour, its livery and its number plates. It sells nothing; what
// belongs to whom lies in VehicleKeys, and what there is in VehicleCatalogue.
//
// The variants of all parts are children of a node "Mods" and named by their part and a number:
// "Light_Bar_2". Number 0 is what the vehicle is built with.
class VehicleMod : public Component {
public:
    int VehicleID = -1;  // whose preferences count

    // What the vehicle's builder sets. A bus has a painter and a plate of its own, and none of
    // these.
    Ref<Material> materialBody, materialGlass;  // wear the livery, on all vehicles of the kind
    Ref<Texture> builtLivery, builtGlass;       // what it was painted with
    Ref<WorldText> plateFront, plateRear;
    bool HasCustomRims = true;  // those of the catalogue fit it

    void LoadVariants();  // livery and parts that have been paid for, and nothing else
    void LoadRims();
    void LoadRimsColor();  // what was paid for, or how they were built

    void PreviewVariant(std::string_view part, int variant);  // nothing is saved
    void ApplyVariant(std::string_view part, int variant);   // and it is the chosen one from now on
    void RemoveVariant(std::string_view part, int variant);  // gives one back that was bought
    void ResetPreviewMods();                                 // what was only tried on goes again
    void Wear(const Ref<Texture>& onBody, const Ref<Texture>& onGlass);

    bool CanUseCustomRims() const;
    void ApplyRimModel(int number);  // of the catalogue; nothing is saved
    // "#7C7C7C" is the steel that they are made of.
    void SetRimsColor(Colour colour, bool save);
    static std::string Written(Colour colour);

    bool HasDefaultMod(std::string_view part) const { return Variant(part, 0); }
    const std::vector<std::string>& AllModKeys() const { return parts; }
    Object* Variant(std::string_view part, int variant) const;  // shown or not; none if unknown
    std::vector<int> Variants(std::string_view part) const;     // their numbers, in order

    void OnCreate() override;

private:
    void FindParts();
    void LoadLivery();
    void PaintRims(std::optional<Colour> paint);  // none: as they were built
    void ShowOwned(const std::string& part);
    bool Owns(std::string_view part, int variant) const;

    std::vector<std::string> parts;  // in the order of their nodes
    std::map<std::string, std::map<int, Ref<Object>>, std::less<>> variants;
    struct Rim {
        Ref<MeshRenderer> shown;
        Ref<Mesh> built;
        quat turn;  // as it was built
        // Tyre and rim may be one shape. Only a rim by itself can be changed for another.
        bool Changeable() const { return shown && shown->Materials().size() == 1; }
    };
    std::vector<Rim> rims;
};
