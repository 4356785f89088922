#include "engine/objects/Scene.h"

Scene::Scene(std::string name, std::string path) : name(std::move(name)), path(std::move(path)) {}

Object& Scene::Add(std::string objectName) {
    return *new Object(std::move(objectName), *this, nullptr);
}

void Scene::MoveHere(Object& root) {
    root.MoveTo(nullptr, *this);
}
