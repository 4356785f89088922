#include "engine/device/NextProgram.h"

#include "engine/base/Log.h"
#include "engine/device/Device.h"

#include <unistd.h>

#include <filesystem>

namespace fs = std::filesystem;

bool NextProgram::GoOnWith(const std::string& name) {
    std::error_code none;
    const fs::path found = fs::read_symlink("/proc/self/exe", none).parent_path() / name;
    if (!fs::is_regular_file(found, none) || access(found.c_str(), X_OK) != 0) return false;
    path = found;
    Device::Quit();
    return true;
}

void NextProgram::Start() {
    if (path.empty()) return;
    execl(path.c_str(), path.c_str(), nullptr);
    Log::Warning("[NextProgram] " + path + " does not start");
}
