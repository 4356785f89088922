#pragma once

#include "engine/objects/Object.h"

// A stretch of track. Those that may follow it begin where it ends.
class RailPath : public Component {
public:
    std::vector<Ref<Object>> waypoints;  // in running order
    std::vector<Ref<RailPath>> nextPaths;
};

// All stretches of the scene, also those that are switched off.
class RailPathManager : public Component {
public:
    static inline Ref<RailPathManager> Instance;

    std::vector<Ref<RailPath>> paths;

    void Refresh();
    RailPath* Get(int index) const;  // none if there is no such one
    using Component::Get;
    int GetIndex(const RailPath* path) const;  // -1 if it is not listed

    void OnCreate() override;
};
