#include "engine/objects/World.h"

namespace {

// Goes through all objects, by scene, then down the tree, until `found` says so.
template <class Found> Object* FirstObject(Find which, const Found& found) {
    const auto search = [&](const auto& self, std::span<Object* const> objects) -> Object* {
        for (Object* each : objects) {
            if (which == Find::Active && !each->ActiveInScene()) continue;
            if (found(*each)) return each;
            if (Object* below = self(self, each->Children())) return below;
        }
        return nullptr;
    };
    return search(search, World::Roots());
}

template <class Fits> std::vector<Object*> AllObjects(Find which, const Fits& fits) {
    std::vector<Object*> all;
    FirstObject(which, [&](Object& each) {
        if (fits(each)) all.push_back(&each);
        return false;
    });
    return all;
}

bool HasPath(const Object& object, std::string_view path) {
    const size_t slash = path.rfind('/');
    if (slash == path.npos) return !object.Parent() && object.name == path;
    return object.Parent() && object.name == path.substr(slash + 1) &&
           HasPath(*object.Parent(), path.substr(0, slash));
}

}  // namespace

Object* FindObject(std::string_view nameOrPath) {
    const bool isPath = nameOrPath.find('/') != nameOrPath.npos;
    return FirstObject(Find::Active, [&](const Object& each) {
        return isPath ? HasPath(each, nameOrPath) : each.name == nameOrPath;
    });
}

std::vector<Object*> FindObjectsStarting(std::string_view namePrefix) {
    return AllObjects(
        Find::All, [&](const Object& each) { return each.name.starts_with(namePrefix); });
}

std::vector<Object*> FindTagged(std::string_view tag) {
    return AllObjects(Find::Active, [&](const Object& each) { return each.tag == tag; });
}

Object* FirstTagged(std::string_view tag) {
    return FirstObject(Find::Active, [&](const Object& each) { return each.tag == tag; });
}
