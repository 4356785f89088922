#include "engine/window/OnlyGame.h"

#include "engine/base/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <thread>

namespace {

constexpr std::chrono::milliseconds Patience{6000}, BetweenLooks{20};

bool IsEmpty(int file) {
    struct stat facts {};
    return fstat(file, &facts) != 0 || facts.st_size == 0;
}

}  // namespace

OnlyGame::OnlyGame(const std::string& mode) {
    if (mode.empty()) return;
    file = open(Files::InData(mode + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    // A disk that knows no locks keeps nobody from playing.
    first = flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
    if (first) Called();  // a call that nobody heard
}

OnlyGame::~OnlyGame() {
    if (file >= 0) close(file);
}

bool OnlyGame::CallFirst() {
    if (pwrite(file, "!", 1, 0) != 1) return false;
    for (auto waited = BetweenLooks; waited < Patience; waited += BetweenLooks) {
        if (IsEmpty(file)) return true;
        first = flock(file, LOCK_EX | LOCK_NB) == 0;
        if (first) return Called();  // by itself
        std::this_thread::sleep_for(BetweenLooks);
    }
    return false;
}

bool OnlyGame::Called() const {
    return !IsEmpty(file) && ftruncate(file, 0) == 0;
}
