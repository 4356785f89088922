#pragma once

#include "engine/drawing/Light.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/card/Card.h"

#include <utils/Entity.h>

namespace filament {
class RenderTarget;
class Texture;
}  // namespace filament

// The sun's shadows of all that rests. They are drawn into a picture that all materials read, and
// drawn again only after something that casts them has come, gone, set out or come to rest. While a
// thing moves it has no part in them: RendererOnCard lets it cast its shadow in each picture
// anew, but for the lowest tier, where it has none.
class KeptShadows {
public:
    // So long a thing must stand still before it is among them. Of what sets out none stays behind.
    static constexpr int RestPictures = 10;

    KeptShadows();
    ~KeptShadows();
    KeptShadows(const KeptShadows&) = delete;

    // Before each picture. Answers whether View() has to be drawn first. With `atOnce` all counts
    // as resting.
    bool Send(const Light* sun, bool atOnce);
    const filament::View& View() const { return *view; }
    // What lies beyond has no part in them either.
    static bool Reach(float3 place) {
        return place.x > area.low.x && place.x < area.high.x && place.z > area.low.z &&
               place.z < area.high.z;
    }
    static float3 Corner() { return area.low; }

private:
    void Aim(const Light& sun);

    filament::Texture *distances, *colours;
    filament::RenderTarget* target;
    filament::View* view;
    filament::Camera* camera;
    utils::Entity eye;
    float3 aimedAlong{0};
    static inline Bounds area;
    int drawnAt = 0;
};

// The shape of a thing that casts them, without its materials.
class ShadowCaster final : Object::Follower {
public:
    explicit ShadowCaster(const MeshRenderer& renderer);
    ~ShadowCaster();
    ShadowCaster(const ShadowCaster&) = delete;

    const Ref<Mesh> mesh;

    void OnMove() override;
    bool Rests(bool atOnce);  // if so, it casts its shadow again

private:
    void SendPlace();

    Object& object;
    utils::Entity entity;
    std::shared_ptr<struct MeshOnCard> onCard;
    bool moving = false;
    int movedAt = 0;
};
