#pragma once

#include "engine/drawing/Volume.h"
#include "engine/drawing/card/Card.h"
#include "engine/drawing/card/WideTriangle.h"

#include <utils/Entity.h>

namespace filament {
class Camera;
class MaterialInstance;
class RenderTarget;
class Texture;
class View;
}  // namespace filament

// Grades what an eye sees, on all tiers alike: the eye draws into Target(), and View() draws that
// where the eye would have drawn.
class LookOnCard {
public:
    LookOnCard(int2 size, bool plain);
    ~LookOnCard();
    LookOnCard(const LookOnCard&) = delete;

    void Send(const Grading& grading, const filament::Camera& eye);
    void PictureDrawn();  // between the two

    filament::RenderTarget* Target() const { return target; }
    filament::View& View() const { return *view; }
    const int2 size;
    const bool plain;  // brings along what the other tiers do by themselves: bloom and blur

private:
    filament::Texture *picture, *depths;
    filament::RenderTarget* target;
    filament::Scene* scene;
    filament::View* view;
    filament::Camera* camera;
    filament::MaterialInstance* material;
    WideTriangle wide{0.5f};
    utils::Entity entity, triangle;
};
