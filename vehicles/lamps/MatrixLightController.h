#pragma once

#include "engine/drawing/MeshRenderer.h"

// A panel of lamps, one of which is lit at a time: they follow a pattern, then the next one.
class MatrixLightController : public Component {
public:
    std::vector<Ref<MeshRenderer>> lights;
    float lightOnDuration = 0.1f;          // seconds
    std::vector<std::vector<int>> patterns{// of lamps, the first of which is 1
        {1, 3, 5, 6, 8}, {2, 4, 5, 7, 9}, {1, 3, 5, 7, 9}, {2, 4, 5, 6, 8}};
    int currentPatternIndex = 0;

    void TurnOnEmission(int index) { Light(index, 3); }
    void TurnOffEmission(int index) { Light(index, 0); }

    void OnEnable() override { Start(Run()); }

private:
    Routine Run();
    void Light(int index, float glow);
};
