#pragma once

#include "app/cloud/EventLog.h"
#include "engine/base/Event.h"
#include "engine/objects/Object.h"

#include <map>

// Starts what reaches beyond this machine: the counting of events, messages from the game's maker,
// and values that he can still change after a release. There is one in a run.
class CloudServices : public Component {
public:
    static inline Ref<CloudServices> Instance;
    static bool IsReady() { return GameAnalytics::Ready(); }

    Ref<Object> UpdatePanel;  // shown when there is a newer version of the game
    void updateLink();        // to the page that has it

    static std::string GetGameKey();  // "game" for id.kelvane.game

    // The other value stands for one that is not there.
    std::string GetRemoteConfigString(const std::string& key, std::string otherwise) const;
    int64_t GetRemoteConfigLong(const std::string& key, int64_t otherwise) const;
    bool GetRemoteConfigBool(const std::string& key, bool otherwise) const;

    void OnCreate() override;
    void OnDisable() override;

private:
    Routine StartServices();
    Routine SubscribeTopics();
    Routine ReadRemoteConfig();
    void AnnounceUpdate();

    EventLog events;
    Subscription messages;
    std::map<std::string, std::string> remote;
};
