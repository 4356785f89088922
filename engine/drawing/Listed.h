#pragma once

#include "engine/objects/Object.h"

#include <span>
#include <vector>

// A component of which all that work at present can be had without a search: Light::All().
template <class T> class Listed : public Component {
public:
    static std::span<T* const> All() { return all; }

    void OnEnable() override { all.push_back(static_cast<T*>(this)); }
    void OnDisable() override { std::erase(all, this); }

private:
    static inline std::vector<T*> all;
};
