/*
 * Finds game files by name, a path below a "resources" folder without its extension, and gives
 * their contents as text or bytes. The folders are searched once, at first use, while a file is
 * read anew at each call. Texts put in by Replace come before the files until PutBack clears them.
 */
#include "engine/base/Resources.h"

#include "engine/base/Files.h"
#include "engine/base/Json.h"

#include <filesystem>
#include <map>
#include <set>

namespace fs = std::filesystem;

namespace {

using PathsByName = std::map<std::string, std::string, std::less<>>;

void FindIn(const fs::path& folder, PathsByName& found) {
    // The first ends the walk, also at once when the folder is missing; the second takes the
    // failure of a single file, which is then skipped.
    std::error_code error, none;
    fs::recursive_directory_iterator at(folder, error);
    for (; !error && at != fs::end(at); at.increment(error)) {
        if (!at->is_regular_file(none)) continue;
        // icons/bus.png becomes icons/bus. emplace keeps what is there, so the folder nearest to
        // the program wins.
        found.emplace(at->path().lexically_relative(folder).replace_extension(), at->path());
    }
}

// Whatever lies in a folder named "resources" beside the program or above it: so a game that was
// built in the source tree finds what was written there and what was made by the build.
PathsByName FindPackaged() {
    PathsByName found;
    std::error_code none;
    fs::path at = fs::read_symlink("/proc/self/exe", none);
    // Ends after the root folder, or at once if the link could not be read and the path is empty.
    while (at.has_relative_path()) {
        at = at.parent_path();
        FindIn(at / "resources", found);
    }
    return found;
}

const PathsByName& Packaged() {
    static const PathsByName packaged = FindPackaged();
    return packaged;
}

std::map<std::string, std::string, std::less<>> replaced;  // texts by name

}  // namespace

std::optional<std::string> Resources::Text(std::string_view path) {
    if (const auto found = replaced.find(path); found != replaced.end()) return found->second;
    const auto found = Packaged().find(path);
    std::string text;
    if (found == Packaged().end() || !Files::Read(found->second, text)) return {};
    return text;
}

std::optional<std::vector<uint8_t>> Resources::Bytes(std::string_view path) {
    const std::optional<std::string> text = Text(path);
    if (!text) return {};
    return std::vector<uint8_t>(text->begin(), text->end());
}

std::vector<std::string> Resources::Names(std::string_view folder) {
    const std::string start = std::string(folder) + "/";
    std::set<std::string> names;
    auto gather = [&](const auto& resources) {
        // The map is sorted, so the names with this start stand side by side.
        auto at = resources.lower_bound(start);
        for (; at != resources.end() && at->first.starts_with(start); ++at) {
            const std::string name = at->first.substr(start.size());
            // For icons, icons/bus gives bus, but icons/small/bus lies deeper and is left out.
            if (name.find('/') == name.npos) names.insert(name);
        }
    };
    gather(Packaged());
    gather(replaced);
    return {names.begin(), names.end()};
}

std::string Resources::Setting(std::string_view name) {
    std::map<std::string, std::string> settings;
    FromJson(Text("Settings").value_or(""), settings);
    // A name that is not among the settings gives an empty text.
    return settings[std::string(name)];
}

void Resources::Replace(std::string_view path, std::string text) {
    replaced.insert_or_assign(std::string(path), std::move(text));
}

void Resources::PutBack() {
    replaced.clear();
}
