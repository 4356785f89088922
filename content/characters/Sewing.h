#pragma once

#include "content/characters/Form.h"

// Makes one piece for one body: a cap, a shirt, or what of the skin the clothes leave bare.
class Sewing : public BodyShape {
public:
    explicit Sewing(const Form& form) : BodyShape(*form.skeleton), form(form) {}

    // Cloth takes picture and tint from the wardrobe. What is of its own colour keeps it.
    void Cloth(float tone = 1, float roughness = 0.88f);
    void Own(uint32_t colour, float roughness = 0.6f, float metal = 0);
    void Skin(uint32_t colour, float roughness = 0.62f) { look = {colour, roughness}; }

    // The same as of any shape, but with fewer corners at Low.
    static int Corners(int usual, int least);
    void Loft(const std::vector<Ring>& rings, int columns, int rowsARing);
    void Sheet(int columns, int rows, const Places& places);
    void Pipe(const std::vector<float3>& points, float radius, int segments = 8);

    // A loft whose picture keeps its size all the way round.
    void Wrap(const std::vector<Ring>& rings, int columns = 22, int rowsARing = 1);
    void Cut(int columns, int rows, const Places& places);  // a sheet of that cloth
    // The same over a limb, by (share of the way, radius in metres).
    void Sleeve(float3 from, float3 to, const std::vector<float2>& radii, int columns = 14);
    void Ball(float3 centre, float3 radius, int segments = 10);
    // Radii of a sleeve or a leg that is round where it begins, so that it turns in its joint.
    static std::vector<float2> RoundEnd(float radius, float length);

    // A sheet over the head, from a lower edge up to the crown. Thickness by heading and share of
    // the way up.
    using ByHeading = std::function<float(float heading)>;
    using Thickness = std::function<float(float heading, float up)>;
    void OverHead(const ByHeading& edge, const Thickness& over, int columns = 30, int rows = 9,
        float crown = 89);
    // A part of its surface, such as a beard. Thickest in its middle.
    void OnHead(float2 headings, const ByHeading& lower, const ByHeading& upper, float over);

    float3 Joint(Side side, Bone left) const { return form.skeleton->Place(On(side, left)); }

    MeshData Finish(std::string name);

    const Form& form;

private:
    void KeepPatternSize(size_t first, float around);
};

MeshData MakeSkin(const Form& form, const Outfit& wears);
MeshData MakeHair(const Form& form, HatCut::Kind under);
MeshData MakeTop(const Form& form, const TopCut& cut);
MeshData MakePants(const Form& form, const PantsCut& cut);
MeshData MakeShoes(const Form& form, const ShoesCut& cut);
MeshData MakeHat(const Form& form, const HatCut& cut);  // empty if there is none
