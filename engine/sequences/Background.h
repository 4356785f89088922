#pragma once

#include "engine/sequences/Routine.h"

#include <atomic>
#include <functional>
#include <memory>
#include <thread>

// What takes long is done beside the frames. It must touch nothing that belongs to them:
//
//   const PictureData photo = co_await Background<PictureData>([file] { return Read(file); });
//
// When its routine ends before, the work is told to stop, and waited for.
template <class Answer> class Background : public Wait {
public:
    using Job = std::function<Answer(std::stop_token stopped)>;

    explicit Background(Job job) : work(std::make_unique<Work>()) {
        work->thread = std::jthread([job = std::move(job), &work = *work](std::stop_token stopped) {
            work.answer = job(std::move(stopped));
            work.done = true;
        });
    }
    explicit Background(std::function<Answer()> job)
        : Background(Job([job = std::move(job)](std::stop_token) { return job(); })) {}
    // One that is known already.
    explicit Background(Answer answer) : work(std::make_unique<Work>()) {
        work->answer = std::move(answer);
        work->done = true;
    }

    bool Ready() override { return work->done; }
    Answer await_resume() { return std::move(work->answer); }

private:
    struct Work {
        Answer answer;
        std::atomic<bool> done = false;
        std::jthread thread;  // the last one here, so that it ends before the others go
    };
    std::unique_ptr<Work> work;
};
