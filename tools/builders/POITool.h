#pragma once

#include "engine/drawing/Material.h"
#include "engine/objects/World.h"

// Makes level, fenced plots, each in a container "POI_" and a number: a floor within an outline,
// and a fence along its edges but for the gates.
class POITool : public Component {
public:
    static inline Ref<Object> GlobalParentTarget;  // else the plots lie below the tool itself

    Ref<Material> material;      // of the floor
    float groundOffset = 0.03f;  // metres
    bool useFence = true;
    std::string fenceTemplate;          // one piece, as long as it reaches along z
    std::vector<int2> gateEdges;        // from which point of the outline to which, either way
    std::vector<float3> controlPoints;  // the outline, in the plot's own space
    Ref<Object> currentPOI;             // the plot that is worked on

    // ---- The plots of a scene ----
    Object& ContainerRoot() const { return GlobalParentTarget ? *GlobalParentTarget : Owner(); }
    Object* TryGetCategoryFolder() const { return ContainerRoot().Child("POI"); }
    Object& GetOrCreateCategoryFolder() const;
    static int ParseIndexFromName(std::string_view name);  // -1 if it is no plot's
    int FindFirstFreeIndex() const;
    Object* FindContainerWithMaxIndex() const;
    void SortContainersByIndex() const;  // whatever is no plot comes last

    // ---- The one that is worked on ----
    Object* EnsurePOIChildren();
    void UpdateMesh();                           // its floor
    void GenerateFence(Object& fenceRoot);       // adds its pieces to those that are there
    void CombineFence(Object& fenceRoot) const;  // the pieces become one mesh; they stay as well

    // Moves the plot's origin. All else stays where it is.
    void ShiftPivotToLocal(float3 pivot);
    void RecenterContainerPivotToFirstNode();
    void CenterPivot();  // into the first gate

private:
    bool IsGate(int from, int to) const;
    float PieceLength() const;
};
