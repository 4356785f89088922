#include "engine/objects/World.h"

#include <map>

namespace {

// Filled while the program starts, in any order of its files.
std::map<std::string, TemplateBuilder, std::less<>>& Templates() {
    static std::map<std::string, TemplateBuilder, std::less<>> templates;
    return templates;
}

std::string RootName(std::string_view templateName) {
    return std::string(templateName.substr(templateName.rfind('/') + 1));
}

}  // namespace

void AddTemplate(std::string name, TemplateBuilder builder) {
    Templates()[std::move(name)] = builder;
}

bool HasTemplate(std::string_view name) {
    return Templates().contains(name);
}

std::vector<std::string> TemplatesIn(std::string_view folder) {
    std::vector<std::string> names;
    const std::string path = std::string(folder) + "/";
    for (auto at = Templates().lower_bound(path); at != Templates().end(); ++at) {
        if (!at->first.starts_with(path)) break;
        names.push_back(at->first);
    }
    return names;
}

Object* Place(std::string_view templateName, const PlaceOptions& options) {
    const auto found = Templates().find(templateName);
    if (found == Templates().end()) return nullptr;

    Object* parent = options.parent;
    Object* root = parent ? &parent->Add(RootName(templateName))
                          : &World::ActiveScene().Add(RootName(templateName));
    World::Build([&] {
        found->second(*root);
        if (parent && options.keep == Pose::KeepWorld) {
            root->SetParent(nullptr, Pose::KeepLocal);
            root->SetParent(parent, Pose::KeepWorld);
        }
        if (!options.componentsOff) return;
        for (Component* each : root->AllBelow<Component>(Find::All))
            each->SetEnabled(false);
    });
    return root;
}

bool Inspect(std::string_view templateName, const std::function<void(Object& root)>& look) {
    const auto found = Templates().find(templateName);
    if (found == Templates().end()) return false;

    static Scene& nowhere = *new Scene("", "");
    Object& root = nowhere.Add(RootName(templateName));
    root.SetActive(false);
    found->second(root);
    look(root);
    root.DestroyNow();
    return true;
}
