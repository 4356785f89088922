#include "engine/drawing/card/Card.h"

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/drawing/Quality.h"

#include <dlfcn.h>
#include <filament/Material.h>
#include <link.h>
#include <sched.h>

#include <algorithm>
#include <map>
#include <string>
#include <vector>

// The graphics library ties its drawing thread to the last core, where it would wait for whoever
// else works there. Its call ends here instead, and the system finds a free core.
extern "C" int sched_setaffinity(pid_t, size_t, const cpu_set_t*) noexcept {
    return 0;
}

namespace {

constexpr size_t ShaderWork = 4 << 20;  // to compile one takes as long as to send a large picture

std::map<std::string, filament::Material*, std::less<>> shaders;

// The driver would be unloaded with the window, but the compiler that it uses stays and still knows
// places in it: opened a second time, the graphics crashed now and then.
void KeepDriverLoaded() {
    std::vector<std::string> drivers;
    const auto find = [](dl_phdr_info* library, size_t, void* found) {
        if (std::string_view(library->dlpi_name).ends_with("_dri.so"))
            static_cast<std::vector<std::string>*>(found)->push_back(library->dlpi_name);
        return 0;
    };
    dl_iterate_phdr(find, &drivers);
    for (const std::string& driver : drivers)
        dlopen(driver.c_str(), RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
}

}  // namespace

bool Card::Open(bool idle) {
    using Backend = filament::Engine::Backend;
    engine = filament::Engine::create(idle ? Backend::NOOP : Backend::OPENGL);
    if (!engine) return false;
    KeepDriverLoaded();
    scene = engine->createScene();
    return true;
}

void Card::Close() {
    for (const auto& [name, shader] : shaders) {
        if (shader) engine->destroy(shader);
    }
    shaders.clear();
    engine->destroy(scene);
    filament::Engine::destroy(&engine);
}

filament::Material* Card::Shader(std::string_view name) {
    if (const auto known = shaders.find(name); known != shaders.end()) return known->second;

    filament::Material*& shader = shaders[std::string(name)];
    const auto package = Resources::Text("Materials/" + std::string(name));
    if (!package) {
        Log::Error("[Material] \"" + std::string(name) + "\" is not among the packaged materials");
        return nullptr;
    }
    given += ShaderWork;
    return shader = filament::Material::Builder()
                        .package(package->data(), package->size())
                        .build(*engine);
}

filament::Material* Card::SceneShader(std::string_view name) {
    const Quality& quality = Quality::Now();
    if (quality.plain) return Shader("plain_" + std::string(name));
    static const std::vector<std::string> all = Resources::Names("Materials");
    const std::string lean = "lean_" + std::string(name);
    return Shader(quality.lean && std::ranges::binary_search(all, lean) ? lean : name);
}
