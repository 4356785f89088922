#pragma once

#include "engine/objects/Object.h"

#include <optional>

// The way to the destination as the navigation knows it: from node to node along the middles of the
// streets, and from the last one straight to the destination. One drives beside it.
class Route {
public:
    bool ready = false;  // there is a way, and its end has not been reached
    bool arrived = false;
    bool inYard = false;  // where it begins
    Ref<Object> destination;
    float pastDoor = 0;  // metres that it drives on, for whom it pulls

    void Plan(const Object& vehicle, float side);  // above 0 where one keeps left
    void Clear() { *this = {}; }
    // `left` is how far beside the line one drives. True when it arrives.
    bool Advance(float3 place, float speed, float left);

    int Nodes() const { return int(nodes.size()); }
    int Leg() const { return std::clamp(leg, 0, std::max(Nodes() - 2, 0)); }  // from that node on
    int NearestLeg(float3 place) const;
    int Points() const { return Nodes() + bool(destination); }  // the last one is the destination
    float3 Point(int number) const;

    // So many metres ahead, and so far to the left of the line.
    float3 Ahead(float3 place, float metres, float left) const;
    static float LookAhead(float speed);  // to where one steers
    // Where the nose of a vehicle will be, metre by metre.
    std::vector<float3> Course(
        float3 place, float3 nose, float speed, float left, float reach) const;

    struct Spot {
        float3 place, ahead;
    };
    std::optional<Spot> Nearest(float3 place) const;  // of the leg on which it is
    float Left(float3 place) const;                   // metres to the destination
    float Beside(float3 place) const;                 // to the left of the line, of what is ahead
    bool Straight(float3 place, float metres, float degrees) const;
    bool TwoWay() const;

    struct Bend {
        float away, degrees;  // to the right
    };
    std::vector<Bend> Bends(float3 place, float reach) const;
    float Turn(int node) const;  // in degrees, to the right

private:
    struct Node {
        float3 place;
        bool twoWay;            // on to the next one
        float lane = INFINITY;  // its middle, from that of the street; in a yard 0
        bool InYard() const { return lane == 0; }
    };
    float Away(float3 place, int number) const;
    bool Leaves(float3 place, float speed, float left) const;

    std::vector<Node> nodes;
    int leg = 0;
};
