#pragma once

#include "engine/drawing/QuadList.h"
#include "engine/drawing/card/MaterialOnCard.h"

#include <utils/Entity.h>

// Everything flat on the screen, as a second view over the scene.
class CanvasOnCard {
public:
    CanvasOnCard();
    ~CanvasOnCard();
    CanvasOnCard(const CanvasOnCard&) = delete;

    void Send(const QuadList& quads, int2 size);
    void SetOverScene(bool over);
    const filament::View& View() const { return *view; }

private:
    void SendVertices(const QuadList& quads);
    void SendBatches(const QuadList& quads);

    filament::Scene* scene;
    filament::View* view;
    filament::Camera* camera;
    utils::Entity eye, quadsEntity;

    filament::VertexBuffer* vertices = nullptr;
    filament::IndexBuffer* indices = nullptr;
    std::vector<std::unique_ptr<MaterialOnCard>> materials;  // one for each batch
    uint32_t stamp = 0;
    int2 size{0};
};
