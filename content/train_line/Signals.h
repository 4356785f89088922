#pragma once

#include "engine/objects/Object.h"

// The signals of the line. One that a train has passed shows red until the next stretch is free.
class LineSignals : public Component {
public:
    std::vector<Ref<Object>> trains;  // their locomotives, the player's first

    void Add(float metres);  // where on the line it stands

    void OnFrame(float dt) override;

private:
    struct Signal {
        float metres;
        Ref<Object> free, stop;
    };
    std::vector<Signal> signals;
    float untilLook = 0, before = -1;  // where the player was at the last look
};
