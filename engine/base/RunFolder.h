#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>

// An empty data folder for this run of a benchmark or tool, gone when it ends. Two runs at once
// that shared one would delete each other's files and follow each other's preferences.
inline const std::string& RunFolder() {
    static const struct Own {
        Own() { Remove(); }
        ~Own() { Remove(); }
        void Remove() const {
            std::error_code ignored;
            std::filesystem::remove_all(path, ignored);
        }

        const std::string path = std::filesystem::temp_directory_path() /
                                 ("kelvane-run-" + std::to_string(getpid()));
    } own;
    return own.path;
}
