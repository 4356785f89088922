#pragma once

#include "engine/drawing/MeshRenderer.h"

// Gives its renderer one of several liveries, for as long as it lives.
class LiveryRandom : public Component {
public:
    std::vector<std::string> liveries;  // names of textures

    void OnStart() override;
};
