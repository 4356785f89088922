#pragma once

#include "engine/objects/World.h"

// What the other scenes show and hear, switched off while one scene has the stage to itself. What
// was off before stays off afterwards.
class Backstage {
public:
    void Hide(const Scene& stage);
    void Restore();
    static constexpr const char* Curtain = "Curtain";  // canvases with this tag stay

private:
    template <class T, class Which> void HideAll(const Scene& stage, Which which);

    std::vector<Ref<Component>> hidden;
};
