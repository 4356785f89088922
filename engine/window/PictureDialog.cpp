#include "engine/window/PictureDialog.h"

#include "engine/base/Log.h"
#include "engine/device/Gallery.h"

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <optional>
#include <sstream>
#include <vector>

extern char** environ;

namespace {

constexpr int LookEvery = 100;  // milliseconds, whether the game still wants to know

// What a program writes, or nothing if it cannot be started. No shell reads the words.
std::optional<std::string> OutputOf(
    std::vector<std::string> words, const std::stop_token& stopped) {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC)) return std::nullopt;
    std::vector<char*> arguments;
    for (std::string& word : words)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    pid_t program = 0;
    const bool started = !posix_spawnp(
        &program, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);

    std::string output;
    for (char part[512]; started;) {
        if (stopped.stop_requested()) {
            kill(program, SIGTERM);
            break;
        }
        pollfd news{.fd = ends[0], .events = POLLIN};
        if (poll(&news, 1, LookEvery) == 0) continue;
        const ssize_t count = read(ends[0], part, sizeof part);
        if (count <= 0) break;
        output.append(part, size_t(count));
    }
    close(ends[0]);
    if (!started) return std::nullopt;
    waitpid(program, nullptr, 0);
    return output;
}

}  // namespace

bool HasPictureDialog() {
    const char* path = std::getenv("PATH");
    std::istringstream folders(path ? path : "");
    for (std::string folder; std::getline(folders, folder, ':');) {
        for (const char* program : {"/zenity", "/kdialog"}) {
            if (access((folder + program).c_str(), X_OK) == 0) return true;
        }
    }
    return false;
}

std::string AskForPicture(const std::string& title, std::stop_token stopped) {
    const std::string folder = Gallery::Folder() + "/";
    const std::vector<std::string> dialogs[] = {
        {"zenity", "--file-selection", "--title=" + title, "--filename=" + folder,
            "--file-filter=PNG, JPEG | *.png *.PNG *.jpg *.JPG *.jpeg *.JPEG"},
        {"kdialog", "--title", title, "--getopenfilename", folder, "image/png image/jpeg"},
    };
    for (const std::vector<std::string>& dialog : dialogs) {
        if (const auto path = OutputOf(dialog, stopped)) return path->substr(0, path->find('\n'));
    }
    Log::Warning("[Gallery] This desktop has neither zenity nor kdialog to choose a picture with");
    return {};
}
