#include "bus_company/shell/MapGeometry.h"

#include "bus_company/look/OverlayTables.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/Resources.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <memory>
#include <queue>

namespace {

using Line = MapGeometry::Line;

constexpr const char* Fallback = "Surabaya";
constexpr float LongestDetour = 1.8f;  // in straight lines; a longer one is no way between the two

// Points stand as [longitude,latitude], without blanks between the brackets.
Line ReadLine(std::string_view points) {
    Line line;
    for (const std::string& point : Split(ReplaceAll(std::string(points), "],[", ";"), ';')) {
        const std::vector<std::string> degrees = Split(point, ',');
        if (degrees.size() != 2) continue;
        const float lon = ReadNumber<float>(Trim(degrees[0])).value_or(0),
                    lat = ReadNumber<float>(Trim(degrees[1])).value_or(0);
        line.push_back({(lon - Geography::MapLon0) / (Geography::MapLon1 - Geography::MapLon0),
            (lat - Geography::MapLat0) / (Geography::MapLat1 - Geography::MapLat0)});
    }
    return line;
}

std::map<std::string, Line> ReadShapes(std::string_view text) {
    std::map<std::string, Line> shapes;
    for (size_t at = text.find('"'); at != text.npos; at = text.find('"', at)) {
        const size_t end = text.find('"', at + 1), first = text.find("[[", end),
                     last = text.find("]]", first);
        if (last == text.npos) break;
        shapes[std::string(text.substr(at + 1, end - at - 1))] = ReadLine(
            text.substr(first + 2, last - first - 2));
        at = last + 2;
    }
    return shapes;
}

struct Road {
    std::string to;
    float length;
};
using Roads = std::map<std::string, std::vector<Road>>;

Roads Connect(const std::map<std::string, Line>& shapes) {
    Roads roads;
    for (const auto& [key, line] : shapes) {
        const std::vector<std::string> ends = Split(key, '|');
        if (line.size() < 2 || ends.size() != 2 || !Geography::CityNamed(ends[0]) ||
            !Geography::CityNamed(ends[1]))
            continue;
        const float length = MapGeometry::Length(line);
        roads[ends[0]].push_back({ends[1], length});
        roads[ends[1]].push_back({ends[0], length});
    }
    return roads;
}

struct Network {
    std::map<std::string, Line> shapes = ReadShapes(
        Resources::Text("Corva/RoadShapes").value_or(""));
    Roads roads = Connect(shapes);
};
std::unique_ptr<Network> network;

const Network& TheNetwork() {
    if (!network) network = std::make_unique<Network>();
    return *network;
}

// The towns of the shortest way, or none if it is longer than that.
std::vector<std::string> ShortestWay(
    const std::string& from, const std::string& to, float shorterThan) {
    const Roads& roads = TheNetwork().roads;
    std::map<std::string, std::pair<float, std::string>> reached{{from, {0, ""}}};
    std::priority_queue<std::pair<float, std::string>, std::vector<std::pair<float, std::string>>,
        std::greater<>>
        open;
    open.push({0, from});
    while (!open.empty()) {
        const auto [distance, town] = open.top();
        open.pop();
        if (distance >= shorterThan) break;
        if (town == to) {
            std::vector<std::string> way;
            for (std::string at = to; !at.empty(); at = reached[at].second)
                way.push_back(at);
            std::ranges::reverse(way);
            return way;
        }
        const auto neighbours = roads.find(town);
        if (neighbours == roads.end() || distance > reached[town].first) continue;
        for (const Road& road : neighbours->second) {
            const float there = distance + road.length;
            const auto known = reached.find(road.to);
            if (known != reached.end() && known->second.first <= there) continue;
            reached[road.to] = {there, town};
            open.push({there, road.to});
        }
    }
    return {};
}

}  // namespace

float MapGeometry::MapDist(float2 a, float2 b) {
    return glm::length((b - a) * float2(Geography::MapAspect, 1));
}

float2 MapGeometry::PlaceOf(const std::string& city) {
    const Geography::City* known = Geography::CityNamed(city);
    return (known ? known : Geography::CityNamed(Fallback))->place;
}

float MapGeometry::Length(const Line& line) {
    float length = 0;
    for (size_t i = 1; i < line.size(); ++i)
        length += MapDist(line[i - 1], line[i]);
    return length;
}

const std::map<std::string, Line>& MapGeometry::RoadShapes() {
    return TheNetwork().shapes;
}

void MapGeometry::Forget() {
    network.reset();
    OverlayTables::chainCache.clear();
}

std::string MapGeometry::EdgeKey(const std::string& a, const std::string& b) {
    return std::min(a, b) + "|" + std::max(a, b);
}

Line MapGeometry::EdgePath(const std::string& from, const std::string& to) {
    const auto shape = RoadShapes().find(EdgeKey(from, to));
    if (shape == RoadShapes().end() || shape->second.size() < 2) return ChainPath(from, to);
    Line line = shape->second;
    if (from > to) std::ranges::reverse(line);
    line.front() = PlaceOf(from);  // so that it meets the towns' dots
    line.back() = PlaceOf(to);
    return line;
}

Line MapGeometry::ChainPath(const std::string& from, const std::string& to) {
    Line& line = OverlayTables::chainCache[from + ">" + to];
    if (!line.empty()) return line;
    line = {PlaceOf(from), PlaceOf(to)};
    const std::vector<std::string> towns = ShortestWay(from, to, LongestDetour * Length(line));
    if (towns.size() < 2) return line;
    line = {line.front()};
    for (size_t i = 1; i < towns.size(); ++i) {
        const Line hop = EdgePath(towns[i - 1], towns[i]);
        line.insert(line.end(), hop.begin() + 1, hop.end());
    }
    return line;
}

std::vector<std::string> MapGeometry::ViaOf(const std::string& routeId) {
    std::vector<std::string> towns;
    const RouteDef* route = CorvaSim::I ? CorvaSim::I->D->Route(routeId) : nullptr;
    if (route && route->via.size() > 1) {
        towns = route->via;
    } else {
        const auto usual = Geography::Via(routeId);
        towns.assign(usual.begin(), usual.end());
    }
    std::erase_if(towns, [](const std::string& town) { return !Geography::CityNamed(town); });
    if (towns.size() < 2) towns.clear();
    return towns;
}

MapGeometry::Spot MapGeometry::RoutePos(const std::string& routeId, float share) {
    const std::vector<std::string> towns = ViaOf(routeId);
    if (towns.empty()) {
        const std::string home = CorvaSim::I ? CorvaSim::I->HomeCity() : Fallback;
        return {PlaceOf(home), home};
    }
    std::vector<Line> hops;
    float whole = 0;
    for (size_t i = 1; i < towns.size(); ++i)
        whole += Length(hops.emplace_back(EdgePath(towns[i - 1], towns[i])));

    float left = std::clamp(share, 0.0f, 1.0f) * whole;
    for (size_t i = 0; i < hops.size(); ++i) {
        const Line& hop = hops[i];
        const float length = Length(hop);
        if (left > length) {
            left -= length;
            continue;
        }
        const std::string& near = towns[left < length / 2 ? i : i + 1];
        for (size_t point = 1; point < hop.size(); ++point) {
            const float step = MapDist(hop[point - 1], hop[point]);
            if (left <= step)
                return {glm::mix(hop[point - 1], hop[point], step > 0 ? left / step : 0), near};
            left -= step;
        }
        return {hop.back(), near};
    }
    return {PlaceOf(towns.back()), towns.back()};
}
