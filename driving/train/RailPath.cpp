#include "driving/train/RailPath.h"

#include "engine/base/Log.h"
#include "engine/objects/World.h"

void RailPathManager::OnCreate() {
    Instance = this;
    Refresh();
}

void RailPathManager::Refresh() {
    paths.clear();
    for (RailPath* path : FindAll<RailPath>(Find::All))
        paths.push_back(path);
    Log::Info("[RailPathManager] Found " + std::to_string(paths.size()) + " RailPaths");
}

RailPath* RailPathManager::Get(int index) const {
    return index >= 0 && index < int(paths.size()) ? paths[index].Get() : nullptr;
}

int RailPathManager::GetIndex(const RailPath* path) const {
    const auto found = std::ranges::find_if(paths, [&](const auto& each) { return each == path; });
    return found == paths.end() ? -1 : int(found - paths.begin());
}
