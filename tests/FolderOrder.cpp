#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <regex>
#include <set>
#include <sstream>
#include <string>
#include <vector>

// folder_order ROOT: names each include that runs against the order of the folders, as the
// CMakeLists.txt have it in their add_folders(...), and each mode of the game that needs another.

namespace fs = std::filesystem;

namespace {

std::string TextOf(const fs::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

const std::vector<std::string>& OrderIn(const fs::path& folder) {
    static std::map<fs::path, std::vector<std::string>> known;
    const auto [found, isNew] = known.try_emplace(folder);
    if (isNew) {
        static const std::regex List(R"((^|\n)add_folders\(([^)]*)\))");
        std::smatch match;
        const std::string text = TextOf(folder / "CMakeLists.txt");
        if (std::regex_search(text, match, List)) {
            std::istringstream names(match[2]);
            for (std::string name; names >> name;)
                found->second.push_back(name);
        }
    }
    return found->second;
}

// The one of the folders that holds a path. "sim/records" comes before "sim", which holds it too.
size_t PlaceOf(const std::string& path, const std::vector<std::string>& folders) {
    size_t place = folders.size(), length = 0;
    for (size_t i = 0; i < folders.size(); ++i) {
        if (!path.starts_with(folders[i] + "/") || folders[i].size() < length) continue;
        place = i;
        length = folders[i].size();
    }
    return place;
}

bool RunsAgainstOrder(fs::path folder, std::string file, std::string included) {
    for (;;) {
        const std::vector<std::string>& order = OrderIn(folder);
        const size_t from = PlaceOf(file, order), to = PlaceOf(included, order);
        if (from == order.size() || to == order.size()) return false;
        if (from != to) return to > from;
        folder /= order[from];
        file.erase(0, order[from].size() + 1);
        included.erase(0, order[from].size() + 1);
    }
}

const std::vector<std::string>& IncludesOf(const fs::path& file) {
    static std::map<fs::path, std::vector<std::string>> known;
    const auto [found, isNew] = known.try_emplace(file);
    if (isNew) {
        static const std::regex Include(R"re((^|\n)#include "([^"]+)")re");
        const std::string text = TextOf(file);
        for (std::sregex_iterator each(text.begin(), text.end(), Include), end; each != end; ++each)
            found->second.push_back((*each)[2]);
    }
    return found->second;
}

// Each mode has a folder of its own, and is built without those of the others.
constexpr std::pair<const char*, const char*> Modes[] = {
    {"games/company.cpp", "bus_company"},
    {"games/driving.cpp", "driving"},
    {"games/car_wash.cpp", "car_wash"},
};

// Follows the includes from a mode's list of scenes. Whoever includes a header is linked with all
// that lies beside it.
int FoldersOfOthers(const fs::path& root, const std::string& scenes, const std::string& own) {
    int wrong = 0;
    std::set<std::string> folders{"games"};  // beside it lie the lists of the others
    std::vector<std::pair<fs::path, std::string>> open{{root / scenes, scenes}};
    const auto isOthers = [&](const std::string& folder) {
        return std::ranges::any_of(Modes, [&](const auto& mode) {
            return mode.second != own && (folder + "/").starts_with(std::string(mode.second) + "/");
        });
    };
    while (!open.empty()) {
        const auto [file, name] = open.back();
        open.pop_back();
        for (const std::string& included : IncludesOf(file)) {
            const std::string folder = fs::path(included).parent_path();
            if (isOthers(folder)) {
                std::cout << scenes << " needs " << included << " through " << name << '\n';
                ++wrong;
                continue;
            }
            if (!folders.insert(folder).second || !fs::exists(root / folder)) continue;
            for (const auto& entry : fs::directory_iterator(root / folder)) {
                const std::string stem = entry.path().stem(), ending = entry.path().extension();
                if (stem.ends_with("Test") || stem.ends_with("Bench")) continue;
                if (ending == ".h" || ending == ".cpp")
                    open.push_back({entry.path(), entry.path().lexically_relative(root)});
            }
        }
    }
    return wrong;
}

}  // namespace

int main(int, char** arguments) {
    const fs::path root = arguments[1];
    int looked = 0, wrong = 0;
    const auto look = [&](const fs::path& path) {
        const std::string file = path.lexically_relative(root);
        for (const std::string& included : IncludesOf(path)) {
            ++looked;
            if (!RunsAgainstOrder(root, file, included)) continue;
            std::cout << file << " includes " << included << ", which stands below it\n";
            ++wrong;
        }
    };
    for (const std::string& top : OrderIn(root)) {
        if (!fs::exists(root / top)) continue;
        for (const auto& entry : fs::recursive_directory_iterator(root / top)) {
            const fs::path ending = entry.path().extension();
            if (ending == ".h" || ending == ".cpp") look(entry.path());
        }
    }
    std::cout << wrong << " of " << looked << " includes run against the order of the folders\n";
    int mixed = 0;
    for (const auto& [scenes, own] : Modes)
        mixed += FoldersOfOthers(root, scenes, own);
    return wrong || mixed || !looked;
}
