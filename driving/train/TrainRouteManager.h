#pragma once

#include "engine/objects/Object.h"

// The stations of the route that was chosen in the menu, and which of them comes next.
class TrainRouteManager : public Component {
public:
    static inline Ref<TrainRouteManager> Instance;

    std::vector<Ref<Object>> stations, routeStations;  // all of them; those on the way, in order
    Ref<Object> startStation, endStation;
    int currentRouteIndex = -1;  // without a route
    int routeDirection = 1;      // 1 up the menu's list of cities, -1 down
    std::string startStationName, endStationName;

    // "-" for none.
    static std::string GetStationName(const Object* station);
    Object* FindStationByName(const std::string& stationName) const;
    Object* GetStartStationTransform() const { return startStation.Get(); }
    Object* GetEndStationTransform() const { return endStation.Get(); }
    Object* GetCurrentStationTransform() const { return RouteStation(currentRouteIndex); }
    Object* GetNextStationTransform() const;
    bool IsValidIndex(int index) const { return index >= 0 && index < int(routeStations.size()); }
    std::string GetStartStationName() const { return GetStationName(startStation.Get()); }
    std::string GetEndStationName() const { return GetStationName(endStation.Get()); }
    std::string GetCurrentStationName() const {
        return GetStationName(GetCurrentStationTransform());
    }
    std::string GetNextStationName() const { return GetStationName(GetNextStationTransform()); }
    int GetRouteDirection() const { return routeDirection; }
    void ArriveAtStation(const Object* station);

    void OnCreate() override;

private:
    Object* RouteStation(int index) const {
        return IsValidIndex(index) ? routeStations[index].Get() : nullptr;
    }
    void FindStations();
    void LoadRoute();
    void BuildRoute(const std::string& path);
};
