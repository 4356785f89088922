#include "engine/base/Preferences.h"

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <limits>
#include <map>
#include <optional>
#include <utility>

namespace {

constexpr double SaveAfterSeconds = 0.5;
constexpr double TryAgainAfterSeconds = 10;
constexpr double LookEverySeconds = 0.5;  // for what other modes have written
constexpr double Never = std::numeric_limits<double>::infinity();
constexpr size_t TidyAboveBytes = 1 << 20;  // of lines that changed one thing each

// Each value begins with a letter for its type. One that is none has been deleted.
constexpr char Int = 'i', Float = 'f', Text = 't';
using Values = std::map<std::string, std::optional<std::string>, std::less<>>;

Values values;   // as they are now
Values changes;  // those that are not in the file yet
Values before;   // what the file says in their places
double saveAt = Never, lookAt = 0;
bool flushed = true;               // what is in the file is on the disk, too
bool fails = false;                // the last write left changes behind
std::optional<std::string> known;  // the file's text that `values` have taken in
int64_t timeSeen = 0;              // when the file was last written, as the last look found
bool settled = false;              // it was read when nobody could write with that time any more
bool ruined = false;               // its first line cannot be read, so the others are worth nothing
bool othersChanged = false;        // and nobody has been told yet
std::string unread;                // why there is a file, but none that can be read

std::string File() {
    return Files::InData("preferences.json");
}

// Only one mode of the game at a time may write, or read while another may be writing. Whoever has
// the lock may take it again.
class Lock {
public:
    explicit Lock(bool waits = true) : taken(Take(waits)) {}
    ~Lock() {
        if (taken) Leave();
    }
    Lock(const Lock&) = delete;
    Lock& operator=(const Lock&) = delete;

    static bool Take(bool waits = true) {
        if (depth == 0) {
            handle = open((File() + ".lock").c_str(), O_RDONLY | O_CREAT | O_CLOEXEC, 0644);
            const int how = waits ? LOCK_EX : LOCK_EX | LOCK_NB;
            int answer = flock(handle, how);
            while (answer != 0 && errno == EINTR)
                answer = flock(handle, how);
            if (answer != 0 && errno == EWOULDBLOCK) {
                close(handle);
                return false;
            }
        }
        ++depth;
        return true;
    }
    static void Leave() {
        if (--depth == 0 && handle >= 0) close(handle);
    }
    static int Depth() { return depth; }

    const bool taken;

private:
    static inline int depth = 0, handle = -1;
};

// Each line of the file changes what the lines before it say, so a change costs little to write,
// and a line that a crash has cut off harms no other. The first one holds all that there was:
// without it the answer is false.
bool Apply(std::string_view text, Values& to, bool& broken) {
    bool first = true;
    for (const std::string& line : Split(std::string(text), '\n')) {
        if (line.empty()) continue;
        Values changed;
        if (line.starts_with('{') && FromJson(line, changed)) {
            for (auto& [key, value] : changed)
                to.insert_or_assign(key, std::move(value));
        } else {
            if (first) return false;
            broken = true;
        }
        first = false;
    }
    return true;
}

void KeepBroken() {
    Log::Error("[Preferences] a part cannot be read; all is kept as " + File() + ".broken");
    Files::Copy(File(), File() + ".broken");
}

Values InFile() {
    Values all = values;
    for (const auto& [key, value] : changes)
        all.insert_or_assign(key, before[key]);
    return all;
}

std::optional<int> SumIn(Values& some) {
    std::swap(values, some);
    const auto sum = Preferences::SharedSum.read();
    std::swap(values, some);
    return sum;
}

// Since `old` both this mode and the others have changed the sum.
void AddUp(Values& old, Values& ours, Values& theirs) {
    if (changes.empty() || !Preferences::SharedSum.read) return;
    const auto from = SumIn(old), here = SumIn(ours), there = SumIn(theirs);
    if (from && here && there) Preferences::SharedSum.write(int64_t(*here) + *there - *from);
}

void WriteSoon() {
    saveAt = std::min(saveAt, Clock::SinceStart() + SaveAfterSeconds);
}

// The next start would find nothing, so all that is known is written again.
void Restore() {
    ruined = true;
    flushed = false;
    WriteSoon();
}

// Takes in what another mode has written since.
bool CatchUp(std::string* error = nullptr) {
    const Lock lock;
    std::string text;
    if (Files::Exists(File()) && !Files::Read(File(), text, error)) return false;
    // The time of the last write would not do: two modes may write within one tick of that clock.
    if (text == known) return true;
    if (known && text.empty()) {  // somebody has deleted it
        known = text;
        Restore();
        return true;
    }

    const bool more = known && !known->empty() && text.starts_with(*known);
    Values old = InFile();
    Values now = more ? old : Values();
    bool broken = false;
    if (!more) ruined = false;
    if (!Apply(more ? "\n{}" + text.substr(known->size()) : text, now, broken)) {
        if (error) *error = File();
        // Nothing is lost that this one has read before.
        if (!known) return false;
        KeepBroken();
        Restore();
        now = old;
    }
    const bool first = !known;
    known = std::move(text);
    Values ours = std::exchange(values, now);
    for (const auto& [key, value] : changes) {
        before[key] = now[key];
        values.insert_or_assign(key, value);
    }
    if (!first) AddUp(old, ours, now);
    othersChanged |= !first && values != ours;
    if (broken) KeepBroken();
    return true;
}

// Nobody can tell what is in a file that cannot be read: it may be all that the player has earned.
void ReadFirst() {
    if (known || !unread.empty() || CatchUp(&unread)) return;
    Log::Error("[Preferences] cannot be read, so nothing is written: " + unread);
}

bool WriteAnew(std::string* error) {
    std::erase_if(values, [](const auto& each) { return !each.second; });
    std::string text = ToJson(values);
    if (!Files::Write(File(), text, error)) return false;
    known = std::move(text);
    ruined = false;
    return true;
}

bool AddChanges(std::string* error) {
    if (changes.empty()) return true;
    const std::string line = "\n" + ToJson(changes);
    if (!Files::Append(File(), line, error)) return false;
    *known += line;
    return true;
}

// Whoever plays for hours without a pause gets a tidy file, too.
bool Untidy() {
    return ruined || known->empty() ||
           known->size() > TidyAboveBytes + 2 * std::min(known->find('\n'), known->size());
}

void Write(bool anew) {
    ReadFirst();
    if (!unread.empty()) return;
    const Lock lock;
    std::string error;
    bool done = CatchUp(&error);
    if (done) {
        anew = (anew || Untidy()) && WriteAnew(&error);
        // Where a second file finds no room, one more line often does.
        done = anew || (!ruined && !known->empty() && AddChanges(&error));
    }
    fails = !done;
    if (done) {
        changes.clear();
        saveAt = Never;
        flushed = anew;
    } else {
        Log::Error("[Preferences] " + error);
        saveAt = Clock::SinceStart() + TryAgainAfterSeconds;
    }
}

// Two modes may write within one tick of the disk's clock, so a file is read once more when its
// time is still the same at the next look.
void LookForOthers() {
    if (!known) return;
    const int64_t time = Files::LastWrite(File());
    const bool same = time == timeSeen;
    if (same && settled) return;
    const Lock lock(false);
    if (!lock.taken) return;
    settled = CatchUp() && same;
    timeSeen = time;
}

// The value without its letter, if there is one of that type.
std::optional<std::string_view> Find(std::string_view key, char type) {
    ReadFirst();
    const auto found = values.find(key);
    if (found == values.end() || !found->second || !found->second->starts_with(type)) return {};
    return std::string_view(*found->second).substr(1);
}

template <class Number> Number FindNumber(std::string_view key, char type, Number otherwise) {
    if (const auto digits = Find(key, type)) {
        std::from_chars(digits->begin(), digits->end(), otherwise);
    }
    return otherwise;
}

void Change(std::string_view key, std::optional<std::string> value) {
    ReadFirst();
    std::optional<std::string>& now = values[std::string(key)];
    if (now == value) return;
    if (!changes.contains(key)) before.insert_or_assign(std::string(key), now);
    now = value;
    changes.insert_or_assign(std::string(key), std::move(value));
    WriteSoon();
}

}  // namespace

int Preferences::GetInt(std::string_view key, int otherwise) {
    return FindNumber(key, Int, otherwise);
}
float Preferences::GetFloat(std::string_view key, float otherwise) {
    return FindNumber(key, Float, otherwise);
}
std::string Preferences::GetText(std::string_view key, std::string_view otherwise) {
    return std::string(Find(key, Text).value_or(otherwise));
}
bool Preferences::Has(std::string_view key) {
    return Find(key, Int) || Find(key, Float) || Find(key, Text);
}

void Preferences::SetInt(std::string_view key, int value) {
    Change(key, Int + Digits(value));
}
void Preferences::SetFloat(std::string_view key, float value) {
    Change(key, Float + Digits(value));
}
void Preferences::SetText(std::string_view key, std::string_view value) {
    Change(key, Text + std::string(value));
}
void Preferences::Delete(std::string_view key) {
    Change(key, {});
}

void Preferences::Save() {
    if (Lock::Depth() == 0 && (!flushed || !changes.empty())) Write(true);
}

void Preferences::Tick() {
    const double now = Clock::SinceStart();
    if (now >= saveAt) Write(false);
    if (now >= lookAt) {
        LookForOthers();
        lookAt = now + LookEverySeconds;
    }
    if (std::exchange(othersChanged, false)) OnOthersChanged();
}

Preferences::Together::Together() {
    Lock::Take();
    ReadFirst();
    if (unread.empty() && Lock::Depth() == 1) CatchUp();
}

Preferences::Together::~Together() {
    if (Lock::Depth() == 1 && !changes.empty()) Write(true);
    Lock::Leave();
}

bool Preferences::SavingFails() {
    return fails;
}

const std::string& Preferences::Unread() {
    ReadFirst();
    return unread;
}

bool Preferences::ReadAgain() {
    if (unread.empty()) return true;
    Values blind = std::exchange(changes, {});
    std::string error;
    if (CatchUp(&error)) {
        unread.clear();
    } else {
        changes = std::move(blind);
        unread = error;
    }
    return unread.empty();
}

bool Preferences::StartAfresh() {
    if (unread.empty()) return true;
    const Lock lock;
    const std::string kept = Files::InData(
        "preferences_failed_" + DateText(Clock::Local(), "yyyyMMdd_HHmmss") + ".json");
    // What cannot be read cannot be copied, but the disk may still move it.
    if (Files::Exists(File()) && !Files::Move(File(), kept, &unread)) return false;
    unread.clear();
    Write(true);
    return true;
}

void Preferences::Forget() {
    values.clear();
    changes.clear();
    ruined = false;
    saveAt = Never;
    flushed = true;
    fails = false;
    known.reset();
    timeSeen = 0;
    settled = false;
    lookAt = 0;
    othersChanged = false;
    unread.clear();
}
