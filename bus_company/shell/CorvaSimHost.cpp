#include "bus_company/shell/CorvaSimHost.h"

#include "app/analytics/GameAnalytics.h"
#include "app/loading/SceneLoading.h"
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

// The engine's clock may stand still while the company goes on.
void CorvaSimHost::OnFrame(float) {
    sim->Frame(Clock::RealFrameTime());
}
