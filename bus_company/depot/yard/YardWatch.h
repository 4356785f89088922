#pragma once

#include "bus_company/depot/yard/YardTraffic.h"

#include <set>

// Watches the yard while the company runs, as a player would from above, and notes what no player
// should see.
class YardWatch {
public:
    YardWatch(CorvaSim& sim, YardTraffic& yard) : sim(sim), yard(yard) {}

    float deepest = 0;        // metres that two bodies were inside each other
    std::string deepestPair;  // who and when
    float sharpestTurn = 0;   // degrees for each metre driven
    float worstLeap = 0;      // metres in one frame beyond what its speed allows
    int frames = 0, arrivals = 0, departures = 0;
    std::function<void()> afterFrame = [] {};

    void Play(double seconds, float dt = 1 / 30.0f) {
        for (double until = this->seconds + seconds; this->seconds < until; this->seconds += dt) {
            sim.Frame(dt);
            yard.Frame(dt);
            Look(dt);
            afterFrame();
            ++frames;
        }
    }
    double seconds = 0;

    // Whom the company believes at home without being in its own place.
    std::vector<int> Misplaced() const {
        std::vector<int> lost;
        for (const auto& [uid, bus] : yard.Buses()) {
            const bool home = bus.bus->status == BusStatus::Parked;
            const float off = glm::distance(bus.place, DepotYard::SlotPos(bus.bus->slot));
            if (home && !(bus.shown && !bus.Driving() && off < 0.01f)) lost.push_back(uid);
            if (bus.Away() && bus.shown && !bus.Driving()) lost.push_back(uid);
        }
        return lost;
    }

private:
    // How far two bodies would have to move to part; negative while they are apart.
    static float Depth(const Mover& a, const Mover& b) {
        constexpr float HalfWidth = 1.25f;
        float least = 99;
        for (const Mover* m : {&a, &b}) {
            for (const float3 axis : {m->ahead, float3(m->ahead.z, 0, -m->ahead.x)}) {
                const auto reach = [&](const Mover& o) {
                    const float along = std::abs(glm::dot(axis, o.ahead));
                    const float across = std::abs(axis.x * o.ahead.z - axis.z * o.ahead.x);
                    return along * o.length / 2 + across * HalfWidth;
                };
                const float apart = std::abs(glm::dot(axis, a.place - b.place));
                least = std::min(least, reach(a) + reach(b) - apart);
            }
        }
        return least;
    }

    void Look(float dt) {
        const Movers& all = yard.Buses();
        for (auto a = all.begin(); a != all.end(); ++a) {
            if (!a->second.shown) continue;
            for (auto b = std::next(a); b != all.end(); ++b) {
                if (!b->second.shown || Flat(a->second.place - b->second.place) > 16) continue;
                const float depth = Depth(a->second, b->second);
                if (depth > 0.05f) touching.insert({a->first, b->first});
                if (depth <= deepest) continue;
                deepest = depth;
                deepestPair = std::to_string(a->first) + " and " + std::to_string(b->first) +
                              " after " + std::to_string(int(seconds)) + " s near " +
                              std::to_string(int(a->second.place.x)) + ", " +
                              std::to_string(int(a->second.place.z));
            }
        }
        for (const auto& [uid, bus] : all) {
            Last& last = before[uid];
            if (bus.shown && last.shown) {
                const float way = Flat(bus.place - last.place);
                const float turn = glm::degrees(
                    std::acos(std::clamp(glm::dot(bus.ahead, last.ahead), -1.0f, 1.0f)));
                worstLeap = std::max(worstLeap, way - 4.2f * dt * std::max(bus.speed, last.speed));
                if (way > 0.005f) sharpestTurn = std::max(sharpestTurn, turn / way);
            }
            arrivals += bus.shown && !last.shown && last.known;
            departures += !bus.shown && last.shown;
            last = {bus.place, bus.ahead, bus.speed, bus.shown, true};
        }
    }

public:
    std::set<std::pair<int, int>> touching;

private:
    struct Last {
        float3 place{0}, ahead{0};
        float speed = 0;
        bool shown = false, known = false;
    };
    CorvaSim& sim;
    YardTraffic& yard;
    std::map<int, Last> before;
};
