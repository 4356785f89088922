#pragma once

#include "engine/drawing/Sky.h"
#include "engine/drawing/card/Card.h"

#include <utils/Entity.h>

namespace filament {
class Camera;
class RenderTarget;
class Texture;
class View;
}  // namespace filament

// What wet ground mirrors: the scene as the image of the eye below the ground sees it. Half as
// sharp as the picture; the ground blurs it even more.
class MirrorOnCard {
public:
    explicit MirrorOnCard(int2 size);  // of the picture
    ~MirrorOnCard();
    MirrorOnCard(const MirrorOnCard&) = delete;

    const int2 size;

    void Send(const filament::View& eye);
    void Draw(class filament::Renderer& renderer);

private:
    filament::Texture *colours, *distances;
    filament::RenderTarget* target;
    filament::View* view;
    filament::Camera* camera;
    utils::Entity entity;
};
