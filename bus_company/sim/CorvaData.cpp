#include "bus_company/sim/CorvaData.h"

#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/records/WithId.h"
#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/base/Round.h"

#include <algorithm>

namespace {

constexpr const char* MainHome = "sby";  // its routes are the catalogue's main list

std::shared_ptr<const CorvaData> loaded;

std::shared_ptr<CorvaData> Read() {
    auto data = std::make_shared<CorvaData>();
    const std::optional<std::string> text = Resources::Text("Corva/CorvaData");
    std::string error = "it is missing";
    if (!text || !FromJson(*text, *data, &error))
        Log::Error("[Corva] Catalogue not read: " + error);
    if (!data->homeBases) data->homeBases = CorvaData().homeBases;
    if (data->branch.capacity.empty()) data->branch = {};
    return data;
}

}  // namespace

int HomeBaseDef::RouteCount() const {
    return routes.empty() ? std::max(0, routeCount) : int(routes.size());
}

const ModPartDef* GarageModsDef::Part(const std::string& key) const {
    const auto found = std::ranges::find(parts, key, &ModPartDef::key);
    return found == parts.end() ? nullptr : &*found;
}

CorvaData::CorvaData() : homeBases(std::make_shared<std::vector<HomeBaseDef>>()) {}

std::shared_ptr<const CorvaData> CorvaData::Load() {
    if (!loaded) loaded = Read();
    return loaded;
}

void CorvaData::Forget() {
    loaded = nullptr;
}

std::shared_ptr<const CorvaData> CorvaData::ForHome(const std::string& homeId) const {
    auto view = std::make_shared<CorvaData>(*this);
    const HomeBaseDef* home = HomeWithRoutes(homeId);
    if (!home || home->routes.empty()) return view;

    // Rivals' routes are written against the main list. In another city they take the routes at the
    // same places of its list.
    view->routes = home->routes;
    for (CompetitorDef& rival : view->competitors) {
        std::vector<std::string> here;
        for (const std::string& id : rival.routes) {
            const int place = RouteIndex(id);
            if (place >= 0 && place < int(home->routes.size()))
                here.push_back(home->routes[place].id);
        }
        rival.routes = std::move(here);
    }
    return view;
}

const RouteDef* CorvaData::Route(const std::string& id) const {
    if (routeById.empty()) {
        for (const RouteDef& route : routes)
            routeById.emplace(route.id, &route);
    }
    const auto found = routeById.find(id);
    return found == routeById.end() ? nullptr : found->second;
}

int CorvaData::RouteIndex(const std::string& id) const {
    const RouteDef* route = WithId(routes, id);
    return route ? int(route - routes.data()) : -1;
}

const std::vector<RouteDef>& CorvaData::RoutesOf(const std::string& homeId) const {
    static const std::vector<RouteDef> none;
    const HomeBaseDef* home = HomeWithRoutes(homeId);
    if (home && !home->routes.empty()) return home->routes;
    return homeId == MainHome ? Load()->routes : none;
}

const BusModelDef& CorvaData::Model(const std::string& id) const {
    static const BusModelDef none;
    if (busModels.empty()) return none;
    const BusModelDef* model = WithId(busModels, id);
    return model ? *model : busModels.front();
}

const HomeBaseDef* CorvaData::Home(const std::string& id) const {
    return WithId(*homeBases, id);
}

Rupiah CorvaData::BaseTicket(const RouteDef& route, int cls) const {
    const float steps = ClampedAt(classTicketMul, cls) * float(route.ticketEco) / float(FareStep);
    return HalfEven(steps) * FareStep;
}

void CorvaData::TrimUnusedHomes(const std::vector<std::string>& keep) const {
    for (HomeBaseDef& home : *homeBases) {
        if (home.routes.empty() || std::ranges::count(keep, home.id)) continue;
        home.routeCount = int(home.routes.size());
        home.routes = {};
        home.trimmed = true;
    }
}

HomeBaseDef* CorvaData::HomeWithRoutes(const std::string& id) const {
    const auto home = std::ranges::find(*homeBases, id, &HomeBaseDef::id);
    if (home == homeBases->end()) return nullptr;
    if (home->trimmed) {
        const std::shared_ptr<CorvaData> whole = Read();
        if (const HomeBaseDef* fresh = whole->Home(id)) home->routes = fresh->routes;
        home->trimmed = home->routes.empty();
    }
    return &*home;
}
