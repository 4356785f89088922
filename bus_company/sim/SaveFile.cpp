#include "bus_company/sim/CorvaSaveGuard.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/SaveWriter.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Platform.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"

#include <algorithm>

namespace {

using CorvaSaveGuard::State;

constexpr size_t ShortestSave = 20;
constexpr size_t FailedCopies = 3;
constexpr size_t VersionCopies = 2;
constexpr int ReportLength = 100;

std::string FileName(const std::string& path) {
    return path.substr(path.rfind('/') + 1);
}

// Nothing, unless there is a company in it.
std::optional<CorvaSave> ReadSaveFile(const std::string& path, State& state) {
    state = State::Legacy;
    std::string text;
    if (!Files::Read(path, text) || text.size() < ShortestSave) return {};

    CorvaSave save;
    text = CorvaSaveGuard::Unwrap(std::move(text), state);
    if (!FromJson(text, save) || !save.started) return {};
    return save;
}

bool Accepted(State state) {
    return CorvaSaveGuard::Accept(state, CorvaSim::SaveFile);
}

// Puts the copy in place of the save, which is kept aside.
void Restore(const std::string& copy, bool forged) {
    if (Files::Exists(CorvaSim::SavePath())) CorvaSim::Quarantine(forged ? "tamper" : "unreadable");
    std::string error;
    if (!Files::Copy(copy, CorvaSim::SavePath(), &error)) {
        Log::Warning("[Corva] pulihkan save gagal: " + error);
        return;
    }
    Log::Warning("[Corva] save dipulihkan dari " + FileName(copy));
    CorvaSim::Report(forged ? "save_tamper_restore" : "save_recover", FileName(copy));
}

void DeleteAllButLast(std::vector<std::string> copies, size_t kept) {
    for (size_t i = 0; i + kept < copies.size(); i++)
        Files::Delete(copies[i]);
}

}  // namespace

std::string CorvaSim::SavePath() {
    return Files::InData(SaveFile);
}

std::string CorvaSim::TmpPath() {
    return SavePath() + ".tmp";
}

std::string CorvaSim::BakPath() {
    return SavePath() + ".bak";
}

void CorvaSim::Save(Answer tell) {
    if (!S.started || Offline) return;
    if (tell) tellSaved.push_back(std::move(tell));
    saveWanted = true;
    if (savesHeld == 0) WriteSave();
}

void CorvaSim::WriteSave() {
    saveWanted = false;
    S.lastSeenUtc = Clock::UtcTicks();
    CashCheck("save");
    SaveWriter::Write({CorvaSaveGuard::Wrap(ToJson(S)), S.cash, std::exchange(tellSaved, {})});
}

std::optional<CorvaSave> CorvaSim::ResolveSave() {
    SaveWriter::Finish();
    State state;
    std::optional<CorvaSave> best = ReadSaveFile(SavePath(), state);
    if (best && Accepted(state)) return best;

    const bool forged = best.has_value();
    if (forged) {
        const std::string name = state == State::Legacy ? "Legacy" : "Invalid";
        Log::Warning("[Corva] save tidak sah (" + name + ") -> cari cadangan sah");
        Report("save_tamper", name);
    }
    for (const std::string& copy : {TmpPath(), BakPath()}) {
        std::optional<CorvaSave> other = ReadSaveFile(copy, state);
        if (other && Accepted(state)) {
            Restore(copy, forged);
            return other;
        }
        if (!best) best = std::move(other);
    }

    // Better an edited company than none, but not with more money than was last seen.
    Rupiah cash = 0;
    if (best && CorvaSaveGuard::TryShadowCash(SaveFile, cash) && cash < best->cash) {
        best->cash = cash;
        Report("save_tamper_cash", std::to_string(cash));
    }
    return best;
}

std::optional<CorvaSave> CorvaSim::Peek() {
    return ResolveSave();
}

bool CorvaSim::AnySaveFileExists() {
    return Files::Exists(SavePath()) || Files::Exists(TmpPath()) || Files::Exists(BakPath());
}

void CorvaSim::DeleteSave() {
    SaveWriter::Finish();
    std::string error;
    const bool done = Files::Delete(TmpPath(), &error) &&
                      (!Files::Exists(SavePath()) || Files::Move(SavePath(), BakPath(), &error));
    if (!done) Log::Warning("[Corva] hapus save gagal: " + error);
}

void CorvaSim::Quarantine(const std::string& reason) {
    if (!Files::Exists(SavePath())) return;
    const std::string copy = Files::InData(
        "corva_save_failed_" + DateText(Clock::Local(), "yyyyMMdd_HHmmss") + ".json");
    if (Files::Copy(SavePath(), copy))
        Log::Warning("[Corva] save disalin ke " + copy + " (" + reason + ")");
    DeleteAllButLast(Files::List(Files::DataFolder(), "corva_save_failed_*.json"), FailedCopies);
}

void CorvaSim::BackupOnVersionChange() {
    const std::string key = std::string("corva_appver_") + SaveFile;
    if (Preferences::GetText(key) == Platform::Version) return;

    std::string error;
    const std::string copy = Files::InData("corva_save_before_v" + Platform::Version + ".json");
    if (Files::Exists(SavePath()) && !Files::Copy(SavePath(), copy, &error)) {
        Log::Warning("[Corva] backup versi gagal: " + error);
        return;
    }
    std::vector<std::string> copies = Files::List(Files::DataFolder(), "corva_save_before_v*.json");
    std::ranges::stable_sort(copies, {}, Files::LastWrite);
    DeleteAllButLast(std::move(copies), VersionCopies);
    Preferences::SetText(key, Platform::Version);
    Preferences::Save();
}

void CorvaSim::Report(const std::string& event, const std::string& detail) {
    try {
        Ports.Report(event, FirstChars(detail, ReportLength), Platform::Version);
    } catch (...) {
        // Counting events is nobody's business but ours.
    }
}
