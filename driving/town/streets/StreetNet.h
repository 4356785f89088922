#pragma once

#include "driving/town/streets/TownPlan.h"

#include <functional>
#include <string>

// The streets of a plan, joined at their junctions, with all that drives or finds its way there.
class StreetNet {
public:
    using Height = std::function<float(float2 place)>;  // of the ground
    StreetNet(const TownPlan& plan, const Height& height);

    // Between two junctions, from where the one ends to where the other begins.
    struct Piece {
        int street;  // of the plan
        StreetKind kind;
        int from, to;              // junctions
        std::vector<float3> line;  // its middle
        std::vector<float3> right;

        float RadiusAt(size_t point) const;  // of the bend there
    };
    // Where a piece comes into a junction, seen from there.
    struct Arm {
        int piece;
        bool begins;  // there; else the piece ends there
        float3 end;   // of the junction, in the middle of the street
        float3 out, right;
        StreetProfile profile;
    };
    struct Junction {
        float3 middle;
        std::vector<Arm> arms;  // clockwise from above; a single one at a dead end
        bool signals = false;
    };
    const std::vector<Piece>& Pieces() const { return pieces; }
    const std::vector<Junction>& Junctions() const { return junctions; }

    // The corner from that arm's right side round to the next arm's left one. `from` and `to` are
    // counted sideways from the middle of the two streets.
    std::vector<float3> Corner(
        const Junction& junction, size_t arm, float from, float to, int steps) const;

    // How far it is to the nearest kerb or gravel; below 0 on a street.
    float FromStreets(float2 place) const;
    struct Spot {
        int piece;
        size_t at;   // of its line
        float away;  // from the middle of the street
    };
    Spot Nearest(float2 place) const;

    // A lane of traffic, in driving order. Those that turn within a junction are lanes as well.
    struct Lane {
        std::string name;
        std::vector<float3> nodes;
        std::vector<int> next;  // lanes on which one may drive on
        int piece = -1;         // none within a junction,
        int junction = -1;      // where it ends or which it crosses
        int arm = -1;           // of that junction, where it comes in
    };
    std::vector<Lane> Lanes() const;

    // What a navigation system knows: about as far from one another everywhere, so that the fewest
    // nodes are the shortest way.
    struct Node {
        float3 place;
        std::vector<int> next;               // both ways
        float outerLane = 0, innerLane = 0;  // from the middle: at the kerb, and beside the middle
    };
    std::vector<Node> Nodes() const;

private:
    struct Drawn;
    int JunctionAt(float2 place);
    void Join(std::vector<Drawn>& drawn);
    void Cut(const std::vector<Drawn>& drawn);
    void Trim();
    void Remember();

    Height height;
    std::vector<std::string> names;
    std::vector<Piece> pieces;
    std::vector<Junction> junctions;

    // Points of all lines by the square of the map in which they lie.
    static constexpr float Square = 50;
    static constexpr int Squares = 80;
    std::vector<std::vector<std::pair<int, int>>> map;  // piece, point
};
