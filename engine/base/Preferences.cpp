#include "engine/base/Preferences.h"

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <limits>
#include <map>
#include <optional>
#include <utility>

namespace {

constexpr double SaveAfterSeconds = 0.5;
constexpr double TryAgainAfterSeconds = 10;
constexpr double Never = std::numeric_limits<double>::infinity();

// Each value begins with a letter for its type. One that is none has been deleted.
constexpr char Int = 'i', Float = 'f', Text = 't';
using Values = std::map<std::string, std::optional<std::string>, std::less<>>;

Values values;   // as they are now
Values changes;  // those that are not in the file yet
double saveAt = Never;
bool flushed = true;               // what is in the file is on the disk, too
std::optional<std::string> known;  // the file's text that `values` have taken in

std::string File() {
    return Files::InData("preferences.json");
}

// Only one mode of the game at a time may write.
class Lock {
public:
    Lock() : handle(open((File() + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644)) {
        flock(handle, LOCK_EX);
    }
    ~Lock() { close(handle); }

private:
    int handle;
};

void Apply(Values changed) {
    if (values.empty()) return values.swap(changed);
    for (auto& [key, value] : changed)
        values.insert_or_assign(key, std::move(value));
}

// Takes in what another mode has written since. Each line of the file changes what the lines before
// it say, so a change costs little to write, and a line that a crash has cut off harms no other.
bool CatchUp(std::string* error = nullptr) {
    std::string text;
    if (Files::Exists(File()) && !Files::Read(File(), text, error)) return false;
    // The time of the last write would not do: two modes may write within one tick of that clock.
    if (text == known) return true;

    values.clear();
    bool broken = false;
    for (const std::string& line : Split(text, '\n')) {
        Values changed;
        if (FromJson(line, changed)) {
            Apply(std::move(changed));
        } else {
            broken |= !line.empty();
        }
    }
    Apply(changes);
    known = std::move(text);
    if (broken) {
        Log::Error("[Preferences] a part cannot be read; all is kept as " + File() + ".broken");
        Files::Copy(File(), File() + ".broken");
    }
    return true;
}

bool WriteAnew(std::string* error) {
    if (!CatchUp(error)) return false;
    std::erase_if(values, [](const auto& each) { return !each.second; });
    std::string text = ToJson(values);
    if (!Files::Write(File(), text, error)) return false;
    known = std::move(text);
    return true;
}

bool AddChanges(std::string* error) {
    const std::string line = "\n" + ToJson(changes);
    if (!Files::Append(File(), line, error)) return false;
    if (known) *known += line;
    return true;
}

void Write(bool anew) {
    const Lock lock;
    std::string error;
    if (anew ? WriteAnew(&error) : AddChanges(&error)) {
        changes.clear();
        saveAt = Never;
        flushed = anew;
    } else {
        Log::Error("[Preferences] " + error);
        saveAt = Clock::SinceStart() + TryAgainAfterSeconds;
    }
}

// The value without its letter, if there is one of that type.
std::optional<std::string_view> Find(std::string_view key, char type) {
    if (!known) CatchUp();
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
    if (!known) CatchUp();
    std::optional<std::string>& now = values[std::string(key)];
    if (now == value) return;
    now = value;
    changes.insert_or_assign(std::string(key), std::move(value));
    saveAt = std::min(saveAt, Clock::SinceStart() + SaveAfterSeconds);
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
    if (!flushed || !changes.empty()) Write(true);
}

void Preferences::Tick() {
    if (Clock::SinceStart() >= saveAt) Write(false);
}

void Preferences::Forget() {
    values.clear();
    changes.clear();
    saveAt = Never;
    flushed = true;
    known.reset();
}
