#pragma once

#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/objects/Object.h"

#include <memory>
#include <optional>
#include <span>

// How a bone has moved since its mesh was made, in the space of the figure: turned about the
// origin, then shifted.
struct BoneMove {
    quat turn{1, 0, 0, 0};
    float3 shift{0};
};
using BoneMoves = std::vector<BoneMove>;

// Shows a mesh where its object stands, with one material for each part of the mesh. A renderer
// that nobody changes or moves costs nothing in a frame, which is why it is changed by calls.
class MeshRenderer : public Component {
public:
    MeshRenderer() = default;
    MeshRenderer(Ref<Mesh> mesh, Ref<Material> material) : mesh(mesh), materials{material} {}
    MeshRenderer(Ref<Mesh> mesh, std::vector<Ref<Material>> materials)
        : mesh(mesh), materials(std::move(materials)) {}
    ~MeshRenderer() override;

    Ref<Mesh> GetMesh() const { return mesh; }
    void SetMesh(Ref<Mesh> value);

    std::span<const Ref<Material>> Materials() const { return materials; }  // slots may be empty
    void SetMaterials(std::vector<Ref<Material>> value);
    void SetMaterial(int slot, Ref<Material> value);
    Ref<Material> OwnMaterial(
        int slot = 0);  // a copy for this renderer alone, made when first asked for

    bool Visible() const { return visible; }
    void SetVisible(bool on);  // its own switch, beside the component's
    bool CastsShadow() const { return castsShadow; }
    bool ReceivesShadow() const { return receivesShadow; }
    void SetShadows(bool casts, bool receives);

    bool InUse() const { return inUse; }  // false while DetailLevels shows another one instead

    Bounds WorldBox() const;  // also while switched off

    // Values for this renderer alone, in all its slots or in one, where its own value counts.
    // Writing one keeps the others; the materials stay as they are.
    static constexpr int AllSlots = -1;
    void Override(std::string_view property, float4 value, int slot = AllSlots);
    std::optional<float4> Overridden(std::string_view property, int slot = AllSlots) const;
    bool HasOverrides(int slot = AllSlots) const { return overrides.contains(slot); }
    void ClearOverrides();
    void ClearOverrides(int slot);  // only those that were written for it

    // For a mesh that bends. All renderers of a figure can follow the same bones; each is to be
    // told when they have moved.
    void FollowBones(std::shared_ptr<const BoneMoves> moves);
    void BonesMoved();

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class DetailLevels;
    friend class Studio;
    friend struct RendererOnCard;

    friend class Mesh;

    static void SendAllAgain();
    static void SendGroundAgain();  // it has got another material
    static void MeshChanged(const Mesh& mesh);
    // Before each picture, until the card has that much new work. Answers whether it has any.
    static bool SendChanged(size_t mostWork);
    static void CardCloses();
    void Send();

    void SetInUse(bool on);
    template <class T> void Change(T& field, T value);
    void Changed();

    Ref<Mesh> mesh;
    std::vector<Ref<Material>> materials;
    std::vector<Ref<Material>> own;  // copies, which go with the renderer
    std::map<int, Overrides> overrides;      // by slot
    Overrides OverridesFor(int slot) const;  // those that its material has
    std::shared_ptr<const BoneMoves> bones;
    bool visible = true;
    bool castsShadow = true;
    bool receivesShadow = true;
    bool inUse = true;
    bool changed = false;  // since the last picture
    std::shared_ptr<struct RendererOnCard> onCard;

    // Kept shadows stay as they are while a coarser level is shown.
    enum class Caster { WhileInUse, Always, Never } caster = Caster::WhileInUse;
    std::shared_ptr<class ShadowCaster> shadow;
    void SendShadow();
};
