#pragma once

#include "engine/drawing/Material.h"
#include "engine/objects/Component.h"

// Puts pictures on the billboards of the world, once in a run: packaged ones, until the web has
// another for all of them.
class AdsManager : public Component {
public:
    std::vector<std::string> pictures{"ads"};

    // What a board wears that shows the picture of this number.
    static Ref<Material> Poster(size_t number);
    static void LightPosters(float lamp);

    void OnStart() override;

private:
    Routine LoadBillboard();
};
