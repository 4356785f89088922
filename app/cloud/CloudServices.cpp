/*
 * Brings up the online services in one coroutine, step by step: the event log, the message topics,
 * the link to GameAnalytics with its waiting events, and last the remote values, which may
 * announce a newer version. If the event log does not open, none of the later steps run. A failed
 * subscription ends only the subscribing.
 */
#include "app/cloud/CloudServices.h"

#include "app/cloud/LastTime.h"
#include "app/cloud/PushMessages.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Platform.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/web/Web.h"

namespace {

constexpr double RemoteHours = 1;  // so long its values stay fresh
constexpr LastTime RemoteRead{"remote_config_read"};

// Two to four numbers. They compare as lists do, so 1.9 is lower than 1.9.0.
std::vector<uint32_t> ReadVersion(std::string_view text) {
    std::vector<uint32_t> version;
    for (const std::string& part : Split(text, '.')) {
        const auto number = ReadNumber<uint32_t>(part);
        if (!number) return {};
        version.push_back(*number);
    }
    return version.size() >= 2 && version.size() <= 4 ? version : std::vector<uint32_t>();
}

std::string VersionText(const std::vector<uint32_t>& version) {
    std::string text;
    for (const uint32_t part : version)
        text += (text.empty() ? "" : ".") + Digits(part);
    return text;
}

}  // namespace

void CloudServices::OnCreate() {
    // A second instance removes its own object and leaves the first in charge.
    if (Instance) return Owner().Destroy();
    Instance = this;
    Owner().Keep();
    Start(StartServices());
}

void CloudServices::OnDisable() {
    // The event log is a member, so GameAnalytics must let go of it here. The check keeps a
    // duplicate from detaching the log of the first instance.
    if (Instance == this) GameAnalytics::SetService(nullptr);
}

Routine CloudServices::StartServices() {
    const std::string error = co_await events.Open();
    if (!error.empty()) {
        Log::Error("[Cloud] Events are not counted: " + error);
        co_return;
    }
    messages = PushMessages::OnReceived.Listen([] { GameAnalytics::Send("velno_received"); });
    co_await SubscribeTopics();

    GameAnalytics::SetService(&events);
    GameAnalytics::Send("app_open");  // comes before all that has waited
    GameAnalytics::Flush();
    co_await ReadRemoteConfig();
}

Routine CloudServices::SubscribeTopics() {
    // Written out as std::string so that both elements of the list have the same type, which the
    // loop needs.
    for (const std::string& topic : {std::string("all"), "game_" + GetGameKey()}) {
        const std::string error = co_await PushMessages::Subscribe(topic);
        if (!error.empty()) {
            Log::Warning("[Cloud] No messages about " + topic + ": " + error);
            co_return;
        }
        Log::Info("[Cloud] Subscribed to " + topic);
    }
}

Routine CloudServices::ReadRemoteConfig() {
    const std::string address = Resources::Setting("RemoteConfig");
    if (address.empty()) co_return;

    const bool stale = RemoteRead.HoursAgo() >= RemoteHours;
    // Begins as a good answer with the saved text, so saved and downloaded values take the same
    // path through the parser.
    WebAnswer answer{.ok = true, .text = Preferences::GetText("remote_config")};
    if (stale) answer = co_await Web::Get(address);
    if (!answer.ok || !FromJson(answer.text, remote, &answer.error)) {
        Log::Error("[Cloud] No remote values: " + answer.error);
        co_return;
    }
    // Saved only once it has been parsed. A broken answer neither replaces the last good copy nor
    // counts as a reading, so the next start asks again.
    if (stale) {
        Preferences::SetText("remote_config", answer.text);
        RemoteRead.SetNow();
    }
    AnnounceUpdate();
}

void CloudServices::AnnounceUpdate() {
    const std::vector<uint32_t> ours = ReadVersion(Platform::Version);
    const std::vector<uint32_t> newest = ReadVersion(
        GetRemoteConfigString(GetGameKey() + "_version", Platform::Version));
    // Without a remote version, newest equals ours. One that cannot be read is an empty list,
    // lower than any other. Parts compare as numbers, so 1.10 is newer than 1.9.
    if (ours.empty() || newest <= ours) return;
    if (UpdatePanel) UpdatePanel->SetActive(true);
    GameAnalytics::Send(
        "update_available", {GameAnalytics::P("remote_version", VersionText(newest)),
                                GameAnalytics::P("local_version", VersionText(ours))});
}

void CloudServices::updateLink() {
    Device::OpenWebPage(Resources::Setting("StorePage") + Platform::Package);
}

std::string CloudServices::GetGameKey() {
    // For id.kelvane.game this leads to the topic "game_game" and the remote key "game_version".
    return Lower(Trim(Split(Platform::Package, '.').back()));
}

std::string CloudServices::GetRemoteConfigString(
    const std::string& key, std::string otherwise) const {
    const auto found = remote.find(key);
    // An empty remote value counts as one that is not there.
    return found == remote.end() || found->second.empty() ? std::move(otherwise) : found->second;
}

int64_t CloudServices::GetRemoteConfigLong(const std::string& key, int64_t otherwise) const {
    return ReadNumber<int64_t>(GetRemoteConfigString(key, "")).value_or(otherwise);
}

bool CloudServices::GetRemoteConfigBool(const std::string& key, bool otherwise) const {
    // Only the exact text "true" counts: a remote "1" or "True" gives false, even when the other
    // value is true.
    return GetRemoteConfigString(key, otherwise ? "true" : "false") == "true";
}
