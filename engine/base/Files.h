#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Files on the player's disk. What fails answers false and says why in `error`, if somebody asks.
// Any thread may call these.
class Files {
public:
    // Where the game keeps what belongs to the player; made when it is first asked for.
    static std::string DataFolder();
    static void SetDataFolder(std::string folder);
    static std::string InData(std::string_view name) {
        return DataFolder() + "/" + std::string(name);
    }

    // Also if the disk does not say, so that nobody writes over what he cannot see.
    static bool Exists(const std::string& path);
    static int64_t LastWrite(const std::string& path);  // UTC ticks; 0 if there is no such file
    // Paths of the files whose name fits "save_*.json", by name.
    static std::vector<std::string> List(const std::string& folder, const std::string& pattern);

    static bool Read(const std::string& path, std::string& text, std::string* error = nullptr);
    // After a crash or a power cut the file holds either the old text or the new one, whole.
    static bool Write(const std::string& path, std::string_view text, std::string* error = nullptr);
    static bool Append(
        const std::string& path, std::string_view text, std::string* error = nullptr);

    // Copy and Move put the file in place of one that may be there. To delete what is not there is
    // no failure.
    static bool Copy(const std::string& from, const std::string& to, std::string* error = nullptr);
    static bool Move(const std::string& from, const std::string& to, std::string* error = nullptr);
    static bool Delete(const std::string& path, std::string* error = nullptr);
};
