#pragma once

#include "engine/objects/Object.h"

class GameManager;

// A point in the middle of a street that the navigation knows, and where one may drive on from
// there.
class GPSNode : public Component {
public:
    struct Connection {
        Ref<GPSNode> targetNode;
        bool bidirectional = false;  // the other one has the way back
    };
    std::vector<Connection> connections;
    bool isConnector = false;  // streets meet here, or a yard begins: nobody sets out from here
    bool leadsToYard = false;  // the map shows streets alone
    float3 toStreet{0};        // the direction, from within a yard
    bool IsYardOf(float3 place) const;
    // Where traffic drives, in metres from the middle: at the kerb, and before it turns right. Off
    // the streets 0.
    float outerLane = 0, innerLane = 0;

    void ConnectTo(GPSNode& target, bool bidirectional);
};

// The streets as the navigation knows them, and where the player wants to go.
class GPSManager : public Component {
public:
    static constexpr int Order = -10;  // others ask it when they begin
    static inline Ref<GPSManager> Instance;

    Ref<GameManager> gameManager;
    Ref<Object> Player;  // the vehicle, also while he walks
    Ref<Object> Walker;  // he, while he does
    Object* Traveller() const { return Walker ? Walker.Get() : Player.Get(); }
    int currentDestinationIndex = 0;
    std::vector<Ref<GPSNode>> nodes;

    void RefreshNodes();
    Object* GetDestination(int index) const;  // none if there is no such city
    Object* GetCurrentDestination() const { return GetDestination(currentDestinationIndex); }
    void SetDestination(int index);

    GPSNode* GetNearestNode(float3 place) const;
    // Over the fewest nodes; empty if there is no way.
    std::vector<GPSNode*> FindPath(GPSNode* start, GPSNode* goal) const;
    static float LengthOf(const std::vector<GPSNode*>& path);

    struct Way {
        std::vector<GPSNode*> path;  // empty if there is none
        float length = INFINITY;     // metres, from there to the destination
    };
    // The shortest over any of the nearest nodes: the very nearest may lie on the wrong street. Who
    // drives in a direction doesn't turn round on the road if there is another way: he drives on
    // and comes back. `ahead` is nothing for who can turn on the spot.
    Way FindWay(float3 from, float3 ahead, float3 to) const;
    int startNodeCandidates = 4;

    void OnCreate() override;
    void OnStart() override;

private:
    std::vector<size_t> NearestNodes(float3 place) const;
};
