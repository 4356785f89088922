#include "engine/drawing/OwnMesh.h"

#include "engine/objects/Object.h"

namespace {

class OwnMesh : public Component {
public:
    void Take(Ref<Mesh> next) {
        if (mesh) mesh->Destroy();
        mesh = next;
    }
    void OnDestroy() override { Take(nullptr); }

private:
    Ref<Mesh> mesh;
};

}  // namespace

Ref<Mesh> MakeOwnMesh(Object& object, MeshData data) {
    const Ref<Mesh> mesh = Mesh::Make(std::move(data));
    object.GetOrAdd<OwnMesh>().Take(mesh);
    return mesh;
}
