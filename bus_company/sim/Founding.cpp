/*
 * Puts a company into S, either newly founded or read from a save, and D with it, the catalogue
 * fitted to its home city. Both ways go through Adopt, which also renews what is derived from the
 * record. Load migrates the record before Adopt and repairs it afterwards in separate steps, so
 * one that throws does not stop the rest. The order counts: the catalogue must be fitted to the
 * home before rivals are taken from it.
 */
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/TX.h"
#include "engine/base/Text.h"

#include <algorithm>

namespace {

constexpr const char* DefaultHome = "sby";
constexpr const char* OldFormatBackup = "corva_save_v11_backup.json";

// Copies the catalogue's values into the company's own state, where they can then go their own
// way.
CompetitorState Rival(const CompetitorDef& rival) {
    return {.name = rival.name,
        .routes = rival.routes,
        .fleet = rival.fleet,
        .priceMul = rival.priceMul,
        .reputation = rival.reputation,
        .quality = rival.quality};
}

// Once, before the first save in the present format.
void KeepOldFormat() {
    // An existing copy is never overwritten, and a failed one is logged without stopping the load.
    const std::string copy = Files::InData(OldFormatBackup);
    std::string error;
    if (!Files::Exists(copy) && !Files::Copy(CorvaSim::SavePath(), copy, &error)) {
        Log::Warning("[Corva] backup save lama gagal: " + error);
    }
}

// A step that fails costs the company nothing but that step.
void LoadStep(const char* name, const std::function<void()>& step) {
    // What a step changed before it threw stays changed, as nothing is rolled back.
    try {
        step();
    } catch (const std::exception& error) {
        Log::Error(std::string("[Corva] langkah load '") + name +
                   "' gagal (save tetap dipakai): " + error.what());
        CorvaSim::Report("save_load_step_fail", std::string(name) + ": " + error.what());
    }
}

}  // namespace

void CorvaSim::NewGame(const std::string& name, bool silent, int seed, const std::string& home) {
    D = CorvaData::Load();
    CorvaSave company;
    if (!name.empty()) company.companyName = Upper(name);
    company.seed = seed;
    company.started = true;
    company.cash = company.openingCash = D->startCash;
    company.lifeNetComplete = true;
    company.lastSeenUtc = Clock::UtcTicks();
    company.modTag = FreeModTag();
    company.modsPerBus = true;
    // A home that the catalogue does not know becomes the default one.
    company.homeBase = D->Home(home) ? home : DefaultHome;
    Adopt(std::move(company));
    // MarkAway can only raise this, so time left from an earlier company would otherwise be
    // credited to the new one.
    PendingAwaySec = 0;

    D = D->ForHome(S.homeBase);
    for (const CompetitorDef& rival : D->competitors)
        S.competitors.push_back(Rival(rival));
    // CloseDay sets the opening cash of the day that follows, so the first day has to get its own
    // here.
    Book().cashStart = S.cash;
    RefreshMarket(true);
    RefreshCandidates(true);
    Log(TX::F("{0} founded with capital Rp {1}", S.companyName, Rp(S.cash)));
    if (!silent) Save();
}

// Takes the company over, with what is kept beside its record.
void CorvaSim::Adopt(CorvaSave company) {
    S = std::move(company);
    // A lookup copy of S.txKeys. Replacing S without this would leave the keys of the company
    // before.
    usedKeys = {S.txKeys.begin(), S.txKeys.end()};
    ClearModBonusCache();
}

bool CorvaSim::Load() {
    std::optional<CorvaSave> saved = ResolveSave();
    if (!saved) return false;

    BackupOnVersionChange();
    // Read before Migrate raises it, since the choice of later steps depends on the version in the
    // file.
    const int version = saved->version;
    if (version < CorvaSave::Format) KeepOldFormat();

    LoadStep("migrate", [&] { Migrate(*saved); });
    Adopt(std::move(*saved));
    D = CorvaData::Load();
    LoadStep("home", [this] { D = D->ForHome(S.homeBase); });
    LoadStep("routes", [this] { RebuildRoutes(); });
    LoadStep("trim", [this] { TrimHomes(); });
    if (version < 3) LoadStep("spread", [this] { SpreadSameHourSchedules(); });
    LoadStep("drivers", [this] { RepairDriverLinks(); });
    LoadStep("mods", [this] { MigrateModsPerBus(); });
    LoadStep("strobo", [this] { Ports.MigrateOldStrobo(*this); });
    LoadStep("cashcheck", [this] { CashCheck("load"); });
    LoadStep("competitors", [this] { MeetNewRivals(); });
    LoadStep("tickets", [this] {
        for (BusState& bus : S.buses) {
            // Buses without a route or a price have nothing to clamp.
            if (bus.routeId.empty() || bus.ticketPrice <= 0) continue;
            bus.ticketPrice = ClampTicket(bus, bus.routeId, bus.ticketPrice);
        }
    });

    // A company saved while paused starts running again.
    if (S.speed <= 0) S.speed = 1;
    MarkAway();
    return true;
}

// Rivals that the catalogue has gained since the company was founded.
void CorvaSim::MeetNewRivals() {
    for (const CompetitorDef& rival : D->competitors) {
        // Rivals are matched by name alone, and those already there keep their present fleet and
        // prices.
        if (std::ranges::count(S.competitors, rival.name, &CompetitorState::name) == 0) {
            S.competitors.push_back(Rival(rival));
        }
    }
}

void CorvaSim::Migrate(CorvaSave& save) {
    // The blocks build on each other: a save of version 1 passes through both, and the version is
    // raised last.
    if (save.version <= 1) {
        save.ledgerTrimmedCash = 0;
        save.adInvestorDay = -999;
        save.openingCash = save.cash;
    }
    if (save.version < CorvaSave::Format) {
        // The days that a company may be in the red have changed, and it shall not pay for that.
        save.notice45 |= save.negativeCashDays > 0 && !save.bankrupt;
        // Cleared only after notice45 has been worked out from it.
        save.negativeCashDays = 0;
    }
    save.version = CorvaSave::Format;
}

void CorvaSim::MarkAway() {
    if (!S.started || S.lastSeenUtc <= 0) return;
    const double seconds = double(Clock::UtcTicks() - S.lastSeenUtc) / Date::TicksPerSecond;
    // The larger value is kept and not the sum, so a second call does not count the same time
    // twice. A clock that was set back gives negative seconds, which change nothing.
    PendingAwaySec = std::max(PendingAwaySec, float(seconds));
}
