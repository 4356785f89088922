#pragma once

#include "engine/base/Colour.h"
#include "engine/objects/Object.h"

#include <any>
#include <deque>

// A loaded scene: its objects, and the sky, light and air that are shown while it is active.
class Scene : public Target {
public:
    const std::string name;  // in its true spelling
    const std::string path;  // "Play", or "LHD/Play" for a variant

    Scene(std::string name, std::string path);

    std::span<Object* const> Roots() const { return roots; }
    Object& Add(std::string objectName);  // a new object without parent
    void MoveHere(Object& root);          // from another scene

    // What other modules keep with a scene, such as its sky: scene.Settings<SkySettings>().
    template <class T> T& Settings() {
        for (std::any& each : settings) {
            if (T* found = std::any_cast<T>(&each)) return *found;
        }
        return std::any_cast<T&>(settings.emplace_back(std::in_place_type<T>));
    }

private:
    friend class Object;

    std::vector<Object*> roots;
    std::deque<std::any> settings;
};
