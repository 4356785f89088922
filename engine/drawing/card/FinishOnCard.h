#pragma once

#include "engine/drawing/card/Card.h"
#include "engine/drawing/card/WideTriangle.h"

#include <utils/Entity.h>

namespace filament {
class Camera;
class MaterialInstance;
class Renderer;
class RenderTarget;
class Texture;
class View;
}  // namespace filament

// Works on a finished picture: shows it through a material where it would have been drawn.
class FinishOnCard {
public:
    // With levels, the material can look at blurred copies of the picture.
    FinishOnCard(std::string_view shader, int2 size, bool levels = false);
    ~FinishOnCard();
    FinishOnCard(const FinishOnCard&) = delete;

    // Answers where the picture has to be drawn first.
    filament::RenderTarget* DrawInto(filament::RenderTarget* place);
    void Draw(filament::Renderer& renderer, const filament::View& like);

    const int2 size;
    const bool levels;

protected:
    filament::MaterialInstance* material;
    filament::Texture *picture, *depths;

private:
    filament::RenderTarget* target;
    filament::Scene* scene;
    filament::View* view;
    filament::Camera* camera;
    WideTriangle wide{0.5f};
    utils::Entity entity, triangle;
};
