#include "bus_company/shell/CorvaSimHost.h"

#include "app/adverts/AdvertNetwork.h"
#include "app/analytics/GameAnalytics.h"
#include "app/loading/SceneLoading.h"
#include "bus_company/sim/SaveWriter.h"
#include "engine/base/Clock.h"

void CorvaSimHost::OnCreate() {
    CorvaSim::Ports.Report = [](const std::string& event, const std::string& detail,
                                 const std::string& appVersion) {
        GameAnalytics::Log(
            event, {GameAnalytics::P("detail", detail), GameAnalytics::P("app_ver", appVersion)});
    };
    sim = std::make_unique<CorvaSim>();
    sim->Start();
}

// The menu tells the player why his company did not open.
void CorvaSimHost::OnStart() {
    if (!sim->S.started) SceneLoading::LoadMenu();
}

// The engine's clock may stand still while the company goes on. It rests behind an advert, where
// the player could not help it.
void CorvaSimHost::OnFrame(float) {
    if (AdvertNetwork::Showing())
        SaveWriter::Collect();  // what the advert pays is saved meanwhile
    else
        sim->Frame(Clock::RealFrameTime());
}
