#include "bus_company/sim/CorvaSaveGuard.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/SaveWriter.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Platform.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/base/TX.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <set>

namespace {

using CorvaSaveGuard::State;

constexpr size_t ShortestSave = 20;
constexpr size_t FailedCopies = 3;
constexpr size_t VersionCopies = 2;
constexpr int ReportLength = 100;

std::string FileName(const std::string& path) {
    return path.substr(path.rfind('/') + 1);
}

// What a file holds: nothing, unless there is a company in it.
struct Found {
    std::optional<CorvaSave> save;
    State state = State::Legacy;
    std::string fault;  // why the disk does not give a file that is there

    bool Accepted() const { return save && CorvaSaveGuard::Accept(state, CorvaSim::SaveFile); }
};

Found ReadSaveFile(const std::string& path) {
    Found found;
    std::string text;
    if (!Files::Exists(path) || !Files::Read(path, text, &found.fault)) return found;
    if (text.size() < ShortestSave) return found;

    CorvaSave save;
    text = CorvaSaveGuard::Unwrap(std::move(text), found.state);
    if (!FromJson(text, save) || !save.started) return found;
    save.PutRight();
    found.save = std::move(save);
    return found;
}

// The last ones stay, and the newest in any case: the computer's clock may have gone back by years.
void KeepFew(std::vector<std::string> copies, size_t kept, const std::string& newest) {
    std::erase(copies, newest);
    for (size_t i = 0; i + kept <= copies.size(); i++)
        Files::Delete(copies[i]);
}

bool SetAside(const std::string& path, const std::string& reason) {
    if (!Files::Exists(path)) return true;
    const std::string kind = path.substr(CorvaSim::SavePath().size());  // "", ".tmp" or ".bak"
    const std::string copy = Files::InData(
        "corva_save_failed_" + DateText(Clock::Local(), "yyyyMMdd_HHmmss") + kind + ".json");
    // What cannot be read cannot be copied, but the disk may still move it.
    if (!Files::Copy(path, copy) && !Files::Move(path, copy)) return false;
    Log::Warning("[Corva] save disalin ke " + copy + " (" + reason + ")");
    KeepFew(Files::List(Files::DataFolder(), "corva_save_failed_*.json"), FailedCopies, copy);
    return true;
}

// Puts the copy in place of the save, which is kept aside. False: it cannot be, so the disk stays
// as it is.
bool Restore(const std::string& copy, bool forged) {
    const char* reason = forged ? "tamper" : "unreadable";
    if (!SetAside(CorvaSim::SavePath(), reason)) return false;
    if (copy != CorvaSim::TmpPath() && !SetAside(CorvaSim::TmpPath(), reason)) return false;

    std::string error;
    if (!Files::Copy(copy, CorvaSim::SavePath(), &error)) {
        Log::Warning("[Corva] pulihkan save gagal: " + error);
        return true;
    }
    Log::Warning("[Corva] save dipulihkan dari " + FileName(copy));
    CorvaSim::Report(forged ? "save_tamper_restore" : "save_recover", FileName(copy));
    return true;
}

}  // namespace

namespace {

constexpr std::string_view Waiting = "corva_company_";

std::vector<std::string> WaitingFiles() {
    return Files::List(Files::DataFolder(), std::string(Waiting) + "*.json");
}

std::string EndOfRow() {
    const std::vector<std::string> files = WaitingFiles();
    int last = 0;
    if (!files.empty())
        last = ReadNumber<int>(FileName(files.back()).substr(Waiting.size(), 6)).value_or(0);
    return Files::InData(std::string(Waiting) + NumberText(last + 1, "000000") + ".json");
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
    // An absence that has not been counted yet is still one after the next start.
    S.lastSeenUtc = Clock::UtcTicks() - int64_t(double(PendingAwaySec) * Date::TicksPerSecond);
    CashCheck("save");
    // First, so that whoever has asked for this save has the last word.
    tellSaved.insert(tellSaved.begin(), [this](bool written) { TellOfDisk(written); });
    SaveWriter::Write({CorvaSaveGuard::Wrap(ToJson(S)), S.cash, std::exchange(tellSaved, {})});
}

// Once when it begins and once when it is over, for the game saves every few seconds.
void CorvaSim::TellOfDisk(bool written) {
    if (std::exchange(diskFails, !written) == !written) return;
    Toast(written ? TX::T("Your company is saved again")
                  : TX::T("Your company cannot be saved! Is the disk full?"));
}

std::optional<CorvaSave> CorvaSim::ResolveSave() {
    SaveWriter::Finish();
    Found best = ReadSaveFile(SavePath());
    Unread = best.fault;
    if (best.Accepted()) return std::move(best.save);

    const bool forged = best.save.has_value();
    if (forged) {
        const std::string name = best.state == State::Legacy ? "Legacy" : "Invalid";
        Log::Warning("[Corva] save tidak sah (" + name + ") -> cari cadangan sah");
        Report("save_tamper", name);
    }
    for (const std::string& copy : {TmpPath(), BakPath()}) {
        Found other = ReadSaveFile(copy);
        if (other.Accepted() && Restore(copy, forged)) {
            Unread.clear();
            return std::move(other.save);
        }
        if (Unread.empty()) Unread = other.fault;
        if (!best.save) best.save = std::move(other.save);
    }
    if (!Unread.empty()) {
        Log::Error("[Corva] save tidak terbaca: " + Unread);
        return {};
    }

    // Better an edited company than none, but not with more money than was last seen.
    Rupiah cash = 0;
    if (best.save && CorvaSaveGuard::TryShadowCash(SaveFile, cash) && cash < best.save->cash) {
        best.save->cash = cash;
        Report("save_tamper_cash", std::to_string(cash));
    }
    return std::move(best.save);
}

std::optional<CorvaSave> CorvaSim::Peek() {
    return ResolveSave();
}

bool CorvaSim::AnySaveFileExists() {
    return Files::Exists(SavePath()) || Files::Exists(TmpPath()) || Files::Exists(BakPath());
}

void CorvaSim::DeleteSave() {
    SaveWriter::Finish();
    // There may be a company in a file that nobody can read today.
    for (const std::string& path : {SavePath(), TmpPath(), BakPath()}) {
        if (!ReadSaveFile(path).save) SetAside(path, "unreadable");
    }
    std::string error;
    const bool done = Files::Delete(TmpPath(), &error) &&
                      (!Files::Exists(SavePath()) || Files::Move(SavePath(), BakPath(), &error));
    if (!done) Log::Warning("[Corva] hapus save gagal: " + error);
}

std::optional<CorvaSave> CorvaSim::NextWaiting() {
    for (const std::string& file : WaitingFiles()) {
        if (Found found = ReadSaveFile(file); found.save) return std::move(found.save);
    }
    return {};
}

std::string CorvaSim::LetWait() {
    SaveWriter::Finish();
    std::string error;
    // Its older copies go last, or one of them would come back in its place.
    if (Files::Move(SavePath(), EndOfRow(), &error) && Files::Delete(TmpPath(), &error))
        Files::Delete(BakPath(), &error);
    return error;
}

int CorvaSim::FreeModTag() {
    constexpr int Last = 999;
    std::set<int> taken;
    for (const std::string& file : WaitingFiles()) {
        if (const Found found = ReadSaveFile(file); found.save) taken.insert(found.save->modTag);
    }
    int tag = Random::Int(1, Last);
    while (taken.contains(tag) && taken.size() < Last)
        tag = Random::Int(1, Last);
    return tag;
}

std::string CorvaSim::TakeUpWaiting() {
    const std::vector<std::string> files = WaitingFiles();
    const auto next = std::ranges::find_if(
        files, [](const std::string& file) { return ReadSaveFile(file).save.has_value(); });
    if (next == files.end()) return {};
    const std::optional<CorvaSave> now = ResolveSave();
    if (!Unread.empty()) return Unread;  // there may be a company that nobody can see today
    std::string error = now && !now->bankrupt ? LetWait() : "";
    if (error.empty()) Files::Move(*next, SavePath(), &error);
    return error;
}

void CorvaSim::Quarantine(const std::string& reason) {
    SetAside(SavePath(), reason);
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
    KeepFew(std::move(copies), VersionCopies, copy);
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
