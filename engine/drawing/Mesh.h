#pragma once

#include "engine/drawing/MeshData.h"
#include "engine/objects/Ref.h"
#include "engine/scenes/Scenes.h"

#include <memory>

// A shape that renderers share. Kept by name, so the hundredth car costs no geometry.
class Mesh : public Target {
public:
    static Ref<Mesh> Make(MeshData data);
    static Ref<Mesh> Named(std::string_view name);  // none if nobody made it
    // Made when first asked for, and again when it is outdated.
    static Ref<Mesh> Once(const std::string& name, const std::function<MeshData()>& make);
    Ref<Mesh> Copy(std::string newName) const;  // one's own, to be changed
    void SetData(MeshData data);  // all who show it follow with the next picture; the name stays
    void Destroy();

    const std::string& Name() const { return data.name; }
    const MeshData& Data() const { return data; }
    const Bounds& Box() const { return box; }
    size_t VertexCount() const { return data.positions.size(); }

private:
    friend class Studio;
    friend struct MeshOnCard;
    explicit Mesh(MeshData data);
    static void CardCloses();

    MeshData data;
    Bounds box;
    std::shared_ptr<struct MeshOnCard> onCard;
};

// For a scene's table: the shape is made on a worker thread while frames go on, and later scenes
// find it there. When the quality asks for other details it is made again, and all who show it
// follow.
Asset MeshAsset(std::string name, std::function<MeshData()> make);
// Several that are made together, each with a name of its own.
Asset MeshesAsset(std::string name, std::function<std::vector<MeshData>()> make);

// A ready-made box and quad of one metre. The quad faces a viewer who looks along z.
Ref<Mesh> UnitBox();
Ref<Mesh> UnitQuad();
