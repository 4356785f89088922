#pragma once

#include "bus_company/sim/CorvaSim.h"
#include "engine/objects/Component.h"

#include <functional>
#include <string>

// The one door for everything that the company gets for watching an advert. One claim runs at a
// time, and each is paid at most once; what it pays is up to the offer:
//
//   CorvaAds::Rewarded("corva_sponsor", [](const std::string& claim) { ... }, onFail);
class CorvaAds {
public:
    // At most one of the two comes, in a later frame or at once. `why` is ready for a toast.
    // While another claim is running, nothing happens at all.
    using Reward = std::function<void(const std::string& claim)>;
    using Failure = std::function<void(const std::string& why)>;
    static void Rewarded(const std::string& placement, Reward onReward, Failure onFail = {});

    static inline std::string Pending;  // the running claim, or ""
    static bool Busy();                 // also while its advert still covers what it has paid

    // The player has closed the report of a day; now and then an advert follows.
    static void AfterDayReport(const CorvaSim& sim);

    static void Pump();

private:
    static std::string NewClaim(const std::string& placement);
    static void Fail(const char* why);
};

// Carries the running claim on, in whatever scene.
class CorvaAdPump : public Component {
public:
    static void Ensure();
    void OnFrame(float) override { CorvaAds::Pump(); }
};
