#pragma once

#include "engine/drawing/MeshRenderer.h"

#include <map>

// Shows on a vehicle what its owner has fitted to it: of each part the variant that he bought and
// chose, and the colour of its rims. It sells nothing; what belongs to whom lies in VehicleKeys.
//
// The variants of all parts are children of a node "Mods" and named by their part and a number:
// "Light_Bar_2". Number 0 is what the vehicle is built with.
class VehicleMod : public Component {
public:
    int VehicleID = -1;  // whose preferences count

    void LoadVariants();   // all that has been paid for, and nothing else
    void LoadRimsColor();  // what was paid for, or how they were built

    void PreviewVariant(std::string_view part, int variant);  // nothing is saved
    void ApplyVariant(std::string_view part, int variant);   // and it is the chosen one from now on
    void RemoveVariant(std::string_view part, int variant);  // gives one back that was bought
    void ResetPreviewMods();                                 // what was only tried on goes again

    // "#7C7C7C" is the steel that they are made of.
    void SetRimsColor(Colour colour, bool save);
    static std::string Written(Colour colour);

    bool HasDefaultMod(std::string_view part) const { return Variant(part, 0); }
    const std::vector<std::string>& AllModKeys() const { return parts; }
    Object* Variant(std::string_view part, int variant) const;  // shown or not; none if unknown
    std::vector<int> Variants(std::string_view part) const;     // their numbers, in order

    void OnCreate() override { FindParts(); }

private:
    void FindParts();
    void PaintRims(std::optional<Colour> paint);  // none: as they were built
    void ShowOwned(const std::string& part);
    bool Owns(std::string_view part, int variant) const;

    std::vector<std::string> parts;  // in the order of their nodes
    std::map<std::string, std::map<int, Ref<Object>>, std::less<>> variants;
    std::vector<Ref<MeshRenderer>> rims;
};
