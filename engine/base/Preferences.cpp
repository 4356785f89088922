#include "engine/base/Preferences.h"

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <future>
#include <limits>
#include <map>
#include <optional>
#include <utility>

namespace {

constexpr double SaveAfterSeconds = 0.5;
constexpr double TryAgainAfterSeconds = 10;
constexpr double Never = std::numeric_limits<double>::infinity();

// Each value begins with a letter for its type.
constexpr char Int = 'i', Float = 'f', Text = 't';
using Values = std::map<std::string, std::string, std::less<>>;
using Changes = std::map<std::string, std::optional<std::string>, std::less<>>;  // none: deleted

Values values;
Changes changes;  // since the last save
double saveAt = Never;
bool known = false;  // the file has been read

Changes onTheirWay;  // to the disk, beside the game
std::future<std::optional<Values>> written;

// Only one mode of the game at a time may change the file.
class Lock {
public:
    explicit Lock(const std::string& path)
        : handle(open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644)) {
        flock(handle, LOCK_EX);
    }
    ~Lock() { close(handle); }

private:
    int handle;
};

void Apply(const Changes& made, Values& to) {
    for (const auto& [key, value] : made) {
        if (value)
            to.insert_or_assign(key, *value);
        else
            to.erase(key);
    }
}

bool ReadValues(const std::string& path, Values& read) {
    std::string text, error;
    if (!Files::Exists(path)) return true;
    if (!Files::Read(path, text, &error)) return Log::Error("[Preferences] " + error), false;
    if (!FromJson(text, read, &error)) {
        Log::Error("[Preferences] " + path + ": " + error + ". It is kept as .broken.");
        Files::Move(path, path + ".broken");
    }
    return true;
}

// Answers all that is now on the disk, which another mode may have changed, too.
std::optional<Values> Write(const std::string& folder, const Changes& made) {
    const Lock lock(folder + "/preferences.lock");
    const std::string path = folder + "/preferences.json";
    Values merged;
    if (!ReadValues(path, merged)) return {};
    Apply(made, merged);

    std::string error;
    if (Files::Write(path, ToJson(merged, JsonStyle::Indented), &error)) return merged;
    Log::Error("[Preferences] " + error);
    return {};
}

void Begin() {
    onTheirWay = std::exchange(changes, {});
    saveAt = Never;
    written = std::async(std::launch::async, Write, Files::DataFolder(), onTheirWay);
}

void Finish() {
    if (!written.valid()) return;
    if (std::optional<Values> now = written.get()) {
        values = std::move(*now);
    } else {
        changes.merge(onTheirWay);  // what was set again meanwhile stays
        saveAt = Clock::SinceStart() + TryAgainAfterSeconds;
    }
    Apply(changes, values);
}

const Values& Known() {
    if (!known) ReadValues(Files::InData("preferences.json"), values);
    known = true;
    return values;
}

void Change(std::string_view key, std::optional<std::string> value) {
    const auto old = Known().find(key);
    if (old == values.end() ? !value : value == old->second) return;
    Apply({{std::string(key), value}}, values);
    changes.insert_or_assign(std::string(key), std::move(value));
    saveAt = std::min(saveAt, Clock::SinceStart() + SaveAfterSeconds);
}

// The value without its letter, if it has that one.
std::optional<std::string_view> Find(std::string_view key, char type) {
    const auto found = Known().find(key);
    if (found == values.end() || !found->second.starts_with(type)) return {};
    return std::string_view(found->second).substr(1);
}

template <class Number> Number FindNumber(std::string_view key, char type, Number otherwise) {
    if (const auto digits = Find(key, type))
        std::from_chars(digits->begin(), digits->end(), otherwise);
    return otherwise;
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
    return Known().contains(key);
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
    Finish();
    if (changes.empty()) return;
    Begin();
    Finish();
}

void Preferences::Tick() {
    if (written.valid() && written.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
        Finish();
    if (!written.valid() && Clock::SinceStart() >= saveAt) Begin();
}

void Preferences::Forget() {
    Finish();
    values.clear();
    changes.clear();
    saveAt = Never;
    known = false;
}
