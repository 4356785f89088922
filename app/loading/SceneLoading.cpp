#include "app/loading/SceneLoading.h"

#include "app/loading/LoadingManager.h"

void SceneLoading::Load(std::string_view sceneName) {
    if (LoadingManager* screen = LoadingManager::Instance.Get())
        screen->LoadYourScene(sceneName);
    else
        Scenes::Load(sceneName);
}

void SceneLoading::LoadMenu() {
    if (LoadingManager* screen = LoadingManager::Instance.Get())
        screen->LoadMenu();
    else
        Scenes::Load("Menu");
}

void SceneLoading::Restart() {
    if (LoadingManager* screen = LoadingManager::Instance.Get())
        screen->RestartScene();
    else
        Scenes::Load(World::ActiveScene().name);
}

bool SceneLoading::Showing() {
    const LoadingManager* screen = LoadingManager::Instance.Get();
    return screen && screen->LoadingPanel && screen->LoadingPanel->Active();
}
