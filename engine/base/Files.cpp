/*
 * Reads, writes and lists files through plain system calls and std::filesystem. Functions that can
 * report trouble return false and put the path with the system's reason into the error text, if
 * the caller gave one. Write goes through a second file that is moved into place, and Copy is
 * built on Read and Write. Append works on the file itself and cuts it back when it fails.
 */
#include "engine/base/Files.h"

#include "engine/base/Date.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>

namespace fs = std::filesystem;

namespace {

// An unset or empty XDG_DATA_HOME falls back to the home folder, and without HOME to the current
// one.
std::string DefaultDataFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data)
        return std::string(data) + "/Kelvane";
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/Kelvane";
}

std::string& Folder() {
    static std::string folder;
    return folder;
}

// True means success, and then the error text is left as it was.
bool Answer(const std::error_code& failure, const std::string& path, std::string* error) {
    if (failure && error) *error = path + ": " + failure.message();
    return !failure;
}

// errno holds only until another call changes it, so take this before any cleaning up.
std::error_code LastFailure() {
    return {errno, std::generic_category()};
}

// An open file, closed in any case.
class File {
public:
    // O_CLOEXEC keeps the handle from programs started later; the mode 0644 matters only when the
    // file is created.
    File(const std::string& path, int flags)
        : handle(open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
    ~File() {
        if (handle >= 0) close(handle);
    }
    File(const File&) = delete;
    File& operator=(const File&) = delete;

    bool IsOpen() const { return handle >= 0; }

    bool Write(std::string_view text) {
        while (!text.empty()) {
            const ssize_t written = write(handle, text.data(), text.size());
            if (written < 0 && errno != EINTR) return false;
            // A write may take only a part, and the rest goes round again. An interrupted one
            // gives -1, which counts as 0 here and is tried anew.
            text.remove_prefix(std::max<ssize_t>(written, 0));
        }
        return true;
    }

    bool Read(std::string& text) {
        struct stat facts {};
        if (fstat(handle, &facts) != 0) return false;
        std::string all(facts.st_size, 0);
        size_t filled = 0;
        while (filled < all.size()) {
            const ssize_t count = read(handle, &all[filled], all.size() - filled);
            if (count < 0 && errno != EINTR) return false;
            // The file may have shrunk since its size was asked, so an early end is no failure and
            // the text is cut to what came.
            if (count == 0) break;
            filled += std::max<ssize_t>(count, 0);
        }
        all.resize(filled);
        // The caller's text changes only once everything has been read.
        text = std::move(all);
        return true;
    }

    bool Flush() { return fsync(handle) == 0; }

    // Moves the file's position to the end, which does no harm to Append, as O_APPEND writes there
    // anyway.
    int64_t Size() const { return lseek(handle, 0, SEEK_END); }
    void CutTo(int64_t size) { (void)!ftruncate(handle, size); }

private:
    int handle;
};

}  // namespace

std::string Files::DataFolder() {
    // The first call settles the default folder and creates it, unless one was set before.
    if (Folder().empty()) SetDataFolder(DefaultDataFolder());
    return Folder();
}

void Files::SetDataFolder(std::string folder) {
    std::error_code ignored;  // whoever writes there will be told
    fs::create_directories(folder, ignored);
    Folder() = std::move(folder);
}

bool Files::Exists(const std::string& path) {
    std::error_code ignored;
    return fs::status(path, ignored).type() != fs::file_type::not_found;
}

int64_t Files::LastWrite(const std::string& path) {
    struct stat facts {};
    // 0 stands for a file whose facts cannot be had, such as a missing one.
    if (stat(path.c_str(), &facts) != 0) return 0;
    return Date::UnixStart + facts.st_mtim.tv_sec * Date::TicksPerSecond +
           facts.st_mtim.tv_nsec / 100;
}

std::vector<std::string> Files::List(const std::string& folder, const std::string& pattern) {
    std::vector<std::string> paths;
    std::error_code ignored;
    // A folder that cannot be opened gives no entries, and so an empty list.
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, ignored)) {
        if (fnmatch(pattern.c_str(), entry.path().filename().c_str(), 0) == 0)
            paths.push_back(entry.path());
    }
    // Folders are listed in no certain order; sorting makes the result the same each time.
    std::ranges::sort(paths);
    return paths;
}

bool Files::Read(const std::string& path, std::string& text, std::string* error) {
    File file(path, O_RDONLY);
    const bool done = file.IsOpen() && file.Read(text);
    return Answer(done ? std::error_code() : LastFailure(), path, error);
}

bool Files::Write(const std::string& path, std::string_view text, std::string* error) {
    const std::string part = path + ".part";
    File file(part, O_WRONLY | O_CREAT | O_TRUNC);
    // The text is flushed to the disk before the new name takes effect, so a crash midway does not
    // leave half a file at the path. Until the move, the old content stays there.
    if (file.IsOpen() && file.Write(text) && file.Flush()) return Move(part, path, error);
    // Comes before Delete, which may change errno.
    Answer(LastFailure(), path, error);
    Delete(part);
    return false;
}

bool Files::Append(const std::string& path, std::string_view text, std::string* error) {
    File file(path, O_WRONLY | O_CREAT | O_APPEND);
    const int64_t before = file.IsOpen() ? file.Size() : 0;
    const bool done = file.IsOpen() && file.Write(text);
    // Kept before CutTo, which may change errno as well.
    const std::error_code failure = done ? std::error_code() : LastFailure();
    if (!done && file.IsOpen()) file.CutTo(before);  // a full disk may have taken half of it
    return Answer(failure, path, error);
}

bool Files::Copy(const std::string& from, const std::string& to, std::string* error) {
    std::string text;
    // The whole content passes through memory, and the target is replaced in one move by Write.
    return Read(from, text, error) && Write(to, text, error);
}

bool Files::Move(const std::string& from, const std::string& to, std::string* error) {
    std::error_code failure;
    // An existing file at the target is replaced. Moving to another file system fails.
    fs::rename(from, to, failure);
    return Answer(failure, from, error);
}

bool Files::Delete(const std::string& path, std::string* error) {
    std::error_code failure;
    // A path that does not exist is no failure, so deleting twice succeeds.
    fs::remove(path, failure);
    return Answer(failure, path, error);
}
