#pragma once

#include "engine/objects/Ref.h"

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <vector>

// Keeps what was made for the whole run, and finds it by name: of several with one name the first,
// so that a copy never stands in for what it was copied from.
template <class T> class Kept {
public:
    Ref<T> Keep(std::unique_ptr<T> thing) {
        all.push_back(std::move(thing));
        const Ref<T> kept = all.back().get();
        Ref<T>& named = byName[kept->Name()];
        if (!named) named = kept;
        return kept;
    }

    Ref<T> Named(std::string_view name) const {
        const auto found = byName.find(name);
        return found == byName.end() ? nullptr : found->second;
    }

    void Destroy(T& thing) {
        std::erase_if(all, [&](const auto& each) { return each.get() == &thing; });
    }

    auto begin() const { return all.begin(); }
    auto end() const { return all.end(); }

private:
    std::vector<std::unique_ptr<T>> all;
    std::map<std::string, Ref<T>, std::less<>> byName;
};
