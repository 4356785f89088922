/*
 * Holds at most one write under way and one order waiting. Both live in globals without a lock, so
 * Write, Collect and Finish belong on one thread; PutOnDisk runs on another with its own copies.
 * Collect takes the outcome back, and only a success updates the shadow cash and arms the
 * signature check.
 */
#include "bus_company/sim/SaveWriter.h"

#include "bus_company/sim/CorvaSaveGuard.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

#include <chrono>
#include <future>
#include <iterator>
#include <optional>
#include <utility>

namespace {

struct Writing {
    SaveWriter::Order order;
    std::future<std::string> error;  // "" once the file is safe
};
std::optional<Writing> writing;
std::optional<SaveWriter::Order> waiting;

// The old save moves aside only when the new one lies whole beside it: at any moment there is one
// to load.
std::string PutOnDisk(const std::string& text, const std::string& path, const std::string& fresh,
    const std::string& backup) {
    std::string error;
    if (!Files::Write(fresh, text, &error)) return error;
    if (Files::Exists(path) && !Files::Move(path, backup, &error)) return error;
    Files::Move(fresh, path, &error);
    return error;
}

void Begin(SaveWriter::Order order) {
    auto error = std::async(std::launch::async, PutOnDisk, std::move(order.text),
        CorvaSim::SavePath(), CorvaSim::TmpPath(), CorvaSim::BakPath());
    // The text has been moved out by now; the cash and the callbacks are still needed in Collect.
    writing.emplace(std::move(order), std::move(error));
}

}  // namespace

void SaveWriter::Write(Order order) {
    if (!writing) return Begin(std::move(order));
    // The newer order inherits the callbacks of the one it replaces, so those callers still get an
    // answer.
    if (waiting) std::ranges::move(waiting->tell, std::back_inserter(order.tell));
    waiting = std::move(order);
}

void SaveWriter::Collect() {
    if (!writing || writing->error.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return;

    const Order order = std::move(writing->order);
    const std::string error = writing->error.get();
    writing.reset();
    // This comes before the callbacks, so one that saves again queues behind this write.
    if (waiting) Begin(*std::exchange(waiting, {}));

    if (error.empty()) {
        CorvaSaveGuard::StoreCash(CorvaSim::SaveFile, order.cash);
        CorvaSaveGuard::Arm(CorvaSim::SaveFile);
    } else {
        Log::Warning("[Corva] save gagal: " + error);
    }
    for (const auto& tell : order.tell)
        tell(error.empty());
}

void SaveWriter::Finish() {
    // Collect may start the waiting order, which takes another round.
    while (writing) {
        writing->error.wait();
        Collect();
    }
}
