/*
 * Finds the player's picture folder, saves pictures there and asks for one through a dialog that
 * is set from outside. Save settles the wanted path at once and leaves encoding and writing to
 * background work, which answers with the final path or the reason for a failure. Pick runs the
 * dialog in the same way.
 */
#include "engine/device/Gallery.h"

#include "engine/base/Files.h"

#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <sstream>

namespace {

constexpr int JpegQuality = 93;

Gallery::Dialog dialog;
std::string ownFolder;

std::string Variable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

}  // namespace

// Each desktop calls it in the player's own language, and writes down where it is.
std::string Gallery::Folder() {
    if (!ownFolder.empty()) return ownFolder;
    const std::string home = Variable("HOME"), settings = Variable("XDG_CONFIG_HOME");
    std::string text;
    Files::Read((settings.empty() ? home + "/.config" : settings) + "/user-dirs.dirs", text);
    constexpr std::string_view Key = "XDG_PICTURES_DIR=\"", Home = "$HOME/";
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        if (!line.starts_with(Key)) continue;
        // `"$HOME/Photos"` gives `$HOME/Photos`, whose start is then replaced by the real home;
        // other paths are returned as they stand. If the closing quote is absent, rfind meets the
        // opening one, the length wraps around and the rest of the line is taken.
        const std::string folder = line.substr(Key.size(), line.rfind('"') - Key.size());
        return folder.starts_with(Home) ? home + "/" + folder.substr(Home.size()) : folder;
    }
    return home + "/Pictures";
}

namespace {

std::string FreePath(const std::filesystem::path& wanted) {
    std::filesystem::path path = wanted;
    for (int number = 2; Files::Exists(path); ++number) {
        // Built from the wanted name each time, so Bus.jpg is followed by Bus_2.jpg and Bus_3.jpg,
        // not by Bus_2_3.jpg.
        path.replace_filename(
            wanted.stem().string() + "_" + std::to_string(number) + wanted.extension().string());
    }
    return path;
}

SavedPicture Write(const PictureData& picture, const std::filesystem::path& wanted) {
    static std::mutex oneAtATime;  // or two of the same second would find the same name free
    // Must be held until the file is written, as only then does its name count as taken.
    const std::scoped_lock lock(oneAtATime);

    std::error_code failure;
    std::filesystem::create_directories(wanted.parent_path(), failure);
    // Only a folder that cannot be made clears `allowed`; when the writing itself fails, `ok` and
    // `error` tell.
    if (failure) return {.allowed = false, .error = failure.message()};

    const std::vector<uint8_t> file = wanted.extension() == ".png"
                                          ? WritePng(picture)
                                          : WriteJpeg(picture, JpegQuality);
    SavedPicture saved{.path = FreePath(wanted)};
    saved.ok = Files::Write(
        saved.path, {reinterpret_cast<const char*>(file.data()), file.size()}, &saved.error);
    return saved;
}

}  // namespace

Background<std::string> Gallery::Pick(const std::string& title) {
    // Looks to the caller as if the player had picked nothing.
    if (!dialog) return Background(std::string());
    return Background<std::string>(
        [title, ask = dialog](std::stop_token stopped) { return ask(title, std::move(stopped)); });
}

bool Gallery::CanPick() {
    return bool(dialog);
}

Background<SavedPicture> Gallery::Save(
    PictureData picture, const std::string& album, const std::string& fileName) {
    // Found before the work starts, so a later SetFolder does not redirect this picture.
    const auto path = std::filesystem::path(Folder()) / album / fileName;
    return Background<SavedPicture>(
        [picture = std::move(picture), path] { return Write(picture, path); });
}

void Gallery::SetDialog(Dialog now) {
    dialog = std::move(now);
}

void Gallery::SetFolder(std::string folder) {
    ownFolder = std::move(folder);
}
